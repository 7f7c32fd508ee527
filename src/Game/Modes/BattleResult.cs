namespace Game;

/// <summary>What a battle has brought, with how things stood before, so that a page can tell it after it has been booked.</summary>
public sealed record BattleResult(bool IsWon, int Stars, int Coins, int Exp)
{
    /// <summary>How a member of the team went into the battle.</summary>
    public sealed record Member(long Sid, int Level, int Exp, CRorazAwakening Stats)
    {
        public static Member Of(CRorazData roraz) =>
            new(roraz.m_nSID, roraz.m_nAwakeningCount, roraz.m_nCurExp, new(roraz.m_cStat.nAtk, roraz.m_cStat.nDef, roraz.m_cStat.nHP));
    }

    public int LevelBefore { get; } = DataManager.Instance.GetAccount().nLevel;
    public int ExpBefore { get; } = DataManager.Instance.GetAccount().nCurrExp;
    /// <summary>It was the last stage of its difficulty, won for the first time.</summary>
    public bool EndsRoad { get; init; }
    /// <summary>By slot; null for an empty one.</summary>
    public IReadOnlyList<Member?> Team { get; init; } = [];
    public IReadOnlyList<CItemIcon> Found { get; init; } = [];
    /// <summary>Null in a mode that draws no bonus.</summary>
    public IReadOnlyList<CItemIcon>? Bonus { get; init; }

    public static List<Member?> TeamOf(CRorazDeckData? deck) =>
        deck?.Slots.ConvertAll(static roraz => roraz is null ? null : Member.Of(roraz)) ?? [];
}
