/*
 * Checks the layout of rows, columns, labels and wide panels, built from small XML templates.
 * Build instantiates a template and runs one frame, after which the tests read sizes and positions
 * by node name. Positions are those of the centres, with the root's centre at 0 and y pointing up,
 * so the expected numbers can be worked out from the sizes in the XML.
 */
using System.Numerics;
using Engine;

namespace Tests.Engine;

public sealed class LayoutTests : StageTest
{
    Node root = null!;

    void Build(string xml)
    {
        root = Templates.Read("test", xml, "test.xml").Instantiate();
        Frames();
    }

    Vector2 PositionOf(string name) => root.FindBelow(name)!.Position.AsVector2();
    T Find<T>(string name) where T : class => root.FindBelow(name)!.Get<T>()!;

    [Fact]
    public void A_row_distributes_the_remaining_space_and_closes_the_gap_of_hidden_children()
    {
        Build("""
            <row size="500 100" gap="10" pad="20">
              <widget name="a" size="100"/>
              <widget name="b" size="1 100" grow="1"><widget name="in" size="p-20 10"/><widget name="end" size="20" pos="R 0"/></widget>
            </row>
            """);
        // Within the padding the row spans -230 to 230. "a" takes 100 and the gap 10, which leaves
        // 350 for "b", from -120 to 230 with its centre at 55; "in" is 20 narrower, and "end" has
        // its right edge at 230.
        Assert.Equal((-180, 55, 330, 220),
            (PositionOf("a").X, PositionOf("b").X, Find<Widget>("in").Width, PositionOf("end").X));
        root.Child("a")!.SetActive(false);
        Frames();
        Assert.Equal((0, 440, 220), (PositionOf("b").X, Find<Widget>("in").Width, PositionOf("end").X));
    }

    [Fact]
    public void A_card_resizes_with_its_text_in_the_same_frame_and_its_children_follow_the_edges()
    {
        Build("""
            <widget size="400 999">
              <widget name="title" size="p-100 40" pos="0 t"/>
              <column size="p" hug="true" gap="10" pad="30 20">
                <label name="words" fontSize="40" hug="true" wrap="true" vertical="top" size="300 800" text="one"/>
                <widget name="button" size="100"/>
              </column>
            </widget>
            """);
        // The height is 30 above, 50 for one line, a gap of 10, the button's 100 and 20 below.
        // "title" has its centre on the upper edge at 105, because of the lower-case t.
        Assert.Equal((210, 105, -35), (root.Get<Widget>()!.Height, PositionOf("title").Y, PositionOf("button").Y));
        Find<Label>("words").Text = "one\ntwo\nthree";
        Frames();
        Assert.Equal((310, 155, -85), (root.Get<Widget>()!.Height, PositionOf("title").Y, PositionOf("button").Y));
        // The label keeps its own height of 800, of which 400 lie above its centre, while the
        // column counts only the height of its text. The top of the label is 30 below the card's
        // edge.
        Assert.Equal(155 - 30, PositionOf("words").Y + 400);
    }

    /// <summary>
    /// The width is 150 throughout. One line is tried down to size 26 before the text wraps, and a
    /// height of 40 has no room for a second line. With mayCut, one long word goes down to 20
    /// before it is cut, but breaks into two lines where the height allows it.
    /// </summary>
    [Theory]
    [InlineData("aaaa", 80, 40, 1, false)]
    [InlineData("aaaa aaaa", 80, 29, 1, false)]
    [InlineData("aaaa aaaa aaaa", 80, 26, 2, false)]
    [InlineData("aaaa aaaa aaaa", 40, 26, 1, true)]
    [InlineData("aaaaaaaaaaaaaa", 40, 20, 1, true, true)]
    [InlineData("aaaaaaaaaaaaaa", 80, 26, 2, false, true)]
    public void Text_shrinks_to_its_minimum_size_then_wraps_and_is_finally_cut_off(
        string text, int height, float size, int lines, bool cut, bool isName = false)
    {
        Build($"""<label name="words" fontSize="40" size="150 {height}" text="{text}" mayCut="{(isName ? "true" : "false")}"/>""");
        var label = Find<Label>("words");
        Assert.Equal((size, lines, cut),
            (label.FittedSize, label.Glyphs.DistinctBy(glyph => glyph.Y).Count(), label.IsCut));
        Assert.Equal(cut, label.Glyphs[^1].Rune == '…');
    }

