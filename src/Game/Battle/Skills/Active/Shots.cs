namespace Game;

/// <summary>Throws shots that carry the skill's damage and its buff. What a shot does when it hits is the projectile's business.</summary>
public abstract class ShotSkill : SeriesSkill
{
    protected override int Times => skillTableInfo._hc_value_1;
    protected sealed override float Interval => 0.61f;

    protected Shot Plain => new(EffectName, 4, skillTableInfo._buff_type_1, fSkillTime, fAttackDamage);
    protected virtual Shot Shot => Plain;
    /// <summary>What it throws when it has no action row.</summary>
    protected virtual Shot StandIn => Plain with { Effect = "ef_b_muntjac_skill1_2", Speed = 5 };

    protected sealed override void OnExecute() => Battle.ProjectileManager.ThrowProjectile(owner, actionTable is null ? StandIn : Shot);
}

/// <summary>Each shot strikes the first enemy in its way.</summary>
public sealed class skill_object_normal : ShotSkill
{
    protected override Shot Shot => Plain with { Speed = 5 };
    protected override Shot StandIn => base.StandIn with { Damage = 0 };
}

/// <summary>Each shot strikes every enemy in its way.</summary>
public sealed class skill_object_piercing : ShotSkill
{
    protected override Shot Shot => Plain with { Piercing = true };
    protected override Shot StandIn => base.StandIn with { Erases = true };
}

/// <summary>Its shots wipe out the shots that they meet.</summary>
public sealed class skill_object_enemyobject_erasure : ShotSkill
{
    protected override Shot Shot => Plain with { Erases = true };
    protected override Shot StandIn => base.StandIn with { Erases = true };
}

/// <summary>One shot, stronger by the row's percentage against the attribute that the unit's own beats.</summary>
public sealed class skill_object_add_attribute_dmg : ShotSkill
{
    protected override int Times => 1;

    public override float projectile_post_calc_damage(Roraz defender) =>
        defender.Attribute != EAttribute.None && defender.Attribute == Roraz.Beats(owner.Attribute)
            ? fAttackDamage * (1 + skillTableInfo._hc_value_1 * 0.01f) : 0;
}
