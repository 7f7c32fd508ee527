/*
 * Feeds DynamicResolution with simulated seconds and compares its state after each, written as a
 * string of signs. The state carries over from one Run to the next within a test, so the order of
 * the calls matters.
 */
using Desktop;

namespace Tests;

public sealed class DynamicResolutionTests
{
    readonly DynamicResolution resolution = new();

    /// <summary>
    /// Runs seconds with the given numbers of frames. Returns "-" for each that ended at half resolution, "=" for the
    /// others.
    /// </summary>
    string Run(params int[] seconds) => string.Concat(seconds.Select(frames =>
    {
        // The tiny surplus makes the frames add up to slightly more than a second, so rounding
        // cannot leave it unfinished.
        for (int i = 0; i < frames; i++) resolution.AddFrame(1.0 / frames + 1e-9);
        return resolution.IsOn ? '-' : '=';
    }));

    static int[] Repeat(int count, int frames) => [.. Enumerable.Repeat(frames, count)];

    [Fact]
    public void A_slow_second_halves_the_resolution_unless_it_is_the_first_one()
    {
        Assert.Equal("====", Run(30, 60, 60, 56));
        Assert.Equal("--", Run(50, 60));
    }

    [Fact]
    public void Full_resolution_is_kept_if_half_of_it_is_hardly_faster()
    {
        // Half resolution raises 40 frames only to 43, so it is given up and not tried again, even
        // at 20.
        Assert.Equal("=-=====", Run(60, 40, 43, 40, 30, 20, 40));
    }

    [Fact]
    public void Half_resolution_is_kept_while_it_helps_and_frames_are_still_slow()
    {
        Assert.Equal("=-" + new string('-', 40), Run([60, 30, .. Repeat(40, 45)]));
    }

    [Fact]
    public void Full_resolution_returns_after_ten_fast_seconds_and_after_twice_as_long_each_time_it_was_too_early()
    {
        Assert.Equal("=-" + new string('-', 9) + "=", Run([60, 50, .. Repeat(10, 60)]));
        // Full resolution lasted one second after the first return, so 20 fast seconds are needed
        // now, and 40 after the next early return.
        Assert.Equal("-" + new string('-', 19) + "=", Run([50, .. Repeat(20, 60)]));
        Assert.Equal("==-" + new string('-', 39) + "=", Run([60, 60, 50, .. Repeat(40, 60)]));
        // that lasted, so the next trial takes ten seconds again
        Assert.Equal(new string('=', 50) + "-" + new string('-', 9) + "=",
            Run([.. Repeat(50, 60), 50, .. Repeat(10, 60)]));
    }

    [Fact]
    public void A_single_long_frame_does_not_count_as_slow()
    {
        Run(60, 60);
        resolution.AddFrame(0.3);
        // With the 0.3 seconds, 42 frames of 1/60 fill a second: 43 frames, which would be slow if
        // they were simply counted.
        Assert.Equal("==", Run(60, 60));
    }
}
