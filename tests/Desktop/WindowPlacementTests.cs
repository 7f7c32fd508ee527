/*
 * Checks where a window goes when it is opened again or leaves full screen, given the screens that
 * exist. Fit may move and shrink it; EnsureVisible leaves it alone as long as part of it can be
 * seen.
 */
using Desktop;
using Area = Desktop.WindowPlacement.Area;

namespace Tests;

public sealed class WindowPlacementTests
{
    static readonly Area desktop = new(0, 0, 1920, 1080);
    static readonly Area secondScreen = new(1920, -200, 2560, 1440);
    static readonly Area laptop = new(0, 0, 1280, 800);

    [Fact]
    public void A_window_is_restored_where_it_was_left_if_that_position_still_exists()
    {
        Check(new(700, 67, 540, 945), new(700, 67, 540, 945), desktop);
        Check(new(-200, 100, 900, 700), new(0, 100, 900, 700), desktop); // partly beyond the edge
        Check(new(2000, -150, 1600, 1200), new(2000, -150, 1600, 1200), desktop, secondScreen);
        // The second screen is gone: 1920 - 1600 = 320 is the last position that fits, and the
        // height is cut to 1080 - 80 = 1000, with 40 left above and below.
        Check(new(2000, -150, 1600, 1200), new(320, 40, 1600, 1000), desktop);
        Check(new(700, 67, 1100, 945), new(180, 67, 1100, 720), laptop);
        Check(new(100, -560, 1080, 1920), new(100, 40, 1080, 720), laptop); // larger than the screen
    }

    [Fact]
    public void A_window_that_was_full_screen_returns_to_its_old_position_if_a_screen_is_still_there()
    {
        Area halfOut = new(-200, 100, 540, 1000);
        Area farOut = new(2600, 100, 540, 945);
        Assert.Equal(halfOut, WindowPlacement.EnsureVisible(halfOut, [desktop]));
        Assert.Equal(farOut, WindowPlacement.EnsureVisible(farOut, [desktop, secondScreen]));
        // Moved left just until it fits, 1920 - 540 = 1380, with its size unchanged.
        Assert.Equal(new(1380, 100, 540, 945), WindowPlacement.EnsureVisible(farOut, [desktop]));
        Assert.Equal(farOut, WindowPlacement.EnsureVisible(farOut, [])); // all screens are switched off
    }

    static void Check(Area saved, Area expected, params Area[] screens) =>
        Assert.Equal(expected, WindowPlacement.Fit(saved, screens));
}
