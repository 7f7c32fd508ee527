using Game;
using static Game.BaseSkill.eRestricted_target;
using Moment = Game.PassiveSkill.eStartTypeName;
using Whom = Game.BaseSkill.eRestricted_target;

namespace Tests.Battle;

public class PassiveTests : BattlefieldTest
{
    readonly Roraz unit, foe;

    public PassiveTests()
    {
        unit = Mine(skill: new() { _skill_type = nameof(skill_melee_normal) });
        Mine();
        foe = Theirs(shape: row =>
        {
            row._attribute = (byte)EAttribute.Fire;
            row._roraz_class = (byte)ERorazClass.Defender;
        });
        Theirs(shape: row =>
        {
            row._attribute = (byte)EAttribute.Dark;
            row._roraz_class = (byte)ERorazClass.Supporter;
        });
    }

    PassiveSkill Learn(Moment when, Whom whom, string effect = "roraz_cri_atk_r", int value = 1000)
    {
        unit.AddPassive(unit.passiveSkillList, new((int)when, (int)whom, effect, value), BaseSkill.eSkillType.option);
        return unit.passiveSkillList[^1];
    }

    string Buffed => string.Join(' ', Told(BattleEventKind.BuffOn).Select(buff => buff.Unit!.Name));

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
    [InlineData(Whom.none, "")]
    public void Its_target_says_who_gets_the_buff(Whom whom, string buffed)
    {
        Learn(Moment.attack_succeed_psv, whom);
        foe.SetDamage(unit);
        Assert.Equal(buffed, Buffed);
    }

    // The rolls of a hit: its dodge, the defender's chance, its critical, the attacker's chance.
    [Theory]
    [InlineData(Moment.attack_succeed_psv, "is hit", "")]
    [InlineData(Moment.attack_succeed_chance_psv, "hits", "theirs0", 99, 99, 0)]
    [InlineData(Moment.attack_succeed_chance_psv, "hits", "", 99, 99, 1)]
    [InlineData(Moment.critical_succeed_psv, "hits", "theirs0", 99, 0)]
    [InlineData(Moment.critical_succeed_psv, "hits", "", 99, 99)]
    [InlineData(Moment.critical_succeed_psv, "hits by skill", "", 99, 0)]
    [InlineData(Moment.skill_used_psv, "casts", "mine0")]
    [InlineData(Moment.be_attacked_psv, "is hit", "theirs0")]
    [InlineData(Moment.be_attacked_psv, "is hit", "", 0)]
    [InlineData(Moment.be_attacked_chance_psv, "is hit", "theirs0", 99, 3)]
    [InlineData(Moment.be_attacked_chance_psv, "is hit", "", 99, 4)]
    [InlineData(Moment.normal_attack_start_psv, "hits", "")]
    public void Its_moment_says_when_and_who_the_enemy_is(Moment when, string happening, string buffed, params int[] rolls)
    {
        Learn(when, enemy).OnEnter();
        unit.fBaseCriticalRate = 0.1f;
        Rolls(rolls);
        switch (happening)
        {
            case "hits": foe.SetDamage(unit); break;
            case "hits by skill": foe.SetDamage(unit, 1f); break;
            case "is hit": unit.SetDamage(foe); break;
            default: unit.activeSkill!.OnEnter(); break;
        }
        Assert.Equal(buffed, Buffed);
    }

    [Fact]
    public void Both_lines_of_a_leader_skill_act_and_grow_each_in_its_own_way()
    {
        const int Key = 79;
        Rows(new QZO.TBL.table_roraz_leader_buff.Data.Values
        {
            _key = Key,
            _start_type_1 = (byte)Moment.be_attacked_psv, _target_1 = (byte)enemy,
            _option_type_1 = "roraz_add_def_r", _option_value_1 = 500, _lb_up_dam_1 = 1000, _lb_up_time_1 = 2500,
            _start_type_2 = (byte)Moment.attack_succeed_psv, _target_2 = (byte)owner,
            _option_type_2 = "roraz_add_atk_r", _option_value_2 = 1000, _lb_up_dam_2 = 500, _lb_up_time_2 = 5000,
        });
        Roraz leader = Mine(shape: row => row._leader_buff_key = Key, growth: data => data.SetSkillLevel(1, 3));
        leader.SetPassiveSkill();
        leader.SetDamage(foe);
        Assert.Equal(("theirs0", ""), (Buffed, Carried(leader)));
        Assert.Equal("roraz_add_def_r 600 for 3 s", Carried(foe));
        foe.SetDamage(leader);
        Assert.Equal(("theirs0 mine2", "roraz_add_atk_r 1100 for 4 s"), (Buffed, Carried(leader)));

        static string Carried(Roraz unit) => string.Join(' ', unit.ActiveBuffs.Select(static buff =>
            FormattableString.Invariant($"{buff.ClassName} {buff.fSkillAttackVal} for {buff.fDurationTime:0.###} s")));
    }

    [Fact]
    public void Below_half_health_each_hit_renews_the_buff()
    {
        Learn(Moment.health_half_psv, enemy, "buff_poison");
        for (int hit = 0; hit < 7; hit++) unit.SetDamage(foe, 100, IsPureDamage: true);
        Assert.Equal(("mine0 mine0", 1), (Buffed, unit.debuffList.Count));
    }

