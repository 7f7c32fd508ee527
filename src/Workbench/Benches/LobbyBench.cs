using Engine;

namespace Workbench.Benches;

/// <summary>The lobby as a new player sees it, with everything that moves there.</summary>
static class LobbyBench
{
    const int Frames = 240, Rounds = 3;

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        using var visitor = new Visitor(window.Frame);
        visitor.EnterLobby();
        Steady("lobby", window, report);
        report("lobby-logic-ms", Enumerable.Range(0, Rounds).Min(_ => Time(static () => Stage.Step(1 / 60f))));
        report("memory-mb", Environment.WorkingSet / 1e6);
    }

    /// <summary>Lets the scene settle, then tells its speed and what a usual frame of it allocates.</summary>
    public static void Steady(string name, GameWindow window, Report report)
    {
        Time(() => window.Frame(1 / 60f));
        var cpu = Environment.CpuUsage.TotalTime;
        report(name + "-fps", 1000 / Enumerable.Range(0, Rounds).Min(_ => Time(() => window.Frame(1 / 60f))));
        // holds on a busy machine too
        report(name + "-cpu-ms", (Environment.CpuUsage.TotalTime - cpu).TotalMilliseconds / (Rounds * Frames));
        report(name + "-frame-bytes", Enumerable.Range(0, Frames).Select(_ => Allocated()).Order().ElementAt(Frames * 9 / 10));

        long Allocated()
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            window.Frame(1 / 60f);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }

    /// <summary>Milliseconds a frame.</summary>
    static double Time(Action frame) => FrameTimes.Of(() => { for (int i = 0; i < Frames; i++) frame(); }) / Frames;
}
