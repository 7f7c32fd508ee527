namespace Game;

// Status effects under which a unit fights on, but worse.

public sealed class buff_hold : StatusEffect
{
    protected override void Afflict()
    {
        owner.Fsm.ChangeState(eFSM_Roraz_State.Hold);
        Shift(static u => ref u.fAddedMoveSpeed, -owner.MoveSpeed);
    }
}

public sealed class buff_slow : StatusEffect
{
    protected override void Afflict()
    {
        SlowSteps();
        SlowAttacks();
    }
}

public sealed class buff_shrink : StatusEffect
{
    protected override void Afflict()
    {
        Shift(static u => ref u.fAddedDamageRate, -Drop);
        Shift(static u => ref u.fAddedDodgeRate, -Drop * owner.fBaseDodgeRate);
    }
}

/// <summary>Of the damage reduction it takes no more than cards and buffs have added.</summary>
public sealed class buff_weaken : StatusEffect
{
    protected override void Afflict()
    {
        Shift(static u => ref u.fAddedDefense, -Drop * owner.fBaseDefense);
        Shift(static u => ref u.fAddedReduceDamage, -Math.Min(Drop * owner.fBaseReduceDamage, Math.Max(0, owner.fAddedReduceDamage)));
    }
}

/// <summary>Turns its switch on again when the end of another effect has turned it off.</summary>
public abstract class Insistent : StatusEffect
{
    protected sealed override void OnUpdate()
    {
        Switch(true);
        base.OnUpdate();
    }
}

public sealed class buff_silence : Insistent
{
    protected override void Switch(bool on) => Interrupt(on);
}

public sealed class buff_counterheal : Insistent
{
    protected override void Switch(bool on) => owner.IsCounterHeal = on;
}
