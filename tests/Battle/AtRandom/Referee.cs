using Engine;
using Game;
using static Game.Roraz.eDebuff;

namespace Tests.Battle.AtRandom;

/// <summary>Watches a battle and throws at the first thing that can be in none.</summary>
sealed class Referee(BattleManager battle)
{
    /// <summary>The most seconds: of game time between two rounds, of real time without any game time, of game time without a strike.</summary>
    const float LongestBreak = 45, LongestStandstill = 12, LongestPeace = 40;

    readonly Dictionary<Roraz, Numbers> asSetUp = [];
    double clockRan, timeMoved, lastStrike;
    float clockShowed;

    /// <summary>Everything that has happened, with its frame.</summary>
    public readonly List<(int Frame, BattleEvent What)> Record = [];

    IEnumerable<Roraz> Units => battle.Mine.AllUnits.Concat(battle.Opponent.AllUnits).Union(battle.Mine.Igrases);

    public void Hear(BattleEvent happening)
    {
        Record.Add((Clock.Frame, happening));
        var unit = happening.Unit;
        switch (happening.Kind)
        {
            case BattleEventKind.Blow:
                Demand(happening.Amount > 0, "a blow takes something", unit);
                Demand(unit is { IsDying: false, IsFriend: false }, "blows reach only those who fight", unit);
                lastStrike = Clock.Time;
                break;
            case BattleEventKind.Heal: Demand(happening.Amount >= 0, "a heal takes nothing", unit); break;
            case BattleEventKind.Strikes or BattleEventKind.SkillBegins when unit is not null:
                Demand(unit.IsAlive, "only the living attack", unit);
                lastStrike = Clock.Time;
                break;
            case BattleEventKind.Fall: Demand(!unit!.IsDying, "a unit falls once", unit); break;
            // an opponent gets the bonus of its stage once more
            case BattleEventKind.Revive when !unit!.IsMyTeam:
                asSetUp[unit].Reread(unit, nameof(unit.fAddedDamageRate), nameof(unit.fAddedDefenseRate));
                break;
            case BattleEventKind.RoundEnds:
                foreach (var idle in Units.Where(static unit => unit is { CarriedBuffs.Count: 0, activeSkill: not { IsRunning: true } })) DemandAsSetUp(idle);
                break;
        }
    }

    public void AfterFrame()
    {
        if (!battle.IsFighting) foreach (var unit in Units) if (!asSetUp.ContainsKey(unit)) asSetUp[unit] = new(unit);
        foreach (var side in (ReadOnlySpan<Summoner>)[battle.Mine, battle.Opponent])
        {
            Demand(side.SP.Value >= 0 && side.SP.Value <= side.SP.Max, "SP stay in their bounds");
            foreach (var unit in side.Igrases) Look(unit);
        }

        if (battle.Clock.RemainedTime != clockShowed) (clockShowed, clockRan) = (battle.Clock.RemainedTime, Clock.Time);
        if (Clock.Delta > 0 || battle.TimeScaler.IsPaused) timeMoved = Clock.RealTime;
        if (!battle.IsFighting || battle.SkillUse.IsAimed) lastStrike = Math.Min(Clock.Time, lastStrike + Clock.Delta);
        if (battle.SkillUse.IsAimed) clockRan += Clock.Delta;
        Demand(Clock.Time - clockRan < LongestBreak, "the clock runs on");
        Demand(Clock.RealTime - timeMoved < LongestStandstill, "time moves on");
        Demand(Clock.Time - lastStrike < LongestPeace || Units.Any(static unit => unit.CarriedBuffs.Any(IsCurse)), "the units find each other");
    }

    static bool IsCurse(DeBuff buff) => buff is StatusEffect || buff.fSkillAttackVal < 0;

    void Look(Roraz unit)
    {
        Demand(unit.fCurrHealth >= 0 && unit.fCurrHealth <= unit.fCurrMaxHealth + 0.01f, "health stays in its bounds", unit);
        Demand(unit.Hp > 0 == (unit.IsActiveAndEnabled && !unit.IsDying), "those stand who have health", unit);
        Demand(Math.Abs(unit.Position.X) < 12 && Math.Abs(unit.Position.Z) < 1, "a unit stays on the field", unit);
        Demand(float.IsFinite(unit.fAccumAttackSpeed + (unit.activeSkill?.fCurrCoolTime ?? 0)), "its timers are numbers", unit);
        Demand(unit.IsInvincible == unit.Carries(buff_immune), "immunity comes and goes with its buff", unit);
        Demand(!unit.IsCounterHeal || unit.Carries(buff_counterheal), "healing hurts only under its curse", unit);
        if (!unit.IsFighting) return;
        Demand(unit.HasBody || unit.activeSkill is { IsRunning: true }, "shots can hit it", unit);
        Demand(unit.activeSkill is not { bInterrupt: true } || unit.IsInCrowdControl() || unit.Carries(buff_silence), "only something keeps it from its skill", unit);
        Demand(unit.Animator!.IsPlayAnimation2() || battle.SkillUse.IsRunning, "only a close-up holds it still", unit);
        Demand(unit.State switch
        {
            eFSM_Roraz_State.Stun => unit.Carries(buff_stun),
            eFSM_Roraz_State.Freeze => unit.Carries(buff_freeze),
            eFSM_Roraz_State.Petrificant => unit.Carries(buff_petrificant),
            eFSM_Roraz_State.Charmed => unit.Carries(buff_charmed),
            eFSM_Roraz_State.Tornado => unit.Carries(buff_cyclone),
            eFSM_Roraz_State.Hold => unit.Carries(buff_hold),
            eFSM_Roraz_State.Immune => unit.Carries(buff_immune),
            eFSM_Roraz_State.NonAction => battle.SkillUse.Caster == unit,
            _ => true,
        }, "its state has a cause", unit);
        Demand(unit.CarriedBuffs.Count < 200, "buffs do not breed", unit);
    }

    public void AtTheEnd()
    {
        Demand(battle.ProjectileManager.Projectiles.Count == 0, "nothing flies at the end");
        Demand(!battle.SkillUse.IsRunning && battle.SkillTarget is null, "no skill runs at the end");
        foreach (var unit in Units)
        {
            unit.activeSkill?.OnExit();
            unit.ResetSkills();
        }
        foreach (var unit in Units)
        {
            DemandAsSetUp(unit);
            Demand(unit.debuffList.Count == 0 && unit.Get<DeBuff>() == null, "no buff is left", unit);
        }
    }

    void DemandAsSetUp(Roraz unit)
    {
        string changes = asSetUp[unit].ChangesIn(unit);
        Demand(changes == "", $"without buffs a unit is as it was set up; {changes}", unit);
    }

    public static void Demand(bool holds, string rule, Roraz? unit = null)
    {
        if (!holds) Assert.Fail(unit is null ? rule : $"{rule}; {unit.Name} is {unit.State} at {unit.Position.X:0.0} with {unit.fCurrHealth} health");
    }
}
