using System.Numerics;
using Engine;

namespace Tests.Engine;

public class WidgetTests : StageTest
{
    readonly List<string> heard = [];

    public WidgetTests()
    {
        var camera = new Node("UICamera").Add<Camera>();
        camera.Interface = true;
        camera.Orthographic = true;
    }

    Button AddButton(string name, Node? parent = null, Vector3 at = default)
    {
        var button = new Node(name, parent) { LocalPosition = at }.Add<Button>();
        button.Size = new(200, 100);
        button.Clicked += () => heard.Add(name);
        return button;
    }

    void Move(float x, float y, bool down)
    {
        Pointer.Report(new(x, y), down);
        Frames();
    }

    void Tap(float x, float y) { Move(x, y, true); Move(x, y, false); }

    [Fact]
    public void The_uppermost_widget_takes_the_tap()
    {
        var low = new Node("low").Add<Panel>();
        var high = new Node("high").Add<Panel>();
        AddButton("in low", low.Node);
        AddButton("in high", high.Node);
        TapOnce();
        low.Depth = 5;
        TapOnce();
        high.SortingOrder = 1;
        TapOnce();
        high.Node.SetActive(false);
        TapOnce();
        Assert.Equal(["in high", "in low", "in high", "in low"], heard);

        void TapOnce()
        {
            Tap(0, 0);
            Frames(30); // no double taps
        }
    }

    [Fact]
    public void A_drag_on_a_row_moves_the_list_and_what_is_cut_off_takes_no_tap()
    {
        var list = new Node("list").Add<ScrollView>();
        list.Size = new(400, 300);
        for (int i = 0; i < 10; i++) AddButton("row " + i, list.Content, new(0, -50 - i * 100, 0));
        Frames(2);
        Tap(0, 100);
        Tap(0, -200); // below the window
        Move(0, 0, true);
        for (int y = 20; y <= 200; y += 20) Move(0, y, true);
        Move(0, 200, false);
        Assert.Equal(["row 0"], heard);
        Assert.InRange(list.Offset, 150, 260);
        Frames(200);
        list.MoveTo(5000);
        Assert.Equal(700, list.Offset);
    }

    [Theory]
    [InlineData(0, 1 / 64f, 1000, 1151)] // a flick between two frames flies on
    [InlineData(10, 1 / 64f, 200, 200)] // held still before it is let go, it stays
    [InlineData(2, 0.1f, 200, 200)] // that takes fewer frames where they are slow
    public void The_speed_of_the_finger_decides_how_far_a_list_runs(int held, float pace, float least, float most)
    {
        var list = new Node("list").Add<ScrollView>();
        list.Size = new(400, 300);
        for (int i = 0; i < 10; i++) AddButton("row " + i, list.Content, new(0, -50 - i * 100, 0)).Size = new(400, 1000);
        Frames(2);
        Move(0, -100, true);
        if (held > 0) Move(0, 100, true);
        Frames(held, pace);
        Move(0, 100, false);
        Frames(200);
        Assert.InRange(list.Offset, least, most);
        Assert.Empty(heard);
    }

    [Fact]
    public void A_fling_comes_straight_back_from_the_end_and_a_touch_on_the_way_only_stops_it()
    {
        var list = new Node("list").Add<ScrollView>();
        list.Size = new(400, 300);
        for (int i = 0; i < 50; i++) AddButton("row " + i, list.Content, new(0, -50 - i * 100, 0));
        Frames(2);
        Fling();
        Frames(10);
        Tap(0, 0);
        float stopped = list.Offset;
        Frames(30);
        Assert.Equal((stopped, 0), (list.Offset, heard.Count));
        Tap(0, 0);
        Assert.Single(heard);

        list.MoveTo(list.Range - 10);
        Fling();
        List<float> places = [];
        for (int i = 0; i < 60; i++)
        {
            Frames();
            places.Add(list.Offset - list.Range);
        }
        Assert.InRange(places.Max(), 30, 150);
        Assert.Equal(places.SkipWhile(place => place < places.Max()).OrderDescending(), places.SkipWhile(place => place < places.Max()));
        Assert.Equal(0, places[^1], 0.2f);

        void Fling()
        {
            for (int y = -100; y <= 100; y += 40) Move(0, y, true);
            Move(0, 100, false);
        }
    }

    [Theory]
    [InlineData(false, 3, 3)] // three taps between two frames
    [InlineData(true, 2, 3)] // the finger was down, let go, tapped, and is down again
    public void Slow_frames_lose_no_tap(bool wasDown, int pressed, int taps)
    {
        int presses = 0, announced = 0;
        AddButton("tap").Pressed += isDown => presses += isDown ? 1 : 0;
        Action<Widget> count = _ => announced++;
        Pointer.TakingEffect += count;
        if (wasDown) Move(0, 0, true);
        Pointer.Report(default, true, pressed: pressed);
        Frames();
        Move(0, 0, false);
        Pointer.TakingEffect -= count;
        Assert.Equal((taps, taps, taps), (presses, announced, heard.Count));
    }

