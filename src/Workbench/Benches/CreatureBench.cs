/*
 * Opens the bag in the lobby and measures it alone as a baseline, then opens the popup once per
 * creature in the inventory and measures the scene again with the last popup still open.
 */
using Game;

namespace Workbench.Benches;

/// <summary>Measures the creature popup over the bag, which contains an animated model.</summary>
static class CreatureBench
{
    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        using var harness = new GameHarness(window.Frame);
        harness.EnterLobby();
        UIManager.Instance.ShowUIPage(EUIPage.UIInven, stack: true);
        LobbyBench.MeasureScene("creature-bag-alone", window, report);
        // Each time covers the opening and one drawn step.
        var times = DataManager.Instance.GetInvenRorazList().ConvertAll(roraz => FrameTimes.Measure(() =>
        {
            UIPopupRorazInfo.Open(roraz, hideButton: false);
            harness.Step();
        }));
        report("creature-first-open-ms", times[0]);
        // The median, so with five creatures the third fastest time.
        report("creature-open-ms", times.Order().ElementAt(times.Count / 2));
        LobbyBench.MeasureScene("creature", window, report);
    }
}
