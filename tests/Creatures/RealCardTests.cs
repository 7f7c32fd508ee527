/*
 * Puts every option card that fits the special slot on each kind of monster and collects the pairs
 * where nothing changes in one list, so a single run reports them all. ValuesWith sets the cards
 * and turns the monster's public numbers and added stats into text, and two such texts are
 * compared. A card that leaves them equal still passes if IsAppliedInBattle accepts one of its
 * effects. Skill levels are judged from the table row alone.
 */
using System.Reflection;
using Game;
using QZO.TBL;

namespace Tests;

/// <summary>All option cards and skill levels of the game on all its monsters.</summary>
public sealed class RealCardTests : StoreTest
{
    const int SpecialSlot = 3;

    static readonly List<FieldInfo> numbers =
        [.. typeof(CRorazData).GetFields().Where(static field => field.FieldType == typeof(int) || field.FieldType == typeof(float))];
    static readonly FieldInfo[] stats = typeof(CStat).GetFields();

    [Fact]
    public void Every_card_and_skill_level_has_an_effect_on_every_monster_that_can_have_it()
    {
        RealTables.Load();
        int firstCard = table_option_card.Data._list.Min(static card => card._key);
        List<string> withoutEffect = [];
        foreach (var kind in table_roraz.Data._list)
        {
            CRorazData monster = new(kind._key, 0);
            string valuesWithoutCard = ValuesWith(monster, firstCard, 0);
            foreach (var card in table_option_card.Data._list)
            {
                if (!monster.Fits(SpecialSlot, TableManager.GetItem(card._key)!._item_type)) continue;
                // the first slot has a card, for cards that copy it
                bool changes = ValuesWith(monster, firstCard, card._key) != valuesWithoutCard;
                // The effects in the slot are this card's because ValuesWith has just set it, so
                // that call must come first.
                if (!changes && !monster.m_OptCard![SpecialSlot].listInfo.Exists(IsAppliedInBattle))
                    withoutEffect.Add($"card {card._key} on {kind._model}");
            }
            var skill = table_roraz_skill.Data.GetItem(kind._skill_key)!;
            if (skill._skill_up_dam + skill._skill_up_time_1 == 0)
                withoutEffect.Add($"a higher skill level on {kind._model}");
        }
        Assert.Empty(withoutEffect);
    }

    static string ValuesWith(CRorazData monster, int firstCard, int specialCard)
    {
        monster.SetOptionCard([firstCard, 0, 0, specialCard]);
        var own = numbers.Select(field => field.GetValue(monster));
        return string.Join(' ', own.Concat(stats.Select(field => field.GetValue(monster.m_cAddStat))));
    }

    /// <summary>
    /// An effect that is both permanent and calculated beforehand must already show in the numbers,
    /// so it is no excuse here.
    /// </summary>
    static bool IsAppliedInBattle(CCardInfo effect) =>
        Skills.Is<DeBuff>(effect.strType)
            && !(effect.IsPermanent && BattleManager.IsContinedPreCalcOptionCard(effect.strType));
}
