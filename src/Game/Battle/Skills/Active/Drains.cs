namespace Game;

/// <summary>
/// One shot; a share of the damage that this and each normal shot deals heals the unit or its friends.
/// </summary>
public class skill_object_gethp : ShotSkill
{
    /// <summary>A number means so many with the least health.</summary>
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
/// Its shot takes a share of the health that the enemy has left. What it gives back is no heal: nothing shows or spoils
/// it.
/// </summary>
public sealed class skill_object_proportionaldmg_gethp : skill_object_gethp
{
    protected override Shot Shot => Plain with { Pure = true, Relative = true };

    /// <summary>Rounded, for damage is cut to whole points: a tenth of 800 must not come out as 79.99999.</summary>
    public override float projectile_post_calc_damage(Roraz defender) =>
        MathF.Round(defender.fCurrHealth * fAttackDamage, 2);

    protected override void ProcessDrainBlood(Roraz receiver, float amount)
    {
        float before = receiver.fCurrHealth;
        receiver.CurrHealth += amount;
        receiver.TellHealth(before);
    }
}
