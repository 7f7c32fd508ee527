using QZO.TBL;

namespace Game;

/// <summary>
/// A monster of the player or of another player, or an enemy of a stage. Key 0 is an empty slot. <see cref="Update"/>
/// takes over the server's data and recomputes everything that depends on it.
/// </summary>
public partial class CRorazData : CBaseRoraz
{
    /// <summary>
    /// The server's id of the monster; 0 if it has no owner, and in <see cref="CUserAccount.listRoraz"/>.
    /// </summary>
    public long m_nSID;
    /// <summary>Key of the line of related creatures that the monster belongs to.</summary>
    public int m_nBase;
    public int m_nAtkType;
    public int m_nSkillKey, m_nSkillUpGroup, m_nSkillLevel = 1, m_nMaxSkillLevel;
    public int m_nLeaderBuffKey, m_nLeaderBuffUpGroup, m_nLeaderSkillLevel = 1, m_nMaxLeaderBuffLevel = 1;
    public int m_nUpgradeKey, m_nDeckSetKey;
    /// <summary>The skill that the monster uses as a helper in another player's team, and its value.</summary>
    public int m_nHelperSkillKey;
    public float m_fHelperSkillValue;
    /// <summary>The highest roll of an awakening for each of attack, defence and health.</summary>
    public float m_fRandomCount;
    /// <summary>The rolled points in percent of the maximum; 100 before the first awakening.</summary>
    public int m_nAwakeningScore = 100;
    public int m_nCombatPoint;
    public string m_strDesc = "", m_strModelPath = "", m_strSkillName = "", m_strLeaderSkillName = "";
    public string m_strSoundRoraz = "", m_strSoundDie = "", m_strSoundAtk = "", m_strSoundHit = "";
    public string m_strSoundSkillAtk = "", m_strSoundSkillHit = "";
    /// <summary>The number of monsters in the bag when this one was added.</summary>
    public int m_nIndex;
    public readonly CStat m_cStat = new();
    /// <summary>The index of the monster's territory deck; -1 for none.</summary>
    public int m_nBrakkaDeckIndex = -1;
    public bool m_bInGuardDeck;
    public List<CRorazAwakening> m_listAwakening = [];

    public CRorazData() { }

    public CRorazData(int rorazKey, long sid) : base(rorazKey)
    {
        if (TableManager.GetRoraz(rorazKey) is not { } row) return;
        m_nSID = sid;
        m_nNextExp = 0;
        m_strDesc = TableManager.GetString(row._desc_key);
        m_strModelPath = row._model;
        m_nBase = row._base_roraz;
        m_nDeckSetKey = row._set_key;
        m_nAtkType = row._n_atk_type;
        m_fRandomCount = row._random_count;
        m_nUpgradeKey = rorazKey % 10000; // monsters whose keys end alike share the cost of a grade

        m_cStat.nHP = row._base_hp;
        m_cStat.nAtk = row._base_atk;
        m_cStat.nDef = row._base_def;
        m_cStat.nCriProb = row._base_cri_r;
        m_cStat.nCriAtk = row._base_cri_atk;
        m_cStat.nAvoidProb = row._base_eva_r;
        m_cStat.nDmgDecrease = row._base_da_r;
        m_cStat.nMoveSpeed = row._base_mspd_r;
        m_cStat.nAtkRange = row._n_atk_range;
        m_cStat.nAtkSpeed = row._n_atk_spd;

        m_nSkillKey = row._skill_key;
        m_nSkillUpGroup = row._skill_upgrade_group;
        m_nMaxSkillLevel = MaxLevel(row._skill_upgrade_group, 0);
        m_nLeaderBuffKey = row._leader_buff_key;
        m_nLeaderBuffUpGroup = row._leader_upgrade_group;
        m_nMaxLeaderBuffLevel = MaxLevel(row._leader_upgrade_group, 1);
        m_strSoundRoraz = row._roraz_sound;
        m_strSoundDie = row._die_sound;
        m_strSoundAtk = row._skill_sound;
        m_strSoundHit = row._hit_sound;
        if (table_roraz_skill.Data.GetItem(m_nSkillKey) is { } skill)
        {
            m_strSkillName = TableManager.GetString(skill._name_key);
            m_strSoundSkillAtk = row._skill_sound;
            m_strSoundSkillHit = row._hit_sound;
            ClearOptionStat();
        }
        if (table_roraz_leader_buff.Data.GetItem(m_nLeaderBuffKey) is { } buff)
            m_strLeaderSkillName = TableManager.GetString(buff._name_key);
    }

    /// <summary>Returns the highest level of an upgrade group, but at least the given one.</summary>
    static int MaxLevel(int upgradeGroup, int minLevel)
    {
        int highest = minLevel;
        foreach (var step in table_roraz_upgrade.Data._list)
            if (step._upgrade_group == upgradeGroup) highest = Math.Max(highest, step._upgrade_level);
        return highest;
    }

    public string m_strSkillDesc => CommonUtil.GetRorazSkillDesc(m_nSkillKey, m_nSkillLevel);
    public string HelperSkillDesc => CommonUtil.GetHelperSkillDesc(m_nHelperSkillKey, m_fHelperSkillValue);
    public string m_strLeaderSkillDesc => CommonUtil.GetRorazBuffDesc(m_nLeaderBuffKey, m_nLeaderSkillLevel);

    /// <summary>Describes the effect of its leader skill in another player's team; empty if it has none.</summary>
    public string HelperBonusDesc =>
        CommonUtil.GetRorazBuffDesc(m_nLeaderBuffKey, m_nLeaderSkillLevel, fromHelper: true);

