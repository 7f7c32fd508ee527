/*
 * Turns tiny drawings in a temporary project into sprites and checks the indexes, the painted
 * pictures and the error messages. The constructor writes the tables and the picture sea before
 * each test; a test then adds or overwrites files and either runs SpritesStep into out or calls
 * SpriteList.Load, which is enough to find mistakes. An index leads from a name to a page and a
 * rectangle in it, and the tests decode that page to look at its size or pixels.
 */
using Content;
using Engine;

namespace Tests;

public sealed class SpriteTests : TempFolder
{
    public SpriteTests()
    {
        // The pixel checks rely on the main colour of gold, #fa0. The two name tables below have
        // only a header until a test overwrites one.
        Write("sprites/colours.csv", "name,light,main,dark,deep\ngold,#ff0,#fa0,#a60,#630");
        Write("sprites/names.csv", "name,kind,colour");
        Write("design/item_icons.csv", "name,kind,colour");
        Write("pictures/sea.svg", Svg("width='700' height='20'", "<rect width='700' height='20' fill='#00f'/>"));
    }

    [Fact]
    public void The_build_writes_all_sprites_to_pages_and_indexes()
    {
        // The name button-gold stands for the drawing kit/button in gold, so the drawing's own
        // black for --main has to give way to #fa0.
        Write("sprites/names.csv", "name,kind,colour\nbutton-gold,kit/button,gold");
        Write("sprites/kit/button.svg",
            Svg("width='21' height='12' data-slice='4 5 6 7' style='--main:#000'",
                "<rect width='21' height='12' fill='var(--main)'/>"));
        new SpritesStep().Run(new Build(folder, Path.Combine(folder, "out")));

        var small = SpriteIndex.Load(Path.Combine(folder, "out/sprites/small.txt"));
        var button = small.Find("button-gold")!;
        Assert.Equal((21, 12, new SpriteSlice(4, 5, 6, 7)), (button.Width, button.Height, button.Slice));
        // The small index halves the size in pixels and rounds up, 21 x 12 to 11 x 6, while the
        // width, height and slice above stay in the units of the drawing.
        Assert.Equal((11, 6), (button.Rect.Width, button.Rect.Height));
        using var page = SkiaSharp.SKBitmap.Decode(Path.Combine(folder, "out", button.Page));
        Assert.Equal(SkiaSharp.SKColor.Parse("#fa0"), page.GetPixel(button.Rect.X, button.Rect.Y));
        // The pixel just outside the rectangle must have the sprite's colour too, so that
        // smoothing at the edge does not mix in something else.
        Assert.Equal(SkiaSharp.SKColor.Parse("#fa0"), page.GetPixel(button.Rect.X - 1, button.Rect.Y));
        // A picture is listed in the small index under a longer name and at half its width, 350 of
        // 700, on a page no wider than itself. The large index has it under its plain name.
        var sea = small.Find("Bundle/rawtextures/sea")!;
        using var picture = SkiaSharp.SKBitmap.Decode(Path.Combine(folder, "out", sea.Page));
        Assert.Equal((700, 350, 350), (sea.Width, sea.Rect.Width, picture.Width));
        Assert.Equal("pictures/sea.png",
            SpriteIndex.Load(Path.Combine(folder, "out/sprites/large.txt")).Find("sea")!.Page);
        // The uncoloured drawing has no entry of its own here, only the name from the table.
        Assert.Null(small.Find("button"));
    }

    [Fact]
    public void An_icon_is_also_rendered_enlarged()
    {
        Write("sprites/kit/pear.svg", Svg("width='128' height='128'", "<circle cx='64' cy='64' r='60' fill='#0f0'/>"));
        Write("sprites/kit/wide.svg", Svg("width='128' height='64'", "<rect width='128' height='64' fill='#0f0'/>"));
        new SpritesStep().Run(new Build(folder, Path.Combine(folder, "out")));
        var small = SpriteIndex.Load(Path.Combine(folder, "out/sprites/small.txt"));
        var pear = small.Find("pear")!;
        var large = small.Find(SpriteInfo.EnlargedName("pear"))!;
        // Both versions report a width of 128, so they take the same room in a layout, but the
        // normal one has 64 pixels and the enlarged one 192.
        Assert.Equal((128, 64, 128, 192), (pear.Width, pear.Rect.Width, large.Width, large.Rect.Width));
        using var picture = SkiaSharp.SKBitmap.Decode(Path.Combine(folder, "out", large.Page));
        Assert.Equal(192, picture.Width);
        // The drawing that is twice as wide as high gets no enlarged version.
        Assert.Null(small.Find(SpriteInfo.EnlargedName("wide")));
    }

    [Fact]
    public void A_picture_of_an_interrupted_build_is_painted_again_after_its_change_is_undone()
    {
        Write("sprites/pear.svg", Svg("width='9' height='9'", "<circle cx='4' cy='4' r='4' fill='#0f0'/>"));
        var build = new Build(folder, Path.Combine(folder, "out"));
        new SpritesStep().Run(build);
        var picture = Path.Combine(folder, "out/pictures/sea.png");
        var finished = File.ReadAllBytes(picture);
        // an interrupted build does not save its manifest
        var interrupted = new BuildManifest(Path.Combine(folder, "out/sprites/built.txt"));
        // Asks as a build would after the drawing has changed, so the answer must be no.
        Assert.False(interrupted.IsUpToDate(picture, "changed"));
        // The drawing itself is the same as in the finished build, so the next run must not
        // conclude from it alone that this picture is still right.
        File.WriteAllText(picture, "changed");

        new SpritesStep().Run(build);
        Assert.Equal(finished, File.ReadAllBytes(picture));
    }

    [Theory]
    [InlineData("<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'>\n<rect></svg>", "sprites/bad.svg:2: ")]
    [InlineData("<svg xmlns='http://www.w3.org/2000/svg' width='9'/>", "sprites/bad.svg:1: <svg> needs a height")]
    [InlineData("<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'>\n<image href='no.svg' width='9' height='9'/></svg>",
        "sprites/bad.svg:2: there is no drawing no.svg")]
    [InlineData("<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'>\n<image href='bad.svg' width='9' height='9'/></svg>",
        "sprites/bad.svg:2: bad.svg would include itself")]
    [InlineData("<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9' data-slice='1 2'/>",
        "sprites/bad.svg:1: data-slice needs four numbers")]
    public void A_mistake_in_a_drawing_is_reported(string svg, string message)
    {
        Write("sprites/bad.svg", svg);
        // The place comes first, as the path within the project and the line. Only the start is
        // compared, so the rest of a parser's message may vary.
        Assert.StartsWith(message, Assert.Throws<ContentException>(() => SpriteList.Load(folder)).Message);
    }

    [Fact]
    public void Two_drawings_with_the_same_name_are_reported()
    {
        // A sprite is named after its file without the folder, so this one clashes with the
        // picture from the constructor.
        Write("sprites/kit/sea.svg", Svg("width='9' height='9'", ""));
        Assert.Equal("sprites/kit/sea.svg: 'sea' is also in pictures/sea.svg",
            Assert.Throws<ContentException>(() => SpriteList.Load(folder)).Message);
    }

    /// <summary>
    /// Both arguments are inserted as they are and must be well-formed; attribute values are in
    /// single quotes to fit the strings in the tests.
    /// </summary>
    static string Svg(string attributes, string body) =>
        $"<svg xmlns='http://www.w3.org/2000/svg' {attributes}>{body}</svg>";
}
