/*
 * Stores how much more damage a unit deals to targets that have a certain status effect. The
 * constructor argument picks the slot in the unit's arrAddDamageBuff, so bonuses against different
 * effects run side by side. The buff has no timer and holds its slot until OnExit is called from
 * outside.
 */
namespace Game;

/// <summary>The unit deals more damage, in percent, to units with a certain status effect.</summary>
public abstract class StatusBonus(Roraz.eDebuff against) : DeBuff
{
    /// <summary>
    /// The value is assigned, not added, so Undo can reset the slot to 0. It is in percent and
    /// skips Rate: 30 means 30 %.
    /// </summary>
    protected sealed override void Apply() => owner.arrAddDamageBuff[(int)against] = fSkillAttackVal;
    protected sealed override void Undo() => owner.arrAddDamageBuff[(int)against] = 0;
}

public sealed class add_dmg_buff_charmed() : StatusBonus(Roraz.eDebuff.buff_charmed);
public sealed class add_dmg_buff_stun() : StatusBonus(Roraz.eDebuff.buff_stun);
public sealed class add_dmg_buff_cyclone() : StatusBonus(Roraz.eDebuff.buff_cyclone);
public sealed class add_dmg_buff_freeze() : StatusBonus(Roraz.eDebuff.buff_freeze);
public sealed class add_dmg_buff_petrificant() : StatusBonus(Roraz.eDebuff.buff_petrificant);
public sealed class add_dmg_buff_hold() : StatusBonus(Roraz.eDebuff.buff_hold);
public sealed class add_dmg_buff_poison() : StatusBonus(Roraz.eDebuff.buff_poison);
public sealed class add_dmg_buff_bleed() : StatusBonus(Roraz.eDebuff.buff_bleed);
public sealed class add_dmg_buff_silence() : StatusBonus(Roraz.eDebuff.buff_silence);
public sealed class add_dmg_buff_shrink() : StatusBonus(Roraz.eDebuff.buff_shrink);
public sealed class add_dmg_buff_weaken() : StatusBonus(Roraz.eDebuff.buff_weaken);
public sealed class add_dmg_buff_slow() : StatusBonus(Roraz.eDebuff.buff_slow);
