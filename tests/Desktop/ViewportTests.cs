/*
 * Checks how Viewport fits the interface into a window and converts the pointer to its units,
 * which start in the middle and run upwards. The column is 1080 by 1920 units; a wider window
 * shows more at the sides.
 */
using System.Numerics;
using Desktop;
using Engine;

namespace Tests;

public sealed class ViewportTests
{
    /// <summary>The window in pixels; the pointer from its upper left corner, in the system's units.</summary>
    [Theory]
    [InlineData(540, 960, 1, 0, 0, -540, 960)]
    [InlineData(540, 960, 1, 405, 720, 270, -480)]
    [InlineData(1920, 1080, 1, 1920, 1080, 1706.67, -960)]
    [InlineData(3840, 2160, 2, 1920, 1080, 1706.67, -960)] // a desktop that measures in points
    [InlineData(3840, 2160, 2, 960, 270, 0, 480)]
    [InlineData(360, 1000, 1, 0, 180, -540, 960)] // 640 of 1000 lines
    [InlineData(720, 2000, 2, 180, 820, 0, -960)]
    public void A_pointer_position_is_converted_to_interface_units(int width, int height, float density, float x, float y,
        float unitsRight, float unitsUp)
    {
        // At density 2, the pointer (180, 820) is pixel (360, 1640). In a 720 by 2000 window the
        // column is 1280 high below a bar of 360, so that is its lower edge, -960.
        var position = new Viewport(width, height).ToInterface(new(x, y), density);
        Assert.True(Vector2.Distance(new(unitsRight, unitsUp), position) < 0.1f, $"{position}");
    }

    [Fact]
    public void Only_a_window_narrower_than_the_column_has_bars_above_and_below()
    {
        Assert.Equal((0, 1080), (new Viewport(1920, 1080).Area.Y, new Viewport(1920, 1080).Area.Height));
        Assert.Equal((180, 640), (new Viewport(360, 1000).Area.Y, new Viewport(360, 1000).Area.Height));
        Assert.Equal(Camera.ColumnAspect, new Viewport(360, 1000).Aspect);
    }
}
