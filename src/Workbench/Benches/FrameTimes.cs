using System.Diagnostics;

namespace Workbench.Benches;

/// <summary>How long the frames of some play take, and what they ask of the processor, which holds on a busy machine too.</summary>
sealed class FrameTimes
{
    const int Second = 60;

    readonly TimeSpan begun = Environment.CpuUsage.TotalTime;
    readonly List<double> all = [];

    /// <summary>Of a frame, in milliseconds.</summary>
    public double Last => all[^1];
    public double LastSecond => all.TakeLast(Second).Average();

    public void Add(Action frame) => all.Add(Of(frame));

    /// <summary>The milliseconds that some work takes.</summary>
    public static double Of(Action work)
    {
        long start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    public void Tell(string name, Report report)
    {
        report(name + "-cpu-ms", (Environment.CpuUsage.TotalTime - begun).TotalMilliseconds / all.Count);
        report(name + "-fps", 1000 / all.Average());
        report(name + "-fps-slowest", 1000 / Enumerable.Range(0, all.Count - Second).Max(first => all.GetRange(first, Second).Average()));
    }
}
