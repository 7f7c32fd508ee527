using Engine;
using EventSystem;
using Game;

namespace Library;

/// <summary>An effect that has no timed end, and counts its uses instead.</summary>
public interface Passive
{
    int GetCount();
    void PassiveUse();
}

/// <summary>
/// An effect that code adds to a unit's node, and that runs by a schedule alone. Unlike a <see cref="DeBuff"/> no table can name it,
/// no immunity stops it and no round clears it. No battle adds one by itself.
/// </summary>
public abstract class BaseEffect : Component
{
    /// <summary>Seconds of game time; a repeat of 0 is none.</summary>
    float startTime, duration, repeatTime;
    bool applied;

    /// <summary>Anything but 0 leaves both steps to whoever has added it.</summary>
    public int countTime;

    protected Roraz target = null!;

    /// <summary>The buff whose sign the unit shows meanwhile, if any.</summary>
    protected virtual string effectName => "";

    /// <summary>A schedule that already runs stays until <see cref="ReFresh"/>.</summary>
    public BaseEffect SetActionTime(float startTime, float duration, float repeatTime = 0)
    {
        this.startTime = startTime;
        this.duration = duration;
        this.repeatTime = repeatTime;
        return this;
    }

    /// <summary>Begins its schedule anew.</summary>
    public void ReFresh()
    {
        CancelCalls();
        if (countTime != 0) return;
        CallEvery(startTime, repeatTime, ApplyEffect);
        if (this is not Passive) CallAfter(duration, EndEffect);
    }

    public void ApplyEffect()
    {
        if (!applied) Tell(BattleEventKind.BuffOn);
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
        Tell(BattleEventKind.BuffOff);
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

    void Tell(BattleEventKind kind)
    {
        if (effectName != "") BattleEvents.Tell(new(kind, target, Name: effectName));
    }
}

/// <summary>Whirls its unit through the air, for 20 s unless it is told otherwise.</summary>
public sealed class DebuffTornado : BaseEffect
{
    public DebuffTornado() => SetActionTime(0, 20);

    protected override string effectName => nameof(buff_cyclone);

    protected override void Apply() => target.Fsm.ChangeState(eFSM_Roraz_State.Tornado);
    protected override void Undo() => target.Fsm.ChangeState(eFSM_Roraz_State.Idle);
}

/// <summary>Raises both ends of its unit's attack band.</summary>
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
