using Engine;
using EventSystem;
using EventSystem.Msg;

namespace Game;

// How damage and healing are worked out. Everything here is called on the unit that is hit or healed.
public sealed partial class Roraz
{
    const float MostReduction = 0.6f;

    readonly RorazHpChanged hpChanged;
    bool healHurts;

    /// <summary>Every hit takes exactly 1.</summary>
    public bool IsInvincible;
    /// <summary>Healing hurts.</summary>
    public bool IsCounterHeal;
    /// <summary>What the last hit took; 0 when it missed.</summary>
    public int nFinalDamage { get; private set; }
    /// <summary>Damage dealt, damage taken and health given in this battle.</summary>
    public long ulAccumDamageAmount, ulAccumAttackedAmount, ulAccumHealAmount;

    /// <summary>Takes the hit of a normal attack.</summary>
    public void SetDamage(Roraz attacker)
    {
        if (!Lands(attacker, IsSkill: false)) return;
        foreach (var passive in attacker.oneTimePassiveSkillList) passive.normal_attack_start(this);
        foreach (var passive in passiveSkillList) passive.be_attacked(attacker);
        if (!IsAlive) return;

        float before = fCurrHealth;
        int damage = Suffer(attacker, 1, BlowFlags.None);
        attacker.Succeeded(this);
        foreach (var buff in attacker.debuffList.Snapshot())
        {
            if (buff.InForce) buff.attack_succeed(this);
            if (buff.InForce) buff.normal_attack_end(attacker);
        }
        TellHealth(before);
        if (State <= eFSM_Roraz_State.Lose && !IsCasting) KnockBack(eKnockType.NormalAttack, damage);
        if (Hp <= 0) Die();
    }

    /// <summary>The hit of a skill, or a tick of damage over time.</summary>
    /// <param name="skillDamageRate">In normal attacks; for pure damage in points.</param>
    /// <param name="dot">Counts as no success of the attacker and pushes nobody.</param>
    public void SetDamage(Roraz attacker, float skillDamageRate, bool IsPureDamage = false, bool dot = false, bool relative = false)
    {
        if (!Lands(attacker, IsSkill: true)) return;
        foreach (var passive in passiveSkillList) passive.be_attacked(attacker);
        foreach (var passive in attacker.oneTimePassiveSkillList) passive.skill_attack_start(this);
        if (!IsAlive) return;

        float before = fCurrHealth;
        Suffer(attacker, skillDamageRate,
            BlowFlags.Skill | (IsPureDamage ? BlowFlags.Pure : 0) | (dot ? BlowFlags.Dot : 0) | (relative ? BlowFlags.Relative : 0));
        if (!dot)
        {
            attacker.Succeeded(this);
            foreach (var buff in attacker.debuffList.Snapshot()) if (buff.InForce) buff.attack_succeed(this);
        }
        foreach (var buff in attacker.debuffList.Snapshot()) if (buff.InForce) buff.skill_attack_end(attacker);
        TellHealth(before);
        if (!dot && !IsCasting && attacker.activeSkill is { } skill && State < skill.HitState)
            KnockBack(skill.HitAction);
        if (Hp <= 0) Die();
    }

    /// <summary>Damage that no unit deals: it cannot be dodged and nothing answers it.</summary>
    public void SetDamage(int damage)
    {
        if (IsOutOfReach) return;
        float before = fCurrHealth;
        Lose(IsInvincible ? 1 : Math.Max(1, damage), null, BlowFlags.Skill | BlowFlags.Pure);
        TellHealth(before);
        if (Hp <= 0) Die();
    }

    bool IsOutOfReach => !IsFighting || State == eFSM_Roraz_State.Tornado;
    /// <summary>No hit pushes it.</summary>
    bool IsCasting => activeSkill is { bActivate: true };

    /// <summary>Skills are half as easy to dodge. One roll in a hundred is dodged by anyone.</summary>
    bool Lands(Roraz attacker, bool IsSkill)
    {
        nFinalDamage = 0;
        if (IsOutOfReach) return false;
        if (DodgeRate * 100 * (IsSkill ? 0.5f : 1) < Luck.Percent()) return true;
        BattleEvents.Tell(new(BattleEventKind.Dodge, this, attacker));
        return false;
    }

