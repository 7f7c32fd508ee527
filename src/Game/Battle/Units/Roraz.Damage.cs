using Engine;
using EventSystem;
using EventSystem.Msg;

namespace Game;

// Damage and healing. The public methods are called on the unit that is hit or healed.
public sealed partial class Roraz
{
    const float MaxReduction = 0.6f;

    readonly RorazHpChanged hpChanged;
    bool isTakingHealAsDamage;

    /// <summary>True if each hit deals exactly 1 damage.</summary>
    public bool IsInvincible;
    /// <summary>True if healing causes damage.</summary>
    public bool IsCounterHeal;
    /// <summary>The damage of the last hit; 0 if it missed.</summary>
    public int nFinalDamage { get; private set; }
    /// <summary>
    /// The damage dealt, the damage taken and the healing done in this battle. A heal by a number of points counts for
    /// the unit that is healed.
    /// </summary>
    public long ulAccumDamageAmount, ulAccumAttackedAmount, ulAccumHealAmount;

    /// <summary>Takes a hit of a normal attack.</summary>
    public void SetDamage(Roraz attacker)
    {
        if (!RollHit(attacker, IsSkill: false)) return;
        foreach (var passive in attacker.oneTimePassiveSkillList) passive.normal_attack_start(this);
        foreach (var passive in passiveSkillList) passive.be_attacked(attacker);
        if (!IsAlive) return;

        float previousHealth = fCurrHealth;
        int damage = TakeDamage(attacker, 1, DamageFlags.None);
        attacker.OnAttackSucceeded(this);
        foreach (var buff in attacker.debuffList.Snapshot())
        {
            if (buff.IsApplied) buff.attack_succeed(this);
            if (buff.IsApplied) buff.normal_attack_end(attacker);
        }
        BroadcastHealth(previousHealth);
        if (State <= eFSM_Roraz_State.Lose && !IsCasting) KnockBack(eKnockType.NormalAttack, damage);
        if (Hp <= 0) Die();
    }

    /// <summary>Takes a hit of a skill, or a tick of damage over time.</summary>
    /// <param name="skillDamageRate">A multiple of a normal attack; points if the damage is pure.</param>
    /// <param name="dot">Does not push the unit, and does not count as a successful attack.</param>
    public void SetDamage(Roraz attacker, float skillDamageRate, bool IsPureDamage = false, bool dot = false,
        bool relative = false)
    {
        if (!RollHit(attacker, IsSkill: true)) return;
        foreach (var passive in passiveSkillList) passive.be_attacked(attacker);
        foreach (var passive in attacker.oneTimePassiveSkillList) passive.skill_attack_start(this);
        if (!IsAlive) return;

        float previousHealth = fCurrHealth;
        TakeDamage(attacker, skillDamageRate,
            DamageFlags.Skill | (IsPureDamage ? DamageFlags.Pure : 0) | (dot ? DamageFlags.Dot : 0)
                | (relative ? DamageFlags.Relative : 0));
        if (!dot)
        {
            attacker.OnAttackSucceeded(this);
            foreach (var buff in attacker.debuffList.Snapshot()) if (buff.IsApplied) buff.attack_succeed(this);
        }
        foreach (var buff in attacker.debuffList.Snapshot()) if (buff.IsApplied) buff.skill_attack_end(attacker);
        BroadcastHealth(previousHealth);
        if (!dot && !IsCasting && attacker.activeSkill is { } skill && State < skill.HitState)
            KnockBack(skill.HitAction);
        if (Hp <= 0) Die();
    }

    /// <summary>Takes damage without an attacker. It cannot be dodged, and triggers no passives.</summary>
    public void SetDamage(int damage)
    {
        if (IsOutOfReach) return;
        float previousHealth = fCurrHealth;
        LoseHealth(IsInvincible ? 1 : Math.Max(1, damage), null, DamageFlags.Skill | DamageFlags.Pure);
        BroadcastHealth(previousHealth);
        if (Hp <= 0) Die();
    }

    bool IsOutOfReach => !IsFighting || State == eFSM_Roraz_State.Tornado;
    /// <summary>True while the unit's skill acts. No hit pushes it then.</summary>
    bool IsCasting => activeSkill is { bActivate: true };

    /// <summary>Rolls whether a hit lands. The chance to dodge is halved for skills, and at least 1 in 100.</summary>
    bool RollHit(Roraz attacker, bool IsSkill)
    {
        nFinalDamage = 0;
        if (IsOutOfReach) return false;
        if (DodgeRate * 100 * (IsSkill ? 0.5f : 1) < BattleRandom.Percent()) return true;
        BattleEvents.Raise(new(BattleEventKind.Dodge, this, attacker));
        return false;
    }

    int TakeDamage(Roraz attacker, float rate, DamageFlags flags)
    {
        int damage = 1;
        if (!IsInvincible)
        {
            float chance = attacker.CriticalRate * 100;
            bool critical = chance >= BattleRandom.Percent() && chance > 0;
            if (critical)
            {
                flags |= DamageFlags.Critical;
                foreach (var passive in attacker.passiveSkillList)
                    passive.critical_succeed((flags & DamageFlags.Skill) != 0 ? null : this);
            }
            damage = (flags & DamageFlags.Pure) != 0 ? ToPoints(rate) : CalcDamage(attacker, rate, critical);
        }
        LoseHealth(damage, attacker, flags);
        attacker.ulAccumDamageAmount += damage;
        foreach (var passive in passiveSkillList) passive.health_half(fCurrHealth, fCurrMaxHealth);
        return damage;
    }

