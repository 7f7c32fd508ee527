using Engine;

namespace Game;

// Falling and revival.
public sealed partial class Roraz
{
    const float DyingTime = 1.5f;

    float dyingTimeLeft;

    /// <summary>True while the fallen unit is still on the field.</summary>
    public bool IsDying { get; private set; }
    public bool IsOneTimeRevive;

    /// <param name="force">Ignores buffs that could save the unit.</param>
    public void Die(bool force = false)
    {
        if (IsFriend || IsDying) return;
        BattleEvents.Raise(new(BattleEventKind.Cries, this));
        if (!force && IsSavedByBuff()) return;
        fCurrHealth = 0;
        HasBody = false;
        Stop_CoAttackTime();
        StopAllRoutines();
        ClearRorazDebuff();
        Fsm.ChangeState(eFSM_Roraz_State.Idle);
        BattleEvents.Raise(new(BattleEventKind.Fall, this));
        if (IsActiveAndEnabled)
        {
            IsDying = true;
            dyingTimeLeft = DyingTime;
        }
        else CompleteDown();
    }

    bool IsSavedByBuff()
    {
        foreach (var buff in activeBuffs.Snapshot()) if (buff.IsApplied && buff.revive_activate()) return true;
        return false;
    }

    void UpdateDying()
    {
        dyingTimeLeft -= Clock.Delta;
        if (dyingTimeLeft <= 0) CompleteDown();
    }

    /// <summary>Removes the fallen unit from the field.</summary>
    public void CompleteDown()
    {
        Node.SetActive(false);
        BattleEvents.Raise(new(BattleEventKind.Gone, this));
        Battle.OnUnitDown(this);
    }

    /// <summary>
    /// Restores the unit as it was at the start. Its buffs end first, as they would otherwise subtract their bonuses
    /// later from the stats that have been reset.
    /// </summary>
    /// <param name="oneTime">Only if the unit has its one-time revival left, which is then used up.</param>
    public void Revive(bool oneTime, bool startAttackTimer)
    {
        if (oneTime && !IsOneTimeRevive) return;
        if (oneTime) IsOneTimeRevive = false;
        activeSkill?.OnExit();
        foreach (var buff in activeBuffs.Snapshot()) if (!buff.OutlastsRevival) buff.OnExit();
        StatusInit();
        IsDying = false;
        HasBody = !IsFriend;
        Node.SetActive(true);
        activeSkill?.InitMember();
        activeSkill?.ResetSkillChecker(activate: true);
        foreach (var passive in oneTimePassiveSkillList) passive.OnExit();
        Fsm.ChangeState(eFSM_Roraz_State.Idle);
        if (startAttackTimer) Start_CoAttackTime(); else Stop_CoAttackTime();
        BattleEvents.Raise(new(BattleEventKind.Revive, this, Amount: Hp));
        BroadcastHealth(fCurrHealth - 1);
    }
}
