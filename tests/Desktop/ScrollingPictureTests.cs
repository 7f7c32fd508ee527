/*
 * Draws a picture of two pixels after one second of scrolling and checks that its halves have
 * changed places. Half a width to the left or to the right gives the same result if the picture
 * wraps around, so both speeds share their assertions.
 */
using Desktop;
using Engine;
using Library;
using Raylib_cs;
using Tests.Engine;

namespace Tests;

public sealed class ScrollingPictureTests : StageTest
{
    /// <summary>The picture is red on the left and blue on the right, and scrolls by half its width.</summary>
    [Theory]
    [InlineData(0.5f)]
    [InlineData(-0.5f)]
    public void A_scrolling_picture_continues_with_its_other_edge(float speed)
    {
        Play.Prepare(Options.Read([])!);
        using var window = new GameWindow(180, 320, visible: false);
        var camera = new Node("camera") { LocalPosition = new(0, 0, -500) }.Add<Camera>();
        camera.Interface = true;
        camera.Orthographic = true;
        var picture = new Node("water").Add<Picture>();
        picture.Size = new(1000);
        picture.Bitmap = new(2, 1, [new(255, 0, 0), new(0, 0, 255)]);
        picture.Node.Add<UVScrollHelper>().scrollSpeed = new(speed, 0);
        window.Frame(1);

        var image = window.TakePicture();
        // The two points lie 60 pixels on either side of the middle of the 180 pixel wide window.
        var left = Raylib.GetImageColor(image, 30, 160);
        var right = Raylib.GetImageColor(image, 150, 160);
        Raylib.UnloadImage(image);
        // Comparing two channels also accepts a colour that is blended at the edges.
        Assert.True(left.B > left.R, $"the left side is {left}");
        Assert.True(right.R > right.B, $"the right side is {right}");
    }
}
