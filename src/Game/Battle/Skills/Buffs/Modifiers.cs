using static Game.EAttribute;
using static Game.ERorazClass;

namespace Game;

/// <summary>
/// Adds its value to one stat of the unit. It has no timer: it ends when a newer one of its class arrives, when its
/// source removes it or when the unit's buffs are cleared. To add one, write a line below and a row in effects.csv.
/// </summary>
/// <param name="of">The value is a fraction of this number, or of 1 if null.</param>
public abstract class Modifier(Stat stat, Func<Roraz, float>? of = null) : DeBuff
{
    protected override void Apply() => ChangeStat(stat, Rate * (of?.Invoke(owner) ?? 1));
}

public sealed class roraz_atk_r() : Modifier(u => ref u.fAddedDamageRate);
public sealed class roraz_def_r() : Modifier(u => ref u.fAddedBaseDefenseRate);
public sealed class roraz_cri_r() : Modifier(u => ref u.fAddedCriticalRate);
public sealed class roraz_cri_atk_r() : Modifier(u => ref u.fAddedCriticalDamageRate);
public sealed class roraz_eva_r() : Modifier(u => ref u.fAddedDodgeRate);
public sealed class roraz_mspd_r() : Modifier(u => ref u.fAddedMoveSpeed, of: u => u.fBaseMoveSpeed);
public sealed class roraz_atk_spd() : Modifier(u => ref u.fAddedAttackSpeed, of: u => u.fBaseAttackSpeed);
public sealed class roraz_atk_range_r() : Modifier(u => ref u.fAddedAttackRange, of: _ => 100);

// Temporary bonuses. Leaders, cards and skills have a class each, so that none ends a bonus of the others or a
// permanent one.
public sealed class roraz_add_atk_r() : Modifier(u => ref u.fAddedDamageRate);
public sealed class roraz_add_def_r() : Modifier(u => ref u.fAddedDefenseRate);
public sealed class roraz_card_atk_r() : Modifier(u => ref u.fAddedDamageRate);
public sealed class roraz_card_def_r() : Modifier(u => ref u.fAddedDefenseRate);
public sealed class roraz_skill_def_r() : Modifier(u => ref u.fAddedDefenseRate);
public sealed class roraz_skill_cri_r() : Modifier(u => ref u.fAddedCriticalRate);

// More damage against an attribute or a class.
public sealed class roraz_attr_fire_atk_r() : Modifier(u => ref u.arrAddedAttrDamageRate[(int)Fire]);
public sealed class roraz_attr_water_atk_r() : Modifier(u => ref u.arrAddedAttrDamageRate[(int)Water]);
public sealed class roraz_attr_wood_atk_r() : Modifier(u => ref u.arrAddedAttrDamageRate[(int)Wood]);
public sealed class roraz_attr_light_atk_r() : Modifier(u => ref u.arrAddedAttrDamageRate[(int)Light]);
public sealed class roraz_attr_dark_atk_r() : Modifier(u => ref u.arrAddedAttrDamageRate[(int)Dark]);
public sealed class roraz_class_def_atk_r() : Modifier(u => ref u.arrAddedClassDamageRate[(int)Defender]);
public sealed class roraz_class_atk_atk_r() : Modifier(u => ref u.arrAddedClassDamageRate[(int)Attacker]);
public sealed class roraz_class_range_atk_r() : Modifier(u => ref u.arrAddedClassDamageRate[(int)LongRange]);
public sealed class roraz_class_sup_atk_r() : Modifier(u => ref u.arrAddedClassDamageRate[(int)Supporter]);

// Less damage from an attribute or a class.
public sealed class roraz_attr_fire_da_r() : Modifier(u => ref u.arrAttrReduceDamageRate[(int)Fire]);
public sealed class roraz_attr_water_da_r() : Modifier(u => ref u.arrAttrReduceDamageRate[(int)Water]);
public sealed class roraz_attr_wood_da_r() : Modifier(u => ref u.arrAttrReduceDamageRate[(int)Wood]);
public sealed class roraz_attr_light_da_r() : Modifier(u => ref u.arrAttrReduceDamageRate[(int)Light]);
public sealed class roraz_attr_dark_da_r() : Modifier(u => ref u.arrAttrReduceDamageRate[(int)Dark]);
public sealed class roraz_class_def_da_r() : Modifier(u => ref u.arrClassReduceDamageRate[(int)Defender]);
public sealed class roraz_class_atk_da_r() : Modifier(u => ref u.arrClassReduceDamageRate[(int)Attacker]);
public sealed class roraz_class_range_da_r() : Modifier(u => ref u.arrClassReduceDamageRate[(int)LongRange]);
public sealed class roraz_class_sup_da_r() : Modifier(u => ref u.arrClassReduceDamageRate[(int)Supporter]);

/// <summary>
/// Less damage from all. A negative value lowers the sum to 0 at most, but its end adds back the full value.
/// </summary>
public sealed class roraz_da_r : DeBuff
{
    protected override void Apply() =>
        owner.fAddedReduceDamage += Math.Max(Rate, -Math.Max(0, owner.fAddedReduceDamage));
    protected override void Undo() => owner.fAddedReduceDamage -= Rate;
}

/// <summary>Ends when the unit's next normal attack has landed.</summary>
public sealed class roraz_single_atk_r() : Modifier(u => ref u.fAddedDamageRate)
{
    public override bool WaitsForHit => true;
    public override void normal_attack_end(Roraz attacker) => OnExit();
}

/// <summary>Ends when the unit next hits with a skill, or when damage over time that it deals next ticks.</summary>
public sealed class roraz_single_skill_r() : Modifier(u => ref u.fAddedDamageRate)
{
    public override bool WaitsForHit => true;
    public override void skill_attack_end(Roraz attacker) => OnExit();
}
