/*
 * Checks when passive skills act, whom they reach and how long their bonuses last. The constructor
 * puts two allies and two enemies on the field before each test case, and their names in the
 * expected texts are mine0, mine1, theirs0 and theirs1, in the order of creation. A test adds a
 * passive, a leader skill or a scroll and then causes hits or lets time pass with Seconds.
 * SetDamage is called on the unit that is hit and gets the attacker as its argument. The results
 * are read from the recorded events and from the state of the units.
 */
using Game;
using static Game.BaseSkill.eRestricted_target;
using Trigger = Game.PassiveSkill.eStartTypeName;
using Target = Game.BaseSkill.eRestricted_target;

namespace Tests.Battle;

public class PassiveTests : BattlefieldTest
{
    readonly Roraz unit, opponent;

    public PassiveTests()
    {
        // Needs a skill row, because the "casts" case below starts the active skill of this unit.
        unit = AddAlly(skill: new() { _skill_type = nameof(skill_melee_normal) });
        AddAlly();
        // The two enemies differ in both attribute and class, so that targets such as fire and
        // support each select exactly one of them, while water and offense select nobody.
        opponent = AddEnemy(setRow: row =>
        {
            row._attribute = (byte)EAttribute.Fire;
            row._roraz_class = (byte)ERorazClass.Defender;
        });
        AddEnemy(setRow: row =>
        {
            row._attribute = (byte)EAttribute.Dark;
            row._roraz_class = (byte)ERorazClass.Supporter;
        });
    }

    /// <summary>
    /// Gives the passive to mine0 and returns it as the last entry of the list, so it relies on new
    /// passives being appended. A value of 1000 for a rate such as roraz_atk_r means 0.1.
    /// </summary>
    PassiveSkill AddPassive(Trigger trigger, Target target, string effect = "roraz_cri_atk_r", int value = 1000)
    {
        unit.AddPassive(unit.passiveSkillList, new((int)trigger, (int)target, effect, value),
            BaseSkill.eSkillType.option);
        return unit.passiveSkillList[^1];
    }

    /// <summary>
    /// Lists the receivers in the order of the events since the start of the test; a unit that gets
    /// a buff twice appears twice.
    /// </summary>
    string BuffedUnits => string.Join(' ', EventsOf(BattleEventKind.BuffOn).Select(buff => buff.Unit!.Name));

    [Theory]
    [InlineData(owner, "mine0")]
    [InlineData(myteam, "mine0 mine1")]
    [InlineData(enemyTeam, "theirs0 theirs1")]
    [InlineData(enemy, "theirs0")]
    [InlineData(fire, "theirs0")]
    [InlineData(dark, "theirs1")]
    [InlineData(water, "")]
    [InlineData(defense, "theirs0")]
    [InlineData(offense, "")]
    [InlineData(support, "theirs1")]
    [InlineData(Target.none, "")]
    public void The_target_of_a_passive_determines_who_gets_the_buff(Target target, string buffedUnits)
    {
        AddPassive(Trigger.attack_succeed_psv, target);
        opponent.SetDamage(unit);
        Assert.Equal(buffedUnits, BuffedUnits);
    }

    // The rolls of a hit: the dodge, the defender's passive, the critical hit, the attacker's passive.
    [Theory]
    [InlineData(Trigger.attack_succeed_psv, "is hit", "")]
    [InlineData(Trigger.attack_succeed_chance_psv, "hits", "theirs0", 99, 99, 0)]
    [InlineData(Trigger.attack_succeed_chance_psv, "hits", "", 99, 99, 1)]
    [InlineData(Trigger.critical_succeed_psv, "hits", "theirs0", 99, 0)]
    [InlineData(Trigger.critical_succeed_psv, "hits", "", 99, 99)]
    [InlineData(Trigger.critical_succeed_psv, "hits by skill", "", 99, 0)]
    [InlineData(Trigger.skill_used_psv, "casts", "mine0")]
    [InlineData(Trigger.be_attacked_psv, "is hit", "theirs0")]
    [InlineData(Trigger.be_attacked_psv, "is hit", "", 0)]
    [InlineData(Trigger.be_attacked_chance_psv, "is hit", "theirs0", 99, 3)]
    [InlineData(Trigger.be_attacked_chance_psv, "is hit", "", 99, 4)]
    [InlineData(Trigger.normal_attack_start_psv, "hits", "")]
    public void The_trigger_of_a_passive_determines_when_it_acts_and_who_the_enemy_is(
        Trigger trigger, string action, string buffedUnits, params int[] rolls)
    {
        // With the target enemy, the expected name also shows whom each trigger regards as the
        // enemy: the unit hit, the attacker, or for a cast the caster itself.
        AddPassive(trigger, enemy).OnEnter();
        // With this rate a roll of 0 is a critical hit and one of 99 is not. The rolls in the
        // cases also mark the limits of the chances: 3 still sets off be_attacked_chance_psv and 4
        // does not.
        unit.fBaseCriticalRate = 0.1f;
        SetRolls(rolls);
        switch (action)
        {
            case "hits": opponent.SetDamage(unit); break;
            // The third argument makes this a hit by a skill, which does not set off
            // critical_succeed_psv even with a critical roll.
            case "hits by skill": opponent.SetDamage(unit, 1f); break;
            case "is hit": unit.SetDamage(opponent); break;
            default: unit.activeSkill!.OnEnter(); break;
        }
        Assert.Equal(buffedUnits, BuffedUnits);
    }

