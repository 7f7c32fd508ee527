using Game;

namespace Tests.Catch;

public sealed class CatchRulesTests
{
    [Theory]
    [InlineData(true, false, 2200, 2200, 50)]
    [InlineData(true, false, 2200, 4400, 20)]
    [InlineData(false, false, 2200, 2200, 45)]
    [InlineData(true, true, 2200, 2200, 55)]
    [InlineData(true, false, 200, 5000, 5)]
    [InlineData(true, false, 0, 0, 5)]
    [InlineData(true, false, 60000, 1500, 95)]
    public void The_chance_follows_the_decks_power_against_the_creatures(bool inReach, bool wideRing, int fightPoint,
        int power, int percent) =>
        Assert.Equal(percent, CatchOdds.Percent(inReach, wideRing, fightPoint, power));

    [Theory]
    [InlineData(15, 0, 15)]
    [InlineData(15, 40, 37)]
    [InlineData(15, 80, 60)]
    [InlineData(65, 80, 95)]
    [InlineData(95, 80, 95)]
    public void The_gauge_helps_most_where_the_chance_is_small(int percent, int rating, int chance) =>
        Assert.Equal(chance, CatchOdds.AfterFight(percent, rating));

    [Theory]
    [InlineData(2, 0, 10)] // two taps a second for the four seconds after the last friend has set off
    [InlineData(4, 35, 55)]
    [InlineData(7, 78, 80)]
    public void The_gauge_asks_the_same_of_one_friend_as_of_four(int tapsPerSecond, int least, int most)
    {
        const int Seconds = 4, Frames = 56;
        int RatingOf(int friends)
        {
            var gauge = new TapGauge();
            gauge.Tap(); // nobody has set off
            for (int i = 0; i < friends; i++)
            {
                gauge.Join();
                for (int frame = 0; frame < Seconds * Frames; frame++)
                {
                    if (frame * tapsPerSecond % Frames < tapsPerSecond) gauge.Tap();
                    gauge.Pass(1f / Frames);
                }
            }
            return gauge.Rating;
        }
        Assert.InRange(RatingOf(1), least, most);
        Assert.Equal(RatingOf(1), RatingOf(4));
    }

    [Theory]
    [InlineData(new[] { 0.8f, 1.2f }, 2, 3, CatchResultType.SUCCESS)]
    [InlineData(new[] { 0.1f, 0 }, 1, 0, CatchResultType.ESCAPE)]
    [InlineData(new[] { 1, 0.5f, 0 }, 1, 0, CatchResultType.FAIL)]
    [InlineData(new[] { 1, 0.5f, 0 }, 2, 0, CatchResultType.ESCAPE)]
    [InlineData(new[] { 1, 0.5f, 0 }, 1, 1, CatchResultType.ESCAPE)]
    [InlineData(new[] { 1.3f, 0.5f, 0 }, 1, 0, CatchResultType.ESCAPE)]
    public void Aim_rings_decide_together(float[] rings, int kind, int failures, CatchResultType outcome) =>
        Assert.Equal(outcome, UIAttackDirectBattle.Outcome(rings, new() { deploy_type = kind, roraz_capture_fail_count = failures }));
}
