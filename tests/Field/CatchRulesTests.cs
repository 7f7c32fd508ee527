/*
 * Pins the numbers behind catching a creature with tables of inputs and expected results.
 * CatchOdds.Percent gives the chance before the fight, AfterFight adds the rating earned by
 * tapping, TapGauge produces such a rating, and UIAttackDirectBattle.Outcome turns the ring sizes
 * into success, failure or escape. The cases use no stage or server, so a changed result points
 * straight to a rule.
 */
using Game;

namespace Tests.Catch;

public sealed class CatchRulesTests
{
    /// <summary>
    /// The expected values fit 40, plus 5 each for reach and wide ring, plus fightPoint / 1545,
    /// less power / 225. For a power of 10237 that is 45 - 45.498 = -0.498, which truncates to 0
    /// where rounding down would give -1.
    /// </summary>
    [Theory]
    [InlineData(true, false, 1545, 225, 45)] // 44 in double precision
    [InlineData(false, true, 0, 0, 45)]
    [InlineData(true, true, 15450, 100, 59)]
    [InlineData(false, false, 0, 100, 39)]
    [InlineData(true, false, 0, 22500, -55)]
    [InlineData(true, false, 0, 10237, 0)] // truncated towards zero
    [InlineData(true, false, 155000, 0, 145)]
    public void The_chance_before_the_fight_is_truncated_but_not_clamped(
        bool inReach, bool wideRing, int fightPoint, int power, int percent) =>
        Assert.Equal(percent, CatchOdds.Percent(inReach, wideRing, fightPoint, power));

    /// <summary>
    /// Here the result is limited to 5 to 95, unlike the chance before the fight: 145 comes down to
    /// 95 and -55 goes up to 5.
    /// </summary>
    [Theory]
    [InlineData(26, 0, 1, 1, 26)]
    [InlineData(26, 40, 1, 1, 55)]
    [InlineData(26, 80, 1, 1, 85)]
    [InlineData(26, 80, 1, 2, 75)]
    [InlineData(17, 80, 3, 1, 64)]
    [InlineData(76, 80, 1, 1, 95)]
    [InlineData(145, 80, 1, 1, 95)]
    [InlineData(-55, 0, 1, 1, 5)]
    public void Taps_add_less_to_the_chance_for_rare_and_high_grade_creatures(
        int percent, int rating, byte rarity, byte grade, int chance) =>
        Assert.Equal(chance, CatchOdds.AfterFight(percent, rating, new() { _roraz_rarity = rarity, _grade = grade }));

    [Theory]
    [InlineData(0, 5, 0, 0)] // no friend has set off
    [InlineData(1, 5, 0, 40)]
    [InlineData(1, 14, 0, 80)]
    [InlineData(1, 14, 60, 75)] // 0.001 per frame
    [InlineData(3, 14, 60, 65)]
    [InlineData(4, 2, 600, 0)]
    public void Taps_fill_the_gauge_and_every_friend_drains_it(int friends, int taps, int frames, int rating)
    {
        var gauge = new TapGauge();
        for (int i = 0; i < friends; i++)
        {
            gauge.Tap(); // lost, as every friend who sets off empties the gauge
            gauge.AddFriend();
        }
        for (int i = 0; i < taps; i++) gauge.Tap();
        // Sixty steps make one second, which costs 5 points per friend: 80 falls to 75 with one
        // and to 65 with three. The last case shows that the rating stops at 0.
        for (int i = 0; i < frames; i++) gauge.Decay(1 / 60f);
        Assert.Equal(rating, gauge.Rating);
    }

    /// <summary>
    /// The third case is the only FAIL. Each of the following three changes one thing about it, the
    /// marker, the earlier failures or the first ring, and each turns it into an ESCAPE.
    /// </summary>
    [Theory]
    [InlineData(new[] { 0.8f, 1.2f }, DeployVO.eType.Attack, 3, CatchResultType.SUCCESS)]
    [InlineData(new[] { 0.1f, 0 }, DeployVO.eType.Roraz, 0, CatchResultType.ESCAPE)]
    [InlineData(new[] { 1, 0.5f, 0 }, DeployVO.eType.Roraz, 0, CatchResultType.FAIL)] // it stays, but only once
    [InlineData(new[] { 1, 0.5f, 0 }, DeployVO.eType.Attack, 0, CatchResultType.ESCAPE)] // hidden creatures never stay
    [InlineData(new[] { 1, 0.5f, 0 }, DeployVO.eType.Roraz, 1, CatchResultType.ESCAPE)]
    [InlineData(new[] { 1.3f, 0.5f, 0 }, DeployVO.eType.Roraz, 0, CatchResultType.ESCAPE)]
    public void The_sizes_of_all_rings_decide_the_outcome(
        float[] ringSizes, DeployVO.eType marker, int earlierFailures, CatchResultType outcome) =>
        Assert.Equal(outcome, UIAttackDirectBattle.Outcome(ringSizes,
            new() { deploy_type = (int)marker, roraz_capture_fail_count = earlierFailures }));
}
