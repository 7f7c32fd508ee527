using QZO.TBL;

namespace Game;

// Most stats are the sum of a base value from the monster and an added one from cards and buffs. Rates are fractions
// unless their comment says otherwise.
public sealed partial class Roraz
{
    const int Attributes = (int)EAttribute.Combine;
    const int Classes = (int)ERorazClass.Supporter + 1;
    /// <summary>Effects cannot lower a speed below this fraction of its base.</summary>
    const float MinSpeedFraction = 0.2f;

    public float fBaseHealth, fAddedHealth;
    /// <summary>The maximum health at the start.</summary>
    public float fMaxHealth;
    /// <summary>The maximum health with buffs.</summary>
    public float fCurrMaxHealth;
    public float fCurrHealth;
    /// <summary>Damage uses only the base. Bonuses to the attack are in <see cref="fAddedDamageRate"/>.</summary>
    public float fBaseAttackPower, fAddedAttackPower;
    public float fAddedDamageRate;
    /// <summary>The lowest and highest attack, from the monster's row. Not used to calculate damage.</summary>
    public int _att_min, _att_max;
    public float fBaseDefense, fAddedDefense, fAddedBaseDefenseRate, fAddedDefenseRate;
    public float fBaseCriticalRate, fAddedCriticalRate, fBaseCriticalDamageRate, fAddedCriticalDamageRate;
    public float fBaseDodgeRate, fAddedDodgeRate, fBaseReduceDamage, fAddedReduceDamage;
    public float fBaseMoveSpeed, fAddedMoveSpeed, fBaseAttackRange, fAddedAttackRange;
    /// <summary>Attacks per second.</summary>
    public float fBaseAttackSpeed, fAddedAttackSpeed;
    public float fBaseSkillLevel, fAddedSkillLevel, fBaseLeaderBuffLevel, fAddedLeaderBuffLevel;
    /// <summary>The skill's cooldown in 1/100 s.</summary>
    public float fAddedMaxCoolTime;
    /// <summary>What the skill's level adds to the duration of its buff, in 1/100 s.</summary>
    public float fAddedSkillUpTime;
    public float fAddedSkillUpDamageRate;
    /// <summary>How far the timing circle had closed at the tap (0 to 1); exactly 1 for automatic skills.</summary>
    public float fSpiritAccuracy;

    /// <summary>By <see cref="EAttribute"/>: bonus damage to units that have it.</summary>
    public readonly float[] arrAddedAttrDamageRate = new float[Attributes];
    /// <summary>By <see cref="EAttribute"/>: reduction of the damage from units that have it.</summary>
    public readonly float[] arrAttrReduceDamageRate = new float[Attributes];
    /// <summary>By <see cref="ERorazClass"/>: bonus damage to units of that class.</summary>
    public readonly float[] arrAddedClassDamageRate = new float[Classes];
    /// <summary>By <see cref="ERorazClass"/>: reduction of the damage from units of that class.</summary>
    public readonly float[] arrClassReduceDamageRate = new float[Classes];

    public int Hp => (int)fCurrHealth;
    public float CurrHealth { get => fCurrHealth; set => fCurrHealth = Math.Max(0, Math.Min(value, fCurrMaxHealth)); }
    public float HealthRatio => fCurrMaxHealth > 0 ? fCurrHealth / fCurrMaxHealth : 0;
    public float AttackPower => fBaseAttackPower + fAddedAttackPower;
    public float CriticalRate => fBaseCriticalRate + fAddedCriticalRate;
    public float CriticalDamageRate => fBaseCriticalDamageRate + fAddedCriticalDamageRate;
    public float DodgeRate => fBaseDodgeRate + fAddedDodgeRate;
    public float ReduceDamage => fBaseReduceDamage + fAddedReduceDamage;
    public float MoveSpeed => Math.Max(fBaseMoveSpeed + fAddedMoveSpeed, MinSpeedFraction * fBaseMoveSpeed);
    public float AttackSpeed => Math.Max(fBaseAttackSpeed + fAddedAttackSpeed, MinSpeedFraction * fBaseAttackSpeed);
    public float AttackRange => fBaseAttackRange + fAddedAttackRange;
    public float SkillLevel => fBaseSkillLevel + fAddedSkillLevel;
    public float LeaderBuffLevel => fBaseLeaderBuffLevel + fAddedLeaderBuffLevel;

    public float Defense
    {
        get
        {
            float defense = fBaseDefense + fBaseDefense * fAddedBaseDefenseRate + fAddedDefense;
            defense += defense * fAddedDefenseRate;
            return defense > 0 ? defense : 1;
        }
    }