    [Fact]
    public void Of_several_taps_in_a_slow_frame_only_the_first_presses_what_is_covered_by_it()
    {
        AddButton("start").Clicked += () => AddButton("page");
        Pointer.Report(default, true, pressed: 3);
        Frames();
        Move(0, 0, false);
        Assert.Equal(["start"], heard);
    }

    [Fact]
    public void A_button_shrinks_under_the_finger_but_not_away_from_it()
    {
        var button = AddButton("edge");
        Move(98, 0, true);
        Frames(10);
        Assert.Equal(button.PressScale, button.Node.LocalScale.X);
        Pointer.Report(new(98, 0), true, pressed: 1); // let go and pressed again in a slow frame
        Frames();
        Move(98, 0, false);
        Assert.Equal(["edge", "edge"], heard);
    }

    [Theory]
    [InlineData(true, 0, 1 / 60f, "skip")] // what has come up under the finger was not meant
    [InlineData(true, 0, 0.5f, "skip")] // nor when a slow frame brings the tap late
    [InlineData(true, 60, 1 / 60f, "skip, again")]
    [InlineData(false, 0, 1 / 60f, "skip, skip")]
    public void The_second_tap_of_a_double_tap_is_for_what_the_first_has_hit(bool vanishes, int between, float pace, string clicks)
    {
        AddButton("again");
        var skip = AddButton("skip");
        if (vanishes) skip.Clicked += () => skip.Node.SetActive(false);
        Tap(0, 0);
        Frames(between);
        Pointer.Report(new(5, 5), true);
        Clock.Skip(TimeSpan.FromSeconds(Math.Max(0, pace - 0.1f))); // of a long frame the stage is told no more
        Frames(1, Math.Min(pace, 0.1f));
        Move(5, 5, false);
        Assert.Equal(clicks, string.Join(", ", heard));
    }

    [Fact]
    public void A_button_that_vanishes_under_the_finger_is_let_go()
    {
        var button = AddButton("turn");
        button.Pressed += down => heard.Add(down ? "down" : "up");
        Move(0, 0, true);
        button.Node.SetActive(false);
        Move(0, 0, false);
        Assert.Equal(["down", "up"], heard);
        Assert.Equal(Vector3.One, button.Node.LocalScale);
    }

    [Theory]
    [InlineData("A word", false)]
    [InlineData("Many words that will never fit into one line of this small box whatever happens", true)]
    [InlineData("띄어쓰기가없는아주긴한국어문장도상자를벗어나지않는다", true)]
    public void Text_never_leaves_its_box(string text, bool wrap)
    {
        var label = new Node("label").Add<Label>();
        label.Size = new(150, 80);
        label.FontSize = 60;
        label.Wrap = wrap;
        label.Text = text;
        Assert.NotEmpty(label.Glyphs);
        Assert.All(label.Glyphs, glyph =>
        {
            Assert.InRange(glyph.X, -75.5f, 75);
            Assert.InRange(glyph.Y, -40, 40);
        });
    }

    [Fact]
    public void No_word_is_left_alone_on_the_last_line()
    {
        var label = new Node("label").Add<Label>();
        label.Size = new(330, 200);
        label.FontSize = 40;
        label.Wrap = true;
        label.Text = "aaaa bbbb cccc dddd"; // three words would fit
        Assert.Equal([8, 8], label.Glyphs.CountBy(glyph => glyph.Y).Select(line => line.Value));
    }

    [Theory]
    [InlineData("aaaa 25 km bbbb", "aaaa25km", "bbbb")]
    [InlineData("aaaa 25 kilo bb", "aaaa25", "kilobb")]
    [InlineData("aaaa bbb · ccc", "aaaa", "bbb·ccc")]
    public void Neither_a_unit_nor_a_dot_begins_a_line(string text, string first, string second)
    {
        var label = new Node("label").Add<Label>();
        label.Size = new(230, 200);
        label.FontSize = 40;
        label.Wrap = true;
        label.Text = text;
        Assert.Equal([first, second],
            label.Glyphs
                .GroupBy(glyph => glyph.Y)
                .Select(line => string.Concat(line.Select(glyph => (char)glyph.Rune))));
    }

    [Fact]
    public void Colour_marks_colour_and_are_not_shown()
    {
        var label = new Node("label").Add<Label>();
        label.Size = new(900, 80);
        label.Text = "a[FF0000]b[00FF0080]c[-]d[-]e [x]";
        Assert.Equal("abcde[x]", string.Concat(label.Glyphs.Select(g => (char)g.Rune)));
        Assert.Equal([null, new Colour(255, 0, 0), new Colour(0, 255, 0, 128), new Colour(255, 0, 0), null],
            label.Glyphs.Take(5).Select(g => g.Colour));
    }
}
