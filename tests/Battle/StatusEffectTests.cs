/*
 * Checks the status effects that a unit can receive: what they change, how long they last, how
 * they stack, and how resistance and immunity stop them. The constructor sets up one allied unit
 * and one enemy, Give applies an effect from the enemy to the unit, and the tests let time pass
 * before they compare state, icons and events. Times given to an effect are hundredths of a
 * second, while Seconds takes seconds.
 */
using Game;
using static Game.eFSM_Roraz_State;

namespace Tests.Battle;

public class StatusEffectTests : BattlefieldTest
{
    readonly Roraz unit, enemy;

    public StatusEffectTests()
    {
        unit = AddAlly(skill: new() { _skill_type = nameof(skill_melee_normal) });
        enemy = AddEnemy();
        // Effects that take a share need something to take from: shrink lowers the dodge rate by
        // 0.08, which is 80 % of this 0.1, and weaken takes 0.05 from the damage reduction.
        unit.fBaseDodgeRate = 0.1f;
        unit.fBaseReduceDamage = 0.25f;
        unit.fAddedReduceDamage = 0.05f;
    }

    /// <summary>
    /// The default of 300 means 3 s, so an effect is active after 2 s and gone after 3.1 s.
    /// </summary>
    DeBuff Give(string effect, float time = 300, float value = 0) => DeBuff.Give(effect, unit, enemy, value, time)!;

    [Theory]
    [InlineData("buff_charmed", Charmed, true, false, "")]
    [InlineData("buff_stun", Stun, true, true, "")]
    [InlineData("buff_cyclone", Tornado, true, true, "")]
    [InlineData("buff_freeze", Freeze, true, true, "")]
    [InlineData("buff_petrificant", Petrificant, true, true, "")]
    [InlineData("buff_hold", Hold, false, false, "fAddedMoveSpeed -2")]
    [InlineData("buff_poison", Idle, false, false, "fAddedMoveSpeed -1.6")]
    [InlineData("buff_bleed", Idle, false, false, "fAddedAttackSpeed -0.8")]
    [InlineData("buff_silence", Idle, false, true, "")]
    [InlineData("buff_shrink", Idle, false, false, "fAddedDamageRate -0.8, fAddedDodgeRate -0.08")]
    [InlineData("buff_weaken", Idle, false, false, "fAddedDefense -80, fAddedReduceDamage -0.05")]
    [InlineData("buff_slow", Idle, false, false, "fAddedMoveSpeed -1.6, fAddedAttackSpeed -0.8")]
    [InlineData("buff_counterheal", Idle, false, false, "IsCounterHeal 1")]
    public void A_status_effect_ends_after_its_time_and_reverts_its_changes(
        string effect, eFSM_Roraz_State state, bool disables, bool interrupts, string change)
    {
        // Taken before the effect, so that an empty list of changes at the end proves that each
        // value was restored.
        var before = new StatSnapshot(unit);
        Give(effect);
        Seconds(2);
        Assert.Equal((state, disables, interrupts, change, effect), Condition());
        Seconds(1.1f);
        Assert.Equal((Idle, false, false, "", ""), Condition());

        (eFSM_Roraz_State, bool, bool, string, string) Condition() =>
            (unit.State, unit.IsInCrowdControl(), unit.activeSkill!.bInterrupt, before.ChangesIn(unit),
                string.Concat(unit.charUIList));
    }

    /// <summary>
    /// Rates are ten-thousandths, so 2000 shortens by 20 %: 3 s × 0.8 × 0.8 = 1.92 s. A time of 0
    /// selects the effect's default, which for a stun is also 3 s. At 15000 the result must be 0,
    /// although squaring 1 - 1.5 would give 0.75 s.
    /// </summary>
    [Theory]
    [InlineData("buff_stun", 300, 2000, 1.92f)] // the reduction is applied twice
    [InlineData("buff_stun", 0, 2000, 1.92f)]
    [InlineData("buff_stun", 300, 15000, 0)]
    [InlineData("buff_stun", float.PositiveInfinity, 0, float.PositiveInfinity)]
    [InlineData("buff_poison", 100, 2000, 3)] // at least 3 s, and nothing shortens it
    [InlineData("buff_bleed", 0, 0, 0)]
    [InlineData("buff_dot", 0, 2000, 0.75f)]
    [InlineData("buff_immune", 0, 2000, 3)]
    public void The_duration_has_a_default_and_can_be_reduced(
        string effect, float time, float shortening, float seconds)
    {
        unit.fDebuffTime_ReducedRate = shortening;
        var buff = Give(effect, time);
        // An effect that was not applied counts as 0 s, whatever its duration field holds.
        Assert.Equal(seconds, buff.IsApplied ? buff.fDurationTime : 0, 0.001f);
    }

