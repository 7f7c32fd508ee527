namespace Game;

/// <summary>Raises the most health, and what is left by as much. It neither wakes the fallen nor fells the living.</summary>
public class roraz_max_hp_r : DeBuff
{
    protected override void Apply()
    {
        float points = Math.Max(owner.fMaxHealth * Rate, 1 - owner.fCurrMaxHealth);
        Shift(static u => ref u.fCurrMaxHealth, points);
        SetHealth(owner.fCurrHealth + points);
    }

    protected sealed override void Undo() => SetHealth(owner.fCurrHealth);

    void SetHealth(float health)
    {
        if (owner.Hp > 0) owner.fCurrHealth = Math.Max(1, Math.Min(health, owner.fCurrMaxHealth));
    }
}

public sealed class roraz_atk_def_hp_r : roraz_max_hp_r
{
    protected override void Apply()
    {
        Shift(static u => ref u.fAddedDamageRate, Rate);
        Shift(static u => ref u.fAddedBaseDefenseRate, Rate);
        base.Apply();
    }
}
