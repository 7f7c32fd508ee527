using Engine;
using Game;
using Game.Country;

namespace Workbench.Benches;

/// <summary>The four worlds in a maximised window, with the world at all its lines.</summary>
static class WideBench
{
    const int Second = 60;

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(1920, 1080, visible: false);
        using var visitor = new Visitor(window.Frame);
        visitor.EnterLobby();
        LobbyBench.Steady("wide-lobby", window, report);
        visitor.EnterField();
        UIManager.Instance.HideAllPopup();
        var land = Stage.Find<Landscape>()!;
        visitor.Until(() => land.IsReady);
        LobbyBench.Steady("wide-field", window, report);
        MapSamples.Crowd(visitor.EnterMap());
        LobbyBench.Steady("wide-map", window, report);
        visitor.EnterBattle(BattleFilms.Eight());
        // while all eight stand; what it still allocates are the first copies of its effects
        for (int i = 0; i < 3 * Second; i++) visitor.Step();
        LobbyBench.Steady("wide-battle", window, report);
    }
}
