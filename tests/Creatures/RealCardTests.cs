using System.Reflection;
using Game;
using QZO.TBL;

namespace Tests;

/// <summary>The cards that can be had, on the creatures that there are.</summary>
public sealed class RealCardTests : StoreTest
{
    const int SpecialSlot = 3;

    static readonly List<FieldInfo> numbers =
        [.. typeof(CRorazData).GetFields().Where(static field => field.FieldType == typeof(int) || field.FieldType == typeof(float))];
    static readonly FieldInfo[] stats = typeof(CStat).GetFields();

    [Fact]
    public void Every_card_in_every_grade_does_something_for_every_creature_that_may_wear_it()
    {
        RealTables.Load();
        int first = table_option_card.Data._list.Min(static card => card._key);
        List<string> useless = [];
        foreach (var creature in table_roraz.Data._list)
        {
            CRorazData roraz = new(creature._key, 0);
            string without = NumbersWith(roraz, first, 0);
            foreach (var card in table_option_card.Data._list)
            {
                if (!roraz.Fits(SpecialSlot, TableManager.GetItem(card._key)!._item_type)) continue;
                // a copying card finds the first one before it
                bool changes = NumbersWith(roraz, first, card._key) != without;
                if (!changes && !roraz.m_OptCard![SpecialSlot].listInfo.Exists(WaitsForBattle))
                    useless.Add($"card {card._key} on {creature._model}");
            }
            var skill = table_roraz_skill.Data.GetItem(creature._skill_key)!;
            if (skill._skill_up_dam + skill._skill_up_time_1 == 0) useless.Add($"a higher skill level on {creature._model}");
        }
        Assert.Empty(useless);
    }

    static string NumbersWith(CRorazData roraz, int first, int special)
    {
        roraz.SetOptionCard([first, 0, 0, special]);
        var own = numbers.Select(field => field.GetValue(roraz));
        return string.Join(' ', own.Concat(stats.Select(field => field.GetValue(roraz.m_cAddStat))));
    }

    static bool WaitsForBattle(CCardInfo line) =>
        Skills.Is<DeBuff>(line.strType) && !(line.IsPermanent && BattleManager.IsContinedPreCalcOptionCard(line.strType));
}
