namespace Game;

// Status effects that weaken a unit but let it fight.

public sealed class buff_hold : StatusEffect
{
    protected override void ApplyEffect()
    {
        owner.Fsm.ChangeState(eFSM_Roraz_State.Hold);
        ChangeStat(static u => ref u.fAddedMoveSpeed, -owner.MoveSpeed);
    }
}

public sealed class buff_slow : StatusEffect
{
    protected override void ApplyEffect()
    {
        SlowSteps();
        SlowAttacks();
    }
}

public sealed class buff_shrink : StatusEffect
{
    protected override void ApplyEffect()
    {
        ChangeStat(static u => ref u.fAddedDamageRate, -Reduction);
        ChangeStat(static u => ref u.fAddedDodgeRate, -Reduction * owner.fBaseDodgeRate);
    }
}

/// <summary>Lowers defence and damage reduction, the latter by no more than cards and buffs have added.</summary>
public sealed class buff_weaken : StatusEffect
{
    protected override void ApplyEffect()
    {
        ChangeStat(static u => ref u.fAddedDefense, -Reduction * owner.fBaseDefense);
        ChangeStat(static u => ref u.fAddedReduceDamage,
            -Math.Min(Reduction * owner.fBaseReduceDamage, Math.Max(0, owner.fAddedReduceDamage)));
    }
}

/// <summary>Sets its flag again in every frame, because the end of another effect may have reset it.</summary>
public abstract class PersistentFlagEffect : StatusEffect
{
    protected sealed override void OnUpdate()
    {
        SetFlag(true);
        base.OnUpdate();
    }
}

public sealed class buff_silence : PersistentFlagEffect
{
    protected override void SetFlag(bool on) => Interrupt(on);
}

public sealed class buff_counterheal : PersistentFlagEffect
{
    protected override void SetFlag(bool on) => owner.IsCounterHeal = on;
}
