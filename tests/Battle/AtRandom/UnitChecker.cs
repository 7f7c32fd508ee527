/*
 * Holds one unit to its invariants and fails the test with the unit's state, position and health
 * when one is broken. OnBattleEvent judges single events, CheckFrame judges the state of the unit
 * and its timers, and CompareIfUnchanged looks for stats that did not return to their initial
 * values. The idle timer connects the first two: events that show the unit in action reset it, and
 * CheckFrame advances it by the length of the frame, so CheckFrame should run once per frame.
 */
using Engine;
using Game;
using static Game.eFSM_Roraz_State;
using Status = Game.Roraz.eDebuff;

namespace Tests.Battle.AtRandom;

/// <summary>Checks the invariants of a single unit, from its setup on.</summary>
sealed class UnitChecker(Roraz unit, BattleManager battle)
{
    /// <summary>Maximum seconds of a fight in which a unit that can act neither attacks nor is hit.</summary>
    const float MaxIdleTime = 25;
    /// <summary>Maximum seconds of a fight in which the unit's cooldown does not advance.</summary>
    const float MaxCooldownStop = 3;

    /// <summary>
    /// Taken on construction; a checker created while a buff is active would treat the altered
    /// stats as normal.
    /// </summary>
    readonly StatSnapshot initialStats = new(unit);
    float idleTime, cooldownStop, lastCooldown;

    public void OnBattleEvent(BattleEvent e)
    {
        switch (e.Kind)
        {
            case BattleEventKind.Damage:
                // Fails for damage of 0 as well, whereas a heal of 0 is accepted below.
                Check(e.Amount > 0 && unit is { IsDying: false, IsFriend: false }, "only fighting units take damage");
                idleTime = 0;
                break;
            case BattleEventKind.Heal: Check(e.Amount >= 0, "a heal is not negative"); break;
            case BattleEventKind.Strikes or BattleEventKind.SkillBegins:
                Check(unit.IsAlive, "only living units attack");
                Check(battle.IsRoundStarted, "no unit attacks between rounds");
                idleTime = 0;
                break;
            // Expects the event ahead of the change of IsDying; a second fall of a dying unit
            // fails.
            case BattleEventKind.Fall: Check(!unit.IsDying, "a unit falls once"); break;
            case BattleEventKind.Revive when !unit.IsMyTeam: // it gets the bonus of its stage once more
                // Only these two stats are taken over anew. Any other stat that differs after the
                // revival is still reported.
                initialStats.Update(unit, nameof(unit.fAddedDamageRate), nameof(unit.fAddedDefenseRate));
                break;
        }
    }

    public void CheckFrame()
    {
        var skill = unit.activeSkill;
        // The margin of 0.01 allows for rounding in the health calculations.
        Check(unit.fCurrHealth >= 0 && unit.fCurrHealth <= unit.fCurrMaxHealth + 0.01f, "health is within its limits");
        // Works in both directions: a standing unit with no health fails, and so does a dying or
        // disabled one with health left.
        Check(unit.Hp > 0 == (unit.IsActiveAndEnabled && !unit.IsDying), "exactly the units with health are standing");
        Check(float.IsFinite(unit.Position.X + unit.fAccumAttackSpeed + (skill?.fCurrCoolTime ?? 0)),
            "its position and its timers are finite");
        Check(unit.IsInvincible == unit.HasStatusEffect(Status.buff_immune), "only immunity makes it invincible");
        Check(!unit.IsCounterHeal || unit.HasStatusEffect(Status.buff_counterheal),
            "healing causes damage only under buff_counterheal");
        Check(unit.ActiveBuffs.Count < 200, "buffs do not pile up");
        // Units outside the fight need no body, cause or place on the field, so only the general
        // limits above apply to them.
        if (!unit.IsFighting) return;

        Check(unit.HasBody || skill is { IsRunning: true }, "shots can hit it");
        Check(skill is not { bInterrupt: true } || unit.State == KnockBack || HasNegativeEffect,
            "its skill is blocked only for a reason");
        Check(unit.Animator!.IsPlayAnimation2() || battle.SkillUse.IsRunning, "only a close-up stops its clip");
        Check(HasCause(unit.State), "its state has a cause");
        // The position and the timers are not judged while time is stopped or the battle is not
        // being fought, so such phases add nothing to either timer.
        if (!battle.IsFighting || battle.IsTimeStop) return;

        var position = unit.Position;
        bool isOnLine = Math.Abs(position.Y) + Math.Abs(position.Z) < 0.1f;
        Check(Math.Abs(position.X) <= 10 && isOnLine, "it fights on the field");
        Check(unit.Node.Forward.X > 0 == unit.IsMyTeam, "it faces the enemy");
        if (!battle.SkillUse.IsRunning) idleTime += Clock.Delta;
        // Waits for more than 1 second before it resets, so an affected unit never gets near the
        // limit, and one that recovers starts with at most 1 second on the timer.
        if (idleTime > 1 && HasNegativeEffect) idleTime = 0;
        Check(idleTime < MaxIdleTime, "it finds an enemy to fight");

        float cooldown = skill is { fCurrCoolTime: > 0 and var remaining } ? remaining : 0;
        // Only an unchanged cooldown counts as stopped: 4.0 after 4.0 adds the frame's length, 3.9
        // after 4.0 resets to 0. A ready skill or none has a cooldown of 0 and does not count.
        cooldownStop = cooldown > 0 && cooldown == lastCooldown ? cooldownStop + Clock.Delta : 0;
        // Stored after the comparison above, which needs the value of the previous frame.
        lastCooldown = cooldown;
        Check(cooldownStop < MaxCooldownStop, "its skill cools down");
    }

    bool HasNegativeEffect => unit.ActiveBuffs.Any(static buff => buff is StatusEffect || buff.fSkillAttackVal < 0);

    /// <summary>
    /// Maps each state that an effect or a skill imposes to what must be present with it. States
    /// that are not listed pass, so a new one of that kind needs its own line here.
    /// </summary>
    bool HasCause(eFSM_Roraz_State state) => state switch
    {
        Stun => unit.HasStatusEffect(Status.buff_stun),
        Freeze => unit.HasStatusEffect(Status.buff_freeze),
        Petrificant => unit.HasStatusEffect(Status.buff_petrificant),
        Charmed => unit.HasStatusEffect(Status.buff_charmed),
        Tornado => unit.HasStatusEffect(Status.buff_cyclone),
        Hold => unit.HasStatusEffect(Status.buff_hold),
        Immune => unit.HasStatusEffect(Status.buff_immune),
        NonAction => battle.SkillUse.Caster == unit,
        _ => true,
    };

    /// <summary>Checks that a unit without buffs and without a running skill has its initial stats.</summary>
    public void CompareIfUnchanged()
    {
        // Stats are comparable only when nothing is acting on the unit; otherwise the call passes
        // without a check.
        if (unit.ActiveBuffs.Count > 0 || unit.activeSkill is { IsRunning: true }) return;
        string changes = initialStats.ChangesIn(unit);
        Check(changes == "", $"without buffs a unit has its initial stats; {changes}");
    }

    void Check(bool holds, string rule)
    {
        if (holds) return;
        Assert.Fail($"{rule}; {unit.Name} is {unit.State} at {unit.Position:0.0} with {unit.fCurrHealth} health");
    }
}
