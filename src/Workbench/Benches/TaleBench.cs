using Game;

namespace Workbench.Benches;

/// <summary>The road of the adventure, and both tales of the lessons from their first page on.</summary>
static class TaleBench
{
    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        using var visitor = new Visitor(window.Frame);
        visitor.EnterLobby();
        UIManager.Instance.ShowUIPage(EUIPage.UIAdventure, true);
        LobbyBench.Steady("road", window, report);
        foreach (var (title, stage) in ((int, string)[])[(2000, nameof(TaleOfMorning)), (2840, nameof(TaleOfMana))])
        {
            UILobbyTutorial.Open(new(ETutorialType.NewRenew, [Step.Tell(title, stage)]));
            LobbyBench.Steady(stage, window, report);
        }
    }
}
