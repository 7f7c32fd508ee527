using System.Numerics;
using Engine;
using Game;
using Tests.Engine;

namespace Tests.App;

public class LongListTests : OnStage
{
    readonly UIScrollViewReuse list;
    readonly List<int> filled = [];

    public LongListTests()
    {
        var row = Templates.Read("Row", """<widget size="800 100"/>""", "Row.xml");
        list = new Node("List").Add<UIScrollViewReuse>();
        (list.Size, list.CellHeight, list.TemplatePrefab) = (new(800, 450), 100, row);
    }

    void Init(int count) => list.Init(count, (_, index) => filled.Add(index), flag: true);
    IEnumerable<int> Rows => list.List.Select(item => item.Index);

    /// <summary>Every line that the window shows has its row object, at its place.</summary>
    void AssertWindowIsFull()
    {
        for (int line = (int)(list.Offset / 100); line < Math.Min(list.ItemCount, (list.Offset + 450) / 100); line++)
        {
            var row = list.List.Single(item => item.Index == line);
            Assert.Equal(225 + list.Offset - 50 - 100 * line, row.Target.Position.Y, 0.01f);
        }
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(3, 3)]
    [InlineData(100, 8)]
    public void Only_as_many_rows_are_made_as_the_window_needs(int count, int rows)
    {
        Init(count);
        Assert.Equal(Enumerable.Range(0, rows), Rows);
        Assert.Equal(Enumerable.Range(0, rows), filled);
        list.Value = 1;
        Assert.Equal(Enumerable.Range(count - rows, rows), Rows);
    }

    [Fact]
    public void Rows_follow_the_window_and_only_new_lines_are_filled()
    {
        Init(200);
        filled.Clear();
        foreach (float place in (float[])[0, 90, 240, 260, 900, 850, 19000, 19550, 19400, 7000, 6890, 30, 0])
        {
            list.MoveTo(place);
            AssertWindowIsFull();
        }
        filled.Clear();
        list.MoveTo(5000);
        filled.Clear();
        list.MoveTo(5110);
        Assert.Equal([57], filled);
    }

    [Fact]
    public void A_new_list_begins_at_its_top_with_new_rows()
    {
        Init(100);
        var old = list.List[0].Target;
        list.Value = 1;
        Init(5);
        Assert.True(old == null);
        Assert.Equal(0, list.Offset);
        Assert.Equal([0, 1, 2, 3, 4], Rows);
    }

    [Fact]
    public void A_list_that_stands_still_makes_no_garbage()
    {
        Init(200);
        list.MoveTo(4321);
        Frames(10);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Frames(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void A_flick_runs_on_and_a_touch_stops_it()
    {
        Init(200);
        Point(0, 0, true);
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
}
