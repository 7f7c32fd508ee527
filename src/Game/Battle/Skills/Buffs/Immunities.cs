/*
 * Protects a unit from status effects, either by a flag that blocks one kind or by a rate that
 * makes it resist or recover sooner. The buffs only write to the unit; StatusEffect.TakesHold
 * checks the flag and the unit's rates when a new effect arrives. Neither class counts time, so a
 * buff stays until something else calls OnExit.
 */
namespace Game;

/// <summary>Makes the unit immune to one status effect. One that it already has continues to its end.</summary>
public abstract class Immunity(Roraz.eDebuff against) : DeBuff
{
    protected sealed override void Apply() => owner.arrImmune[(int)against] = true;
    /// <summary>
    /// This is a flag and not a counter, so only one buff of a class may hold it at a time.
    /// </summary>
    protected sealed override void Undo() => owner.arrImmune[(int)against] = false;
}

public sealed class immune_buff_charmed() : Immunity(Roraz.eDebuff.buff_charmed);
public sealed class immune_buff_stun() : Immunity(Roraz.eDebuff.buff_stun);
public sealed class immune_buff_cyclone() : Immunity(Roraz.eDebuff.buff_cyclone);
public sealed class immune_buff_freeze() : Immunity(Roraz.eDebuff.buff_freeze);
public sealed class immune_buff_petrificant() : Immunity(Roraz.eDebuff.buff_petrificant);
public sealed class immune_buff_hold() : Immunity(Roraz.eDebuff.buff_hold);
public sealed class immune_buff_poison() : Immunity(Roraz.eDebuff.buff_poison);
public sealed class immune_buff_bleed() : Immunity(Roraz.eDebuff.buff_bleed);
public sealed class immune_buff_silence() : Immunity(Roraz.eDebuff.buff_silence);
public sealed class immune_buff_shrink() : Immunity(Roraz.eDebuff.buff_shrink);
public sealed class immune_buff_weaken() : Immunity(Roraz.eDebuff.buff_weaken);
public sealed class immune_buff_slow() : Immunity(Roraz.eDebuff.buff_slow);
public sealed class immune_buff_counterheal() : Immunity(Roraz.eDebuff.buff_counterheal);

/// <summary>Raises a chance to resist or the reduction of a duration, in 1/10000. It outlasts a revival.</summary>
public abstract class ResistanceBonus(Stat stat) : DeBuff
{
    public sealed override bool OutlastsRevival => true;

    /// <summary>
    /// Adds the raw value instead of Rate because the stat itself is in 1/10000: 500 adds 5 %.
    /// ChangeStat records the amount and OnExit subtracts it, so no Undo is needed.
    /// </summary>
    protected sealed override void Apply() => ChangeStat(stat, fSkillAttackVal);
}

public sealed class roraz_buff_negative_immune_r() : ResistanceBonus(u => ref u.fAllDebuff_ImmuneRate);
/// <summary>
/// DamageOverTime replaces GetDuration, so this does not shorten poison or bleeding.
/// </summary>
public sealed class roraz_buff_negative_time_r() : ResistanceBonus(u => ref u.fDebuffTime_ReducedRate);
public sealed class roraz_knockback_immune_r() : ResistanceBonus(u => ref u.fActingControl_ImmuneRate);
