/*
 * Exercises buttons, scroll lists and labels under a simulated pointer. The constructor sets up an
 * interface camera, AddButton places buttons that record their names in the shared clicked list,
 * and Move and Tap report a pointer state and then run frames so that it takes effect. Tests of
 * slow frames call Pointer.Report themselves, to put several presses into one frame. The label
 * tests need no pointer and inspect the laid-out glyphs instead.
 */
using System.Numerics;
using Engine;

namespace Tests.Engine;

public class WidgetTests : StageTest
{
    readonly List<string> clicked = [];

    public WidgetTests()
    {
        var camera = new Node("UICamera").Add<Camera>();
        camera.Interface = true;
        camera.Orthographic = true;
    }

    /// <summary>
    /// The button is 200 by 100 around its position, so without a position a tap at (0, 0) hits its
    /// middle. The returned button already has a handler that logs its name; handlers added by a
    /// test come on top of that.
    /// </summary>
    Button AddButton(string name, Node? parent = null, Vector3 position = default)
    {
        var button = new Node(name, parent) { LocalPosition = position }.Add<Button>();
        button.Size = new(200, 100);
        button.Clicked += () => clicked.Add(name);
        return button;
    }

    void Move(float x, float y, bool down)
    {
        Pointer.Report(new(x, y), down);
        Frames();
    }

    void Tap(float x, float y) { Move(x, y, true); Move(x, y, false); }

    [Fact]
    public void The_topmost_widget_receives_the_tap()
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
        // Each tap follows one change: the later panel wins at first, then the greater depth, then
        // the sorting order in spite of the lower depth, and finally the only panel still active.
        Assert.Equal(["in high", "in low", "in high", "in low"], clicked);

