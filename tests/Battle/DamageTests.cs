/*
 * Pins down how a hit turns into lost health and how healing gives it back. The tests place units
 * on the battlefield of the base class and set their stats, then either ask CalcDamage for a
 * number or call SetDamage or SetHeal and read health, events, state or hook calls. The expected
 * numbers rest on defaults of 100 attack, 100 defence and 1000 health. Where chance matters,
 * SetRolls must come before SetDamage, as it fixes the rolls drawn first for dodging, then for
 * criticals.
 */
using Game;

namespace Tests.Battle;

public class DamageTests : BattlefieldTest
{
    /// <summary>
    /// The result is attack * attack / defence, so 100 * 100 / 50 gives 200. The bonus multiplies
    /// that result once and is not squared with the attack: 100 * 1.5 * 1.5 is 225. A negative
    /// reduction counts as 0, and a bonus of -3 still leaves 1 point.
    /// </summary>
    [Theory]
    [InlineData(100, 0, 0, 1, false, 100)]
    [InlineData(50, 0, 0, 1, false, 200)]
    [InlineData(-5, 0, 0, 1, false, 10000)] // without defence, the divisor is 1
    [InlineData(100, 0.9f, 0, 10, false, 400)] // the reduction is at most 60%
    [InlineData(100, -0.5f, 0, 1, false, 100)]
    [InlineData(100, 0, 0.5f, 1, true, 225)] // both bonuses multiply the damage
    [InlineData(100, 0, 0, 2.5f, false, 250)]
    [InlineData(100, 0, -3, 1, false, 1)]
    public void Damage_is_attack_squared_over_defence(
        float defence, float reduction, float bonus, float rate, bool critical, int damage)
    {
        Roraz attacker = AddAlly(), defender = AddEnemy();
        defender.fBaseDefense = defence;
        defender.fAddedReduceDamage = reduction;
        attacker.fAddedDamageRate = bonus;
        // Set for all rows, but it counts only where critical is true; otherwise the first row
        // would give 150.
        attacker.fBaseCriticalDamageRate = 0.5f;
        Assert.Equal(damage, defender.CalcDamage(attacker, rate, critical));
    }

    [Theory]
    [InlineData(EAttribute.Fire, EAttribute.Wood, 125)]
    [InlineData(EAttribute.Wood, EAttribute.Fire, 100)]
    [InlineData(EAttribute.Dark, EAttribute.Light, 125)]
    [InlineData(EAttribute.Combine, EAttribute.Combine, 100)]
    public void The_stronger_attribute_deals_more_damage(EAttribute attacker, EAttribute defender, int damage)
    {
        // The row holds whole percents: 25 turns 100 into 125 for Fire against Wood. The weaker
        // side gets no penalty and stays at 100.
        SystemValues.AttributeBonusPercent.Row!._value_4 = 25;
        var unit = AddEnemy(setRow: row => row._attribute = (byte)defender);
        unit.SetDamage(AddAlly(setRow: row => row._attribute = (byte)attacker));
        Assert.Equal((damage, 1000 - damage), (EventsOf(BattleEventKind.Damage).Single().Amount, unit.Hp));
    }

    [Theory]
    [InlineData("attr_fire", EAttribute.Fire, ERorazClass.None)]
    [InlineData("attr_water", EAttribute.Water, ERorazClass.None)]
    [InlineData("attr_wood", EAttribute.Wood, ERorazClass.None)]
    [InlineData("attr_light", EAttribute.Light, ERorazClass.None)]
    [InlineData("attr_dark", EAttribute.Dark, ERorazClass.None)]
    [InlineData("class_def", EAttribute.None, ERorazClass.Defender)]
    [InlineData("class_atk", EAttribute.None, ERorazClass.Attacker)]
    [InlineData("class_range", EAttribute.None, ERorazClass.LongRange)]
    [InlineData("class_sup", EAttribute.None, ERorazClass.Supporter)]
    public void A_bonus_against_one_attribute_or_class_does_not_apply_to_others(
        string kind, EAttribute attribute, ERorazClass role)
    {
        Roraz unit = AddAlly();
        Roraz matching = AddEnemy(setRow: row =>
        {
            row._attribute = (byte)attribute;
            row._roraz_class = (byte)role;
        });
        // The class is None so that no class row matches. The attribute stays at the default,
        // which must not be one of those tested, or the expected 100 would change.
        Roraz other = AddEnemy(setRow: static row => row._roraz_class = (byte)ERorazClass.None);
        // Both values are in 1/10000: the unit deals 100 * 1.2 = 120 to the matching enemy and
        // takes 100 * (1 - 0.3) = 70 from it.
        DeBuff.Give($"roraz_{kind}_atk_r", unit, unit, 2000, float.PositiveInfinity);
        DeBuff.Give($"roraz_{kind}_da_r", unit, unit, 3000, float.PositiveInfinity);
        // CalcDamage is called on the unit that is hit, so the unit with the buffs attacks in this
        // line and defends in the next.
        Assert.Equal((120, 100), (matching.CalcDamage(unit, 1, false), other.CalcDamage(unit, 1, false)));
        Assert.Equal((70, 100), (unit.CalcDamage(matching, 1, false), unit.CalcDamage(other, 1, false)));
    }

