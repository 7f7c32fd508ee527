/*
 * Follows buffs on a single unit from the moment they are given until they are taken back. A
 * SpyBuff raises the defence by 10 while applied, so a final fAddedDefense other than 0 reveals a
 * buff that was kept or taken back twice. Further cases cover the ways in which a buff comes
 * about: the lookup by name, the growth of a leader's passive, and components that are added to
 * the node directly.
 */
using Game;
using Library;

namespace Tests.Battle;

public class BuffLifecycleTests : BattlefieldTest
{
    const float Permanent = float.PositiveInfinity;

    [Theory]
    [InlineData(false, 10)]
    [InlineData(true, 20)]
    public void A_newer_buff_replaces_the_older_unless_they_stack(bool stacks, float defence)
    {
        var unit = AddAlly();
        SpyBuff older = SpyBuff.On(unit, unit, stacks: stacks);
        SpyBuff newer = SpyBuff.On(unit, unit, 250, stacks);
        Assert.Equal((defence, stacks, 2.5f), (unit.fAddedDefense, older.IsApplied, newer.fDurationTime));
        // Ends both buffs, one of them twice, to show that OnExit takes the 10 back only once.
        foreach (var buff in new[] { older, newer, newer }) buff.OnExit();
        Assert.Equal((0, 0), (unit.fAddedDefense, unit.debuffList.Count));
    }

    [Theory]
    [InlineData(eFSM_Roraz_State.Tornado)]
    [InlineData(eFSM_Roraz_State.Immune)]
    public void A_unit_in_a_cyclone_or_immune_accepts_only_buffs_from_its_own_side(eFSM_Roraz_State state)
    {
        var unit = AddAlly();
        unit.Fsm.ChangeState(state);
        Assert.True(SpyBuff.On(unit, AddEnemy()) == null);
        Assert.True(SpyBuff.On(unit, AddAlly()).IsApplied);
        Assert.Equal((10, state), (unit.fAddedDefense, unit.State));
    }

    [Theory]
    [InlineData(false, false, "lasting")]
    [InlineData(false, true, "friendly lasting")]
    [InlineData(true, false, "")]
    public void Clearing_buffs_keeps_permanent_and_optionally_friendly_ones(
        bool all, bool exceptFriendly, string remainingBuffs)
    {
        Roraz unit = AddAlly(), enemy = AddEnemy();
        Dictionary<string, SpyBuff> buffs = new()
        {
            ["hostile"] = SpyBuff.On(unit, enemy, stacks: true),
            ["friendly"] = SpyBuff.On(unit, unit, stacks: true),
            ["lasting"] = SpyBuff.On(unit, enemy, Permanent, stacks: true),
        };
        unit.SubtractAll_Debuff(all, exceptFriendly);
        Assert.Equal(remainingBuffs, string.Join(' ', buffs.Keys.Where(name => buffs[name].IsApplied)));
        // debuffList holds just the active buffs that expire, in the same order as ActiveBuffs;
        // the permanent one is missing there.
        Assert.Equal(unit.ActiveBuffs.Where(static buff => !buff.IsPermanent), unit.debuffList);
        // A reset also takes back permanent buffs, which the clearing above spares unless all is
        // set.
        unit.ResetSkills();
        Assert.Equal(0, unit.fAddedDefense);
    }

    [Fact]
    public void Only_the_first_buff_that_can_save_a_unit_is_used_and_no_buff_is_reverted_twice()
    {
        Roraz unit = AddAlly(), enemy = AddEnemy();
        // This one offers no rescue, so the search has to go on to the next buff.
        SpyBuff.On(unit, unit, Permanent, stacks: true);
        SpyBuff.On(unit, unit, stacks: true).Saves = () =>
        {
            unit.Revive(oneTime: false, startAttackTimer: true);
            return true;
        };
        SpyBuff.On(unit, unit, stacks: true).Saves = () =>
            throw new InvalidOperationException("a second buff was asked");
        // 5000 is far above the unit's 1000 health, so it survives only through the revival, which
        // restores full health.
        unit.SetDamage(enemy, 5000, IsPureDamage: true);
        unit.ResetSkills();
        // The added defence is exactly 0: the revival and the reset together take each buff back
        // once, or it would be negative.
        Assert.Equal((1000, 0, false), (unit.Hp, unit.fAddedDefense, unit.IsDying));
        Assert.Single(EventsOf(BattleEventKind.Cries));

        SpyBuff.On(unit, unit).Saves = () => true;
        unit.Die(force: true);
        Assert.True(unit.IsDying);
    }

    /// <summary>
    /// The names include existing types that must be refused, such as Roraz and the component
    /// DeBuff_Attack, so finding a type by its name is not enough.
    /// </summary>
    [Theory]
    [InlineData("0")]
    [InlineData("Roraz")]
    [InlineData("DeBuff")]
    [InlineData("Buff_Stun")]
    [InlineData("skill_melee_dash")]
    [InlineData("DebuffTornado")]
    [InlineData("DeBuff_Attack")]
    public void A_name_that_is_not_exactly_that_of_a_buff_gives_no_buff(string name)
    {
        var unit = AddAlly();
        int components = unit.Node.Components.Count;
        Assert.Null(DeBuff.Give(name, unit, unit, 1, 100));
        Assert.Equal(components, unit.Node.Components.Count);
    }

    [Theory]
    [InlineData(BaseSkill.eSkillType.leader_passive, 3, 1000, 1100, 240)] // 5 % and 10 % a level
    [InlineData(BaseSkill.eSkillType.leader_passive, 3, -1000, -1100, 240)]
    [InlineData(BaseSkill.eSkillType.leader_passive, 1, 1000, 1000, 200)]
    [InlineData(BaseSkill.eSkillType.option, 3, 1000, 1000, 200)]
    public void Only_a_leaders_passive_grows_with_its_level(
        BaseSkill.eSkillType type, int level, int value, int grown, float time)
    {
        var unit = AddAlly();
        unit.fBaseLeaderBuffLevel = level;
        var passive = SpyPassive.On(unit, unit.passiveSkillList, _ => { });
        // Growth counts from the second level on, in hundredths of a percent: at level 3, 1000 *
        // (1 + 2 * 500 / 10000) = 1100. The level has to be set before this call, as the grown
        // values are read right after it.
        passive.SetOwner(unit, new(1, 1, "", value, ValueGrowth: 500, TimeGrowth: 1000), type);
        Assert.Equal(grown, passive.psvTableInfo.Value);
        Assert.Equal(time, passive.fDurationTime, 0.01f);
    }

    [Fact]
    public void Skill_components_of_the_library_do_not_change_a_unit()
    {
        var unit = AddAlly();
        var before = (unit.fAddedAttackPower, unit.fAddedDefense, unit.debuffList.Count);
        var older = unit.Node.Add<DeBuff_Attack>();
        unit.Node.Add<DeBuff_Defense>();
        unit.Node.Add<CannonShot>();
        unit.Node.Add<EarthQuake>();
        Frames(3);
        Assert.Equal(before, (unit.fAddedAttackPower, unit.fAddedDefense, unit.debuffList.Count));
        // Deactivating the component leads to its removal, for which two frames are allowed.
        older.SetActivate(false);
        Frames(2);
        Assert.True(older == null);
    }
}
