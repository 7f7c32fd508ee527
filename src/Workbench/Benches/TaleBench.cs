using Game;

namespace Workbench.Benches;

/// <summary>Measures the road of the adventure, and both tales of the lessons from their first page on.</summary>
static class TaleBench
{
    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        using var harness = new GameHarness(window.Frame);
        harness.EnterLobby();
        UIManager.Instance.ShowUIPage(EUIPage.UIAdventure, stack: true);
        LobbyBench.MeasureScene("road", window, report);
        foreach (var (title, stage) in ((int, string)[])[(2000, nameof(TaleOfMorning)), (2840, nameof(TaleOfMana))])
        {
            UILobbyTutorial.Open(new(ETutorialType.NewRenew, [Step.Tell(title, stage)]));
            LobbyBench.MeasureScene(stage, window, report);
        }
    }
}
