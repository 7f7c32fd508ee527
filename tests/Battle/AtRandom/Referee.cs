/*
 * Judges a whole battle and leaves the single units to one Linesman each. Hear records every
 * event, passes it on to the unit's linesman and checks the ends of rounds; AfterFrame enlists new
 * units, looks at both sides and makes sure that time moves on. AtTheEnd resets all skills and
 * expects the units to be as they were set up. Units must be enlisted by AfterFrame before the
 * other methods look them up.
 */
using Engine;
using Game;
using static Game.BattleEventKind;

namespace Tests.Battle.AtRandom;

/// <summary>
/// Watches a battle and throws at the first thing that can be in none. Each unit has a <see cref="Linesman"/> of its
/// own.
/// </summary>
sealed class Referee(BattleManager battle)
{
    /// <summary>The most seconds: of game time in which the clock stands, and of real time in which game time does.</summary>
    const float LongestBreak = 60, LongestStandstill = 5;

    readonly Dictionary<Roraz, Linesman> linesmen = [];
    /// <summary>
    /// The moments of the last progress: clockRan in game time, timeMoved in real time.
    /// </summary>
    double clockRan, timeMoved;
    float clockShowed;

    /// <summary>Everything that has happened, with its frame.</summary>
    public readonly List<(int Frame, BattleEvent What)> Record = [];

    /// <summary>
    /// Union drops duplicates, so a unit that is in several of these lists comes up once.
    /// </summary>
    IEnumerable<Roraz> Units => battle.Mine.AllUnits.Concat(battle.Opponent.AllUnits).Union(battle.Mine.Igrases);

    public static void Demand(bool holds, string rule)
    {
        if (!holds) Assert.Fail(rule);
    }

    public void Hear(BattleEvent e)
    {
        // Recorded before any check, so the event that breaks a rule is in the record as well.
        Record.Add((Clock.Frame, e));
        // An event of a unit that has no linesman yet is recorded but not judged by one.
        if (e.Unit is { } unit) linesmen.GetValueOrDefault(unit)?.Hear(e);
        Demand(e.Kind is not (Damage or Strikes or SkillCalled) || !battle.TimeScaler.IsPaused, "nobody fights in a pause");
        if (e.Kind != RoundEnds) return;
        // A time-out explains any result. Otherwise a win needs an opponent with nobody alive, and
        // every other result needs the own side to be down or to have surrendered.
        Demand(battle.Clock.bTimeOut || (e.Name == nameof(eWinType.win) ? battle.Opponent.CountAlive() == 0
            : battle.Mine.CountAlive() == 0 || battle.IsSurrender), "a round ends for a reason");
        foreach (var one in Units) linesmen[one].CompareIfUnchanged();
    }

    public void AfterFrame()
    {
        // Units are enlisted only outside a fight, because a linesman takes the numbers it finds
        // as those of the set-up.
        if (!battle.IsFighting)
            foreach (var unit in Units)
                if (!linesmen.ContainsKey(unit)) linesmen[unit] = new(unit, battle);
        foreach (var side in (ReadOnlySpan<Summoner>)[battle.Mine, battle.Opponent])
        {
            Demand(side.SP.Value >= 0 && side.SP.Value <= side.SP.Max, "SP stay in their bounds");
            foreach (var unit in side.Igrases) linesmen[unit].Look();
        }
        Demand(battle.Mine.CountOnField() <= 4, "four fight at most");
        Demand(!battle.rorazPoolMgr.standbyRorazList.Exists(static unit => unit == null || unit.IsActiveAndEnabled), "reserves wait");

        if (battle.Clock.RemainedTime != clockShowed)
        {
            clockShowed = battle.Clock.RemainedTime;
            clockRan = Clock.Time;
        }
        // Aiming may hold the clock: clockRan moves along with game time, so the gap between them
        // does not grow.
        if (battle.SkillUse.IsAimed) clockRan += Clock.Delta;
        // A pause counts as movement, so only a standstill without one can reach 5 seconds.
        if (Clock.Delta > 0 || battle.TimeScaler.IsPaused) timeMoved = Clock.RealTime;
        Demand(Clock.Time - clockRan < LongestBreak, "the clock runs on");
        Demand(Clock.RealTime - timeMoved < LongestStandstill, "time moves on");
    }

    public void AtTheEnd()
    {
        Demand(!battle.SkillUse.IsRunning && battle.SkillTarget is null, "no skill runs at the end");
        Demand(Units.All(static unit => unit.activeSkill is not { IsRunning: true }), "no skill goes on at the end");
        foreach (var unit in Units) unit.ResetSkills();
        // One more frame lets the reset take effect before leftover buffs are searched for.
        Stage.Step(BattleSimulation.FrameTime);
        Demand(battle.Node.GetInChildren<DeBuff>(inactive: true) is null, "no buff outlasts the reset of all skills");
        foreach (var unit in Units) linesmen[unit].CompareIfUnchanged();
    }
}