    /// <summary>
    /// One poison hits three times, at the start and then once per second, and two bleeds give 2 ×
    /// 3 hits, because they run side by side instead of replacing each other.
    /// </summary>
    [Theory]
    [InlineData("buff_poison", 100, 0, 1, true, "33 33 33")] // a third of the attack
    [InlineData("buff_bleed", 100, 0, 2, true, "33 33 33 33 33 33")]
    [InlineData("buff_dot", 0, 2, 1, true, "140 140")]
    [InlineData("buff_dot", 0, 2, 1, false, "")]
    public void Damage_over_time_starts_immediately_and_stacks_but_is_not_dealt_between_rounds(
        string effect, float time, float value, int times, bool inRound, string hits)
    {
        Battle.Fsm.ChangeState(inRound ? eFSM_Battle_State.Battle : eFSM_Battle_State.ReadyToGame);
        for (; times > 0; times--) Give(effect, time, value);
        // Longer than any of these effects lasts, so surplus hits would show up too.
        Seconds(5);
        Assert.Equal(hits, string.Join(' ', EventsOf(BattleEventKind.Damage).Select(hit => hit.Amount)));
    }

    [Fact]
    public void A_resisted_effect_shows_an_icon_and_does_not_end_an_active_one()
    {
        Give("buff_stun");
        DeBuff.Give("immune_buff_stun", unit, unit, 0, 0);
        Give("buff_stun");
        Seconds(1);
        unit.fAllDebuff_ImmuneRate = 10000;
        Give("buff_silence");
        // This is 2.4 s after the first stun, which still has 0.6 s to go. The icon for the second
        // resisted effect, given at 1 s, is still visible and appears only once.
        Seconds(1.4f);
        Assert.Equal((Stun, true, "buff_stun buff_resistance"),
            (unit.State, unit.activeSkill!.bInterrupt, string.Join(' ', unit.charUIList)));
        // The resistance icon has now been gone for less than 0.2 s. A rate of 10000 resists the
        // silence, yet buff_dot is still applied.
        Seconds(0.2f);
        Assert.True(Give("buff_dot").IsApplied);
        Assert.Equal(["buff_stun", "buff_dot"], unit.charUIList);
    }

    [Fact]
    public void A_held_unit_continues_to_attack_enemies_in_range()
    {
        unit.fBaseAttackSpeed = 0.6f;
        unit.fBaseAttackRange = 5;
        enemy.IsDummy = true;
        StartAttacking();
        unit.GetTarget(); // with a target, it strikes soon after it is held
        // Lasts 7 s, so that both strikes within the next 5 s fall into the hold.
        Give("buff_hold", 700);
        Seconds(5);
        Assert.Equal(2, EventsOf(BattleEventKind.Strikes).Count());
    }

    [Fact]
    public void A_silence_continues_after_the_end_of_a_stun()
    {
        Give("buff_silence");
        Give("buff_stun", 100);
        // The stun ended after 1 s and the silence runs for 3 s. Both set the same flag, so the
        // end of one must not clear it for the other.
        Seconds(2);
        Assert.True(unit.activeSkill!.bInterrupt);
    }

    [Fact]
    public void Immunity_ends_and_blocks_negative_effects_and_its_time_runs_only_during_a_round()
    {
        Give("buff_freeze");
        DeBuff.Give("buff_immune", unit, unit, 0, 100);
        // The longer immunity determines the end: 4.9 s of the round pass below, far more than the
        // 1 s of the first.
        DeBuff.Give("buff_immune", unit, unit, 0, 500);
        Assert.False(Give("buff_stun").IsApplied);
        Battle.Fsm.ChangeState(eFSM_Battle_State.ReadyToGame);
        // These 6 s exceed the immunity's 5 s, but must not use it up, because no round is
        // running.
        Seconds(6);
        Battle.Fsm.ChangeState(eFSM_Battle_State.Battle);
        Seconds(4.9f);
        unit.SetDamage(enemy);
        // The hit takes only 1 of 1000 health and does not push the unit. Immune instead of Freeze
        // shows that the earlier freeze was ended.
        Assert.Equal((999, Immune, false), (unit.Hp, unit.State, unit.activeSkill!.bInterrupt));
        unit.Fsm.ChangeState(Idle); // as the end of its skill does
        unit.SetDamage(enemy);
        Assert.Equal(KnockBack, unit.State);
        // Brings the time in rounds to 5.1 s, just past the end of the immunity.
        Seconds(0.2f);
        Assert.Equal((false, Idle), (unit.IsInvincible, unit.State));
    }
}