    /// <summary>Returns attack squared over defence, with the attacker's bonuses and this unit's reduction.</summary>
    public int CalcDamage(Roraz attacker, float rate, bool critical)
    {
        float power = attacker.fBaseAttackPower * attacker.fBaseAttackPower * rate;
        if (critical) power += power * attacker.CriticalDamageRate;
        float bonus = attacker.BonusAgainst(Attribute) + attacker.arrAddedClassDamageRate[(int)Class]
            + attacker.BonusAgainstStatus(this) + attacker.fAddedDamageRate;
        float damage = (power + power * bonus) / Defense;
        float reductionForAttacker =
            arrAttrReduceDamageRate[(int)attacker.Attribute] + arrClassReduceDamageRate[(int)attacker.Class];
        float reduction = ReduceDamage + reductionForAttacker;
        return ToPoints(damage - damage * Math.Clamp(reduction, 0, MaxReduction));
    }

    static int ToPoints(float damage) => Math.Max(1, (int)damage);

    float BonusAgainst(EAttribute attribute) => attribute == EAttribute.None
        ? 0
        : arrAddedAttrDamageRate[(int)attribute] + 0.01f * attribute switch
        {
            EAttribute.Fire => RorazData.m_nAddAttrAtkFire,
            EAttribute.Water => RorazData.m_nAddAttrAtkWater,
            EAttribute.Wood => RorazData.m_nAddAttrAtkWood,
            EAttribute.Light => RorazData.m_nAddAttrAtkLight,
            _ => RorazData.m_nAddAttrAtkDark,
        };

    float BonusAgainstStatus(Roraz defender)
    {
        float percent = 0;
        for (var kind = eDebuff.buff_charmed; kind <= eDebuff.buff_slow; kind++)
            if (arrAddDamageBuff[(int)kind] != 0 && defender.HasStatusEffect(kind))
                percent += arrAddDamageBuff[(int)kind];
        return percent * 0.01f;
    }

    void LoseHealth(int damage, Roraz? attacker, DamageFlags flags)
    {
        nFinalDamage = damage;
        CurrHealth -= damage;
        if (Hp <= 0) fCurrHealth = 0; // less than one point counts as none, or a heal could revive the unit
        ulAccumAttackedAmount += damage;
        BattleEvents.Raise(new(BattleEventKind.Damage, this, attacker, damage, flags));
    }

    void OnAttackSucceeded(Roraz defender)
    {
        activeSkill?.attack_succeed(defender);
        foreach (var passive in passiveSkillList) passive.attack_succeed(defender);
    }

    /// <param name="skillVal">Points of health; with rate, a multiple of the healer's attack.</param>
    /// <param name="maxHealth">
    /// The rate refers to the healer's full health: as a fraction, or in 1/10000 if it exceeds 1.
    /// </param>
    /// <param name="normalHeal">Ignores the healer's damage bonus.</param>
    public void SetHeal(float skillVal, Roraz? healer = null, bool rate = false, bool maxHealth = false,
        bool normalHeal = false)
    {
        if (!rate) healer = this;
        else if (healer is null)
        {
            Logger.Error($"a heal of {Name} without a healer");
            return;
        }
        float previousHealth = fCurrHealth;
        if (previousHealth <= 0) return;
        float amount = rate ? healer.HealPower(skillVal, maxHealth, normalHeal) : Math.Max(0, skillVal);
        if (IsCounterHeal)
        {
            TakeHealAsDamage(healer, amount);
            return;
        }
        CurrHealth += amount;
        healer.ulAccumHealAmount += (long)amount;
        BattleEvents.Raise(new(BattleEventKind.Heal, this, healer, (int)amount));
        BroadcastHealth(previousHealth);
    }

    /// <summary>Turns a heal into damage. A heal in response causes damage too, but triggers no passives.</summary>
    void TakeHealAsDamage(Roraz healer, float amount)
    {
        if (isTakingHealAsDamage)
        {
            SetDamage((int)amount);
            return;
        }
        isTakingHealAsDamage = true;
        SetDamage(healer, amount, IsPureDamage: true, dot: true);
        isTakingHealAsDamage = false;
    }

    float HealPower(float rate, bool maxHealth, bool normalHeal) => maxHealth
        ? Math.Max(0, rate > 1 ? rate * 0.0001f : rate) * fCurrMaxHealth
        : Math.Max(1, (fBaseAttackPower + (normalHeal ? 0 : fBaseAttackPower * fAddedDamageRate)) * rate);

    /// <summary>Sends a <see cref="RorazHpChanged"/> message.</summary>
    public void BroadcastHealth(float previousHealth)
    {
        hpChanged.pMaxHp = (int)fCurrMaxHealth;
        hpChanged.pBeforeHp = (int)previousHealth;
        hpChanged.pAfterHp = Hp;
        Handler.Broadcast(hpChanged);
    }
}
