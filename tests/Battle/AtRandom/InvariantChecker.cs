/*
 * Watches a battle from outside and fails the test when a rule doesn't hold. OnBattleEvent takes
 * the battle's events, CheckFrame looks at the state during the battle, and CheckEnd at what is
 * left when it is over. They share one UnitChecker per unit, which CheckFrame creates between
 * fights, so it has to run before the first round ends: the others then look the checkers up.
 */
using Engine;
using Game;
using static Game.BattleEventKind;

namespace Tests.Battle.AtRandom;

/// <summary>
/// Checks the invariants of a battle, and fails at the first one that is broken. A <see cref="UnitChecker"/> checks
/// each unit.
/// </summary>
sealed class InvariantChecker(BattleManager battle)
{
    /// <summary>Maximum seconds of game time in which the battle's clock does not advance.</summary>
    const float MaxClockStop = 60;
    /// <summary>Maximum seconds of real time in which game time does not advance.</summary>
    const float MaxTimeStop = 5;

    readonly Dictionary<Roraz, UnitChecker> unitCheckers = [];
    double lastClockChange, lastTimeChange;
    float lastRemainedTime;

    /// <summary>All events of the battle, each with its frame.</summary>
    public readonly List<(int Frame, BattleEvent Event)> Record = [];

    // AllUnits does not contain the helper
    IEnumerable<Roraz> Units => battle.Mine.AllUnits.Concat(battle.Opponent.AllUnits).Union(battle.Mine.Igrases);

    public static void Check(bool holds, string rule)
    {
        if (!holds) Assert.Fail(rule);
    }

    public void OnBattleEvent(BattleEvent e)
    {
        Record.Add((Clock.Frame, e));
        // An event may name a unit that has no checker yet, so a missing one is skipped here and
        // is no error.
        if (e.Unit is { } unit) unitCheckers.GetValueOrDefault(unit)?.OnBattleEvent(e);
        bool isFightEvent = e.Kind is Damage or Strikes or SkillCalled;
        Check(!isFightEvent || !battle.TimeScaler.IsPaused, "no unit fights during a pause");
        if (e.Kind != RoundEnds) return;
        // Unless the time is up, a win needs all opponents dead, and another result needs all of
        // the player's units dead or a surrender.
        Check(battle.Clock.bTimeOut || (e.Name == nameof(eWinType.win) ? battle.Opponent.CountAlive() == 0
            : battle.Mine.CountAlive() == 0 || battle.IsSurrender), "a round ends for a reason");
        foreach (var one in Units) unitCheckers[one].CompareIfUnchanged();
    }

    public void CheckFrame()
    {
        // A unit that joins a side during a fight gets no checker, so the lookup below throws.
        if (!battle.IsFighting)
            foreach (var unit in Units)
                if (!unitCheckers.ContainsKey(unit)) unitCheckers[unit] = new(unit, battle);
        foreach (var side in (ReadOnlySpan<Summoner>)[battle.Mine, battle.Opponent])
        {
            Check(side.SP.Value >= 0 && side.SP.Value <= side.SP.Max, "SP stay within their limits");
            foreach (var unit in side.Igrases) unitCheckers[unit].CheckFrame();
        }
        Check(battle.Mine.CountOnField() <= 4, "at most four units fight");
        bool areReservesWaiting = !battle.rorazPoolMgr.standbyRorazList
            .Exists(static unit => unit == null || unit.IsActiveAndEnabled);
        Check(areReservesWaiting, "reserves are inactive");
        if (battle.Clock.RemainedTime != lastRemainedTime)
        {
            lastRemainedTime = battle.Clock.RemainedTime;
            lastClockChange = Clock.Time;
        }
        // Moving the mark along keeps the time spent aiming out of the limit: of 10 seconds of
        // standstill and 20 of aiming, 10 count.
        if (battle.SkillUse.IsAimed) lastClockChange += Clock.Delta;
        // Measured in real time, since game time itself is what may have stopped.
        if (Clock.Delta > 0 || battle.TimeScaler.IsPaused) lastTimeChange = Clock.RealTime;
        Check(Clock.Time - lastClockChange < MaxClockStop, "the battle's clock advances");
        Check(Clock.RealTime - lastTimeChange < MaxTimeStop, "game time advances");
    }

    public void CheckEnd()
    {
        Check(!battle.SkillUse.IsRunning && battle.CloseUpUnit is null, "no skill is being started at the end");
        Check(Units.All(static unit => unit.activeSkill is not { IsRunning: true }), "no skill runs at the end");
        // The reset comes before the last comparison, so that effects still running don't count as
        // differences; the step gives their removal a frame to happen.
        foreach (var unit in Units) unit.ResetSkills();
        Stage.Step(BattleSimulation.FrameTime);
        Check(battle.Node.GetInChildren<DeBuff>(inactive: true) is null, "no buff outlasts the reset of all skills");
        foreach (var unit in Units) unitCheckers[unit].CompareIfUnchanged();
    }
}
