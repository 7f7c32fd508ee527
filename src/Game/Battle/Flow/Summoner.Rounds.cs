using System.Numerics;

namespace Game;

// What a side does between rounds, and how its reserves come in.
public sealed partial class Summoner
{
    readonly List<Roraz> reserves = [];

    /// <summary>The units that can still replace fallen ones, the next one first.</summary>
    public IReadOnlyList<Roraz> Reserves => reserves;
    /// <summary>All units of the team: on the field, fallen or in reserve.</summary>
    public IEnumerable<Roraz> AllUnits => unitsBySlot.OfType<Roraz>();

    List<Roraz> LivingUnits => Lineup.FindAll(static unit => unit.IsFighting);

    /// <summary>Gives all units their positions, and lets the living ones enter.</summary>
    public void TakePositions(bool keepDirection)
    {
        battle.Terrain.RegistRoraz(Lineup);
        foreach (var unit in Lineup.Where(static unit => unit.IsAlive)) unit.RepositionRoraz(keepDirection);
    }

    /// <summary>Ends the enemy's temporary effects after a win: poison could otherwise defeat the winners.</summary>
    public void EndEnemyEffects() => LivingUnits.ForEach(static unit =>
    {
        unit.SubtractAll_Debuff(exceptFriendly: true);
        unit.Fsm.ChangeState(eFSM_Roraz_State.Idle);
    });
    public void LeaveField() => LivingUnits.ForEach(static unit => unit.StartRoutine(unit.ExitAction_Teleport()));
    public void AnimateWin() => LivingUnits.ForEach(static unit => unit.Animator!.PlayAtOnce(RorazAnimationType.win));
    public void ResetUnits() => LivingUnits.ForEach(static unit => unit.ResetRoraz());
    public void Surrender() => LivingUnits.ForEach(static unit => unit.Die(force: true));

    /// <summary>Heals the units that are not at full health.</summary>
    /// <param name="fraction">As a fraction of each unit's full health.</param>
    public void Heal(float fraction)
    {
        foreach (var unit in LivingUnits) if (unit.HealthRatio < 1) unit.SetHeal(unit.fMaxHealth * fraction, null);
    }

    /// <summary>Revives or restores all units, with full health.</summary>
    public void Revive() => Lineup.ForEach(static unit => unit.Revive(oneTime: false, startAttackTimer: false));

    /// <summary>Restores the team for another round, out of sight, with full health and new passives.</summary>
    public void RestartBattle_MyRoraz()
    {
        foreach (var unit in Lineup)
        {
            unit.ResetSkills();
            unit.Position = new(battle.Terrain.fRight, -100, 0);
        }
        Revive();
        SetPassiveSkill();
        AutoSkill.InitSkillList();
    }

    // ---- reserves

    /// <summary>Puts the first four units of the team on the field and the others in reserve, fallen or not.</summary>
    public void Regroup()
    {
        SetReserveDeck();
        Lineup.Clear();
        Lineup.AddRange(Igrases);
    }

    void SetReserveDeck()
    {
        Igrases.Clear();
        reserves.Clear();
        foreach (var unit in AllUnits)
            if (Igrases.Count < MaxUnitsOnField) AddToField(unit);
            else
            {
                reserves.Add(unit);
                battle.rorazPoolMgr.SetStandBy(unit);
            }
    }

    /// <summary>
    /// Lets the next reserve enter at the edge of the field. Its portrait replaces that of the fallen unit, which
    /// stays if there are no reserves.
    /// </summary>
    public void Replace(Roraz fallen)
    {
        Igrases.Remove(fallen);
        battle.rorazPoolMgr.SetStandBy(fallen);
        if (reserves is not [var next, ..]) return;
        reserves.RemoveAt(0);
        AddToField(next);
        Lineup.Remove(fallen);
        Lineup.Add(next);
        if (next.Hp > 0) next.Node.SetActive(true);
        else next.Revive(oneTime: false, startAttackTimer: false);
        next.activeSkill?.ResetSkillChecker(activate: true);
        foreach (var passive in next.passiveSkillList) if (!passive.bLoopWave) passive.OnEnter();
        next.RepositionRoraz(keepDirection: false, new Vector3(battle.Terrain.fLeft, 0, 0));
        if (battle.IsFighting) next.Start_CoAttackTime();
    }

    void AddToField(Roraz unit)
    {
        battle.rorazPoolMgr.standbyRorazList.Remove(unit);
        unit.Node.SetParent(Node, keepWorld: true);
        Igrases.Add(unit);
    }
}
