/*
 * Checks the texture that Glyphs fills with letters, and the height at which letters are placed.
 * Both tests need an open window, because the glyphs are drawn through its Quads.
 */
using Desktop;
using Desktop.Ui;
using Raylib_cs;
using Tests.Engine;

namespace Tests;

public sealed class GlyphTests : StageTest
{
    [Fact]
    public void A_full_glyph_texture_is_replaced_by_an_empty_one()
    {
        Play.Prepare(Options.Read([])!);
        using var window = new GameWindow(180, 320, visible: false);
        using var glyphs = new Glyphs(window.Quads);
        // Counting up from the first syllable asks for a new glyph each time, which fills the
        // textures.
        int textures = 0, syllable = '가';
        Glyphs.Region last = default;
        while (textures < 3) // the small one, the large one, and its replacement
        {
            last = glyphs.Find(syllable++, isBold: true, 90, outline: 0, phase: 0);
            // A glyph in the upper left corner is the first in its texture, so each one marks a
            // new texture.
            if (last is { X: 0, Y: 0, Width: > 0 }) textures++;
        }

        var image = Raylib.LoadImageFromTexture(glyphs.Texture);
        // The third texture holds just this one glyph; anything visible to its right would be left
        // over from before.
        for (int x = last.Width; x < image.Width; x++)
            Assert.Equal(0, Raylib.GetImageColor(image, x, last.Height / 2).A);
        Raylib.UnloadImage(image);
    }

    [Fact]
    public void A_full_stop_is_on_the_baseline_like_the_letters()
    {
        Play.Prepare(Options.Read([])!);
        using var window = new GameWindow(180, 320, visible: false);
        using var glyphs = new Glyphs(window.Quads);
        for (int size = 12; size <= 40; size++)
            foreach (bool isBold in (bool[])[false, true])
                Assert.Equal(BottomOf('x', isBold, size), BottomOf('.', isBold, size));

        int BottomOf(char letter, bool isBold, int size)
        {
            var region = glyphs.Find(letter, isBold, size, outline: 0, phase: 0);
            // Says where the glyph's lower edge lies relative to its origin, which makes glyphs of
            // different heights comparable.
            return region.Height - region.Top;
        }
    }
}
