using Engine;
using Game;
using Game.Country;

namespace Workbench.Benches;

/// <summary>Measures lobby, field, map and battle in a maximised window, with the world at full resolution.</summary>
static class WideBench
{
    const int FramesPerSecond = 60;

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(1920, 1080, visible: false);
        using var harness = new GameHarness(window.Frame);
        harness.EnterLobby();
        LobbyBench.MeasureScene("wide-lobby", window, report);
        harness.EnterField();
        UIManager.Instance.HideAllPopup();
        var land = Stage.Find<Landscape>()!;
        harness.Until(() => land.IsReady);
        LobbyBench.MeasureScene("wide-field", window, report);
        MapSamples.ShowAreas(harness.EnterMap());
        LobbyBench.MeasureScene("wide-map", window, report);
        harness.EnterBattle(BattleFilms.FourAgainstFour());
        // all eight are still standing; what it allocates are the first copies of its effects
        for (int i = 0; i < 3 * FramesPerSecond; i++) harness.Step();
        LobbyBench.MeasureScene("wide-battle", window, report);
    }
}
