namespace Game;

/// <summary>The rewards of a battle, and the state before they were booked, so that a page can show both.</summary>
public sealed record BattleResult(bool IsWon, int Stars, int Coins, int Exp)
{
    /// <summary>The state of a team member before the battle.</summary>
    public sealed record Member(long Sid, int Level, int Exp, CRorazAwakening Stats)
    {
        public static Member Of(CRorazData roraz) => new(roraz.m_nSID, roraz.m_nAwakeningCount, roraz.m_nCurExp,
            new(roraz.m_cStat.nAtk, roraz.m_cStat.nDef, roraz.m_cStat.nHP));
    }

    public int LevelBefore { get; } = DataManager.Instance.GetAccount().nLevel;
    public int ExpBefore { get; } = DataManager.Instance.GetAccount().nCurrExp;
    /// <summary>True if this was the last stage of its difficulty, won for the first time.</summary>
    public bool EndsDifficulty { get; init; }
    /// <summary>The team by slot; null for an empty slot.</summary>
    public IReadOnlyList<Member?> Team { get; init; } = [];
    public IReadOnlyList<CItemIcon> Found { get; init; } = [];
    /// <summary>The rewards of the bonus draw, empty if it brought none; null in a mode without a draw.</summary>
    public IReadOnlyList<CItemIcon>? Bonus { get; init; }

    public static List<Member?> TeamOf(CRorazDeckData? deck) =>
        deck?.Slots.ConvertAll(static roraz => roraz is null ? null : Member.Of(roraz)) ?? [];
}