    int Suffer(Roraz attacker, float rate, BlowFlags flags)
    {
        int damage = 1;
        if (!IsInvincible)
        {
            float chance = attacker.CriticalRate * 100;
            bool critical = chance >= Luck.Percent() && chance > 0;
            if (critical)
            {
                flags |= BlowFlags.Critical;
                foreach (var passive in attacker.passiveSkillList) passive.critical_succeed((flags & BlowFlags.Skill) != 0 ? null : this);
            }
            damage = (flags & BlowFlags.Pure) != 0 ? Points(rate) : CalcDamage(attacker, rate, critical);
        }
        Lose(damage, attacker, flags);
        attacker.ulAccumDamageAmount += damage;
        foreach (var passive in passiveSkillList) passive.health_half(fCurrHealth, fCurrMaxHealth);
        return damage;
    }

    /// <summary>Attack squared over defence, with the attacker's bonuses and less this unit's reduction.</summary>
    public int CalcDamage(Roraz attacker, float rate, bool critical)
    {
        float power = attacker.fBaseAttackPower * attacker.fBaseAttackPower * rate;
        if (critical) power += power * attacker.CriticalDamageRate;
        float bonus = attacker.BonusAgainst(Attribute) + attacker.arrAddedClassDamageRate[(int)Class] + attacker.BonusAgainstStatus(this)
            + attacker.fAddedDamageRate;
        float damage = (power + power * bonus) / Defense;
        float reduction = ReduceDamage + (arrAttrReduceDamageRate[(int)attacker.Attribute] + arrClassReduceDamageRate[(int)attacker.Class]);
        return Points(damage - damage * Math.Clamp(reduction, 0, MostReduction));
    }

    static int Points(float damage) => Math.Max(1, (int)damage);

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
            if (arrAddDamageBuff[(int)kind] != 0 && defender.Carries(kind)) percent += arrAddDamageBuff[(int)kind];
        return percent * 0.01f;
    }

    void Lose(int damage, Roraz? attacker, BlowFlags flags)
    {
        CurrHealth -= nFinalDamage = damage;
        if (Hp <= 0) fCurrHealth = 0; // no heal brings back what has less than a point
        ulAccumAttackedAmount += damage;
        BattleEvents.Tell(new(BattleEventKind.Blow, this, attacker, damage, flags));
    }

    void Succeeded(Roraz defender)
    {
        activeSkill?.attack_succeed(defender);
        foreach (var passive in passiveSkillList) passive.attack_succeed(defender);
    }

    /// <param name="skillVal">Points of health. With bRate: so many times the healer's attack.</param>
    /// <param name="maxHealth">The rate is a share of the healer's health: a fraction, or above 1 in 1/10000.</param>
    /// <param name="normalHeal">The healer's damage bonus does not count.</param>
    public void SetHeal(float skillVal, Roraz? healer = null, bool rate = false, bool maxHealth = false, bool normalHeal = false)
    {
        if (!rate) healer = this;
        else if (healer is null)
        {
            Journal.Error($"nobody heals {Name}");
            return;
        }
        float before = fCurrHealth;
        float amount = before <= 0 ? 0 : rate ? healer.HealPower(skillVal, maxHealth, normalHeal) : Math.Max(0, skillVal);
        if (IsCounterHeal)
        {
            SufferHeal(healer, amount);
            return;
        }
        CurrHealth += amount;
        healer.ulAccumHealAmount += (long)amount;
        BattleEvents.Tell(new(BattleEventKind.Heal, this, healer, (int)amount));
        if (before > 0) TellHealth(before);
    }

    /// <summary>A passive may answer the hurt with another heal. That one hurts too, but is not answered again.</summary>
    void SufferHeal(Roraz healer, float amount)
    {
        if (healHurts)
        {
            SetDamage((int)amount);
            return;
        }
        healHurts = true;
        SetDamage(healer, amount, IsPureDamage: true, dot: true);
        healHurts = false;
    }

    float HealPower(float rate, bool maxHealth, bool normalHeal) => maxHealth
        ? Math.Max(0, rate > 1 ? rate * 0.0001f : rate) * fCurrMaxHealth
        : Math.Max(1, (fBaseAttackPower + (normalHeal ? 0 : fBaseAttackPower * fAddedDamageRate)) * rate);

    /// <summary>Lets the health bars know.</summary>
    public void TellHealth(float before)
    {
        hpChanged.pMaxHp = (int)fCurrMaxHealth;
        hpChanged.pBeforeHp = (int)before;
        hpChanged.pAfterHp = Hp;
        Handler.Broadcast(hpChanged);
    }
}
