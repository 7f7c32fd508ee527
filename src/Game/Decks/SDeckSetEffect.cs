using QZO.TBL;

namespace Game;

/// <summary>The bonus for having several monsters of a set in a deck, and the slots that get it.</summary>
public readonly record struct SDeckSetEffect(int nTblKey, List<int> listApplySlot)
{
    /// <summary>The number of monsters that a set needs.</summary>
    public const int RequiredMembers = 3;
    // values of _use_cha
    const int LeaderOnly = 1, Everyone = 0;

    /// <summary>Fills a list with the set bonuses of these monsters. Empty slots are null or have key 0.</summary>
    /// <param name="deckType">Sets that are excluded from this kind of deck do not count; MAX excludes none.</param>
    public static void Find(IReadOnlyList<CRorazData?> slots, ERorazDeckType deckType, List<SDeckSetEffect> effects)
    {
        effects.Clear();
        List<int> filled = [.. Enumerable.Range(0, slots.Count).Where(slot => slots[slot] is { m_nKey: not 0 })];
        if (filled.Count < RequiredMembers) return;

        foreach (var row in table_setdeck.Data._list)
        {
            if (IsExcluded(deckType, row._ex_key)) continue;
            if (filled.Count(slot => Belongs(slots[slot]!, row)) < RequiredMembers) continue;
            List<int> apply = row._use_cha switch
            {
                LeaderOnly => filled[0] == 0 ? [0] : [],
                Everyone => [.. filled],
                _ => [],
            };
            if (apply.Count > 0) effects.Add(new(row._key, apply));
        }
    }

    /// <summary>True if a monster belongs to a set. Codes above 99 stand for a single line of monsters.</summary>
    public static bool Belongs(CRorazData roraz, table_setdeck.Data.Values set) =>
        set._deck_cd == (set._deck_cd > 99 ? roraz.m_nBase : roraz.m_nDeckSetKey);

    public static bool IsForLeader(table_setdeck.Data.Values set) => set._use_cha == LeaderOnly;

    /// <param name="excludeType">1 to 3: the adventure, 11: the altar, 14: the croud castle, 0: no exclusion.</param>
    static bool IsExcluded(ERorazDeckType deckType, int excludeType) => excludeType switch
    {
        1 or 2 or 3 => deckType == ERorazDeckType.Stage,
        11 => deckType == ERorazDeckType.Altar,
        14 => deckType == ERorazDeckType.Croud,
        _ => false,
    };
}