    [Fact]
    public void Both_effects_of_a_leader_skill_have_their_own_trigger_and_growth()
    {
        const int Key = 79;
        AddRows(new QZO.TBL.table_roraz_leader_buff.Data.Values
        {
            _key = Key,
            _start_type_1 = (byte)Trigger.be_attacked_psv, _target_1 = (byte)enemy,
            _option_type_1 = "roraz_add_def_r", _option_value_1 = 500, _lb_up_dam_1 = 1000, _lb_up_time_1 = 2500,
            _start_type_2 = (byte)Trigger.attack_succeed_psv, _target_2 = (byte)owner,
            _option_type_2 = "roraz_add_atk_r", _option_value_2 = 1000, _lb_up_dam_2 = 500, _lb_up_time_2 = 5000,
        });
        // Leader skill level 3 means two steps of growth. The first effect grows by 10% a step,
        // from 500 to 600, and the second by 5%, from 1000 to 1100. The times grow by 25% and 50%
        // a step, so 3 s and 4 s both come from 2 s.
        Roraz leader = AddAlly(setRow: row => row._leader_buff_key = Key, setData: data => data.SetSkillLevel(1, 3));
        leader.SetPassiveSkill();
        leader.SetDamage(opponent);
        Assert.Equal(("theirs0", ""), (BuffedUnits, DescribeBuffs(leader)));
        Assert.Equal("roraz_add_def_r 600 for 3 s", DescribeBuffs(opponent));
        opponent.SetDamage(leader);
        // The events add up over both hits, so theirs0 from the first hit is still in the list.
        Assert.Equal(("theirs0 mine2", "roraz_add_atk_r 1100 for 4 s"), (BuffedUnits, DescribeBuffs(leader)));

        static string DescribeBuffs(Roraz unit) => string.Join(' ', unit.ActiveBuffs.Select(static buff =>
            FormattableString.Invariant($"{buff.ClassName} {buff.fSkillAttackVal} for {buff.fDurationTime:0.###} s")));
    }

    [Fact]
    public void Below_half_health_each_hit_renews_the_buff()
    {
        AddPassive(Trigger.health_half_psv, enemy, "buff_poison");
        // Health falls from 1000 to 300 in steps of 100. Exactly 500 does not count as below half,
        // so just the hits that leave 400 and 300 give the buff, and the second renews it instead
        // of adding another.
        for (int hit = 0; hit < 7; hit++) unit.SetDamage(opponent, 100, IsPureDamage: true);
        Assert.Equal(("mine0 mine0", 1), (BuffedUnits, unit.debuffList.Count));
    }

    [Fact]
    public void Healing_that_causes_damage_does_not_trigger_itself_forever()
    {
        AddPassive(Trigger.be_attacked_psv, owner, "roraz_hp", 50);
        DeBuff.Give("buff_counterheal", unit, opponent, 0, 300);
        unit.SetDamage(opponent);
        // The hit takes 100, and the healing of 50 that it sets off is turned into damage, which
        // leaves 850. If that damage set off the passive again, health would go on falling.
        Assert.Equal(850, unit.Hp);
    }

    /// <summary>Creates a scroll with five uses, whose buff doubles damage.</summary>
    /// <param name="cooldown">In 1/100 s.</param>
    static ActiveSkillItem CreateScroll(Trigger trigger, Target target, string effect, int cooldown)
    {
        // The item, its cooldown and its effect share one key in three tables, so all three rows
        // must exist before the scroll is created.
        const int Key = 77;
        AddRows(new QZO.TBL.table_item.Data.Values { _key = Key, _type_key = Key, _item_type = (byte)'R' });
        AddRows(new QZO.TBL.table_roraz_skill.Data.Values { _key = Key, _cooltime = cooldown });
        AddRows(new QZO.TBL.table_roraz_leader_buff.Data.Values
        {
            _key = Key, _start_type_1 = (byte)trigger, _target_1 = (byte)target,
            _option_type_1 = effect, _option_value_1 = 10000,
        });
        return ActiveSkillItem.Create(new("scroll"), Key, 5)!;
    }

