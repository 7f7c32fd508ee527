/*
 * Checks in a hidden window that portraits are there whenever they are shown. The first test
 * drives Portraits directly: Find returns a region and asks for the portrait, DrawPending draws
 * what was asked for, and SetWindowHeight changes the size that is wanted. The second goes through
 * a Picture and a whole frame, and looks at the pixels of the window.
 */
using Desktop;
using Desktop.Toon;
using Desktop.Ui;
using Engine;
using Engine.Models;
using Game;
using Raylib_cs;
using Tests.Engine;

namespace Tests;

public sealed class PortraitTests : StageTest
{
    const string PortraitName = CommonUtil.PortraitFolder + "clovercat_1";

    [Fact]
    public void A_portrait_is_never_blank_while_it_is_redrawn_for_another_window_height()
    {
        Play.Prepare(Options.Read([])!);
        using var window = new GameWindow(180, 320, visible: false);
        using var portraits = new Portraits(new ToonRenderer(), Figure.Find);
        portraits.SetWindowHeight(900);
        portraits.Find(PortraitName);
        portraits.DrawPending();
        foreach (int height in (int[])[1100, 900])
        {
            portraits.SetWindowHeight(height);
            // Nothing has been drawn for the new height yet, so this must still be the finished
            // portrait of the old size.
            var before = portraits.Find(PortraitName)!.Value;
            Assert.True(IsDrawn(before));
            portraits.DrawPending();
            var after = portraits.Find(PortraitName)!.Value;
            Assert.True(IsDrawn(after));
            // Without a change in width the portrait would not have been redrawn at all.
            Assert.NotEqual(before.Width, after.Width);
        }
    }

    [Fact]
    public void A_portrait_is_drawn_before_the_first_frame_that_shows_it()
    {
        Play.Prepare(Options.Read([])!);
        using var window = new GameWindow(180, 320, visible: false);
        var camera = new Node("camera") { LocalPosition = new(0, 0, -500) }.Add<Camera>();
        camera.Interface = true;
        camera.Orthographic = true;
        var face = new Node("face").Add<Picture>();
        face.Size = new(1000);
        face.Image = PortraitName;
        // There is just one frame, so the portrait must be both requested and drawn within it.
        window.Frame(1 / 60f);
        var picture = window.TakePicture();
        var middle = Raylib.GetImageColor(picture, 90, 160);
        Raylib.UnloadImage(picture);
        Assert.True(middle.G > 0, "the middle is black");
    }

    /// <summary>By the middle of its cell, on a page that has eight cells a row.</summary>
    static bool IsDrawn(TextureCache.Region region)
    {
        int side = 8 * (int)region.Width;
        // The region has only the texture's number, so the size and format needed to read it back
        // are supplied here. A cell 100 wide, for example, means a page of 800 by 800.
        var page = Raylib.LoadImageFromTexture(new()
        {
            Id = region.Texture, Width = side, Height = side, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8,
        });
        // Texture coordinates run from 0 to 1; their mean is the middle of the cell, and
        // multiplying by the side gives the pixel.
        float u = (region.U + region.U2) / 2;
        float v = (region.V + region.V2) / 2;
        var middle = Raylib.GetImageColor(page, (int)(u * side), (int)(v * side));
        Raylib.UnloadImage(page);
        return middle.A == 255;
    }
}
