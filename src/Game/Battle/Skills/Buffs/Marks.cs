using Engine;

namespace Game;

/// <summary>A status that is never resisted. Its time runs only during a round.</summary>
public abstract class Mark(float defaultSeconds) : DeBuff
{
    float fAccumTime;

    internal sealed override bool TakesHold()
    {
        if (fDurationTime == 0) fDurationTime = defaultSeconds;
        return fDurationTime > 0;
    }

    protected sealed override void OnUpdate()
    {
        if (!Battle.IsRoundStarted) return;
        fAccumTime += Clock.Delta;
        if (fAccumTime >= fDurationTime) OnExit();
    }
}

/// <summary>Only shows that the unit has resisted something.</summary>
public sealed class buff_resistance() : Mark(defaultSeconds: 2);

/// <summary>Each hit deals just 1 damage, and no buff from the other side is accepted.</summary>
public sealed class buff_immune() : Mark(defaultSeconds: 3)
{
    protected override void Apply()
    {
        owner.Fsm.ChangeState(eFSM_Roraz_State.Immune);
        owner.IsInvincible = true;
    }

    protected override void Undo()
    {
        if (owner.HasStatusEffect(Roraz.eDebuff.buff_immune)) return;
        owner.IsInvincible = false;
        if (owner.IsActiveAndEnabled) owner.Fsm.ChangeState(eFSM_Roraz_State.Idle);
    }
}
