/*
 * Checks which text Advice.For chooses after a defeat, given the attributes of both teams, their
 * growth, and whether the battle was hard or automatic. The constructor stores a text for each key
 * from 7048 to 7057 that consists of the key itself, so an expected text can be written as its
 * key. Team builds monsters from attributes alone, and a test sets further values where they
 * matter.
 */
using Game;
using QZO.TBL;
using static Game.EAttribute;

namespace Tests.Modes;

public sealed class AdviceTests : StoreTest
{
    /// <summary>The keys of the texts, which the tests use as texts too.</summary>
    const string BeatFire = "7048", BeatWood = "7050", AimBetter = "7052", Grow = "7054", Reorder = "7057";

    public AdviceTests()
    {
        for (int key = 7048; key <= 7057; key++)
            AddRows(new table_string.Data.Values { _key = key, _en_US = $"{key}" });
    }

    [Theory]
    // fire burns wood, which drinks water
    [InlineData(new[] { Wood, Wood, Light, Wood }, new[] { Fire, Fire, Water, Dark }, false, BeatFire)]
    // light and dark beat each other
    [InlineData(new[] { Light, Light, Fire, Fire }, new[] { Dark, Dark, Wood, Wood }, false, AimBetter)]
    [InlineData(new[] { Dark, Dark, Dark, Fire }, new[] { Light, Fire, Fire, Wood }, true, Grow)]
    [InlineData(new[] { Water }, new[] { Wood }, false, BeatWood)] // at the pond, one against one
    public void The_advice_after_a_defeat_names_the_likely_reason(EAttribute[] mine, EAttribute[] theirs, bool wasHard,
        string advice) =>
        Assert.Equal(advice, Advice.For(Team(mine), Team(theirs), wasHard));

    [Theory]
    [InlineData(5, 6, false, Grow)]
    [InlineData(6, 5, false, Grow)]
    [InlineData(6, 6, false, AimBetter)]
    [InlineData(6, 6, true, Reorder)]
    public void Growth_is_advised_only_if_possible_and_aiming_only_after_a_manual_battle(int grade,
        int awakening, bool isAutomatic, string advice)
    {
        // Equal attributes give no side an advantage. Growth is advised while the grade or the
        // awakening count is below 6; the grade's limit is the m_nMaxGrade set by Team. With both
        // at 6, isAutomatic decides.
        var mine = Team([Fire]);
        mine[0].m_nGrade = grade;
        mine[0].m_nAwakeningCount = awakening;
        Assert.Equal(advice, Advice.For(mine, Team([Fire]), wasHard: true, isAutomatic));
    }

    static CRorazData[] Team(EAttribute[] attributes) =>
        [.. attributes.Select(static attribute => new CRorazData { m_eAttribute = attribute, m_nMaxGrade = 6 })];
}
