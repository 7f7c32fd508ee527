using Desktop;

namespace Tests;

public sealed class DynamicResolutionTests
{
    readonly DynamicResolution resolution = new();

    /// <summary>Seconds, each with so many frames; tells which of them ended with half the lines.</summary>
    string Show(params int[] seconds) => string.Concat(seconds.Select(frames =>
    {
        for (int i = 0; i < frames; i++) resolution.AddFrame(1.0 / frames + 1e-9);
        return resolution.IsOn ? '-' : '=';
    }));

    static int[] Times(int count, int frames) => [.. Enumerable.Repeat(frames, count)];

    [Fact]
    public void A_slow_second_halves_them_unless_it_is_the_first_of_a_size()
    {
        Assert.Equal("====", Show(30, 60, 60, 56));
        Assert.Equal("--", Show(50, 60));
    }

    [Fact]
    public void They_stay_whole_for_good_where_half_of_them_is_hardly_faster()
    {
        Assert.Equal("=-=====", Show(60, 40, 43, 40, 30, 20, 40));
    }

    [Fact]
    public void They_stay_halved_while_that_helps_and_frames_are_still_too_few()
    {
        Assert.Equal("=-" + new string('-', 40), Show([60, 30, .. Times(40, 45)]));
    }

    [Fact]
    public void After_ten_good_seconds_they_come_back_and_each_time_that_was_too_early_after_twice_as_long()
    {
        Assert.Equal("=-" + new string('-', 9) + "=", Show([60, 50, .. Times(10, 60)]));
        Assert.Equal("-" + new string('-', 19) + "=", Show([50, .. Times(20, 60)]));
        Assert.Equal("==-" + new string('-', 39) + "=", Show([60, 60, 50, .. Times(40, 60)]));
        // that lasted: the next time is a first one again
        Assert.Equal(new string('=', 50) + "-" + new string('-', 9) + "=", Show([.. Times(50, 60), 50, .. Times(10, 60)]));
    }

    [Fact]
    public void A_single_long_frame_has_only_loaded_something()
    {
        Show(60, 60);
        resolution.AddFrame(0.3);
        Assert.Equal("==", Show(60, 60));
    }
}
