/*
 * Plays one catch fight frame by frame in a hidden window, then reports the process's CPU time per
 * frame, the mean frame rate and the rate of the slowest stretch. The first 60 steps run before
 * the clocks start, so they count in no figure.
 */
using System.Diagnostics;
using Game;

namespace Desktop.Benches;

/// <summary>A catch in the country as a player sees it, from the first friend to the creature's own answer.</summary>
static class CatchBench
{
    const int Second = 60;

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(Play.ContentFolder, 540, 960, visible: false, sound: false);
        using var visitor = new Visitor(window.Frame);
        var fight = CatchFilms.Begin(visitor, outside: true, CatchResultType.SUCCESS, answer: 0.1f);
        for (int i = 0; i < Second; i++) visitor.Step();
        List<double> frames = [];
        var cpu = Environment.CpuUsage.TotalTime;
        while (fight.IsRunning || FightField.Undecided == fight)
        {
            long start = Stopwatch.GetTimestamp();
            visitor.Step();
            frames.Add(Stopwatch.GetElapsedTime(start).TotalSeconds);
        }
        report("catch-cpu-ms", (Environment.CpuUsage.TotalTime - cpu).TotalMilliseconds / frames.Count);
        report("catch-fps", frames.Count / frames.Sum());
        // The largest sum of 60 consecutive frame times marks the slowest stretch; if it is 2 s,
        // this reports 30. It needs more than 60 measured frames.
        report("catch-fps-slowest", Second / Enumerable.Range(0, frames.Count - Second).Max(first => frames.GetRange(first, Second).Sum()));
    }
}
