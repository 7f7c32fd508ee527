using Desktop;
using Desktop.Ui;
using Raylib_cs;
using Tests.Engine;

namespace Tests;

public sealed class GlyphTests : StageTest
{
    [Fact]
    public void A_full_sheet_begins_anew_without_the_old_letters()
    {
        Play.Prepare(Options.Read([])!);
        using var window = new GameWindow(180, 320, visible: false);
        using var glyphs = new Glyphs(window.Quads);
        int begun = 0, syllable = '가';
        Glyphs.Region last = default;
        while (begun < 3) // a small sheet, a large one, and the next
            if ((last = glyphs.Find(syllable++, isBold: true, 90, outline: 0, phase: 0)) is { X: 0, Y: 0, Width: > 0 }) begun++;

        var sheet = Raylib.LoadImageFromTexture(glyphs.Texture);
        for (int x = last.Width; x < sheet.Width; x++) Assert.Equal(0, Raylib.GetImageColor(sheet, x, last.Height / 2).A);
        Raylib.UnloadImage(sheet);
    }
    [Fact]
    public void A_full_stop_stands_on_the_line_like_the_letters()
    {
        Play.Prepare(Options.Read([])!);
        using var window = new GameWindow(180, 320, visible: false);
        using var glyphs = new Glyphs(window.Quads);
        for (int size = 12; size <= 40; size++)
            foreach (bool isBold in (bool[])[false, true])
                Assert.Equal(Foot('x', isBold, size), Foot('.', isBold, size));

        int Foot(char letter, bool isBold, int size)
        {
            var place = glyphs.Find(letter, isBold, size, outline: 0, phase: 0);
            return place.Height - place.Top;
        }
    }
}
