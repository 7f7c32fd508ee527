using QZO.TBL;

namespace Game;

// The rules of growth, shared by client and server.
public partial class CRorazData
{
    [KeyOf<table_item>] public const int AwakeningFruit = 7600001, RewindPotion = 7100001, CardTweezers = 7300001;
    [KeyOf<table_item>] public const int SuperMango = 8200001;
    public const int CardSlots = 4, PerfectScore = 100;
    /// <summary>The key of a line's blocks is this number plus the key of the line.</summary>
    public const int FirstBlock = 2300000;

    /// <summary>The key of the blocks that all monsters of the same line need to grow.</summary>
    public int BlockKey => FirstBlock + m_nBase;

    public bool IsFullyAwakened => m_nAwakeningCount >= m_nMaxGrade;

    public bool IsFullyGrown => m_nGrade >= m_nMaxGrade && IsFullyAwakened
        && m_nSkillLevel >= m_nMaxSkillLevel && m_nLeaderSkillLevel >= m_nMaxLeaderBuffLevel;

    /// <summary>Price in Kolva for each awakening that is rolled again.</summary>
    public int AwakeningResetPrice
    {
        get
        {
            // the first price is for a maximum grade of up to 3, the last one for special and unique monsters of 6
            bool isRareAndBest = m_nMaxGrade == 6 && m_eRarity > ERorazRarity.Normal;
            return SystemValues.AwakeningResetPrices[Math.Max(0, m_nMaxGrade - 3) + (isRareAndBest ? 1 : 0)];
        }
    }

    /// <summary>What the player gets for releasing the monster, besides its option cards.</summary>
    public (int nBlocks, int nCoins) ReleaseReward =>
        (SystemValues.ReleaseBlocks[m_nGrade - 1], SystemValues.ReleaseCoins[m_nGrade - 1]);

    public int LevelOf(ESkillKind kind) => kind == ESkillKind.Active ? m_nSkillLevel : m_nLeaderSkillLevel;

    /// <summary>Returns the key of the card in a slot; 0 for none.</summary>
    public int CardKeyIn(int slot) => m_OptCard?.ElementAtOrDefault(slot)?.nKey ?? 0;
    public bool HasCards => Enumerable.Range(0, CardSlots).Any(slot => CardKeyIn(slot) != 0);

    /// <summary>
    /// True if a slot accepts a type of card. The first three slots take one colour each. The last one takes every
    /// colour, special cards, and cards for the monster's class.
    /// </summary>
    public bool Fits(int slot, int cardType) => slot is >= 0 and < CardSlots - 1
        ? cardType == (int)EItemSubType.RedCard + slot
        : slot == CardSlots - 1 && (cardType is >= (int)EItemSubType.RedCard and <= (int)EItemSubType.SpecialCard
            || cardType == (int)EItemSubType.SpecialCard + (int)m_eClass);

    /// <summary>
    /// Returns the monster as it would be one grade higher, without its cards. If it already has the experience for
    /// its next awakening, that is included too, but not the stat gain, which is rolled later.
    /// </summary>
    public CRorazData AtNextGrade()
    {
        var next = new CRorazData(m_nKey + 1, m_nSID);
        next.UpdateAwakeningScore(m_nAwakeningCount, m_listAwakening, m_nCurExp);
        next.UpdateAwakeningStat(m_listAwakening);
        if (next.m_nNextExp > 0 && m_nCurExp >= next.m_nNextExp) next.SetAwakeningLevel(m_nAwakeningCount + 1);
        return next;
    }

    public RorazSnapshot Snapshot() =>
        new(m_strModelPath, m_nGrade, m_nAwakeningCount, new(m_cStat.nAtk, m_cStat.nDef, m_cStat.nHP));

    /// <summary>Returns null for an awakening that the monster has not reached.</summary>
    public AwakeningStep? GetAwakeningStep(int level) =>
        level <= m_nAwakeningCount && GetAwakeningStat(level) is { } gain ? new(level, GetAwakeningScore(level), gain) : null;
}

/// <summary>A monster's model, grade, awakenings and stats at one moment.</summary>
public sealed record RorazSnapshot(string strModel, int nGrade, int nAwakeningCount, CRorazAwakening cStat);

/// <summary>The score and the stat gains of one awakening.</summary>
public sealed record AwakeningStep(int nLevel, int nScore, CRorazAwakening cGain);