    [Fact]
    public void A_scroll_works_only_while_it_is_ready_and_loses_a_use_for_each_buff()
    {
        var scroll = CreateScroll(Trigger.normal_attack_start_psv, myteam, "roraz_single_atk_r", cooldown: 100);
        opponent.SetDamage(unit);
        Seconds(1.1f);
        opponent.SetDamage(unit);
        opponent.SetDamage(unit);
        // The scroll starts out cooling, so the first hit is a plain 100. After 1.1 s it is ready
        // and doubles the second hit, and the third comes too early again. That one use buffs both
        // allies and so costs two of the five uses.
        Assert.Equal([100, 200, 100], EventsOf(BattleEventKind.Damage).Select(hit => hit.Amount));
        Assert.Equal(3, scroll.ItemCnt);
    }

    [Fact]
    public void Each_tick_of_poison_uses_up_a_bonus_for_the_next_skill()
    {
        var scroll = CreateScroll(Trigger.skill_attack_start_psv, owner, "roraz_single_skill_r", cooldown: 1);
        DeBuff.Give("buff_poison", opponent, unit, 0, time: 300);
        Seconds(4);
        // The poison lasts 3 s and ticks three times, and each tick takes one of the five uses.
        // The cooldown of 0.01 s is over before the next tick.
        Assert.Equal((3, 2), (EventsOf(BattleEventKind.Damage).Count(), scroll.ItemCnt));
        opponent.SetDamage(unit, 1f);
        Assert.Equal((1, 200), (scroll.ItemCnt, Events.Last(static e => e.Kind == BattleEventKind.Damage).Amount));

        // Lasts 90 s, so that after 0.1 s it can only have been used up by the bleeding and not
        // have run out.
        var bonus = DeBuff.Give("roraz_single_skill_r", unit, unit, 10000, time: 9000)!;
        DeBuff.Give("buff_bleed", opponent, unit, 0, time: 300);
        Seconds(0.1f);
        Assert.False(bonus.IsApplied);
    }

    [Fact]
    public void A_bonus_for_the_start_of_a_round_ends_on_time_even_if_its_leader_has_fallen()
    {
        AddPassive(Trigger.combat_5s_psv, myteam).OnExecute();
        Seconds(1);
        unit.Die(force: true);
        Seconds(3.9f);
        // This is 4.9 s after the start of the bonus, and the next check is at 5.1 s.
        Assert.Single(unit.Allies[1].ActiveBuffs);
        Seconds(0.2f);
        Assert.Empty(unit.Allies[1].ActiveBuffs);
    }

    [Theory]
    [InlineData(Trigger.combat_5s_psv, 99, 5)]
    [InlineData(Trigger.combat_10s_psv, 99, 10)]
    [InlineData(Trigger.combat_5s_psv, 0, 10)] // one time in a hundred it lasts twice as long
    public void A_bonus_for_the_start_of_a_round_ends_after_its_time_in_every_round(
        Trigger trigger, int roll, float seconds)
    {
        var passive = AddPassive(trigger, myteam);
        for (int round = 0; round < 2; round++)
        {
            // The rolls are set anew for each round, since the passive rolls again whenever it is
            // executed.
            SetRolls(roll);
            passive.OnExecute();
            Seconds(seconds - 0.1f);
            Assert.All(unit.Allies, ally => Assert.Single(ally.ActiveBuffs));
            Seconds(0.2f);
            Assert.All(unit.Allies, ally => Assert.Empty(ally.ActiveBuffs));
        }
    }

    [Fact]
    public void A_permanent_passive_reaches_the_reserves_after_a_moment_and_the_latest_bonus_counts()
    {
        var reserve = AddAlly();
        reserve.Allies.Remove(reserve);
        Battle.rorazPoolMgr.SetStandBy(reserve);
        AddPassive(Trigger.regular_psv, myteam, "roraz_atk_r").OnEnter();
        unit.GiveBonus("roraz_atk_r", 500);
        reserve.GiveBonus("roraz_atk_r", 500); // without effect, as it is not on the field
        Assert.Equal("", BuffedUnits);
        Seconds(0.2f);
        unit.ClearRorazDebuff();
        Assert.Equal("mine0 mine1 mine2 mine0", BuffedUnits);
        // The unit keeps the 0.05 of its own later bonus instead of the 0.1 of the passive,
        // whereas the reserve has the 0.1, because its own bonus did not count.
        Assert.Equal(0.05f, unit.fAddedDamageRate, 0.0001f);
        Assert.Equal(0.1f, reserve.fAddedDamageRate, 0.0001f);
    }
}
