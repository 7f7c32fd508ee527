using Game;

namespace Workbench.Benches;

/// <summary>A catch in the country as a player sees it, from the first friend to the creature's own answer.</summary>
static class CatchBench
{
    const int Second = 60;

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        using var visitor = new Visitor(window.Frame);
        var fight = CatchFilms.Begin(visitor, outside: true, CatchResultType.SUCCESS, answer: 0.1f);
        for (int i = 0; i < Second; i++) visitor.Step();
        var frames = new FrameTimes();
        while (fight.IsRunning || FightField.Undecided == fight) frames.Add(visitor.Step);
        frames.Tell("catch", report);
    }
}