    /// <summary>Returns the attribute that takes bonus damage from the given one: Wood for Fire.</summary>
    public static EAttribute AttributeBeatenBy(EAttribute attribute) => attribute switch
    {
        EAttribute.Fire => EAttribute.Wood,
        EAttribute.Water => EAttribute.Fire,
        EAttribute.Wood => EAttribute.Water,
        EAttribute.Light => EAttribute.Dark,
        EAttribute.Dark => EAttribute.Light,
        _ => EAttribute.None,
    };

    /// <summary>Sets all stats to those of the monster, with full health.</summary>
    public void StatusInit()
    {
        var own = RorazData.m_cStat;
        var added = RorazData.m_cAddStat;
        ReadOnlySpan<Array> bonuses =
        [
            arrImmune, arrAddDamageBuff, arrAddedAttrDamageRate, arrAttrReduceDamageRate, arrAddedClassDamageRate,
            arrClassReduceDamageRate,
        ];
        foreach (var bonus in bonuses) Array.Clear(bonus);
        if (Attribute != EAttribute.None)
            arrAddedAttrDamageRate[(int)AttributeBeatenBy(Attribute)] = SystemValues.AttributeBonusPercent * 0.01f;

        _att_min = _att_max = TableInfo._base_atk;
        CalcStatusWorldBuff(own, added);
        fBaseMoveSpeed = own.nMoveSpeed * 0.01f;
        fAddedMoveSpeed = added.nMoveSpeed * 0.01f;
        fBaseAttackRange = own.nAtkRange * 0.01f;
        fAddedAttackRange = added.nAtkRange * 0.01f;
        fBaseAttackSpeed = own.nAtkSpeed * 0.01f;
        fAddedAttackSpeed = added.nAtkSpeed * 0.01f;
        fBaseDodgeRate = own.nAvoidProb * 0.0001f;
        fAddedDodgeRate = added.nAvoidProb * 0.0001f;
        fBaseReduceDamage = own.nDmgDecrease * 0.0001f;
        fAddedReduceDamage = added.nDmgDecrease * 0.0001f;
        fBaseCriticalRate = own.nCriProb * 0.0001f;
        fAddedCriticalRate = added.nCriProb * 0.0001f;
        fBaseCriticalDamageRate = own.nCriAtk * 0.0001f;
        fAddedCriticalDamageRate = added.nCriAtk * 0.0001f;

        fBaseSkillLevel = RorazData.m_nSkillLevel;
        fAddedSkillLevel = RorazData.m_nAddSkillLevel;
        fBaseLeaderBuffLevel = RorazData.m_nLeaderSkillLevel;
        fAddedLeaderBuffLevel = 0;
        fAddedMaxCoolTime = RorazData.m_nSkillCoolTime;
        if (table_roraz_skill.Data.GetItem(TableInfo._skill_key) is not { } skill) return;
        fAddedSkillUpDamageRate = (SkillLevel - 1) * skill._skill_up_dam * 0.0001f;
        fAddedSkillUpTime = (SkillLevel - 1) * skill._skill_up_time_1;
    }

    /// <summary>Sets health, attack and defence. Opponents get their stage's bonus, and bosses one more.</summary>
    void CalcStatusWorldBuff(CStat own, CStat added)
    {
        fBaseHealth = own.nHP;
        fBaseAttackPower = own.nAtk;
        fBaseDefense = own.nDef;
        fAddedDefense = added.nDef;
        fMaxHealth = own.nHP + added.nHP;
        float cardBonus = added.nAtk >= 1 && own.nAtk > 0 ? (float)added.nAtk / own.nAtk : 0;
        if (IsMyTeam)
        {
            fAddedHealth = added.nHP;
            fAddedAttackPower = added.nAtk;
            fAddedDefenseRate = 0;
            if (cardBonus > 0) fAddedDamageRate = cardBonus;
        }
        else
        {
            // a revived opponent gets its bonuses to attack and defence once more
            fAddedDamageRate += cardBonus;
            if (Battle.stageData is { } stage)
            {
                var boss = IsBoss ? BossSet : null;
                fMaxHealth *= 1 + Bonus(stage.fAddHPRatio, boss?._hp_add_r);
                fAddedDamageRate += Bonus(stage.fAddAtkRatio, boss?._atk_add_r);
                fAddedDefenseRate += Bonus(stage.fAddDefRatio, boss?._def_add_r);
            }
        }
        fCurrHealth = fCurrMaxHealth = fMaxHealth;

        // the bonus of a boss is in 1/10000
        static float Bonus(float stagePercent, int? bossRate) => (stagePercent + (bossRate ?? 0) * 0.01f) * 0.01f;
    }
}