    [Fact]
    public void A_card_against_an_attribute_applies_only_to_that_one()
    {
        Roraz unit = AddAlly(setData: static data =>
        {
            data.m_nAddAttrAtkFire = 10;
            data.m_nAddAttrAtkWater = 20;
            data.m_nAddAttrAtkWood = 30;
            data.m_nAddAttrAtkLight = 40;
            data.m_nAddAttrAtkDark = 50;
        });
        // Attribute 0 has no card value and stays at 100; 1 to 5 pick up the values from Fire to
        // Dark as whole percents, so 10 gives 110. A mixed-up field would swap two results.
        Assert.Equal([100, 110, 120, 130, 140, 150], Enumerable.Range(0, 6).Select(attribute =>
            AddEnemy(setRow: row => row._attribute = (byte)attribute).CalcDamage(unit, 1, false)));
    }

    /// <summary>
    /// A roll dodges if it is not above the chance in percent. A rate of 0.5 means 50 for a normal
    /// attack but 25 for a skill, so a skill is dodged at 25 and hits at 26.
    /// </summary>
    [Theory]
    [InlineData(0, false, 0, true)] // the lowest roll always dodges
    [InlineData(0, false, 1, false)]
    [InlineData(0.5f, false, 50, true)]
    [InlineData(0.5f, true, 25, true)]
    [InlineData(0.5f, true, 26, false)]
    public void The_chance_to_dodge_is_halved_for_skills(float rate, bool skill, int roll, bool dodged)
    {
        Roraz attacker = AddAlly(), defender = AddEnemy();
        defender.fAddedDodgeRate = rate;
        SetRolls(roll);
        // Passing a factor makes the hit a skill; leaving it out makes it a normal attack. A
        // factor of 1 keeps the damage at 100 for both.
        if (skill) defender.SetDamage(attacker, 1); else defender.SetDamage(attacker);
        Assert.Equal(dodged ? (1000, BattleEventKind.Dodge) : (900, BattleEventKind.Damage),
            (defender.Hp, Events.Single().Kind));
    }

    /// <summary>
    /// A rate of 0.01 is 1 percent, which includes a roll of 1 but not 2. Unlike in dodging, a rate
    /// of 0 rules out even a roll of 0.
    /// </summary>
    [Theory]
    [InlineData(0, 0, false)] // without a chance, even the lowest roll is not critical
    [InlineData(0.01f, 1, true)]
    [InlineData(0.01f, 2, false)]
    public void A_hit_is_critical_if_its_chance_reaches_the_roll(float rate, int roll, bool critical)
    {
        Roraz attacker = AddAlly(), defender = AddEnemy();
        attacker.fAddedCriticalRate = rate;
        SetRolls(99, roll); // the first one is for dodging
        defender.SetDamage(attacker);
        Assert.Equal(critical, Events.Single().Flags.HasFlag(DamageFlags.Critical));
    }

    [Fact]
    public void Pure_damage_ignores_defence_and_an_invincible_unit_loses_1()
    {
        Roraz attacker = AddAlly();
        Roraz defender = AddEnemy();
        Roraz helper = AddEnemy(setRole: unit => unit.IsFriend = true);
        // This would halve the damage if pure damage respected it. Instead 80.9 loses just its
        // fraction, and 0.2 is raised to the minimum of 1.
        defender.fAddedReduceDamage = 0.5f;
        defender.SetDamage(attacker, 80.9f, IsPureDamage: true);
        defender.SetDamage(attacker, 0.2f, IsPureDamage: true);
        defender.IsInvincible = true;
        // Here 50 is a factor, not points: 100 * 50 * 0.5 = 2500 would be due, but invincibility
        // cuts it to 1.
        defender.SetDamage(attacker, 50);
        // neither a helper nor a unit in a cyclone can be hit
        helper.SetDamage(attacker);
        defender.Fsm.ChangeState(eFSM_Roraz_State.Tornado);
        defender.SetDamage(attacker);
        Assert.Equal([80, 1, 1], Events.Select(e => e.Amount));
        // 80 + 1 + 1: both totals count the damage after rounding and limits, and the two hits
        // without effect add nothing.
        Assert.Equal((82, 82), (attacker.ulAccumDamageAmount, defender.ulAccumAttackedAmount));
    }

