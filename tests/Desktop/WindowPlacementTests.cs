using Desktop;
using Area = Desktop.WindowPlacement.Area;

namespace Tests;

public sealed class WindowPlacementTests
{
    static readonly Area desk = new(0, 0, 1920, 1080);
    static readonly Area beside = new(1920, -200, 2560, 1440);
    static readonly Area notebook = new(0, 0, 1280, 800);

    [Fact]
    public void A_window_comes_back_where_it_was_left_unless_that_place_is_gone()
    {
        Check(new(700, 67, 540, 945), new(700, 67, 540, 945), desk);
        Check(new(-200, 100, 900, 700), new(0, 100, 900, 700), desk); // half beyond the edge
        Check(new(2000, -150, 1600, 1200), new(2000, -150, 1600, 1200), desk, beside);
        Check(new(2000, -150, 1600, 1200), new(320, 40, 1600, 1000), desk);
        Check(new(700, 67, 1100, 945), new(180, 67, 1100, 720), notebook);
        Check(new(100, -560, 1080, 1920), new(100, 40, 1080, 720), notebook); // larger than the screen from the start
    }

    [Fact]
    public void A_window_that_was_full_comes_back_where_it_was_unless_no_screen_is_there_any_more()
    {
        Area halfOut = new(-200, 100, 540, 1000);
        Area farOut = new(2600, 100, 540, 945);
        Assert.Equal(halfOut, WindowPlacement.EnsureVisible(halfOut, [desk]));
        Assert.Equal(farOut, WindowPlacement.EnsureVisible(farOut, [desk, beside]));
        Assert.Equal(new(1380, 100, 540, 945), WindowPlacement.EnsureVisible(farOut, [desk]));
        Assert.Equal(farOut, WindowPlacement.EnsureVisible(farOut, [])); // all are off for the night
    }

    static void Check(Area left, Area comesBack, params Area[] screens) => Assert.Equal(comesBack, WindowPlacement.Fit(left, screens));
}
