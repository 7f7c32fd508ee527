using static Game.EAttribute;
using static Game.ERorazClass;

namespace Game;

/// <summary>
/// Adds its value to one number of its unit. It has no clock: it holds until a newer one of its class comes, its giver takes it back
/// or the unit sheds its buffs. A new one is a line below and a row of effects.csv.
/// </summary>
/// <param name="of">The value is a share of this, where that is not 1.</param>
public abstract class Modifier(Stat stat, Func<Roraz, float>? of = null) : DeBuff
{
    protected override void Apply() => Shift(stat, Rate * (of?.Invoke(owner) ?? 1));
}

public sealed class roraz_atk_r() : Modifier(u => ref u.fAddedDamageRate);
public sealed class roraz_def_r() : Modifier(u => ref u.fAddedBaseDefenseRate);
public sealed class roraz_cri_r() : Modifier(u => ref u.fAddedCriticalRate);
public sealed class roraz_cri_atk_r() : Modifier(u => ref u.fAddedCriticalDamageRate);
public sealed class roraz_eva_r() : Modifier(u => ref u.fAddedDodgeRate);
public sealed class roraz_mspd_r() : Modifier(u => ref u.fAddedMoveSpeed, of: u => u.fBaseMoveSpeed);
public sealed class roraz_atk_spd() : Modifier(u => ref u.fAddedAttackSpeed, of: u => u.fBaseAttackSpeed);
public sealed class roraz_atk_range_r() : Modifier(u => ref u.fAddedAttackRange, of: _ => 100);

// What passes: one class for leaders, one for cards, one for skills, so that none ends another's, or what lasts.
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

// Less damage from them.
public sealed class roraz_attr_fire_da_r() : Modifier(u => ref u.arrAttrReduceDamageRate[(int)Fire]);
public sealed class roraz_attr_water_da_r() : Modifier(u => ref u.arrAttrReduceDamageRate[(int)Water]);
public sealed class roraz_attr_wood_da_r() : Modifier(u => ref u.arrAttrReduceDamageRate[(int)Wood]);
public sealed class roraz_attr_light_da_r() : Modifier(u => ref u.arrAttrReduceDamageRate[(int)Light]);
public sealed class roraz_attr_dark_da_r() : Modifier(u => ref u.arrAttrReduceDamageRate[(int)Dark]);
public sealed class roraz_class_def_da_r() : Modifier(u => ref u.arrClassReduceDamageRate[(int)Defender]);
public sealed class roraz_class_atk_da_r() : Modifier(u => ref u.arrClassReduceDamageRate[(int)Attacker]);
public sealed class roraz_class_range_da_r() : Modifier(u => ref u.arrClassReduceDamageRate[(int)LongRange]);
public sealed class roraz_class_sup_da_r() : Modifier(u => ref u.arrClassReduceDamageRate[(int)Supporter]);

/// <summary>Less damage from all. A lowering stops at 0, and is given back in full all the same.</summary>
public sealed class roraz_da_r : DeBuff
{
    protected override void Apply() =>
        owner.fAddedReduceDamage += Math.Max(Rate, -Math.Max(0, owner.fAddedReduceDamage));
    protected override void Undo() => owner.fAddedReduceDamage -= Rate;
}

/// <summary>Holds until its unit has landed a normal attack, or a skill.</summary>
public sealed class roraz_single_atk_r() : Modifier(u => ref u.fAddedDamageRate)
{
    public override bool WaitsForHit => true;
    public override void normal_attack_end(Roraz attacker) => OnExit();
}

public sealed class roraz_single_skill_r() : Modifier(u => ref u.fAddedDamageRate)
{
    public override bool WaitsForHit => true;
    public override void skill_attack_end(Roraz attacker) => OnExit();
}
