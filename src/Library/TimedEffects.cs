using Engine;
using EventSystem;
using Game;

namespace Library;

/// <summary>An effect without a time limit that counts its remaining uses.</summary>
public interface Passive
{
    int GetCount();
    void PassiveUse();
}

/// <summary>
/// An effect that code adds to a unit's node and that runs on a schedule. Unlike a <see cref="DeBuff"/>, it cannot be
/// named in a table, and neither immunity nor the end of a round stops it. Battles do not use it.
/// </summary>
public abstract class BaseEffect : Component
{
    /// <summary>In seconds of game time. A repeatTime of 0 means no repetition.</summary>
    float startTime, duration, repeatTime;
    bool applied;

    /// <summary>If not 0, there is no schedule: the code that added the effect applies and ends it.</summary>
    public int countTime;

    protected Roraz target = null!;

    /// <summary>The buff whose sign the unit shows meanwhile; empty for none.</summary>
    protected virtual string effectName => "";

    /// <summary>Sets the schedule. One that is already running continues until <see cref="ReFresh"/>.</summary>
    public BaseEffect SetActionTime(float startTime, float duration, float repeatTime = 0)
    {
        this.startTime = startTime;
        this.duration = duration;
        this.repeatTime = repeatTime;
        return this;
    }

    /// <summary>Restarts the schedule.</summary>
    public void ReFresh()
    {
        CancelCalls();
        if (countTime != 0) return;
        CallEvery(startTime, repeatTime, ApplyEffect);
        if (this is not Passive) CallAfter(duration, EndEffect);
    }

    public void ApplyEffect()
    {
        if (!applied) RaiseEvent(BattleEventKind.BuffOn);
        applied = true;
        Apply();
    }

    public void EndEffect()
    {
        CancelCalls();
        Destroy();
        if (!applied) return;
        applied = false;
        Undo();
        RaiseEvent(BattleEventKind.BuffOff);
    }

    protected abstract void Apply();
    protected abstract void Undo();

    protected sealed override void OnCreate()
    {
        target = Node.GetInParents<Roraz>()!;
        if (this is not Passive) Handler.RegListner(OnBuffRemove, eType.BuffRemove);
    }

    protected sealed override void OnStart() => ReFresh();
    protected sealed override void OnDestroy() => Handler.RemoveListner(OnBuffRemove);

    void OnBuffRemove(EventSystem.Msg.Base msg) => EndEffect();

    void RaiseEvent(BattleEventKind kind)
    {
        if (effectName != "") BattleEvents.Raise(new(kind, target, Name: effectName));
    }
}

/// <summary>Whirls its unit through the air, for 20 s unless SetActionTime sets another duration.</summary>
public sealed class DebuffTornado : BaseEffect
{
    public DebuffTornado() => SetActionTime(0, 20);

    protected override string effectName => nameof(buff_cyclone);

    protected override void Apply() => target.Fsm.ChangeState(eFSM_Roraz_State.Tornado);
    protected override void Undo() => target.Fsm.ChangeState(eFSM_Roraz_State.Idle);
}

/// <summary>Adds 15 to its unit's minimum and maximum attack.</summary>
public sealed class PassiveBuffAttackDmg : BaseEffect, Passive
{
    const int Points = 15;

    int nCount = int.MaxValue;

    public int GetCount() => nCount;
    public void PassiveUse() => nCount = Math.Max(0, nCount - 1);

    protected override void Apply() => Raise(Points);
    protected override void Undo() => Raise(-Points);

    void Raise(int points)
    {
        target._att_min += points;
        target._att_max += points;
    }
}
