using Game;

namespace Workbench.Benches;

/// <summary>The closer look at a creature, over the bag: a model that moves inside a popup.</summary>
static class CreatureBench
{
    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        using var visitor = new Visitor(window.Frame);
        visitor.EnterLobby();
        UIManager.Instance.ShowUIPage(EUIPage.UIInven, true);
        LobbyBench.Steady("creature-bag-alone", window, report);
        var times = DataManager.Instance.GetInvenRorazList().ConvertAll(roraz => FrameTimes.Of(() =>
        {
            UIPopupRorazInfo.Open(roraz, hideButton: false);
            visitor.Step();
        }));
        report("creature-first-open-ms", times[0]);
        report("creature-open-ms", times.Order().ElementAt(times.Count / 2));
        LobbyBench.Steady("creature", window, report);
    }
}
