namespace Game;

/// <summary>Deals damage immediately and at intervals. Several can run at once, and nothing shortens them.</summary>
public abstract class DamageOverTime(float interval) : StatusEffect
{
    Ticker ticker = new(headStart: interval);

    public sealed override OverlapType overlapType => OverlapType.duplicate;

    protected override float GetDuration(float seconds) => seconds > 0 ? Math.Max(3, seconds) : 0;

    /// <summary>Deals a third of the sender's attack as damage, whatever the defence.</summary>
    protected virtual void Calculation()
    {
        if (sender != null) owner.SetDamage(sender, sender.fBaseAttackPower * 0.333f, IsPureDamage: true, dot: true);
    }

    protected sealed override void OnUpdate()
    {
        if (ticker.HasExceeded(fDurationTime)) OnExit();
        else if (ticker.Tick(interval)) Calculation();
    }
}

public sealed class buff_poison() : DamageOverTime(interval: 1)
{
    protected override void ApplyEffect() => SlowSteps();
}

public sealed class buff_bleed() : DamageOverTime(interval: 1)
{
    protected override void ApplyEffect() => SlowAttacks();
}

/// <summary>Each tick is a skill's hit with the buff's value. The end does not interrupt the unit.</summary>
public sealed class buff_dot() : DamageOverTime(interval: 0.5f)
{
    protected override float GetDuration(float seconds) => seconds == 0 ? 0.75f : seconds;

    protected override void Calculation()
    {
        if (Battle.IsRoundStarted) owner.SetDamage(sender != null ? sender : owner, fSkillAttackVal, dot: true);
    }

    protected override void Undo() { }
}
