/*
 * Checks the rules one unit of a battle must keep and fails the test through Demand at the first
 * one broken. Referee passes the unit's events to Hear and calls Look after frames;
 * CompareIfUnchanged runs when a round ends and again at the end of the battle. Hear and Look
 * share the rest timer: blows and attacks set it to zero in Hear, while Look lets it grow and
 * judges it.
 */
using Engine;
using Game;
using static Game.eFSM_Roraz_State;
using Status = Game.Roraz.eDebuff;

namespace Tests.Battle.AtRandom;

/// <summary>Watches one unit from its set-up on.</summary>
sealed class Linesman(Roraz unit, BattleManager battle)
{
    /// <summary>The most seconds of a fight in which a free unit neither strikes nor is struck, or its skill does not cool down.</summary>
    const float LongestRest = 25, LongestWarmth = 3;

    /// <summary>
    /// Read when the linesman is created, so that has to happen while the unit is still free of
    /// buffs; CompareIfUnchanged measures against these numbers.
    /// </summary>
    readonly Numbers asSetUp = new(unit);
    float rested, warm, coolTime;

    public void Hear(BattleEvent e)
    {
        switch (e.Kind)
        {
            case BattleEventKind.Damage:
                Demand(e.Amount > 0 && unit is { IsDying: false, IsFriend: false }, "a blow takes something from one who fights");
                rested = 0;
                break;
            case BattleEventKind.Heal: Demand(e.Amount >= 0, "a heal takes nothing"); break;
            case BattleEventKind.Strikes or BattleEventKind.SkillBegins:
                Demand(unit.IsAlive, "only the living attack");
                Demand(battle.IsRoundStarted, "nobody attacks between rounds");
                rested = 0;
                break;
            // IsDying must still be false here, so the event has to be raised before the unit is
            // marked as dying.
            case BattleEventKind.Fall: Demand(!unit.IsDying, "a unit falls once"); break;
            case BattleEventKind.Revive when !unit.IsMyTeam: // it gets the bonus of its stage once more
                // Without this, CompareIfUnchanged would report both rates as changes after the
                // revival of an enemy.
                asSetUp.Reread(unit, nameof(unit.fAddedDamageRate), nameof(unit.fAddedDefenseRate));
                break;
        }
    }

    public void Look()
    {
        var skill = unit.activeSkill;
        Demand(unit.fCurrHealth >= 0 && unit.fCurrHealth <= unit.fCurrMaxHealth + 0.01f, "health stays in its bounds");
        Demand(unit.Hp > 0 == (unit.IsActiveAndEnabled && !unit.IsDying), "those stand who have health");
        // A sum that contains NaN or infinity is not finite, so one test covers all three numbers.
        // A unit without a skill adds 0.
        Demand(float.IsFinite(unit.Position.X + unit.fAccumAttackSpeed + (skill?.fCurrCoolTime ?? 0)),
            "its place and its timers are numbers");
        Demand(unit.IsInvincible == unit.HasStatusEffect(Status.buff_immune), "immunity comes and goes with its buff");
        Demand(!unit.IsCounterHeal || unit.HasStatusEffect(Status.buff_counterheal), "healing hurts only under its curse");
        Demand(unit.ActiveBuffs.Count < 200, "buffs do not pile up");
        // The rules below hold only for a unit that takes part in the fight; those above hold for
        // reserves and the fallen too.
        if (!unit.IsFighting) return;

        Demand(unit.HasBody || skill is { IsRunning: true }, "shots can hit it");
        Demand(skill is not { bInterrupt: true } || unit.State == KnockBack || IsCursed, "only something keeps it from its skill");
        Demand(unit.Animator!.IsPlayAnimation2() || battle.SkillUse.IsRunning, "only a close-up holds it still");
        Demand(HasCause(unit.State), "its state has a cause");
        if (!battle.IsFighting || battle.IsTimeStop) return;

        Demand(Math.Abs(unit.Position.X) <= 10 && Math.Abs(unit.Position.Y) + Math.Abs(unit.Position.Z) < 0.1f, "it fights on the field");
        Demand(unit.Node.Forward.X > 0 == unit.IsMyTeam, "it faces the enemy");
        if (!battle.SkillUse.IsRunning) rested += Clock.Delta;
        // A curse excuses idleness. The timer is held at 1 second or less while it lasts, so a
        // unit that was cursed for 10 seconds still has at least 24 free seconds before the next
        // rule fails.
        if (rested > 1 && IsCursed) rested = 0;
        Demand(rested < LongestRest, "it finds somebody to fight");
        (warm, coolTime) = skill is { fCurrCoolTime: > 0 and var left } ? (left == coolTime ? warm + Clock.Delta : 0, left) : (0, 0);
        // The remaining time is compared with that of the previous look: if it stays at 5, warm
        // grows by each frame's length and fails at 3 seconds, while any change, or no cooldown at
        // all, sets it back to 0.
        Demand(warm < LongestWarmth, "its skill cools down");
    }

    bool IsCursed => unit.ActiveBuffs.Any(static buff => buff is StatusEffect || buff.fSkillAttackVal < 0);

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

    /// <summary>Without a buff and a running skill its numbers must be those of its set-up.</summary>
    public void CompareIfUnchanged()
    {
        // Buffs and running skills may alter the numbers, so a comparison would mean nothing then.
        if (unit.ActiveBuffs.Count > 0 || unit.activeSkill is { IsRunning: true }) return;
        string changes = asSetUp.ChangesIn(unit);
        Demand(changes == "", $"without buffs a unit is as it was set up; {changes}");
    }

    void Demand(bool holds, string rule)
    {
        if (!holds) Assert.Fail($"{rule}; {unit.Name} is {unit.State} at {unit.Position:0.0} with {unit.fCurrHealth} health");
    }
}
