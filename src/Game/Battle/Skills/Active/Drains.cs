namespace Game;

/// <summary>Throws one shot. Part of the damage of this and all normal shots heals the unit or its allies.</summary>
public class skill_object_gethp : ShotSkill
{
    /// <summary>The units to heal. A number limits them to that many, those with the least health first.</summary>
    enum eDrainTarget { owner, exceptme_1, exceptme_2, exceptme_myteam, myteam, myteam_2, myteam_3, ourteam }

    protected sealed override int Times => 1;

    public sealed override void projectile_attack_succeed(Roraz defender)
    {
        float amount = skillTableInfo._hc_value_1 * 0.01f * defender.nFinalDamage * 0.01f;
        if (amount <= 0) return;
        foreach (var receiver in SelectTarget().ToList()) ProcessDrainBlood(receiver, amount);
    }

    IEnumerable<Roraz> SelectTarget()
    {
        var team = owner.Allies.Where(static ally => ally.IsFighting);
        var weakest = team.OrderBy(static ally => ally.fCurrHealth);
        var others = weakest.Where(ally => ally != owner);
        return (eDrainTarget)skillTableInfo._hc_value_2 switch
        {
            eDrainTarget.owner => team.Where(ally => ally == owner),
            eDrainTarget.exceptme_1 => others.Take(1),
            eDrainTarget.exceptme_2 => others.Take(2),
            eDrainTarget.exceptme_myteam => others,
            eDrainTarget.myteam or eDrainTarget.ourteam => team,
            eDrainTarget.myteam_2 => weakest.Take(2),
            eDrainTarget.myteam_3 => weakest.Take(3),
            _ => [],
        };
    }

    protected virtual void ProcessDrainBlood(Roraz receiver, float amount) => receiver.SetHeal(amount);
}

/// <summary>
/// The shot takes a fraction of the enemy's current health. What it gives back does not count as a heal: no number is
/// shown, and effects on healing do not change it.
/// </summary>
public sealed class skill_object_proportionaldmg_gethp : skill_object_gethp
{
    protected override Shot Shot => BaseShot with { Pure = true, Relative = true };

    /// <summary>Rounded because damage is truncated to whole points: a tenth of 800 must not become 79.</summary>
    public override float projectile_post_calc_damage(Roraz defender) =>
        MathF.Round(defender.fCurrHealth * fAttackDamage, 2);

    protected override void ProcessDrainBlood(Roraz receiver, float amount)
    {
        float previousHealth = receiver.fCurrHealth;
        receiver.CurrHealth += amount;
        receiver.BroadcastHealth(previousHealth);
    }
}
