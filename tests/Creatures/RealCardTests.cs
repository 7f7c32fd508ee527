using System.Reflection;
using Game;
using QZO.TBL;

namespace Tests;

/// <summary>All option cards of the game on all its monsters.</summary>
public sealed class RealCardTests : StoreTest
{
    const int SpecialSlot = 3;

    static readonly List<FieldInfo> numbers =
        [.. typeof(CRorazData).GetFields().Where(static field => field.FieldType == typeof(int) || field.FieldType == typeof(float))];
    static readonly FieldInfo[] stats = typeof(CStat).GetFields();

    [Fact]
    public void Every_card_has_an_effect_on_every_monster_that_can_have_it()
    {
        RealTables.Load();
        int firstCard = table_option_card.Data._list.Min(static card => card._key);
        List<string> useless = [];
        foreach (var creature in table_roraz.Data._list)
        {
            CRorazData roraz = new(creature._key, 0);
            string without = ValuesWith(roraz, firstCard, 0);
            foreach (var card in table_option_card.Data._list)
            {
                if (!roraz.Fits(SpecialSlot, TableManager.GetItem(card._key)!._item_type)) continue;
                // the first slot has a card, for cards that copy it
                bool changes = ValuesWith(roraz, firstCard, card._key) != without;
                if (!changes && !roraz.m_OptCard![SpecialSlot].listInfo.Exists(IsAppliedInBattle))
                    useless.Add($"card {card._key} on {creature._model}");
            }
            var skill = table_roraz_skill.Data.GetItem(creature._skill_key)!;
            if (skill._skill_up_dam + skill._skill_up_time_1 == 0)
                useless.Add($"a higher skill level on {creature._model}");
        }
        Assert.Empty(useless);
    }

    static string ValuesWith(CRorazData roraz, int firstCard, int specialCard)
    {
        roraz.SetOptionCard([firstCard, 0, 0, specialCard]);
        var own = numbers.Select(field => field.GetValue(roraz));
        return string.Join(' ', own.Concat(stats.Select(field => field.GetValue(roraz.m_cAddStat))));
    }

    static bool IsAppliedInBattle(CCardInfo line) =>
        Skills.Is<DeBuff>(line.strType) && !(line.IsPermanent && BattleManager.IsContinedPreCalcOptionCard(line.strType));
}
