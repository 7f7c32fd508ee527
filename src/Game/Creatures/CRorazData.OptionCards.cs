using QZO.TBL;

namespace Game;

public partial class CRorazData
{
    const string CopyCard = "account_card_copy";
    const string Attack = "roraz_atk_r";

    /// <summary>What the option cards add to the monster.</summary>
    public readonly CStat m_cAddStat = new();
    public int m_nAddDeckCost, m_nAddSkillLevel, m_nAddMP, m_nRecoveryMP;
    /// <summary>The numbers of the active skill, with what the cards change of them.</summary>
    public float m_nSkillCost;
    public int m_nSkillCoolTime, m_nSpiritSpeed;
    /// <summary>More damage in percent against monsters of an attribute.</summary>
    public int m_nAddAttrAtkFire, m_nAddAttrAtkWater, m_nAddAttrAtkWood, m_nAddAttrAtkLight, m_nAddAttrAtkDark;
    /// <summary>One card a slot; null as long as nobody has told the cards.</summary>
    public CBaseOptionCard[]? m_OptCard;
    /// <summary>Effects that a copying card found on others and that wait for the battle.</summary>
    public readonly CBaseOptionCard m_CpyCard = new();

    delegate void Effect(CRorazData roraz, int v, table_roraz.Data.Values row, table_roraz_skill.Data.Values skill);

    static readonly Dictionary<string, Effect> effects = new()
    {
        [Attack] = static (r, v, _, _) => r.m_cAddStat.nAtk += Part(v, 0.0001f, r.m_cStat.nAtk),
        ["roraz_def_r"] = static (r, v, _, _) => r.m_cAddStat.nDef += Part(v, 0.0001f, r.m_cStat.nDef),
        ["roraz_max_hp_r"] = static (r, v, _, _) => r.m_cAddStat.nHP += Part(v, 0.0001f, r.m_cStat.nHP),
        ["roraz_atk_def_hp_r"] = static (r, v, row, _) =>
        {
            r.m_cAddStat.nAtk += Part(v, 0.0001f, row._base_atk);
            r.m_cAddStat.nDef += Part(v, 0.0001f, row._base_def);
            r.m_cAddStat.nHP += Part(v, 0.0001f, row._base_hp);
        },
        ["roraz_cri_r"] = static (r, v, _, _) => r.m_cAddStat.nCriProb += v,
        ["roraz_cri_atk_r"] = static (r, v, _, _) => r.m_cAddStat.nCriAtk += v,
        ["roraz_eva_r"] = static (r, v, _, _) => r.m_cAddStat.nAvoidProb += v,
        ["roraz_da_r"] = static (r, v, _, _) => r.m_cAddStat.nDmgDecrease += v,
        ["roraz_atk_spd"] = static (r, v, _, _) => r.m_cAddStat.nAtkSpeed += v,
        ["roraz_atk_range_r"] = static (r, v, _, _) => r.m_cAddStat.nAtkRange += v,
        ["roraz_mspd_r"] = static (r, v, row, _) => r.m_cAddStat.nMoveSpeed += Part(v, 0.001f, row._base_mspd_r),
        // two such cards never make it free
        ["roraz_mana_cost_r"] = static (r, v, _, _) => r.m_nSkillCost *= 1 + v * 0.01f,
        ["roraz_cooldown_r"] = static (r, v, _, skill) => r.m_nSkillCoolTime += Part(v, 0.0001f, skill._cooltime),
        ["account_spirit_spd_r"] = static (r, v, _, skill) => r.m_nSpiritSpeed += Part(v, 0.01f, skill._spirit_spd),
        ["account_max_mp"] = static (r, v, _, _) => r.m_nAddMP += v,
        ["account_mp_recovery_spd_r"] = static (r, v, _, _) => r.m_nRecoveryMP += v,
        ["account_deck_cost_down"] = static (r, v, _, _) => r.m_nAddDeckCost += v,
        ["account_skill_lv"] = static (r, v, _, _) => r.m_nAddSkillLevel += v,
    };

    /// <summary>Cards can do this without a class of that name.</summary>
    public static bool IsDoneByCards(string effect) => effect == CopyCard || effects.ContainsKey(effect);

    /// <summary>Multiplied with room to spare and rounded once: 10 % of 250 are 25, where single steps would end at 24.</summary>
    static int Part(int v, float unit, int nBase) => (int)(float)((double)v * unit * nBase);

    /// <summary>Puts a card into each slot. The monster keeps nothing of the cards before.</summary>
    public void SetOptionCard(int[] arrOptCardKey)
    {
        ClearOptionStat();
        m_OptCard = new CBaseOptionCard[arrOptCardKey.Length];
        for (int i = 0; i < m_OptCard.Length; i++)
        {
            m_OptCard[i] = new(arrOptCardKey[i]); // a copying card finds nothing in the slots after it
            foreach (var info in m_OptCard[i].listInfo) CalcOptionCard(info);
        }
    }

    public void ClearOptionStat()
    {
        m_cAddStat.Clear();
        m_CpyCard.Clear();
        m_nAddDeckCost = m_nAddSkillLevel = m_nAddMP = m_nRecoveryMP = 0;
        m_nAddAttrAtkFire = m_nAddAttrAtkWater = m_nAddAttrAtkWood = m_nAddAttrAtkLight = m_nAddAttrAtkDark = 0;
        if (table_roraz_skill.Data.GetItem(m_nSkillKey) is { } skill)
        {
            m_nSkillCost = skill._cost;
            m_nSkillCoolTime = skill._cooltime;
            m_nSpiritSpeed = skill._spirit_spd;
        }
    }

    void CalcOptionCard(CCardInfo info)
    {
        if (info.IsPermanent && TableManager.GetRoraz(m_nKey) is { } row && table_roraz_skill.Data.GetItem(m_nSkillKey) is { } skill)
        {
            if (info.strType == CopyCard) Copy(m_OptCard!.ElementAtOrDefault(info.nValue - 1));
            else if (effects.TryGetValue(info.strType, out var effect)) effect(this, info.nValue, row, skill);
        }
        if (info.strType == Attack) CalcOptionCardAttributeAttack(info.nTarget, info.nValue / 100);
    }

    void Copy(CBaseOptionCard? card)
    {
        foreach (var info in card?.listInfo ?? [])
            if (effects.ContainsKey(info.strType)) CalcOptionCard(info);
            else m_CpyCard.listInfo.Add(info);
    }

    void CalcOptionCardAttributeAttack(int target, int percent)
    {
        switch (target)
        {
            case 52: m_nAddAttrAtkFire += percent; break;
            case 53: m_nAddAttrAtkWater += percent; break;
            case 54: m_nAddAttrAtkWood += percent; break;
            case 55: m_nAddAttrAtkLight += percent; break;
            case 56: m_nAddAttrAtkDark += percent; break;
        }
    }
}