    /// <summary>
    /// The scroll's start hook comes before be_attacked for a normal attack, but after it for a
    /// skill. A tick shares the skill's start and end hooks but leaves out both attack_succeed
    /// calls. The hook health_half gets the health left after the hit, 1000 - 100 = 900.
    /// </summary>
    [Theory]
    [InlineData("normal", "scroll normal_attack_start, defender be_attacked, attacker critical_succeed, "
        + "defender health_half 900, "
        + "attacker attack_succeed, buff attack_succeed, buff normal_attack_end")]
    [InlineData("skill", "defender be_attacked, scroll skill_attack_start, attacker critical_succeed, "
        + "defender health_half 900, "
        + "attacker attack_succeed, buff attack_succeed, buff skill_attack_end")]
    [InlineData("tick", "defender be_attacked, scroll skill_attack_start, attacker critical_succeed, "
        + "defender health_half 900, "
        + "buff skill_attack_end")]
    public void A_hit_calls_its_hooks_in_order(string kind, string order)
    {
        // 10000 is a chance of 100 percent, so critical_succeed is certain to be called.
        Roraz attacker = AddAlly(setRow: row => row._base_cri_r = 10000), defender = AddEnemy();
        List<string> calls = [];
        SpyPassive.On(attacker, attacker.oneTimePassiveSkillList, hook => calls.Add("scroll " + hook));
        SpyPassive.On(attacker, attacker.passiveSkillList, hook => calls.Add("attacker " + hook));
        SpyPassive.On(defender, defender.passiveSkillList, hook => calls.Add("defender " + hook));
        SpyBuff.On(attacker, attacker).OnCall = hook => calls.Add("buff " + hook);
        if (kind == "normal") defender.SetDamage(attacker); else defender.SetDamage(attacker, 1, dot: kind == "tick");
        Assert.Equal(order, string.Join(", ", calls));
        Assert.Equal(kind == "normal" ? eFSM_Roraz_State.KnockBack : eFSM_Roraz_State.Idle, defender.State);
    }

    /// <summary>
    /// With a rate, 2 multiplies the healer's attack: 2 * 100 * 1.5 = 300, or 200 without the
    /// bonus. For health, the healer's 2000 count, not the 1000 of the injured unit. There 1500 is
    /// read in 1/10000 and 0.15 as a plain fraction, so both restore 300.
    /// </summary>
    [Theory]
    [InlineData(70, false, false, false, 70)]
    [InlineData(900, false, false, false, 500)] // not more than the full health
    [InlineData(2, true, false, false, 300)]
    [InlineData(2, true, false, true, 200)]
    [InlineData(1500, true, true, false, 300)]
    [InlineData(0.15f, true, true, false, 300)]
    public void A_heal_restores_points_or_a_multiple_of_the_healers_attack_or_health(
        float value, bool rate, bool ofHealth, bool ignoresBonus, int gain)
    {
        Roraz healer = AddAlly(setRow: row => row._base_hp = 2000), injured = AddAlly();
        healer.fAddedDamageRate = 0.5f;
        injured.CurrHealth = 500;
        injured.SetHeal(value, healer, rate, ofHealth, ignoresBonus);
        Assert.Equal(500 + gain, injured.fCurrHealth, 0.01f);
    }

    [Fact]
    public void A_unit_with_less_than_one_point_of_health_falls_and_cannot_be_healed()
    {
        Roraz attacker = AddAlly(), defender = AddEnemy();
        // The hit leaves 0.9, which counts as nothing: health becomes 0, the unit is dying, and
        // the heal of 500 has no effect.
        defender.CurrHealth = 100.9f;
        defender.SetDamage(attacker);
        defender.SetHeal(500);
        Assert.Equal((0, true), (defender.fCurrHealth, defender.IsDying));
    }

    [Fact]
    public void Healing_that_causes_damage_and_a_passive_that_heals_on_damage_do_not_loop_forever()
    {
        var unit = AddAlly();
        unit.IsCounterHeal = true;
        // The heal of 100 turns into damage and calls be_attacked, whose heal of 10 turns into
        // damage too. The chain must end there: 1000 - 100 - 10 = 890.
        SpyPassive.On(unit, unit.passiveSkillList, hook => { if (hook == "be_attacked") unit.SetHeal(10); });
        unit.SetHeal(100);
        Assert.Equal(890, unit.Hp);
    }
}
