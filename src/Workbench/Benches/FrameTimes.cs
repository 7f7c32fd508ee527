using System.Diagnostics;

namespace Workbench.Benches;

/// <summary>Measures duration and processor time of frames; a busy machine does not distort the latter.</summary>
sealed class FrameTimes
{
    const int FramesPerSecond = 60;

    readonly TimeSpan cpuStart = Environment.CpuUsage.TotalTime;
    readonly List<double> all = [];

    /// <summary>Duration of the last frame in milliseconds.</summary>
    public double Last => all[^1];
    public double LastSecond => all.TakeLast(FramesPerSecond).Average();

    public void Add(Action frame) => all.Add(Measure(frame));

    /// <summary>Returns how long an action takes, in milliseconds.</summary>
    public static double Measure(Action work)
    {
        long start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    public void ReportTo(string name, Report report)
    {
        report(name + "-cpu-ms", (Environment.CpuUsage.TotalTime - cpuStart).TotalMilliseconds / all.Count);
        report(name + "-fps", 1000 / all.Average());
        report(name + "-fps-slowest", 1000 / Enumerable.Range(0, all.Count - FramesPerSecond)
            .Max(first => all.GetRange(first, FramesPerSecond).Average()));
    }
}
