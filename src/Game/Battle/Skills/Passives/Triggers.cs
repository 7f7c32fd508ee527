namespace Game;

// Passives that are triggered during the fight. The argument of Fire is the unit that "enemy" refers to.

public sealed class attack_succeed_psv : PassiveSkill
{
    public override void attack_succeed(Roraz defender) => Fire(defender);
}

public sealed class attack_succeed_chance_psv : PassiveSkill
{
    public override void attack_succeed(Roraz defender)
    {
        if (BattleRandom.Roll(0, 2) == 0) Fire(defender);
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
        if (BattleRandom.Roll(0, 10) <= 3) Fire(attacker);
    }
}

/// <summary>Triggered by every hit that leaves the unit below half of its health. Ends its last buff first.</summary>
public sealed class health_half_psv : PassiveSkill
{
    DeBuff? last;

    public override void health_half(float currHealth, float maxHealth)
    {
        if (currHealth / maxHealth >= 0.5f) return;
        if (last != null) last.OnExit();
        Fire(owner);
    }

    protected override void OnBuffGiven(DeBuff buff) => last = buff;
}
