/*
 * Checks what option cards do to the values of a monster. Two equal monsters are built from the
 * same rows; only one gets cards, and the differences between the two are written as a short text
 * such as "atk 26 mp 1". Setting cards replaces the earlier ones, which lets a test call Changes
 * several times in a row. One test covers each effect alone, the other the cards that copy a slot.
 */
using Game;
using QZO.TBL;

namespace Tests;

public sealed class OptionCardTests : StoreTest
{
    /// <summary>
    /// The order here is the order in the expected texts. A value that is missing from this list
    /// can change without any test noticing.
    /// </summary>
    static readonly (string Name, Func<CRorazData, float> Value)[] values =
    [
        ("atk", r => r.m_cAddStat.nAtk), ("def", r => r.m_cAddStat.nDef), ("hp", r => r.m_cAddStat.nHP),
        ("cri", r => r.m_cAddStat.nCriProb), ("cri_atk", r => r.m_cAddStat.nCriAtk),
        ("eva", r => r.m_cAddStat.nAvoidProb), ("da", r => r.m_cAddStat.nDmgDecrease),
        ("move", r => r.m_cAddStat.nMoveSpeed), ("range", r => r.m_cAddStat.nAtkRange), ("speed", r => r.m_cAddStat.nAtkSpeed),
        ("cost", r => r.m_nSkillCost), ("wait", r => r.m_nSkillCoolTime), ("spirit", r => r.m_nSpiritSpeed),
        ("mp", r => r.m_nAddMP), ("mp_speed", r => r.m_nRecoveryMP), ("deck", r => r.GetDeckCost()), ("level", r => r.m_nAddSkillLevel),
        ("fire", r => r.m_nAddAttrAtkFire), ("wood", r => r.m_nAddAttrAtkWood), ("dark", r => r.m_nAddAttrAtkDark),
    ];

    readonly CRorazData roraz, withoutCards;

    public OptionCardTests()
    {
        AddRows<table_roraz.Data.Values>([new()
        {
            _key = 1001, _skill_key = 7, _base_atk = 250, _base_def = 250, _base_hp = 1000, _up_random_atk = 1,
            _base_mspd_r = 300, _deck_cost = 8,
        }]);
        AddRows<table_roraz_skill.Data.Values>([new() { _key = 7, _cost = 4, _cooltime = 900, _spirit_spd = 50 }]);
        AddRows<table_system_value.Data.Values>([new() { _key = 10000 }]);
        // The rows must be in the tables before this. Ten points of awakening at 1 each raise the
        // attack from 250 to 260.
        roraz = Awakened();
        withoutCards = Awakened();

        static CRorazData Awakened() =>
            CommonUtil.GetRorazInfo(new AiRorazVO { roraz_key = 1001, awakening = 1, awakening_point_att_1 = 10 })!;
    }

    /// <summary>Returns what the cards change on the monster, as text.</summary>
    string Changes(params int[] cards)
    {
        roraz.SetOptionCard(cards);
        return string.Join(' ',
            values
                .Where(one => one.Value(roraz) != one.Value(withoutCards))
                .Select(one => $"{one.Name} {one.Value(roraz) - one.Value(withoutCards):0.##}"));
    }

