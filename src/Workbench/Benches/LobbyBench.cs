using Engine;

namespace Workbench.Benches;

/// <summary>Measures the lobby as a new player sees it, with everything that moves there.</summary>
static class LobbyBench
{
    const int Frames = 240, Rounds = 3;

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        using var harness = new GameHarness(window.Frame);
        harness.EnterLobby();
        MeasureScene("lobby", window, report);
        report("lobby-logic-ms", Enumerable.Range(0, Rounds).Min(_ => Time(static () => Stage.Step(1 / 60f))));
        report("memory-mb", Environment.WorkingSet / 1e6);
    }

    /// <summary>Lets a scene settle, then reports frame rate, processor time and allocated bytes per frame.</summary>
    public static void MeasureScene(string name, GameWindow window, Report report)
    {
        Time(() => window.Frame(1 / 60f));
        var cpu = Environment.CpuUsage.TotalTime;
        report(name + "-fps", 1000 / Enumerable.Range(0, Rounds).Min(_ => Time(() => window.Frame(1 / 60f))));
        // reliable on a busy machine too
        report(name + "-cpu-ms", (Environment.CpuUsage.TotalTime - cpu).TotalMilliseconds / (Rounds * Frames));
        report(name + "-frame-bytes",
            Enumerable.Range(0, Frames).Select(_ => Allocated()).Order().ElementAt(Frames * 9 / 10));

        long Allocated()
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            window.Frame(1 / 60f);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }

    /// <summary>Returns the average duration of a frame in milliseconds.</summary>
    static double Time(Action frame) =>
        FrameTimes.Measure(() => { for (int i = 0; i < Frames; i++) frame(); }) / Frames;
}
