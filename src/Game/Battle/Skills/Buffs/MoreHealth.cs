/*
 * Moves a unit's maximum health and takes its current health along, while the end of the buff only
 * caps the latter.
 */
namespace Game;

/// <summary>Raises maximum and current health by the same points. It neither revives nor defeats the unit.</summary>
public class roraz_max_hp_r : DeBuff
{
    protected override void Apply()
    {
        // The second term keeps the maximum at 1 or more: with 1000 health, a Rate of -1.2 gives
        // -999, not -1200.
        float points = Math.Max(owner.fMaxHealth * Rate, 1 - owner.fCurrMaxHealth);
        ChangeStat(static u => ref u.fCurrMaxHealth, points);
        SetHealth(owner.fCurrHealth + points);
    }

    /// <summary>
    /// OnExit has lowered the maximum before this runs, so 900 of 1200 becomes 900 of 1000.
    /// </summary>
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
        ChangeStat(static u => ref u.fAddedDamageRate, Rate);
        ChangeStat(static u => ref u.fAddedBaseDefenseRate, Rate);
        base.Apply();
    }
}