    [Fact]
    public void A_heal_that_hurts_does_not_set_itself_off_for_ever()
    {
        Learn(Moment.be_attacked_psv, owner, "roraz_hp", 50);
        DeBuff.Give("buff_counterheal", unit, foe, 0, 300);
        unit.SetDamage(foe);
        Assert.Equal(850, unit.Hp);
    }

    [Fact]
    public void A_scroll_fires_while_it_is_ready_and_pays_for_each_who_gets_its_buff()
    {
        const int Key = 77;
        Rows(new QZO.TBL.table_item.Data.Values { _key = Key, _type_key = Key, _item_type = (byte)'R' });
        Rows(new QZO.TBL.table_roraz_skill.Data.Values { _key = Key, _cooltime = 100 });
        Rows(new QZO.TBL.table_roraz_leader_buff.Data.Values
        {
            _key = Key, _start_type_1 = (byte)Moment.normal_attack_start_psv, _target_1 = (byte)myteam,
            _option_type_1 = "roraz_single_atk_r", _option_value_1 = 10000,
        });
        var scroll = ActiveSkillItem.Create(new("scroll"), Key, 5)!;
        foe.SetDamage(unit);
        Seconds(1.1f);
        foe.SetDamage(unit);
        foe.SetDamage(unit);
        Assert.Equal([100, 200, 100], Told(BattleEventKind.Damage).Select(blow => blow.Amount));
        Assert.Equal(3, scroll.ItemCnt);
    }

    [Fact]
    public void Each_tick_of_poison_uses_up_what_is_meant_for_a_skill()
    {
        const int Key = 78;
        Rows(new QZO.TBL.table_item.Data.Values { _key = Key, _type_key = Key, _item_type = (byte)'R' });
        Rows(new QZO.TBL.table_roraz_skill.Data.Values { _key = Key, _cooltime = 1 });
        Rows(new QZO.TBL.table_roraz_leader_buff.Data.Values
        {
            _key = Key, _start_type_1 = (byte)Moment.skill_attack_start_psv, _target_1 = (byte)owner,
            _option_type_1 = "roraz_single_skill_r", _option_value_1 = 10000,
        });
        var scroll = ActiveSkillItem.Create(new("scroll"), Key, 5)!;
        DeBuff.Give("buff_poison", foe, unit, 0, time: 300);
        Seconds(4);
        Assert.Equal((3, 2), (Told(BattleEventKind.Damage).Count(), scroll.ItemCnt));
        foe.SetDamage(unit, 1f);
        Assert.Equal((1, 200), (scroll.ItemCnt, Events.Last(static e => e.Kind == BattleEventKind.Damage).Amount));

        var bonus = DeBuff.Give("roraz_single_skill_r", unit, unit, 10000, time: 9000)!;
        DeBuff.Give("buff_bleed", foe, unit, 0, time: 300);
        Seconds(0.1f);
        Assert.False(bonus.IsApplied);
    }

    [Fact]
    public void An_opening_ends_in_time_although_its_leader_has_fallen()
    {
        Learn(Moment.combat_5s_psv, myteam).OnExecute();
        Seconds(1);
        unit.Die(force: true);
        Seconds(3.9f);
        Assert.Single(unit.Allies[1].ActiveBuffs);
        Seconds(0.2f);
        Assert.Empty(unit.Allies[1].ActiveBuffs);
    }

    [Theory]
    [InlineData(Moment.combat_5s_psv, 99, 5)]
    [InlineData(Moment.combat_10s_psv, 99, 10)]
    [InlineData(Moment.combat_5s_psv, 0, 10)]
    public void An_opening_is_taken_back_after_its_seconds_in_every_round(Moment when, int roll, float seconds)
    {
        var passive = Learn(when, myteam);
        for (int round = 0; round < 2; round++)
        {
            Rolls(roll);
            passive.OnExecute();
            Seconds(seconds - 0.1f);
            Assert.All(unit.Allies, ally => Assert.Single(ally.ActiveBuffs));
            Seconds(0.2f);
            Assert.All(unit.Allies, ally => Assert.Empty(ally.ActiveBuffs));
        }
    }

    [Fact]
    public void A_lasting_passive_reaches_the_reserves_a_moment_later_and_the_last_bonus_holds()
    {
        var reserve = Mine();
        reserve.Allies.Remove(reserve);
        Battle.rorazPoolMgr.SetStandBy(reserve);
        Learn(Moment.regular_psv, myteam, "roraz_atk_r").OnEnter();
        unit.GiveBonus("roraz_atk_r", 500);
        reserve.GiveBonus("roraz_atk_r", 500);
        Assert.Equal("", Buffed);
        Seconds(0.2f);
        unit.ClearRorazDebuff();
        Assert.Equal("mine0 mine1 mine2 mine0", Buffed);
        Assert.Equal(0.05f, unit.fAddedDamageRate, 0.0001f);
        Assert.Equal(0.1f, reserve.fAddedDamageRate, 0.0001f);
    }
}
