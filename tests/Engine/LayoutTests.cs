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

    Vector2 At(string name) => root.FindBelow(name)!.Position.AsVector2();
    T The<T>(string name) where T : class => root.FindBelow(name)!.Get<T>()!;

    [Fact]
    public void A_row_shares_what_is_left_and_closes_the_gap_of_what_hides()
    {
        Build("""
            <row size="500 100" gap="10" pad="20">
              <widget name="a" size="100"/>
              <widget name="b" size="1 100" grow="1"><widget name="in" size="p-20 10"/><widget name="end" size="20" pos="R 0"/></widget>
            </row>
            """);
        Assert.Equal((-180, 55, 330, 220), (At("a").X, At("b").X, The<Widget>("in").Width, At("end").X));
        root.Child("a")!.SetActive(false);
        Frames();
        Assert.Equal((0, 440, 220), (At("b").X, The<Widget>("in").Width, At("end").X));
    }

    [Fact]
    public void A_card_follows_its_words_in_the_same_frame_and_keeps_what_hangs_on_its_edges()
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
        Assert.Equal((210, 105, -35), (root.Get<Widget>()!.Height, At("title").Y, At("button").Y));
        The<Label>("words").Text = "one\ntwo\nthree";
        Frames();
        Assert.Equal((310, 155, -85), (root.Get<Widget>()!.Height, At("title").Y, At("button").Y));
        Assert.Equal(155 - 30, At("words").Y + 400);
    }

    [Theory]
    [InlineData("aaaa", 80, 40, 1, false)]
    [InlineData("aaaa aaaa", 80, 29, 1, false)]
    [InlineData("aaaa aaaa aaaa", 80, 26, 2, false)]
    [InlineData("aaaa aaaa aaaa", 40, 26, 1, true)]
    [InlineData("aaaaaaaaaaaaaa", 40, 20, 1, true, true)]
    [InlineData("aaaaaaaaaaaaaa", 80, 26, 2, false, true)]
    public void Text_shrinks_to_its_floor_then_wraps_and_at_last_is_cut(
        string text, int height, float size, int lines, bool cut, bool isName = false)
    {
        Build($"""<label name="words" fontSize="40" size="150 {height}" text="{text}" mayCut="{(isName ? "true" : "false")}"/>""");
        var label = The<Label>("words");
        Assert.Equal((size, lines, cut), (label.FittedSize, label.Glyphs.DistinctBy(glyph => glyph.Y).Count(), label.IsCut));
        Assert.Equal(cut, label.Glyphs[^1].Rune == '…');
    }

    [Theory]
    [InlineData("돌아왔다. 어서 오너라, 얘야.", "돌아왔다.", "어서 오너라, 얘야.")]
    [InlineData("There it is. Come and see.", "There it is.", "Come and see.")]
    [InlineData("어? 가방 속이 꼼지락거려요.", "어? 가방 속이", "꼼지락거려요.")]
    [InlineData("언덕까지 걸어와서 한 시간 쉬자.", "언덕까지 걸어와서", "한 시간 쉬자.")]
    [InlineData("오늘은 고리가 안 멈춰요", "오늘은 고리가", "안 멈춰요")]
    public void Two_lines_part_between_sentences_and_never_behind_a_short_word_that_leads_on(
        string text, string first, string second)
    {
        Build($"""<label name="words" fontSize="40" wrap="true" size="400 220" text="Two paragraphs:\n{text}"/>""");
        var lines = The<Label>("words").Glyphs.GroupBy(static glyph => glyph.Y, static glyph => (char)glyph.Rune);
        Assert.Equal([first.Replace(" ", ""), second.Replace(" ", "")],
            lines.Skip(1).Select(static line => string.Concat(line)));
    }

    [Fact]
    public void Labels_of_a_kind_share_the_size_of_the_smallest_that_is_shown()
    {
        Build("""
            <row size="900 80">
              <label name="short" kind="tab" fontSize="40" size="150 80" text="a"/>
              <label name="long" kind="tab" fontSize="40" size="150 80" text="aaaa aaaa"/>
              <label name="other" fontSize="40" size="150 80" text="a"/>
            </row>
            """);
        Assert.Equal((29, 40), (The<Label>("short").FittedSize, The<Label>("other").FittedSize));
        root.Child("long")!.SetActive(false);
        Assert.Equal(40, The<Label>("short").FittedSize);
    }

    [Fact]
    public void What_is_wide_follows_the_window_and_takes_its_corners_along_while_the_column_stays()
    {
        Build("""
            <panel size="1080 1920">
              <panel name="all" size="1080 1920"><add type="Wide"/><widget name="corner" size="100" pos="R-20 T"/></panel>
              <panel name="frame" size="1080 100"><add type="Wide" most="1900"/></panel>
              <widget name="page" size="1080 100"><widget name="in" size="100" pos="R 0"/></widget>
            </panel>
            """);
        (float, float, float, float) Seen() => (The<Widget>("all").Width, At("corner").X, The<Widget>("frame").Width, At("in").X);
        Assert.Equal((1080, 470, 1080, 490), Seen());
        Camera.SetWindowAspect(1.6f);
        Assert.Equal((3072, 1466, 1900, 490), Seen());
        Camera.SetWindowAspect(0.3f); // narrower than the column: that is shown smaller
        Assert.Equal((1080, 470, 1080, 490), Seen());
    }
}
