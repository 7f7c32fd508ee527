using Engine;

namespace Game;

/// <summary>
/// A harm that can be resisted, shows an icon and ends by its own clock. Its end leaves the unit idle, whatever it was doing.
/// </summary>
public abstract class StatusEffect : DeBuff
{
    /// <summary>The share of a number that a weakening takes.</summary>
    protected const float Drop = 0.8f;
    const float UsualSeconds = 3;

    float fAccumTime;

    public override OverlapType overlapType => OverlapType.overwrite;

    internal sealed override bool TakesHold() => owner.Hp > 0 && IsApply() && (fDurationTime = Lasts(fDurationTime)) > 0;

    /// <summary>How long it lasts when it is given for so long. The unit's shortening counts twice.</summary>
    protected virtual float Lasts(float seconds) => IsPermanent ? seconds
        : owner.GetDebuffTimeReducedRate(owner.GetDebuffTimeReducedRate(seconds == 0 ? UsualSeconds : seconds));

    /// <summary>What it does to the unit as it takes hold.</summary>
    protected virtual void Afflict() { }
    /// <summary>What it switches on for its time. Effects share these switches: the first to end turns them off.</summary>
    protected virtual void Switch(bool on) { }

    protected sealed override void Apply()
    {
        Afflict();
        Switch(true);
    }

    protected override void OnUpdate()
    {
        if ((fAccumTime += Clock.Delta) >= fDurationTime) OnExit();
    }

    protected override void Undo()
    {
        Switch(false);
        if (owner.IsActiveAndEnabled) owner.Fsm.ChangeState(eFSM_Roraz_State.Idle);
    }

    protected void Interrupt(bool on)
    {
        if (owner.activeSkill is { } skill) skill.bInterrupt = on;
    }

    protected void SlowSteps() => Shift(static u => ref u.fAddedMoveSpeed, -Drop * owner.fBaseMoveSpeed);
    protected void SlowAttacks() => Shift(static u => ref u.fAddedAttackSpeed, -Drop * owner.fBaseAttackSpeed);

    /// <summary>Whether it gets past the unit's immunities and its luck. If not, the unit shows that it resisted.</summary>
    bool IsApply()
    {
        var kind = Kind!.Value;
        bool resists = owner.State == eFSM_Roraz_State.Tornado || owner.IsInvincible || owner.arrImmune[(int)kind]
            || owner.IsActivateImmuneRate(kind);
        if (resists) owner.Resist(this);
        return !resists;
    }
}
