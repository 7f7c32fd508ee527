/*
 * Opens, scrolls and sorts a large bag in a hidden window and reports how long each takes. Run
 * enters the lobby first, then replaces the inventory with the one from CreateInventory, and only
 * then opens the page. Its local Time adds one drawn frame to each piece of work, so layout and
 * drawing caused by the work are measured with it.
 */
using Game;
using QZO.TBL;

namespace Workbench.Benches;

/// <summary>Measures the bag with 1,500 creatures. Opening and sorting include drawing the next frame.</summary>
static class BagBench
{
    const int Creatures = 1500, Cards = 500, Frames = 240, Rounds = 3;

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        using var harness = new GameHarness(window.Frame);
        harness.EnterLobby();
        DataManager.Instance.InitInventory(CreateInventory());
        var screens = UIManager.Instance;

        report("bag-first-open-ms", Open());
        // The median of nine openings: once sorted, index 4 has four faster and four slower ones
        // around it, so a single slow one does not matter.
        report("bag-open-ms", Enumerable.Range(0, 9).Select(_ => Open()).Order().ElementAt(4));

        var list = screens.FindUI(EUIPage.UIInven)!.Node.GetInChildren<UIScrollViewReuse>()!;
        var cpu = Environment.CpuUsage.TotalTime;
        // Each round adds up the milliseconds of 240 frames, and the fastest round counts: 2,000
        // ms would give 1000 * 240 / 2000 = 120 frames per second. The remainder makes the list
        // start over when it passes its end.
        report("bag-scroll-fps", 1000 * Frames / Enumerable.Range(0, Rounds).Min(_ =>
            Enumerable.Range(0, Frames).Sum(_ => Time(() => list.MoveTo((list.Offset + 30) % list.Range)))));
        // Unlike the frame rate, this averages over all 720 frames of the three rounds, and it
        // includes the work of all the process's threads.
        report("bag-scroll-cpu-ms", (Environment.CpuUsage.TotalTime - cpu).TotalMilliseconds / (Rounds * Frames));

        // the slowest sort criterion; each is sorted by turns in both directions
        report("bag-sort-ms", Enum.GetValues<ERorazSortMenu>().Max(menu =>
            Enumerable.Range(0, 2 * Rounds).Min(round => Time(() =>
            {
                DataManager.Instance.SetInvenRorazSort(menu, (ESortOrder)(round % 2));
                DataManager.Instance.GetInvenRorazList();
            }))));

        // the page is created from scratch, as after every battle
        double Open()
        {
            screens.SetBackButtonProcess(EUIPage.UIInven);
            screens.RemoveUI(EUIPage.UIInven);
            // These frames are not timed, so that work left over from removing the page does not
            // count towards opening it.
            for (int i = 0; i < 30; i++) window.Frame(GameHarness.FrameSeconds);
            return Time(() => screens.ShowUIPage(EUIPage.UIInven, stack: true));
        }

        double Time(Action work) => FrameTimes.Measure(() =>
        {
            work();
            window.Frame(GameHarness.FrameSeconds);
        });
    }

    static ResInvenGetListAll CreateInventory()
    {
        // Steps of 37 mix the kinds instead of following the table's order: with 100 rows,
        // creatures 1, 2 and 3 would get rows 37, 74 and 11.
        var kinds = table_roraz.Data._list;
        var cards = table_option_card.Data._list;
        var all = new ResInvenGetListAll
        {
            roraz_list = [.. Enumerable.Range(1, Creatures).Select(i => new AccountInventoryRorazVO
            {
                sid = i, roraz_key = kinds[i * 37 % kinds.Count]._key,
            })],
            option_list = [.. Enumerable.Range(1, Cards).Select(i => new AccountInventoryVO
            {
                sid = i, item_key = cards[i % cards.Count]._key, item_type = AccountInventoryVO.INVENTORY_ITEM_TYPE_OPT, count = i % 9 + 1,
            })],
        };
        all.finishDeserialize();
        return all;
    }
}
