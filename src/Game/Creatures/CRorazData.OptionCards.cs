using QZO.TBL;
using static Game.BaseSkill;

namespace Game;

public partial class CRorazData
{
    const string CopyCard = "account_card_copy";
    const string Attack = "roraz_atk_r";

    /// <summary>What the option cards add to the monster's stats.</summary>
    public readonly CStat m_cAddStat = new();
    /// <summary>Further changes by option cards. m_nAddDeckCost is subtracted from the deck cost.</summary>
    public int m_nAddDeckCost, m_nAddSkillLevel, m_nAddMP, m_nRecoveryMP;
    /// <summary>Values of the active skill, including the changes by option cards.</summary>
    public float m_nSkillCost;
    public int m_nSkillCoolTime, m_nSpiritSpeed;
    /// <summary>Bonus damage in percent against monsters of an attribute.</summary>
    public int m_nAddAttrAtkFire, m_nAddAttrAtkWater, m_nAddAttrAtkWood, m_nAddAttrAtkLight, m_nAddAttrAtkDark;
    /// <summary>The card in each slot; null until <see cref="SetOptionCard"/> is called.</summary>
    public CBaseOptionCard[]? m_OptCard;
    /// <summary>Copied effects that are not included in the stats. They are applied in battle.</summary>
    public readonly CBaseOptionCard m_CpyCard = new();

    delegate void Effect(
        CRorazData roraz, int value, table_roraz.Data.Values row, table_roraz_skill.Data.Values skill);

    static readonly Dictionary<string, Effect> effects = new()
    {
        [Attack] = static (r, v, _, _) => r.m_cAddStat.nAtk += FractionOf(v, 0.0001f, r.m_cStat.nAtk),
        ["roraz_def_r"] = static (r, v, _, _) => r.m_cAddStat.nDef += FractionOf(v, 0.0001f, r.m_cStat.nDef),
        ["roraz_max_hp_r"] = static (r, v, _, _) => r.m_cAddStat.nHP += FractionOf(v, 0.0001f, r.m_cStat.nHP),
        ["roraz_atk_def_hp_r"] = static (r, v, row, _) =>
        {
            r.m_cAddStat.nAtk += FractionOf(v, 0.0001f, row._base_atk);
            r.m_cAddStat.nDef += FractionOf(v, 0.0001f, row._base_def);
            r.m_cAddStat.nHP += FractionOf(v, 0.0001f, row._base_hp);
        },
        ["roraz_cri_r"] = static (r, v, _, _) => r.m_cAddStat.nCriProb += v,
        ["roraz_cri_atk_r"] = static (r, v, _, _) => r.m_cAddStat.nCriAtk += v,
        ["roraz_eva_r"] = static (r, v, _, _) => r.m_cAddStat.nAvoidProb += v,
        ["roraz_da_r"] = static (r, v, _, _) => r.m_cAddStat.nDmgDecrease += v,
        ["roraz_atk_spd"] = static (r, v, _, _) => r.m_cAddStat.nAtkSpeed += v,
        ["roraz_atk_range_r"] = static (r, v, _, _) => r.m_cAddStat.nAtkRange += v,
        ["roraz_mspd_r"] = static (r, v, row, _) => r.m_cAddStat.nMoveSpeed += FractionOf(v, 0.001f, row._base_mspd_r),
        // multiplied, so that two such cards never make the skill free
        ["roraz_mana_cost_r"] = static (r, v, _, _) => r.m_nSkillCost *= 1 + v * 0.01f,
        ["roraz_cooldown_r"] = static (r, v, _, skill) =>
            r.m_nSkillCoolTime += FractionOf(v, 0.0001f, skill._cooltime),
        ["account_spirit_spd_r"] = static (r, v, _, skill) =>
            r.m_nSpiritSpeed += FractionOf(v, 0.01f, skill._spirit_spd),
        ["account_max_mp"] = static (r, v, _, _) => r.m_nAddMP += v,
        ["account_mp_recovery_spd_r"] = static (r, v, _, _) => r.m_nRecoveryMP += v,
        ["account_deck_cost_down"] = static (r, v, _, _) => r.m_nAddDeckCost += v,
        ["account_skill_lv"] = static (r, v, _, _) => r.m_nAddSkillLevel += v,
    };

    /// <summary>True for an effect that option cards can apply without a skill class of that name.</summary>
    public static bool CanCardsApply(string effect) => effect == CopyCard || effects.ContainsKey(effect);

    /// <summary>The product is a double, rounded to float: with either type alone, 10 % of 250 would be 24.</summary>
    static int FractionOf(int value, float unit, int baseValue) => (int)(float)((double)value * unit * baseValue);

    /// <summary>Replaces the cards in all slots and recomputes what they add.</summary>
    public void SetOptionCard(int[] arrOptCardKey)
    {
        ClearOptionStat();
        m_OptCard = new CBaseOptionCard[arrOptCardKey.Length];
        for (int i = 0; i < m_OptCard.Length; i++)
        {
            m_OptCard[i] = new(arrOptCardKey[i]); // filled one by one, so that a card cannot copy a later slot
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
        if (info.IsPermanent
            && TableManager.GetRoraz(m_nKey) is { } row
            && table_roraz_skill.Data.GetItem(m_nSkillKey) is { } skill)
        {
            if (info.strType == CopyCard) Copy(m_OptCard!.ElementAtOrDefault(info.nValue - 1));
            else if (effects.TryGetValue(info.strType, out var effect)) effect(this, info.nValue, row, skill);
        }
        if (info.strType == Attack) CalcOptionCardAttributeAttack((eRestricted_target)info.nTarget, info.nValue / 100);
    }

    void Copy(CBaseOptionCard? card)
    {
        foreach (var info in card?.listInfo ?? [])
            if (effects.ContainsKey(info.strType)) CalcOptionCard(info);
            else m_CpyCard.listInfo.Add(info);
    }

    void CalcOptionCardAttributeAttack(eRestricted_target target, int percent)
    {
        switch (target)
        {
            case eRestricted_target.fire: m_nAddAttrAtkFire += percent; break;
            case eRestricted_target.water: m_nAddAttrAtkWater += percent; break;
            case eRestricted_target.wood: m_nAddAttrAtkWood += percent; break;
            case eRestricted_target.light: m_nAddAttrAtkLight += percent; break;
            case eRestricted_target.dark: m_nAddAttrAtkDark += percent; break;
        }
    }
}
