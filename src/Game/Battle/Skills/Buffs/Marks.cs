using Engine;

namespace Game;

/// <summary>A status that nobody resists. Its time passes only while a round runs.</summary>
public abstract class Mark(float usualSeconds) : DeBuff
{
    float fAccumTime;

    internal sealed override bool TakesHold() => (fDurationTime = fDurationTime == 0 ? usualSeconds : fDurationTime) > 0;

    protected sealed override void OnUpdate()
    {
        if (Battle.IsRoundStarted && (fAccumTime += Clock.Delta) >= fDurationTime) OnExit();
    }
}

/// <summary>Only shows that its unit has shaken something off.</summary>
public sealed class buff_resistance() : Mark(usualSeconds: 2);

/// <summary>Every hit takes just 1, and nothing from the other side takes hold.</summary>
public sealed class buff_immune() : Mark(usualSeconds: 3)
{
    protected override void Apply()
    {
        owner.Fsm.ChangeState(eFSM_Roraz_State.Immune);
        owner.IsInvincible = true;
    }

    protected override void Undo()
    {
        if (owner.Carries(Roraz.eDebuff.buff_immune)) return;
        owner.IsInvincible = false;
        if (owner.IsActiveAndEnabled) owner.Fsm.ChangeState(eFSM_Roraz_State.Idle);
    }
}