        void TapOnce()
        {
            Tap(0, 0);
            Frames(30); // no double taps
        }
    }

    [Fact]
    public void A_drag_on_a_row_scrolls_the_list_and_clipped_rows_receive_no_tap()
    {
        var list = new Node("list").Add<ScrollView>();
        list.Size = new(400, 300);
        for (int i = 0; i < 10; i++) AddButton("row " + i, list.Content, new(0, -50 - i * 100, 0));
        Frames(2);
        // The window is 300 high, so its top is at 150 and row 0 is centred at 150 - 50 = 100.
        Tap(0, 100);
        // Row 3 would be centred here (150 - 350), but the window ends at -150, so its button must
        // not react.
        Tap(0, -200); // below the window
        Move(0, 0, true);
        for (int y = 20; y <= 200; y += 20) Move(0, y, true);
        Move(0, 200, false);
        Assert.Equal(["row 0"], clicked);
        Assert.InRange(list.Offset, 150, 260);
        Frames(200);
        list.MoveTo(5000);
        // Ten rows of 100 less the window of 300 leave 700 to scroll, and MoveTo stops there.
        Assert.Equal(700, list.Offset);
    }

    [Theory]
    [InlineData(0, 1 / 64f, 1000, 1151)] // a flick between two frames keeps its momentum
    [InlineData(10, 1 / 64f, 200, 200)] // held still before the release: no momentum
    [InlineData(2, 0.1f, 200, 200)] // with slow frames, fewer are enough
    public void The_speed_of_the_finger_decides_how_far_a_list_scrolls(
        int stillFrames, float frameSeconds, float min, float max)
    {
        var list = new Node("list").Add<ScrollView>();
        list.Size = new(400, 300);
        // The rows are 1000 high and overlap, so the finger is over a button throughout and the
        // empty clicked list proves that a drag is no click. The lowest edge is at -950 - 500 =
        // -1450; less the window of 300 that is 1150, just under the upper limit of the first
        // case.
        for (int i = 0; i < 10; i++)
            AddButton("row " + i, list.Content, new(0, -50 - i * 100, 0)).Size = new(400, 1000);
        Frames(2);
        Move(0, -100, true);
        // Without still frames this step is left out, and the release itself brings the whole
        // movement of 200 units.
        if (stillFrames > 0) Move(0, 100, true);
        Frames(stillFrames, frameSeconds);
        Move(0, 100, false);
        Frames(200);
        Assert.InRange(list.Offset, min, max);
        Assert.Empty(clicked);
    }

    [Fact]
    public void A_fling_springs_back_from_the_end_without_bouncing_and_a_tap_or_a_scroll_by_the_game_ends_it()
    {
        var list = new Node("list").Add<ScrollView>();
        list.Size = new(400, 300);
        for (int i = 0; i < 50; i++) AddButton("row " + i, list.Content, new(0, -50 - i * 100, 0));
        Frames(2);
        Fling();
        Frames(10);
        // The list is still moving, so this tap only stops it. The same tap on the resting list
        // further down does click.
        Tap(0, 0);
        float stopped = list.Offset;
        Frames(30);
        Assert.Equal((stopped, 0), (list.Offset, clicked.Count));
        Tap(0, 0);
        Assert.Single(clicked);

        Fling();
        list.SpringTo(500);
        Frames(100);
        Assert.Equal(500, list.Offset);

        // Starting 10 units before the end makes the fling run past it.
        list.MoveTo(list.Range - 10);
        Fling();
        List<float> overshoots = [];
        for (int i = 0; i < 60; i++)
        {
            Frames();
            overshoots.Add(list.Offset - list.Range);
        }
        Assert.InRange(overshoots.Max(), 30, 150);
        var afterPeak = overshoots.SkipWhile(overshoot => overshoot < overshoots.Max()).ToList();
        // Once the peak is reached the overshoot may only shrink; a bounce would show up as a
        // later, larger value.
        Assert.Equal(afterPeak.OrderDescending(), afterPeak);
        Assert.Equal(0, overshoots[^1], 0.2f);

        // Six reports, 40 units and one call of Frames apart, then a release where the finger
        // already is.
        void Fling()
        {
            for (int y = -100; y <= 100; y += 40) Move(0, y, true);
            Move(0, 100, false);
        }
    }

    [Theory]
    [InlineData(false, 3, 3)] // three taps between two frames
    [InlineData(true, 2, 3)] // the finger was down, was lifted, tapped once, and is down again
    public void No_tap_is_lost_in_slow_frames(bool wasDown, int pressed, int taps)
    {
        int presses = 0, effects = 0;
        AddButton("tap").Pressed += isDown => presses += isDown ? 1 : 0;
        Action<Widget> count = _ => effects++;
        // The event is static, so the handler has to be removed again below or it would go on
        // counting in other tests.
        Pointer.TakingEffect += count;
        if (wasDown) Move(0, 0, true);
        // The pressed argument counts the presses since the last report. In the second case, two
        // of them and the earlier Move make three taps.
        Pointer.Report(default, true, pressed: pressed);
        Frames();
        Move(0, 0, false);
        Pointer.TakingEffect -= count;
        Assert.Equal((taps, taps, taps), (presses, effects, clicked.Count));
    }

    [Fact]
    public void Further_taps_in_a_slow_frame_do_not_press_a_button_that_the_first_one_has_covered()
    {
        // The new button lies on top at the same place and would log "page" if the remaining two
        // presses reached it.
        AddButton("start").Clicked += () => AddButton("page");
        Pointer.Report(default, true, pressed: 3);
        Frames();
        Move(0, 0, false);
        Assert.Equal(["start"], clicked);
    }

    [Fact]
    public void A_pressed_button_shrinks_but_keeps_its_hit_area()
    {
        var button = AddButton("edge");
        // The button ends at x = 100, so 98 is only just inside, and a hit area that shrank with
        // the button could lose it.
        Move(98, 0, true);
        Frames(10);
        Assert.Equal(button.PressScale, button.Node.LocalScale.X);
        // The button is already held, so one more press implies a release in between, which is the
        // first of the two clicks.
        Pointer.Report(new(98, 0), true, pressed: 1); // released and pressed again in a slow frame
        Frames();
        Move(98, 0, false);
        Assert.Equal(["edge", "edge"], clicked);
    }

    [Theory]
    [InlineData(true, 0, 1 / 60f, "skip")] // the widget that has appeared under the finger was not meant
    [InlineData(true, 0, 0.5f, "skip")] // the same if a slow frame delays the tap
    [InlineData(true, 60, 1 / 60f, "skip, again")]
    [InlineData(false, 0, 1 / 60f, "skip, skip")]
    public void The_second_tap_of_a_double_tap_only_counts_on_the_widget_that_the_first_one_hit(
        bool vanishes, int framesBetween, float frameSeconds, string clicks)
    {
        AddButton("again");
        // Added last, so it lies above "again" and takes the first tap.
        var skip = AddButton("skip");
        if (vanishes) skip.Clicked += () => skip.Node.SetActive(false);
        Tap(0, 0);
        Frames(framesBetween);
        Pointer.Report(new(5, 5), true);
        // the stage gets at most 0.1 s of a long frame
        Clock.Skip(TimeSpan.FromSeconds(Math.Max(0, frameSeconds - 0.1f)));
        Frames(1, Math.Min(frameSeconds, 0.1f));
        Move(5, 5, false);
        Assert.Equal(clicks, string.Join(", ", clicked));
    }

    [Fact]
    public void A_button_that_is_hidden_while_it_is_pressed_is_released()
    {
        var button = AddButton("turn");
        button.Pressed += down => clicked.Add(down ? "down" : "up");
        Move(0, 0, true);
        button.Node.SetActive(false);
        Move(0, 0, false);
        // The button's own handler would add "turn", so this also proves that hiding it causes no
        // click.
        Assert.Equal(["down", "up"], clicked);
        Assert.Equal(Vector3.One, button.Node.LocalScale);
    }

    [Theory]
    [InlineData("A word", false)]
    [InlineData("Many words that will never fit into one line of this small box whatever happens", true)]
    [InlineData("띄어쓰기가없는아주긴한국어문장도상자를벗어나지않는다", true)]
    public void Text_stays_inside_its_box(string text, bool wrap)
    {
        var label = new Node("label").Add<Label>();
        label.Size = new(150, 80);
        label.FontSize = 60;
        label.Wrap = wrap;
        label.Text = text;
        Assert.NotEmpty(label.Glyphs);
        Assert.All(label.Glyphs, glyph =>
        {
            // The box of 150 by 80 is centred on the node, which gives 75 to each side and 40 up
            // and down, with half a unit of tolerance on the left.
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
        // Spaces have no glyphs, so two words make 8. Filling the first line greedily would give
        // 12 and 4.
        Assert.Equal([8, 8], label.Glyphs.CountBy(glyph => glyph.Y).Select(line => line.Value));
    }

    /// <summary>
    /// The first two cases differ in the word after the number: "km" pulls 25 onto its own line,
    /// while "kilo" may start a new one.
    /// </summary>
    [Theory]
    [InlineData("aaaa 25 km bbbb", "aaaa25km", "bbbb")]
    [InlineData("aaaa 25 kilo bb", "aaaa25", "kilobb")]
    [InlineData("aaaa bbb · ccc", "aaaa", "bbb·ccc")]
    public void A_line_never_begins_with_a_unit_or_a_dot(string text, string first, string second)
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
    public void Colour_marks_change_the_colour_and_are_not_displayed()
    {
        var label = new Node("label").Add<Label>();
        label.Size = new(900, 80);
        label.Text = "a[FF0000]b[00FF0080]c[-]d[-]e [x]";
        Assert.Equal("abcde[x]", string.Concat(label.Glyphs.Select(g => (char)g.Rune)));
        // Marks nest, and [-] returns to the colour before: b is red, c is green with alpha 0x80 =
        // 128, d is red again and e has none. "[x]" is no mark and stays visible.
        Assert.Equal([null, new Colour(255, 0, 0), new Colour(0, 255, 0, 128), new Colour(255, 0, 0), null],
            label.Glyphs.Take(5).Select(g => g.Colour));
    }
}
