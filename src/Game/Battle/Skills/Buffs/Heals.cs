namespace Game;

/// <summary>What the value of a heal counts: points, its giver's attack, or its giver's full health.</summary>
public enum HealBy { Points, Attack, Health }

/// <summary>Heals at once, or again and again for its time.</summary>
/// <param name="every">Seconds; the first heal comes after as many.</param>
public abstract class Heal(HealBy by, float every = 0) : DeBuff
{
    Ticker ticker;

    public sealed override bool OutlastsRevival => true;

    protected sealed override void Apply()
    {
        if (every > 0) return;
        Calculation();
        OnExit();
    }

    protected sealed override void OnUpdate()
    {
        if (ticker.HasOutrun(fDurationTime)) OnExit();
        else if (ticker.Ticks(every)) Calculation();
    }

    void Calculation()
    {
        if (owner.IsFighting) owner.SetHeal(fSkillAttackVal, sender, rate: by != HealBy.Points, maxHealth: by == HealBy.Health);
    }
}

public sealed class roraz_hp() : Heal(HealBy.Points);
public sealed class roraz_hp_r() : Heal(HealBy.Attack);
public sealed class roraz_maxhp_r() : Heal(HealBy.Health);
public sealed class roraz_hp_1second() : Heal(HealBy.Points, every: 1);
public sealed class roraz_hp_1second_r() : Heal(HealBy.Attack, every: 1);
public sealed class roraz_hp_3second() : Heal(HealBy.Points, every: 3);
public sealed class roraz_hp_3second_r() : Heal(HealBy.Attack, every: 3);

/// <summary>A share of the next hit that its unit lands comes back as health.</summary>
public sealed class roraz_dmg_ratio_hp_r : DeBuff
{
    public override bool WaitsForHit => true;
    public override bool OutlastsRevival => true;

    public override void attack_succeed(Roraz defender)
    {
        OnExit();
        if (owner.Hp > 0) owner.SetHeal(defender.nFinalDamage * fSkillAttackVal * 0.01f * 0.01f);
    }
}
