namespace Game;

/// <summary>Hurts at once and then every so many seconds. Several stand side by side, and nothing shortens them.</summary>
public abstract class DamageOverTime(float every) : StatusEffect
{
    Ticker ticker = new(headStart: every);

    public sealed override OverlapType overlapType => OverlapType.duplicate;

    protected override float Lasts(float seconds) => seconds > 0 ? Math.Max(3, seconds) : 0;

    /// <summary>One tick: a third of its giver's attack, whatever the defence.</summary>
    protected virtual void Calculation()
    {
        if (sender != null) owner.SetDamage(sender, sender.fBaseAttackPower * 0.333f, IsPureDamage: true, dot: true);
    }

    protected sealed override void OnUpdate()
    {
        if (ticker.HasOutrun(fDurationTime)) OnExit();
        else if (ticker.Ticks(every)) Calculation();
    }
}

public sealed class buff_poison() : DamageOverTime(every: 1)
{
    protected override void Afflict() => SlowSteps();
}

public sealed class buff_bleed() : DamageOverTime(every: 1)
{
    protected override void Afflict() => SlowAttacks();
}

/// <summary>Its ticks are hits of a skill at its value. It has no look and leaves the unit to what it is doing.</summary>
public sealed class buff_dot() : DamageOverTime(every: 0.5f)
{
    protected override float Lasts(float seconds) => seconds == 0 ? 0.75f : seconds;

    protected override void Calculation()
    {
        if (Battle.IsRoundStarted) owner.SetDamage(sender != null ? sender : owner, fSkillAttackVal, dot: true);
    }

    protected override void Undo() { }
}
