using Game;

namespace Workbench.Benches;

/// <summary>Measures a catch in the field, from one second after its start until the creature has decided.</summary>
static class CatchBench
{
    const int FramesPerSecond = 60;

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        using var harness = new GameHarness(window.Frame);
        var fight = CatchFilms.Begin(harness, outside: true, CatchResultType.SUCCESS, answer: 0.1f);
        for (int i = 0; i < FramesPerSecond; i++) harness.Step();
        var frames = new FrameTimes();
        while (fight.IsRunning || FightField.Undecided == fight) frames.Add(harness.Step);
        frames.ReportTo("catch", report);
    }
}
