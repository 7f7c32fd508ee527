namespace Game;

/// <summary>What the battle's display tells the server about a running battle.</summary>
public interface IBattleReport
{
    /// <summary>The display of the battle that runs now.</summary>
    static IBattleReport? Current { get; set; }

    IEnumerable<ISpellItem> SpellItems { get; }

    /// <summary>Seconds used up to this moment.</summary>
    float ConsumedTime();
}

/// <summary>A spell item taken into battle.</summary>
public interface ISpellItem
{
    int itemTypeKey { get; }

    /// <summary>How many are left.</summary>
    int nItemCnt { get; }

    /// <summary>How many there were at the last report to the server.</summary>
    int nStartItemCnt { get; set; }
}
