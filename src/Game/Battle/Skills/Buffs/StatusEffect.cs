using Engine;

namespace Game;

/// <summary>A negative effect that can be resisted, has an icon and a duration. The unit is idle after it.</summary>
public abstract class StatusEffect : DeBuff
{
    /// <summary>The fraction by which an effect lowers a stat.</summary>
    protected const float Reduction = 0.8f;
    const float DefaultSeconds = 3;

    float fAccumTime;

    public override OverlapType overlapType => OverlapType.overwrite;

    internal sealed override bool TakesHold()
    {
        if (owner.Hp <= 0 || !IsApply()) return false;
        fDurationTime = GetDuration(fDurationTime);
        return fDurationTime > 0;
    }

    /// <summary>Returns the actual duration. The unit's reduction is applied twice.</summary>
    /// <param name="seconds">The duration in the buff; 0 for the default.</param>
    protected virtual float GetDuration(float seconds) => IsPermanent ? seconds
        : owner.GetDebuffTimeReducedRate(owner.GetDebuffTimeReducedRate(seconds == 0 ? DefaultSeconds : seconds));

    /// <summary>Applies the effect to the unit.</summary>
    protected virtual void ApplyEffect() { }
    /// <summary>Sets a flag on the unit. Effects share these flags: the first to end resets them.</summary>
    protected virtual void SetFlag(bool on) { }

    protected sealed override void Apply()
    {
        ApplyEffect();
        SetFlag(true);
    }

    protected override void OnUpdate()
    {
        fAccumTime += Clock.Delta;
        if (fAccumTime >= fDurationTime) OnExit();
    }

    protected override void Undo()
    {
        SetFlag(false);
        if (owner.IsActiveAndEnabled) owner.Fsm.ChangeState(eFSM_Roraz_State.Idle);
    }

    protected void Interrupt(bool on)
    {
        if (owner.activeSkill is { } skill) skill.bInterrupt = on;
    }

    protected void SlowSteps() =>
        ChangeStat(static u => ref u.fAddedMoveSpeed, -Reduction * owner.fBaseMoveSpeed);
    protected void SlowAttacks() =>
        ChangeStat(static u => ref u.fAddedAttackSpeed, -Reduction * owner.fBaseAttackSpeed);

    /// <summary>Returns false if the unit is immune or resists by chance, and shows that.</summary>
    bool IsApply()
    {
        var kind = Kind!.Value;
        bool resists = owner.State == eFSM_Roraz_State.Tornado || owner.IsInvincible || owner.arrImmune[(int)kind]
            || owner.IsActivateImmuneRate(kind);
        if (resists) owner.Resist(this);
        return !resists;
    }
}
