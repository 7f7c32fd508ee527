/*
 * Checks UIScrollViewReuse, a scrolling list that shows many items with few cells, and
 * RecycleList, which drives it through callbacks. Fill gives each cell the number of its item as
 * its name and records it in filled, so the tests can tell which item a cell shows and which cells
 * were filled again. AssertWindowIsFull recomputes the expected positions from the offset and
 * compares them with the active cells.
 */
using System.Numerics;
using Engine;
using Game;
using Library;

namespace Tests.App;

public class LongListTests : ScreenTest
{
    // a cell of the list: its height and width including the gap, and half its height
    const int Line = 132, Column = 120, HalfCell = 58;

    readonly UIScrollViewReuse list;
    readonly List<int> filled = [];

    public LongListTests()
    {
        list = Templates.Read("List", """<use template="Kit/List" cell="Kit/Prize" size="800 450" pad="0"/>""", "List.xml")
            .Instantiate(SceneBase.GetInstantPanel()).Get<UIScrollViewReuse>()!;
        Frames();
    }

    void Fill(int count) => list.Fill(Enumerable.Range(0, count), (Widget cell, int item) =>
    {
        cell.Node.Name = $"{item}";
        filled.Add(item);
    });

    /// <summary>
    /// Checks that each visible item has a cell in the right position, and that no cell shows an item that does not
    /// exist.
    /// </summary>
    void AssertWindowIsFull()
    {
        // ToDictionary throws if two active cells show the same item, so duplicates fail here as
        // well.
        var cells = list.Content!.Children.Where(cell => cell.Active).ToDictionary(cell => int.Parse(cell.Name));
        Assert.All(cells.Keys, item => Assert.InRange(item, 0, list.Count - 1));
        for (int item = (int)(list.Offset / Line) * list.Columns; item < list.Count
            && item / list.Columns * Line < list.Offset + list.Height; item++)
        {
            // The origin is the centre of the view and y grows upwards. With a height of 450 and
            // offset 0, item 0 lies at 225 - 58 = 167 and the next line at 35.
            Assert.Equal(list.Height / 2 + list.Offset - HalfCell - item / list.Columns * Line,
                cells[item].Position.Y, 0.01f);
            // Columns are centred around zero: with five of them, the first lies at (0 - 2) * 120
            // = -240.
            Assert.Equal((item % list.Columns - (list.Columns - 1) / 2f) * Column, cells[item].Position.X, 0.01f);
        }
    }

    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(3, 1, 3)]
    [InlineData(200, 1, 5)]
    [InlineData(203, 5, 25)]
    public void A_few_cells_are_reused_for_a_list_of_any_length(int count, int columns, int cells)
    {
        list.Columns = columns;
        Fill(count);
        Assert.Equal(count == 0, list.Node.Child("Body")!.Active);
        // The offsets go in both directions, in small steps and in jumps. 99000 lies far beyond
        // the end, as 200 lines are only 26400 high.
        foreach (float offset in (float[])[0, 90, 240, 270, 900, 850, 99000, 5000, 4890, 30, 0])
        {
            list.MoveTo(offset);
            AssertWindowIsFull();
        }
        Assert.Equal(cells, list.Content!.Children.Count);
        list.Resize(new(800, 900));
        AssertWindowIsFull();
    }

    [Fact]
    public void Only_cells_that_scroll_into_view_are_filled()
    {
        Fill(200);
        list.MoveTo(50 * Line);
        filled.Clear();
        list.MoveTo(51 * Line);
        // The five cells hold items 50 to 54 before the move and 51 to 55 after it, so only one is
        // filled again.
        Assert.Equal([55], filled);
    }

    [Fact]
    public void A_refilled_list_keeps_its_cells_and_its_offset_as_far_as_possible()
    {
        Fill(100);
        list.MoveTo(3000);
        var cell = list.CellOf(24);
        filled.Clear();
        Fill(99);
        Assert.Equal((3000, cell), (list.Offset, list.CellOf(24)));
        Assert.Equal([22, 23, 24, 25, 26], filled);
        Fill(2);
        // Two lines are 264 high and fit into the view, so there is nothing left to scroll.
        Assert.Equal(0, list.Offset);
        AssertWindowIsFull();
    }

    [Fact]
    public void A_list_at_rest_allocates_no_memory()
    {
        Fill(200);
        list.MoveTo(4321);
        // These frames let the list come to rest before the measurement starts.
        Frames(10);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Frames(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void A_flicked_list_continues_until_it_is_touched()
    {
        Fill(200);
        Point(0, 0, true);
        // Dragging upwards by 50 per frame gives the list its speed, and the release lets it run
        // on. The second touch must stop it at once.
        for (int y = 0; y <= 300; y += 50) Point(0, y, true);
        Point(0, 300, false);
        float before = list.Offset;
        Frames(5);
        Assert.True(list.Offset > before + 20);
        Point(0, 0, true);
        before = list.Offset;
        Frames(5);
        Assert.Equal(before, list.Offset);

        static void Point(float x, float y, bool down)
        {
            Pointer.Report(new Vector2(x, y), down);
            Frames();
        }
    }

    [Fact]
    public void A_grid_has_as_many_columns_as_fit_and_queries_its_length()
    {
        int count = 40;
        var grid = list.Node.Add<RecycleList>();
        grid.mListView.m_ItemList = list;
        grid.SetListViewCallback(
            (index, cell) => cell.Name = $"{index}", () => count, PrefabLoader.GetPrefab("Kit/Prize"));
        Assert.Equal((7, 40), (list.Columns, list.Count));
        list.MoveTo(list.Range);
        AssertWindowIsFull();

        // The callback reads this variable, so the new length takes effect with RefreshListView.
        // The list was at its end and has to come back to show the three items.
        count = 3;
        grid.RefreshListView();
        AssertWindowIsFull();
        grid.ClearListView();
        Assert.Equal(0, list.Count);
    }
}
