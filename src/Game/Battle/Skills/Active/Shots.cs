namespace Game;

/// <summary>Throws shots with the skill's damage and buff. <see cref="Projectile"/> handles their hits.</summary>
public abstract class ShotSkill : SeriesSkill
{
    protected override int Times => skillTableInfo._hc_value_1;
    protected sealed override float Interval => 0.61f;

    protected Shot BaseShot => new(EffectName, Speed: 4, skillTableInfo._buff_type_1, fSkillTime, fAttackDamage);
    protected virtual Shot Shot => BaseShot;
    /// <summary>The shot of a skill without a row in table_roraz_skill_action.</summary>
    protected virtual Shot FallbackShot => BaseShot with { Effect = "ef_b_muntjac_skill1_2", Speed = 5 };

    protected sealed override void OnExecute() =>
        Battle.ProjectileManager.ThrowProjectile(owner, actionTable is null ? FallbackShot : Shot);
}

/// <summary>Each shot hits the first enemy in its path.</summary>
public sealed class skill_object_normal : ShotSkill
{
    protected override Shot Shot => BaseShot with { Speed = 5 };
    protected override Shot FallbackShot => base.FallbackShot with { Damage = 0 };
}

/// <summary>Each shot hits every enemy in its path.</summary>
public sealed class skill_object_piercing : ShotSkill
{
    protected override Shot Shot => BaseShot with { Piercing = true };
    protected override Shot FallbackShot => base.FallbackShot with { Erases = true };
}

/// <summary>Its shots destroy the shots of other units on contact.</summary>
public sealed class skill_object_enemyobject_erasure : ShotSkill
{
    protected override Shot Shot => BaseShot with { Erases = true };
    protected override Shot FallbackShot => base.FallbackShot with { Erases = true };
}

/// <summary>Throws one shot, with a percentage bonus against the attribute that the unit's own beats.</summary>
public sealed class skill_object_add_attribute_dmg : ShotSkill
{
    protected override int Times => 1;

    public override float projectile_post_calc_damage(Roraz defender) =>
        defender.Attribute != EAttribute.None && defender.Attribute == Roraz.AttributeBeatenBy(owner.Attribute)
            ? fAttackDamage * (1 + skillTableInfo._hc_value_1 * 0.01f) : 0; // 0 keeps the damage
}
