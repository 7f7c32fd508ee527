namespace Game;

/// <summary>One monster: the player's, another player's, or an enemy of a stage. Without a key it is an empty slot.</summary>
public class CRorazData : CBaseRoraz
{
    /// <summary>0 for a monster that nobody owns.</summary>
    public long m_nSID;
    public int m_nBase, m_nAddDeckCost, m_nAtkType;
    public int m_nSkillKey, m_nSkillUpGroup, m_nSkillCost, m_nSkillCoolTime, m_nSpiritSpeed;
    public int m_nSkillLevel = 1, m_nAddSkillLevel, m_nMaxSkillLevel;
    public int m_nLeaderSkillLevel = 1, m_nMaxLeaderBuffLevel = 1, m_nLeaderBuffKey, m_nLeaderBuffUpGroup;
    public int m_nUpgradeKey, m_nDeckSetKey, m_nHelperSkillKey;
    public float m_fHelperSkillValue, m_fRandomCount;
    public int m_nAwakeningScore = 100, m_nCombatPoint, m_nAddMP, m_nRecoveryMP;
    public string m_strDesc = "", m_strModelPath = "";
    public string m_strSkillName = "", m_strSkillDesc = "", m_strLeaderSkillName = "", m_strLeaderSkillDesc = "";
    public string m_strSoundRoraz = "", m_strSoundDie = "", m_strSoundAtk = "", m_strSoundHit = "", m_strSoundSkillAtk = "", m_strSoundSkillHit = "";
    /// <summary>How many monsters were held when this one came.</summary>
    public int m_nIndex;
    public readonly CStat m_cStat = new(), m_cAddStat = new();
    public int m_nAddAttrAtkFire, m_nAddAttrAtkWater, m_nAddAttrAtkWood, m_nAddAttrAtkLight, m_nAddAttrAtkDark;
    /// <summary>The territory deck that holds the monster, -1 for none.</summary>
    public int m_nBrakkaDeckIndex = -1;
    public bool m_bInGuardDeck;
    public List<CRorazAwakening> m_listAwakening = [];

    public CRorazData() { }

    public CRorazData(int nRorazKey, long nSID) => throw new NotImplementedException();

    public void UpdateAwakeningScore(int nAwakeningCount, List<CRorazAwakening> listAwakening, int nExp) => throw new NotImplementedException();
    public void UpdateAwakeningStat(List<CRorazAwakening> listAwakening) => throw new NotImplementedException();
    public void SetSkillLevel(int nLevel, int nLeaderSkillLevel) => throw new NotImplementedException();
    public void SetLocked(bool bLocked) => m_bLocked = bLocked;
    public void SetAwakeningLevel(int nLevel) => m_nAwakeningCount = nLevel;
    public void SetOptionCard(int[] arrOptCardKey) => throw new NotImplementedException();
    public void CheckHelperSkill() => throw new NotImplementedException();
    public int GetDeckCost() => m_nDeckCost - m_nAddDeckCost;

    /// <summary>Takes over everything that the server tells about an owned monster.</summary>
    public void Update(AccountInventoryRorazVO voRoraz) => throw new NotImplementedException();
}

/// <summary>One awakening roll.</summary>
public record CRorazAwakening(int nAtk, int nDef, int nHP);
