/*
 * Checks how a unit gains and loses buffs on a field where the clock stands still and skills are
 * not used automatically. A SpyBuff adds 10 defence, which makes the added defence a measure of
 * the buffs in force. Tests give buffs, trigger an event such as clearing, lethal damage or a
 * reset, and compare that sum and the unit's buff lists with what should be left.
 */
using Game;
using Library;

namespace Tests.Battle;

public class BuffLifeTests : BattlefieldTest
{
    const float Always = float.PositiveInfinity;

    [Theory]
    [InlineData(false, 10)]
    [InlineData(true, 20)]
    public void A_newer_buff_replaces_the_older_unless_they_stack(bool stacks, float defence)
    {
        var unit = Mine();
        SpyBuff older = SpyBuff.On(unit, unit, stacks: stacks);
        // The time is given in hundredths of a second, so 250 becomes a duration of 2.5.
        SpyBuff newer = SpyBuff.On(unit, unit, 250, stacks);
        Assert.Equal((defence, stacks, 2.5f), (unit.fAddedDefense, older.IsApplied, newer.fDurationTime));
        // The newer buff exits twice, and the older one may have ended already. The sum must still
        // be 0; a second take-back would make it negative.
        foreach (var buff in new[] { older, newer, newer }) buff.OnExit();
        Assert.Equal((0, 0), (unit.fAddedDefense, unit.debuffList.Count));
    }

    [Theory]
    [InlineData(eFSM_Roraz_State.Tornado)]
    [InlineData(eFSM_Roraz_State.Immune)]
    public void In_a_whirl_or_immune_a_unit_takes_buffs_from_its_own_side_only(eFSM_Roraz_State state)
    {
        var unit = Mine();
        unit.Fsm.ChangeState(state);
        Assert.True(SpyBuff.On(unit, Theirs()) == null);
        Assert.True(SpyBuff.On(unit, Mine()).IsApplied);
        Assert.Equal((10, state), (unit.fAddedDefense, unit.State));
    }

    [Theory]
    [InlineData(false, false, "lasting")]
    [InlineData(false, true, "friendly lasting")]
    [InlineData(true, false, "")]
    public void Clearing_spares_what_lasts_and_if_asked_what_is_friendly(bool all, bool exceptUseful, string left)
    {
        Roraz unit = Mine(), enemy = Theirs();
        Dictionary<string, SpyBuff> buffs = new()
        {
            ["hostile"] = SpyBuff.On(unit, enemy, stacks: true),
            ["friendly"] = SpyBuff.On(unit, unit, stacks: true),
            ["lasting"] = SpyBuff.On(unit, enemy, Always, stacks: true),
        };
        // The friendly buff differs from the hostile one only in its giver, the unit itself, so
        // the giver decides what exceptUseful spares. With all set, even the lasting one goes.
        unit.SubtractAll_Debuff(all, exceptUseful);
        Assert.Equal(left, string.Join(' ', buffs.Keys.Where(name => buffs[name].IsApplied)));
        Assert.Equal(unit.ActiveBuffs.Where(static buff => !buff.IsPermanent), unit.debuffList);
        unit.ResetSkills();
        Assert.Equal(0, unit.fAddedDefense);
    }

    [Fact]
    public void The_first_buff_that_can_saves_a_unit_and_no_buff_is_taken_back_twice()
    {
        Roraz unit = Mine(), enemy = Theirs();
        SpyBuff.On(unit, unit, Always, stacks: true);
        SpyBuff.On(unit, unit, stacks: true).Saves = () => { unit.Revive(oneTime: false, coAttackTime: true); return true; };
        // This buff comes after one that has already saved the unit, so asking it fails the test.
        SpyBuff.On(unit, unit, stacks: true).Saves = () => throw new InvalidOperationException("asked too");
        unit.SetDamage(enemy, 5000, IsPureDamage: true);
        unit.ResetSkills();
        Assert.Equal((1000, 0, false), (unit.Hp, unit.fAddedDefense, unit.IsDying));
        Assert.Single(Told(BattleEventKind.Cries));

        SpyBuff.On(unit, unit).Saves = () => true;
        // A forced death goes through although this buff offers a rescue.
        unit.Die(force: true);
        Assert.True(unit.IsDying);
    }

    [Theory]
    [InlineData("0")]
    [InlineData("Roraz")]
    [InlineData("DeBuff")]
    [InlineData("Buff_Stun")]
    [InlineData("skill_melee_dash")]
    [InlineData("DebuffTornado")]
    [InlineData("DeBuff_Attack")]
    public void Only_the_exact_name_of_a_buff_gives_one(string name)
    {
        var unit = Mine();
        // A refused name must not leave a component behind on the node, so their number is
        // compared too.
        int components = unit.Node.Components.Count;
        Assert.Null(DeBuff.Give(name, unit, unit, 1, 100));
        Assert.Equal(components, unit.Node.Components.Count);
    }

    /// <summary>
    /// At level 3 two levels of growth count: 1000 plus twice 5 % is 1100, and 200 plus twice 10 %
    /// is 240. Level 1 adds nothing.
    /// </summary>
    [Theory]
    [InlineData(BaseSkill.eSkillType.leader_passive, 3, 1000, 1100, 240)]
    [InlineData(BaseSkill.eSkillType.leader_passive, 3, -1000, -1100, 240)]
    [InlineData(BaseSkill.eSkillType.leader_passive, 1, 1000, 1000, 200)]
    [InlineData(BaseSkill.eSkillType.option, 3, 1000, 1000, 200)]
    public void Only_a_leaders_passive_grows_with_its_level(BaseSkill.eSkillType type, int level, int value, int grown, float time)
    {
        var unit = Mine();
        unit.fBaseLeaderBuffLevel = level;
        var passive = SpyPassive.On(unit, unit.passiveSkillList, _ => { });
        passive.SetOwner(unit, new(1, 1, "", value, ValueGrowth: 500, TimeGrowth: 1000), type);
        Assert.Equal(grown, passive.psvTableInfo.Value);
        Assert.Equal(time, passive.fDurationTime, 0.01f);
    }

    [Fact]
    public void Skills_from_before_the_tables_change_nothing()
    {
        var unit = Mine();
        var before = (unit.fAddedAttackPower, unit.fAddedDefense, unit.debuffList.Count);
        // Added directly to the node, without an owner or values, these components must stay
        // without effect.
        var older = unit.Node.Add<DeBuff_Attack>();
        unit.Node.Add<DeBuff_Defense>();
        unit.Node.Add<CannonShot>();
        unit.Node.Add<EarthQuake>();
        Frames(3);
        Assert.Equal(before, (unit.fAddedAttackPower, unit.fAddedDefense, unit.debuffList.Count));
        older.SetActivate(false);
        Frames(2);
        // The variable still holds the object, so this is true only because a removed component
        // compares equal to null. Assert.Null would not do.
        Assert.True(older == null);
    }
}
