using Game;
using QZO.TBL;
using static Game.EAttribute;

namespace Tests.Modes;

public sealed class AdviceTests : StoreTest
{
    public AdviceTests()
    {
        for (int key = 7048; key <= 7057; key++) Rows(new table_string.Data.Values { _key = key, _en_US = $"{key}" });
    }

    [Theory]
    // fire burns wood, which drinks water
    [InlineData(new[] { Wood, Wood, Light, Wood }, new[] { Fire, Fire, Water, Dark }, false, "7048")]
    [InlineData(new[] { Light, Light, Fire, Fire }, new[] { Dark, Dark, Wood, Wood }, false, "7052")] // both suffer
    [InlineData(new[] { Dark, Dark, Dark, Fire }, new[] { Light, Fire, Fire, Wood }, true, "7054")]
    [InlineData(new[] { Water }, new[] { Wood }, false, "7050")] // at the pond, one against one
    public void A_lost_battle_names_its_reason(EAttribute[] mine, EAttribute[] theirs, bool wasHard, string told) =>
        Assert.Equal(told, Advice.For(Team(mine), Team(theirs), wasHard));

    [Theory]
    [InlineData(5, 6, false, "7054")]
    [InlineData(6, 5, false, "7054")]
    [InlineData(6, 6, false, "7052")]
    [InlineData(6, 6, true, "7057")]
    public void Growth_is_advised_only_to_who_can_still_grow_and_aiming_only_to_who_aims(int grade, int awakening, bool isWatched, string told)
    {
        var mine = Team([Fire]);
        mine[0].m_nGrade = grade;
        mine[0].m_nAwakeningCount = awakening;
        Assert.Equal(told, Advice.For(mine, Team([Fire]), wasHard: true, isWatched));
    }

    static CRorazData[] Team(EAttribute[] attributes) =>
        [.. attributes.Select(static attribute => new CRorazData { m_eAttribute = attribute, m_nMaxGrade = 6 })];
}
