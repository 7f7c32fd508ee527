/*
 * Measures steady running with the bag alone, then times the opening of the info popup for each
 * creature in the bag, and measures steady running again afterwards. The bag's own figure has to
 * come before the first popup opens.
 */
using System.Diagnostics;
using Game;

namespace Desktop.Benches;

/// <summary>The closer look at a creature, over the bag: a model that moves inside a popup.</summary>
static class CreatureBench
{
    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(Play.ContentFolder, 540, 960, visible: false, sound: false);
        using var visitor = new Visitor(window.Frame);
        visitor.EnterLobby();
        UIManager.Instance.ShowUIPage(EUIPage.UIInven, true);
        LobbyBench.Steady("creature-bag-alone", window, report);
        var times = DataManager.Instance.GetInvenRorazList().ConvertAll(roraz =>
        {
            long start = Stopwatch.GetTimestamp();
            UIPopupRorazInfo.Open(roraz, hideButton: false);
            visitor.Step();
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        });
        report("creature-first-open-ms", times[0]);
        // The middle of the sorted times, so one slow opening hardly shifts it; of 4 or 5 times it
        // is the third.
        report("creature-open-ms", times.Order().ElementAt(times.Count / 2));
        LobbyBench.Steady("creature", window, report);
    }
}
