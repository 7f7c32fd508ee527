/*
 * Reads the icon file and checks the size, format and transparency of its images.
 */
using Desktop;
using Raylib_cs;

namespace Tests;

public sealed class WindowIconTests
{
    [Fact]
    public void The_icon_file_has_images_for_every_taskbar()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Error); // as it is once a window is open
        var pictures = WindowIcon.Read(Path.Combine(Play.ContentFolder, "icon.ico"));
        // The images are in order of size, so the first and last give the range.
        Assert.Equal((16, 256), (pictures[0].Width, pictures[^1].Width));
        Assert.All(pictures, static picture =>
        {
            Assert.Equal(PixelFormat.UncompressedR8G8B8A8, picture.Format); // the window takes no other
            // The corner must be transparent and the middle opaque, which an image with lost
            // transparency would fail.
            Assert.Equal(0, Raylib.GetImageColor(picture, 0, 0).A);
            Assert.Equal(255, Raylib.GetImageColor(picture, picture.Width / 2, picture.Height / 2).A);
        });
    }
}
