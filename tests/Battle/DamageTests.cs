using Game;

namespace Tests.Battle;

public class DamageTests : BattlefieldTest
{
    [Theory]
    [InlineData(100, 0, 0, 1, false, 100)]
    [InlineData(50, 0, 0, 1, false, 200)]
    [InlineData(-5, 0, 0, 1, false, 10000)] // no defence divides by 1
    [InlineData(100, 0.9f, 0, 10, false, 400)] // at most 60 % are taken off
    [InlineData(100, -0.5f, 0, 1, false, 100)]
    [InlineData(100, 0, 0.5f, 1, true, 225)] // the critical share comes before the bonus
    [InlineData(100, 0, 0, 2.5f, false, 250)]
    [InlineData(100, 0, -3, 1, false, 1)]
    public void Damage_is_attack_squared_over_defence(float defence, float reduction, float bonus, float rate, bool critical, int damage)
    {
        Roraz a = Mine(), d = Theirs();
        d.fBaseDefense = defence;
        d.fAddedReduceDamage = reduction;
        a.fAddedDamageRate = bonus;
        a.fBaseCriticalDamageRate = 0.5f;
        Assert.Equal(damage, d.CalcDamage(a, rate, critical));
    }

    [Theory]
    [InlineData(EAttribute.Fire, EAttribute.Wood, 125)]
    [InlineData(EAttribute.Wood, EAttribute.Fire, 100)]
    [InlineData(EAttribute.Dark, EAttribute.Light, 125)]
    [InlineData(EAttribute.Combine, EAttribute.Combine, 100)]
    public void The_stronger_attribute_hits_harder(EAttribute attacker, EAttribute defender, int damage)
    {
        SystemValues.AttributeBonusPercent.Row!._value_4 = 25;
        var d = Theirs(shape: row => row._attribute = (byte)defender);
        d.SetDamage(Mine(shape: row => row._attribute = (byte)attacker));
        Assert.Equal((damage, 1000 - damage), (Told(BattleEventKind.Damage).Single().Amount, d.Hp));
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
    public void Bonuses_against_one_kind_count_against_no_other(string kind, EAttribute attribute, ERorazClass role)
    {
        Roraz unit = Mine();
        Roraz named = Theirs(shape: row =>
        {
            row._attribute = (byte)attribute;
            row._roraz_class = (byte)role;
        });
        Roraz other = Theirs(shape: static row => row._roraz_class = (byte)ERorazClass.None);
        DeBuff.Give($"roraz_{kind}_atk_r", unit, unit, 2000, float.PositiveInfinity);
        DeBuff.Give($"roraz_{kind}_da_r", unit, unit, 3000, float.PositiveInfinity);
        Assert.Equal((120, 100), (named.CalcDamage(unit, 1, false), other.CalcDamage(unit, 1, false)));
        Assert.Equal((70, 100), (unit.CalcDamage(named, 1, false), unit.CalcDamage(other, 1, false)));
    }

    [Fact]
    public void A_card_against_an_attribute_counts_against_that_one()
    {
        Roraz unit = Mine(growth: static data =>
        {
            data.m_nAddAttrAtkFire = 10;
            data.m_nAddAttrAtkWater = 20;
            data.m_nAddAttrAtkWood = 30;
            data.m_nAddAttrAtkLight = 40;
            data.m_nAddAttrAtkDark = 50;
        });
        Assert.Equal([100, 110, 120, 130, 140, 150], Enumerable.Range(0, 6).Select(attribute =>
            Theirs(shape: row => row._attribute = (byte)attribute).CalcDamage(unit, 1, false)));
    }

    [Theory]
    [InlineData(0, false, 0, true)]
    [InlineData(0, false, 1, false)]
    [InlineData(0.5f, false, 50, true)]
    [InlineData(0.5f, true, 25, true)]
    [InlineData(0.5f, true, 26, false)]
    public void Skills_are_half_as_easy_to_dodge(float rate, bool skill, int roll, bool dodged)
    {
        Roraz a = Mine(), d = Theirs();
        d.fAddedDodgeRate = rate;
        Rolls(roll);
        if (skill) d.SetDamage(a, 1); else d.SetDamage(a);
        Assert.Equal(dodged ? (1000, BattleEventKind.Dodge) : (900, BattleEventKind.Damage), (d.Hp, Events.Single().Kind));
    }

    [Theory]
    [InlineData(0, 0, false)]
    [InlineData(0.01f, 1, true)]
    [InlineData(0.01f, 2, false)]
    public void A_critical_hit_needs_a_chance_that_reaches_the_roll(float rate, int roll, bool critical)
    {
        Roraz a = Mine(), d = Theirs();
        a.fAddedCriticalRate = rate;
        Rolls(99, roll);
        d.SetDamage(a);
        Assert.Equal(critical, Events.Single().Flags.HasFlag(DamageFlags.Critical));
    }

    [Fact]
    public void Pure_damage_ignores_defence_and_the_invincible_lose_one()
    {
        Roraz a = Mine();
        Roraz d = Theirs();
        Roraz helper = Theirs(role: unit => unit.IsFriend = true);
        d.fAddedReduceDamage = 0.5f;
        d.SetDamage(a, 80.9f, IsPureDamage: true);
        d.SetDamage(a, 0.2f, IsPureDamage: true);
        d.IsInvincible = true;
        d.SetDamage(a, 50);
        helper.SetDamage(a);
        d.Fsm.ChangeState(eFSM_Roraz_State.Tornado);
        d.SetDamage(a);
        Assert.Equal([80, 1, 1], Events.Select(e => e.Amount));
        Assert.Equal((82, 82), (a.ulAccumDamageAmount, d.ulAccumAttackedAmount));
    }

    [Theory]
    [InlineData("normal", "scroll normal_attack_start, defender be_attacked, attacker critical_succeed, defender health_half 900, "
        + "attacker attack_succeed, buff attack_succeed, buff normal_attack_end")]
    [InlineData("skill", "defender be_attacked, scroll skill_attack_start, attacker critical_succeed, defender health_half 900, "
        + "attacker attack_succeed, buff attack_succeed, buff skill_attack_end")]
    [InlineData("tick", "defender be_attacked, scroll skill_attack_start, attacker critical_succeed, "
        + "defender health_half 900, "
        + "buff skill_attack_end")]
    public void A_hit_calls_its_hooks_in_order(string kind, string order)
    {
        Roraz a = Mine(shape: row => row._base_cri_r = 10000), d = Theirs();
        List<string> heard = [];
        SpyPassive.On(a, a.oneTimePassiveSkillList, hook => heard.Add("scroll " + hook));
        SpyPassive.On(a, a.passiveSkillList, hook => heard.Add("attacker " + hook));
        SpyPassive.On(d, d.passiveSkillList, hook => heard.Add("defender " + hook));
        SpyBuff.On(a, a).Heard = hook => heard.Add("buff " + hook);
        if (kind == "normal") d.SetDamage(a); else d.SetDamage(a, 1, dot: kind == "tick");
        Assert.Equal(order, string.Join(", ", heard));
        Assert.Equal(kind == "normal" ? eFSM_Roraz_State.KnockBack : eFSM_Roraz_State.Idle, d.State);
    }

    [Theory]
    [InlineData(70, false, false, false, 70)]
    [InlineData(900, false, false, false, 500)] // no more than is missing
    [InlineData(2, true, false, false, 300)]
    [InlineData(2, true, false, true, 200)]
    [InlineData(1500, true, true, false, 300)]
    [InlineData(0.15f, true, true, false, 300)]
    public void Heals_count_points_or_the_healers_attack_or_health(float value, bool rate, bool ofHealth, bool normal, int gain)
    {
        Roraz healer = Mine(shape: row => row._base_hp = 2000), hurt = Mine();
        healer.fAddedDamageRate = 0.5f;
        hurt.CurrHealth = 500;
        hurt.SetHeal(value, healer, rate, ofHealth, normal);
        Assert.Equal(500 + gain, hurt.fCurrHealth, 0.01f);
    }

    [Fact]
    public void Less_than_a_point_is_fallen_and_no_heal_changes_that()
    {
        Roraz a = Mine(), d = Theirs();
        d.CurrHealth = 100.9f;
        d.SetDamage(a);
        d.SetHeal(500);
        Assert.Equal((0, true), (d.fCurrHealth, d.IsDying));
    }

    [Fact]
    public void A_heal_that_hurts_and_a_passive_that_heals_when_hurt_come_to_an_end()
    {
        var unit = Mine();
        unit.IsCounterHeal = true;
        SpyPassive.On(unit, unit.passiveSkillList, hook => { if (hook == "be_attacked") unit.SetHeal(10); });
        unit.SetHeal(100);
        Assert.Equal(890, unit.Hp);
    }
}
