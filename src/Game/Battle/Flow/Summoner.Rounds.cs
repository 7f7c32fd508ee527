using System.Numerics;

namespace Game;

// What a side does as one between rounds, and how its reserves come in.
public sealed partial class Summoner
{
    readonly List<Roraz> reserves = [];

    /// <summary>Still to come, the next one first.</summary>
    public IReadOnlyList<Roraz> Reserves => reserves;
    /// <summary>Every unit of its team: on the field, fallen or waiting.</summary>
    public IEnumerable<Roraz> AllUnits => bySlot.OfType<Roraz>();

    List<Roraz> Standing => Lineup.FindAll(static unit => unit.IsFighting);

    /// <summary>Lines the units up, and lets those who are left enter.</summary>
    public void TakePlaces(bool rounding)
    {
        battle.Terrain.RegistRoraz(Lineup);
        foreach (var unit in Lineup.Where(static unit => unit.IsAlive)) unit.RepositionRoraz(rounding);
    }

    /// <summary>Ends what the enemy has done to them for a time: its poison could still fell who has won.</summary>
    public void Rest() => Standing.ForEach(static unit =>
    {
        unit.SubtractAll_Debuff(exceptUseful: true);
        unit.Fsm.ChangeState(eFSM_Roraz_State.Idle);
    });
    public void Leave() => Standing.ForEach(static unit => unit.StartRoutine(unit.ExitAction_Teleport()));
    public void AnimateWin() => Standing.ForEach(static unit => unit.Animator!.PlayAtOnce(RorazAnimationType.win));
    public void ResetUnits() => Standing.ForEach(static unit => unit.ResetRoraz());
    public void Surrender() => Standing.ForEach(static unit => unit.Die(force: true));

    /// <summary>Heals whoever lacks health.</summary>
    /// <param name="share">Of each unit's full health.</param>
    public void Heal(float share)
    {
        foreach (var unit in Standing) if (unit.HealthRatio < 1) unit.SetHeal(unit.fMaxHealth * share, null);
    }

    /// <summary>All get up with full health.</summary>
    public void Revive() => Lineup.ForEach(static unit => unit.Revive(oneTime: false, coAttackTime: false));

    /// <summary>Makes the whole team fit for another round, with full health and fresh skills, out of sight.</summary>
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

    /// <summary>The first four of the team are on the field and the others wait, whatever has happened to them.</summary>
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
            if (Igrases.Count < Fighters) Enlist(unit);
            else
            {
                reserves.Add(unit);
                battle.rorazPoolMgr.SetStandBy(unit);
            }
    }

    /// <summary>
    /// The next reserve enters at the edge of the field and takes the portrait of the fallen, who keeps it when there
    /// is none.
    /// </summary>
    public void Replace(Roraz fallen)
    {
        Igrases.Remove(fallen);
        battle.rorazPoolMgr.SetStandBy(fallen);
        if (reserves is not [var next, ..]) return;
        reserves.RemoveAt(0);
        Enlist(next);
        Lineup.Remove(fallen);
        Lineup.Add(next);
        if (next.Hp > 0) next.Node.SetActive(true);
        else next.Revive(oneTime: false, coAttackTime: false);
        next.activeSkill?.ResetSkillChecker(true);
        foreach (var passive in next.passiveSkillList) if (!passive.bLoopWave) passive.OnEnter();
        next.RepositionRoraz(rounding: false, new Vector3(battle.Terrain.fLeft, 0, 0));
        if (battle.IsFighting) next.Start_CoAttackTime();
    }

    void Enlist(Roraz unit)
    {
        battle.rorazPoolMgr.standbyRorazList.Remove(unit);
        unit.Node.SetParent(Node, keepWorld: true);
        Igrases.Add(unit);
    }
}