    /// <summary>
    /// Units differ by effect: 10% is 1000 for attack, defence, HP and cooldown, 100 for movement
    /// and 10 for spirit speed, while mana cost takes -25 for a quarter of 4. The plain attack card
    /// counts from 260, the combined one from the base of 250. Results are cut off, as 199.9 HP
    /// gives 199, but the mana cost keeps its fraction.
    /// </summary>
    [Theory]
    [InlineData("roraz_atk_r", 1000, "atk 26")] // of 260, as the monster has an awakening
    [InlineData("roraz_def_r", 1000, "def 25")] // must not be rounded down to 24
    [InlineData("roraz_max_hp_r", 1999, "hp 199")]
    [InlineData("roraz_atk_def_hp_r", 1000, "atk 25 def 25 hp 100")]
    [InlineData("roraz_cri_r", 5, "cri 5")]
    [InlineData("roraz_cri_atk_r", 5, "cri_atk 5")]
    [InlineData("roraz_eva_r", 5, "eva 5")]
    [InlineData("roraz_da_r", 5, "da 5")]
    [InlineData("roraz_atk_spd", 5, "speed 5")]
    [InlineData("roraz_atk_range_r", 5, "range 5")]
    [InlineData("roraz_mspd_r", 100, "move 30")]
    [InlineData("roraz_mana_cost_r", -25, "cost -1")]
    [InlineData("roraz_mana_cost_r", -24, "cost -0.96")]
    [InlineData("roraz_cooldown_r", -1000, "wait -90")]
    [InlineData("account_spirit_spd_r", 10, "spirit 5")]
    [InlineData("account_max_mp", 2, "mp 2")]
    [InlineData("account_mp_recovery_spd_r", 2, "mp_speed 2")]
    [InlineData("account_deck_cost_down", 2, "deck -2")]
    [InlineData("account_skill_lv", 2, "level 2")]
    [InlineData("Roraz_atk_r", 1000, "")] // an unknown effect
    [InlineData("roraz_atk_r", 1000, "", 30)] // it only starts in battle
    [InlineData("roraz_atk_r", 1000, "", 1, 3)] // it has another target
    [InlineData("roraz_atk_r", 1550, "wood 15", 30, 54)]
    [InlineData("roraz_atk_r", 1550, "dark 15", 1, 56)]
    [InlineData("roraz_def_r", 1550, "", 1, 54)]
    public void Cards_change_their_monster(string type, int amount, string changes, byte start = 1, byte target = 1)
    {
        // Only the second option of the card is filled, so an empty first one must not end the
        // search for effects.
        AddRows<table_option_card.Data.Values>([new()
        {
            _key = 1, _start_type_2 = start, _target_2 = target, _option_type_2 = type, _option_value_2 = amount,
        }]);
        Assert.Equal(changes, Changes(0, 1, 99, 0));
        // The same cards once more must not add up with those already set.
        Assert.Equal(changes, Changes(0, 1, 99, 0));
        // Card 99 has no row and is kept as an empty slot, so that the others stay at their
        // places.
        Assert.Equal([0, 1, 0, 0], roraz.m_OptCard!.Select(card => card.nKey));
        // Empty slots take back all changes.
        Assert.Equal("", Changes(0, 0, 0, 0));
    }

    [Theory]
    [InlineData(1, 0, 0, 2, "atk 52 mp 1", 1)] // the attack counts twice, the other effect is applied in battle
    [InlineData(0, 1, 0, 2, "atk 26 mp 1", 0)] // slot 1 is empty
    [InlineData(2, 1, 0, 0, "atk 26 mp 2", 1)] // a card that copies itself
    [InlineData(3, 1, 0, 0, "atk 26", 0)] // it would copy a later slot
    public void A_copying_card_copies_its_own_slot_or_an_earlier_one_but_no_later_one(
        int slot1, int slot2, int slot3, int slot4, string changes, int battleEffects)
    {
        // Card 1 has an effect for now and one for battle. Cards 2 and 3 copy the slot named by
        // their _option_value_1, counted from 1. With card 1 in slot 1 and card 2 in slot 4, the
        // attack counts 26 + 26 = 52.
        AddRows<table_option_card.Data.Values>(
            new()
            {
                _key = 1, _start_type_1 = 1, _target_1 = 1, _option_type_1 = "roraz_atk_r", _option_value_1 = 1000,
                _start_type_2 = 30, _target_2 = 1, _option_type_2 = "roraz_heal",
            },
            new()
            {
                _key = 2, _start_type_1 = 1, _target_1 = 1, _option_type_1 = "account_card_copy", _option_value_1 = 1,
                _start_type_2 = 1, _target_2 = 1, _option_type_2 = "account_max_mp", _option_value_2 = 1,
            },
            new() { _key = 3, _start_type_1 = 1, _target_1 = 1, _option_type_1 = "account_card_copy", _option_value_1 = 2 });
        Assert.Equal(changes, Changes(slot1, slot2, slot3, slot4));
        // The list holds copied effects that were not applied at once, not a card's own: in the
        // second case card 1 has its heal, yet the count is 0.
        Assert.Equal(battleEffects, roraz.m_CpyCard.listInfo.Count);
    }
}
