using Game;
using QZO.TBL;
using static Game.EAttribute;

namespace Tests.Modes;

public sealed class AdviceTests : StoreTest
{
    public AdviceTests()
    {
        for (int key = 7048; key <= 7052; key++) Rows(new table_string.Data.Values { _key = key, _en_US = $"{key}" });
    }

    [Theory]
    [InlineData(new[] { Wood, Wood, Light, Wood }, new[] { Fire, Fire, Water, Dark }, 100, "7048")] // fire burns wood, which drinks water
    [InlineData(new[] { Light, Light, Fire, Fire }, new[] { Dark, Dark, Wood, Wood }, 100, "7052")] // both suffer
    [InlineData(new[] { Dark, Dark, Dark, Fire }, new[] { Light, Fire, Fire, Wood }, 300, "7051")]
    public void A_lost_battle_names_its_reason(EAttribute[] mine, EAttribute[] theirs, int power, string told) =>
        Assert.Equal(told, Advice.For(Team(mine, 200), Team(theirs, power)));

    static CRorazData[] Team(EAttribute[] attributes, int power) =>
        [.. attributes.Select(attribute => new CRorazData { m_eAttribute = attribute, m_nCombatPoint = power })];
}
