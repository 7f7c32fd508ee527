/*
 * Checks the two edges of HealthTrail: on a loss Low drops at once and High follows, by 0.3 in
 * 0.15 s; on a gain High jumps and Low needs 1 s for 0.3.
 */
using Game;

namespace Tests.Battle;

public sealed class HealthTrailTests
{
    [Theory]
    [InlineData(1, 0.4f, 0.15f, 0.4f, 0.7f), InlineData(1, 0.4f, 0.3f, 0.4f, 0.4f)]
    [InlineData(0.4f, 1, 1, 0.7f, 1), InlineData(0, 1, 0.02f, 1, 1)]
    public void A_loss_drains_quickly_a_gain_fills_slowly_and_a_revival_is_shown_immediately(
        float from, float to, float seconds, float low, float high)
    {
        var health = new HealthTrail(from);
        for (int step = 0; step < seconds * 1000; step++) health.Follow(to, 0.001f);
        Assert.Equal(low, health.Low, 0.01f);
        Assert.Equal(high, health.High, 0.01f);
    }
}