    [Theory]
    [InlineData("돌아왔다. 어서 오너라, 얘야.", "돌아왔다.", "어서 오너라, 얘야.")]
    [InlineData("There it is. Come and see.", "There it is.", "Come and see.")]
    [InlineData("어? 가방 속이 꼼지락거려요.", "어? 가방 속이", "꼼지락거려요.")]
    [InlineData("언덕까지 걸어와서 한 시간 쉬자.", "언덕까지 걸어와서", "한 시간 쉬자.")]
    [InlineData("오늘은 고리가 안 멈춰요", "오늘은 고리가", "안 멈춰요")]
    public void Lines_break_between_sentences_and_never_after_a_short_word_that_belongs_to_the_next(
        string text, string first, string second)
    {
        // The \n is a backslash and an n in this raw string, and becomes a line break only when
        // the engine reads it. The first line is skipped below. Glyphs hold no spaces, so they are
        // removed from the expected texts too.
        Build($"""<label name="words" fontSize="40" wrap="true" size="400 220" text="Two paragraphs:\n{text}"/>""");
        var lines = Find<Label>("words").Glyphs.GroupBy(static glyph => glyph.Y, static glyph => (char)glyph.Rune);
        Assert.Equal([first.Replace(" ", ""), second.Replace(" ", "")],
            lines.Skip(1).Select(static line => string.Concat(line)));
    }

    [Fact]
    public void Labels_of_one_kind_use_the_smallest_font_size_that_a_visible_one_needs()
    {
        Build("""
            <row size="900 80">
              <label name="short" kind="tab" fontSize="40" size="150 80" text="a"/>
              <label name="long" kind="tab" fontSize="40" size="150 80" text="aaaa aaaa"/>
              <label name="other" fontSize="40" size="150 80" text="a"/>
            </row>
            """);
        Assert.Equal((29, 40), (Find<Label>("short").FittedSize, Find<Label>("other").FittedSize));
        root.Child("long")!.SetActive(false);
        // No frame has run since the node was hidden, so the size has to be current as soon as it
        // is read.
        Assert.Equal(40, Find<Label>("short").FittedSize);
    }

    [Fact]
    public void Wide_panels_follow_the_window_while_the_column_keeps_its_width()
    {
        Build("""
            <panel size="1080 1920">
              <panel name="all" size="1080 1920"><add type="Wide"/><widget name="corner" size="100" pos="R-20 T"/></panel>
              <panel name="frame" size="1080 100"><add type="Wide" most="1900"/></panel>
              <widget name="page" size="1080 100"><widget name="in" size="100" pos="R 0"/></widget>
            </panel>
            """);
        (float, float, float, float) Measure() => (
            Find<Widget>("all").Width, PositionOf("corner").X,
            Find<Widget>("frame").Width, PositionOf("in").X);
        Assert.Equal((1080, 470, 1080, 490), Measure());
        Camera.SetWindowAspect(1.6f);
        // 1920 times 1.6 is 3072. The corner's centre is at 1536 - 20 - 50 = 1466, "frame" stops
        // at its limit of 1900, and "page" keeps 1080, which leaves "in" at 540 - 50 = 490.
        Assert.Equal((3072, 1466, 1900, 490), Measure());
        Camera.SetWindowAspect(0.3f); // narrower than the column, which is drawn smaller
        Assert.Equal((1080, 470, 1080, 490), Measure());
    }
}
