using System.Numerics;
using Desktop;
using Engine;

namespace Tests;

public sealed class ViewportTests
{
    /// <summary>Windows in pixels, and a pointer from their upper left corner as the system counts it.</summary>
    [Theory]
    [InlineData(540, 960, 1, 0, 0, -540, 960)]
    [InlineData(540, 960, 1, 405, 720, 270, -480)]
    [InlineData(1920, 1080, 1, 1920, 1080, 1706.67, -960)]
    [InlineData(3840, 2160, 2, 1920, 1080, 1706.67, -960)] // a desktop that counts in points
    [InlineData(3840, 2160, 2, 960, 270, 0, 480)]
    [InlineData(360, 1000, 1, 0, 180, -540, 960)] // 640 of 1000 lines
    [InlineData(720, 2000, 2, 180, 820, 0, -960)]
    public void The_pointer_is_where_the_player_sees_it(int width, int height, float density, float x, float y,
        float unitsRight, float unitsUp)
    {
        var at = new Viewport(width, height).ToInterface(new(x, y), density);
        Assert.True(Vector2.Distance(new(unitsRight, unitsUp), at) < 0.1f, $"{at}");
    }

    [Fact]
    public void Only_a_window_narrower_than_the_column_has_ink_above_and_below()
    {
        Assert.Equal((0, 1080), (new Viewport(1920, 1080).Area.Y, new Viewport(1920, 1080).Area.Height));
        Assert.Equal((180, 640), (new Viewport(360, 1000).Area.Y, new Viewport(360, 1000).Area.Height));
        Assert.Equal(Camera.ColumnAspect, new Viewport(360, 1000).Aspect);
    }
}