    /// <summary>Updates the monster with the server's data.</summary>
    public void Update(RorazVO vo)
    {
        var rolls = vo.awakening == 0 ? [] : vo.Rolls();
        UpdateAwakeningScore(vo.awakening, rolls, vo.exp);
        UpdateAwakeningStat(rolls);
        SetLocked(vo is AccountInventoryRorazVO { lock_flag: not 0 });
        SetSkillLevel(vo.skill_level, vo.leader_skill_level);
        SetOptionCard([vo.option_1, vo.option_2, vo.option_3, vo.option_4]);
        CheckHelperSkill(); // last, as it includes the stats from cards
    }

    public void UpdateAwakeningScore(int awakeningCount, List<CRorazAwakening> listAwakening, int exp)
    {
        m_nAwakeningCount = awakeningCount;
        m_listAwakening = listAwakening;
        m_nCurExp = exp;
        m_nNextExp = awakeningCount < m_nGrade ? ExpOfNextLevel() : 0;
        if (m_fRandomCount != 0)
            m_nAwakeningScore = awakeningCount < 1
                ? 100
                : ComputeScore(listAwakening.Take(awakeningCount).Sum(static roll => roll.Points), awakeningCount);
    }

    public void UpdateAwakeningStat(List<CRorazAwakening> listAwakening)
    {
        if (TableManager.GetRoraz(m_nKey) is not { } row || SystemValues.PowerPerGrade.Row is null) return;
        int awakeningPower = SystemValues.PowerPerAwakening * m_nAwakeningCount;
        int gradePower = SystemValues.PowerPerGrade * m_nGrade;
        float bonus = SystemValues.AwakeningBonusPercent * 0.01f * awakeningPower;
        m_nCombatPoint = (int)(2 * (awakeningPower + gradePower + bonus));

        var rolls = listAwakening.Take(m_nAwakeningCount);
        var gain = ComputeGain(row,
            new(rolls.Sum(static roll => roll.nAtk), rolls.Sum(static roll => roll.nDef),
                rolls.Sum(static roll => roll.nHP)));
        m_cStat.nAtk = row._base_atk + gain.nAtk;
        m_cStat.nDef = row._base_def + gain.nDef;
        m_cStat.nHP = row._base_hp + gain.nHP;
    }

    /// <summary>Returns the score of a single awakening; 0 if it is unknown.</summary>
    public int GetAwakeningScore(int awakeningLevel) =>
        RollOf(awakeningLevel) is { } roll ? ComputeScore(roll.Points, 1) : 0;

    /// <summary>Returns what a single awakening adds to the stats; null if it is unknown.</summary>
    public CRorazAwakening? GetAwakeningStat(int awakeningLevel) =>
        RollOf(awakeningLevel) is { } roll && TableManager.GetRoraz(m_nKey) is { } row ? ComputeGain(row, roll) : null;

    CRorazAwakening? RollOf(int awakeningLevel) =>
        m_fRandomCount == 0 ? null : m_listAwakening.ElementAtOrDefault(awakeningLevel - 1);

    /// <summary>Returns the average roll in percent of the highest. Each awakening rolls three stats.</summary>
    int ComputeScore(int points, int awakenings) => (int)(100 / m_fRandomCount * ((float)points / awakenings / 3));

    static CRorazAwakening ComputeGain(table_roraz.Data.Values row, CRorazAwakening roll) =>
        new((int)(row._up_random_atk * roll.nAtk), (int)(row._up_random_def * roll.nDef), (int)(row._up_random_hp * roll.nHP));

    public void SetSkillLevel(int level, int leaderSkillLevel)
    {
        m_nSkillLevel = level;
        m_nLeaderSkillLevel = leaderSkillLevel;
    }
    public void SetLocked(bool locked) => m_bLocked = locked;
    public void SetAwakeningLevel(int level) => m_nAwakeningCount = level;
    public int GetDeckCost() => m_nDeckCost - m_nAddDeckCost;

    /// <summary>
    /// Computes the helper skill and its value, like <see cref="FriendSkill"/> in battle. The attack speed counts in
    /// attacks per second, although it is stored in 1/100.
    /// </summary>
    public void CheckHelperSkill()
    {
        if (m_eClass is < ERorazClass.Defender or > ERorazClass.Supporter) return;
        int index = (int)m_eClass - 1;
        if (SystemValues.HelperSkills[index].Row is null || SystemValues.HelperFactors[index].Row is null) return;

        m_nHelperSkillKey = SystemValues.HelperSkills[index];
        float sum = Weigh(m_cStat.nHP, m_cAddStat.nHP, SystemValues.HelperHealthWeights[index]) / 10
            + Weigh(m_cStat.nAtk, m_cAddStat.nAtk, SystemValues.HelperAttackWeights[index])
            + Weigh(m_cStat.nDef, m_cAddStat.nDef, SystemValues.HelperDefenceWeights[index])
            + Weigh(m_cStat.nAtkSpeed, m_cAddStat.nAtkSpeed, SystemValues.HelperSpeedWeights[index]) * 0.01f;
        float scale = SystemValues.HelperFactors[index] * 0.01f;
        // a defender gives a buff: its value is the duration in seconds
        m_fHelperSkillValue = m_eClass == ERorazClass.Defender ? sum / scale : sum * scale;

        static float Weigh(float fBase, float add, int weight) => fBase + add + (fBase + add) * weight * 0.01f;
    }
}

/// <summary>The points that an awakening has rolled, or what they add to the stats.</summary>
public record CRorazAwakening(int nAtk, int nDef, int nHP)
{
    public int Points => nAtk + nDef + nHP;
}
