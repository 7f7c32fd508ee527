namespace Game;

/// <summary>What the value of a heal refers to: points, the sender's attack, or the sender's full health.</summary>
public enum HealBy { Points, Attack, Health }

/// <summary>Heals once immediately, or repeatedly until its time is over.</summary>
/// <param name="interval">Seconds between two heals and before the first; 0 heals once.</param>
public abstract class Heal(HealBy by, float interval = 0) : DeBuff
{
    Ticker ticker;

    public sealed override bool OutlastsRevival => true;

    protected sealed override void Apply()
    {
        if (interval > 0) return;
        Calculation();
        OnExit();
    }

    protected sealed override void OnUpdate()
    {
        if (ticker.HasExceeded(fDurationTime)) OnExit();
        else if (ticker.Tick(interval)) Calculation();
    }

    void Calculation()
    {
        if (owner.IsFighting)
            owner.SetHeal(fSkillAttackVal, sender, rate: by != HealBy.Points, maxHealth: by == HealBy.Health);
    }
}

public sealed class roraz_hp() : Heal(HealBy.Points);
public sealed class roraz_hp_r() : Heal(HealBy.Attack);
public sealed class roraz_maxhp_r() : Heal(HealBy.Health);
public sealed class roraz_hp_1second() : Heal(HealBy.Points, interval: 1);
public sealed class roraz_hp_1second_r() : Heal(HealBy.Attack, interval: 1);
public sealed class roraz_hp_3second() : Heal(HealBy.Points, interval: 3);
public sealed class roraz_hp_3second_r() : Heal(HealBy.Attack, interval: 3);

/// <summary>Heals the unit by a fraction of the damage of its next hit.</summary>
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
