using Engine;

namespace Game;

// Falling, and getting up again.
public sealed partial class Roraz
{
    const float DyingTime = 1.5f;

    float dyingLeft;

    /// <summary>It has fallen and still lies on the field.</summary>
    public bool IsDying { get; private set; }
    public bool IsOneTimeRevive;

    /// <param name="force">No buff can save it.</param>
    public void Die(bool force = false)
    {
        if (IsFriend || IsDying) return;
        BattleEvents.Tell(new(BattleEventKind.Cries, this));
        if (!force && IsSavedByBuff()) return;
        fCurrHealth = 0;
        HasBody = false;
        Stop_CoAttackTime();
        StopAllRoutines();
        ClearRorazDebuff();
        Fsm.ChangeState(eFSM_Roraz_State.Idle);
        BattleEvents.Tell(new(BattleEventKind.Fall, this));
        if (IsActiveAndEnabled)
        {
            IsDying = true;
            dyingLeft = DyingTime;
        }
        else CompleteDown();
    }

    bool IsSavedByBuff()
    {
        foreach (var buff in carried.Snapshot()) if (buff.InForce && buff.revive_activate()) return true;
        return false;
    }

    void Sink()
    {
        if ((dyingLeft -= Clock.Delta) <= 0) CompleteDown();
    }

    /// <summary>Leaves the field.</summary>
    public void CompleteDown()
    {
        Node.SetActive(false);
        BattleEvents.Tell(new(BattleEventKind.Gone, this));
        Battle.OnUnitDown(this);
    }

    /// <summary>
    /// Stands again as it was set up. Its bonuses end first: they must not take back later what is no longer there.
    /// </summary>
    /// <param name="oneTime">Only if it has its one revival left, which this uses up.</param>
    public void Revive(bool oneTime, bool coAttackTime)
    {
        if (oneTime && !IsOneTimeRevive) return;
        if (oneTime) IsOneTimeRevive = false;
        activeSkill?.OnExit();
        foreach (var buff in carried.Snapshot()) if (!buff.OutlastsRevival) buff.OnExit();
        StatusInit();
        IsDying = false;
        HasBody = !IsFriend;
        Node.SetActive(true);
        activeSkill?.InitMember();
        activeSkill?.ResetSkillChecker(true);
        foreach (var passive in oneTimePassiveSkillList) passive.OnExit();
        Fsm.ChangeState(eFSM_Roraz_State.Idle);
        if (coAttackTime) Start_CoAttackTime(); else Stop_CoAttackTime();
        BattleEvents.Tell(new(BattleEventKind.Revive, this, Amount: Hp));
        TellHealth(fCurrHealth - 1);
    }
}
