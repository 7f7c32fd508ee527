namespace Game;

// Passives that answer a moment of the fight. Each says which, and who "the enemy" is then.

public sealed class attack_succeed_psv : PassiveSkill
{
    public override void attack_succeed(Roraz defender) => Fire(defender);
}

public sealed class attack_succeed_chance_psv : PassiveSkill
{
    public override void attack_succeed(Roraz defender)
    {
        if (Luck.Roll(0, 2) == 0) Fire(defender);
    }
}

public sealed class critical_succeed_psv : PassiveSkill
{
    public override void critical_succeed(Roraz? defender) => Fire(defender);
}

public sealed class skill_used_psv : PassiveSkill
{
    public override void skill_used() => Fire(owner);
}

public sealed class be_attacked_psv : PassiveSkill
{
    public override void be_attacked(Roraz attacker) => Fire(attacker);
}

public sealed class be_attacked_chance_psv : PassiveSkill
{
    public override void be_attacked(Roraz attacker)
    {
        if (Luck.Roll(0, 10) <= 3) Fire(attacker);
    }
}

/// <summary>Fires at every hit taken below half health, and takes its last buff back first.</summary>
public sealed class health_half_psv : PassiveSkill
{
    DeBuff? last;

    public override void health_half(float currHealth, float maxHealth)
    {
        if (currHealth / maxHealth >= 0.5f) return;
        if (last != null) last.OnExit();
        Fire(owner);
    }

    protected override void Gave(DeBuff buff) => last = buff;
}
