namespace Game;

using Stacks = BagCategory<CBaseItem>;

/// <summary>
/// The contents of the player's bag. Each category is kept in the order in which it is shown: the newest first, until
/// the player chooses another order.
/// </summary>
public class CInventory
{
    /// <summary>The highest number that <see cref="GetItemVolume"/> returns.</summary>
    const int MaxVolume = 999;

    readonly BagCategory<CRorazData> m_dicRoraz =
        new(new CRorazComparer { eMenu = ERorazSortMenu.Index, eOrder = ESortOrder.DESC });
    readonly Stacks m_dicEgg = new(new CEggComparer { eMenu = EEggSortMenu.Index, eOrder = ESortOrder.DESC });
    readonly Stacks m_dicCard = new(new COptCardComparer { eMenu = ECardSortMenu.Index, eOrder = ESortOrder.DESC });
    readonly Stacks m_dicItem = new(new CItemComparer { eMenu = EItemSortMenu.Index, eOrder = ESortOrder.DESC });
    readonly int[] m_nMaxSlot = new int[(int)EItemCategory.MAX];
    readonly int[] m_nSlotKey = new int[(int)EItemCategory.MAX];

    public void Init(ResInvenGetListAll listAll)
    {
        Clear();
        UpdateInvenSlot(EItemCategory.Roraz, (int)listAll.roraz_slot_number, (int)listAll.roraz_max);
        UpdateInvenSlot(EItemCategory.Egg, (int)listAll.egg_slot_number, (int)listAll.egg_max);
        UpdateInvenSlot(EItemCategory.Card, (int)listAll.option_slot_number, (int)listAll.option_max);
        UpdateInvenSlot(EItemCategory.Item, (int)listAll.item_slot_number, (int)listAll.item_max);

        foreach (var vo in listAll.roraz_list) AddRoraz(vo);
        foreach (var vo in listAll.egg_list) AddItem(vo);
        foreach (var vo in listAll.option_list) AddItem(vo);
        foreach (var vo in listAll.item_list) AddItem(vo);
    }

    public void Clear()
    {
        m_dicRoraz.Clear();
        m_dicEgg.Clear();
        m_dicCard.Clear();
        m_dicItem.Clear();
    }

    // ---- monsters

    /// <summary>
    /// Adds or updates a monster, unless its key is unknown. A known monster of the same kind keeps its object and its
    /// deck marks.
    /// </summary>
    public void AddRoraz(AccountInventoryRorazVO voRoraz)
    {
        if (GetRoraz(voRoraz.sid) is { } known && known.m_nKey == voRoraz.roraz_key)
        {
            UpdateRoraz(known, voRoraz);
            return;
        }
        if (CommonUtil.GetRorazInfo(voRoraz) is not { m_nSID: not 0 } roraz) return;
        roraz.m_nIndex = m_dicRoraz.Count;
        m_dicRoraz.Put(roraz.m_nSID, roraz);
    }

    public void UpdateRoraz(CRorazData roraz, AccountInventoryRorazVO voRoraz)
    {
        roraz.Update(voRoraz);
        m_dicRoraz.Invalidate();
    }

    public void DelRoraz(long sid) => m_dicRoraz.Remove(sid);
    public CRorazData? GetRoraz(long sid) => m_dicRoraz[sid];
    public List<CRorazData> GetRorazList() => [.. m_dicRoraz.Sorted];

    /// <param name="onlyUnused">True to count only monsters that are in no deck.</param>
    public int GetRorazCount(int rorazKey, bool onlyUnused) =>
        m_dicRoraz.Sorted.Count(roraz => roraz.m_nKey == rorazKey && (!onlyUnused || IsInNoDeck(roraz)));

    /// <param name="onlyUnused">True to count only monsters that can be given away: not locked and in no deck.</param>
    public int GetBaseRorazCount(int baseKey, bool onlyUnused) =>
        m_dicRoraz.Sorted.Count(roraz =>
            roraz.m_nBase == baseKey
                && (!onlyUnused || IsInNoDeck(roraz) && !roraz.m_bLocked && !roraz.m_bInGuardDeck));

    public CRorazData? GetNotUseRoraz(int rorazBase) =>
        m_dicRoraz.Sorted.FirstOrDefault(roraz => roraz.m_nBase == rorazBase && IsInNoDeck(roraz));

    static bool IsInNoDeck(CRorazData roraz) => roraz.m_nBrakkaDeckIndex == -1 && !roraz.m_bInsertDeck;

    // ---- eggs, option cards and items

    /// <summary>Adds a stack or updates its count. A count of 0 removes it.</summary>
    public CBaseItem? AddItem(AccountInventoryVO voItem)
    {
        if (StacksOf(voItem) is not { } stacks) return null;
        if (voItem.count == 0)
        {
            stacks.Remove(voItem.sid);
            return null;
        }
        if (stacks[voItem.sid] is not { } item)
        {
            item = new(voItem.item_key, voItem.sid);
            if (item.nKey == 0)
            {
                Log.Info($"Unknown item key: {voItem.item_key}");
                return null;
            }
            stacks.Put(voItem.sid, item);
        }
        item.SetVolume(voItem.count);
        stacks.Invalidate();
        return item;
    }

    public void DelItem(AccountInventoryVO voItem) => StacksOf(voItem)?.Remove(voItem.sid);
    public CBaseItem? GetItem(EItemCategory category, long sid) => StacksOf(category)?[sid];
    public List<CBaseItem> GetItemList(EItemCategory category) => [.. StacksOf(category)?.Sorted ?? []];

    public int GetItemVolume(EItemCategory category, int key) =>
        (int)Math.Min(MaxVolume,
            GetItemList(category).Where(item => item.nKey == key).Sum(static item => (long)item.nVolume));

    Stacks? StacksOf(AccountInventoryVO vo) => vo.item_type switch
    {
        AccountInventoryVO.INVENTORY_ITEM_TYPE_EGG => m_dicEgg,
        AccountInventoryVO.INVENTORY_ITEM_TYPE_OPT => m_dicCard,
        AccountInventoryVO.INVENTORY_ITEM_TYPE_ITEM => m_dicItem,
        _ => null,
    };

    Stacks? StacksOf(EItemCategory category) => category switch
    {
        EItemCategory.Egg => m_dicEgg,
        EItemCategory.Card => m_dicCard,
        EItemCategory.Item => m_dicItem,
        _ => null,
    };

    // ---- capacity

    public int GetCurCount(EItemCategory category) =>
        category == EItemCategory.Roraz ? m_dicRoraz.Count : StacksOf(category)?.Count ?? 0;

    /// <summary>True if a category has no free slot left after adding the given number.</summary>
    public bool IsCheckFull(EItemCategory itemType, int addCount) =>
        IsValid(itemType) && GetCurCount(itemType) + addCount >= m_nMaxSlot[(int)itemType];

    public int GetSlotKey(EItemCategory category) => IsValid(category) ? m_nSlotKey[(int)category] : 0;
    public int GetMaxSlotCount(EItemCategory category) => IsValid(category) ? m_nMaxSlot[(int)category] : 0;

    public void UpdateInvenSlot(EItemCategory category, int extensionCount, int capacity)
    {
        if (IsValid(category))
        {
            m_nSlotKey[(int)category] = extensionCount;
            m_nMaxSlot[(int)category] = capacity;
        }
    }

    static bool IsValid(EItemCategory category) => category is >= EItemCategory.Roraz and < EItemCategory.MAX;

    // ---- order

    public void SetRorazSort(ERorazSortMenu sortType, ESortOrder order) =>
        m_dicRoraz.Sort(new CRorazComparer { eMenu = sortType, eOrder = order });

    /// <param name="firstType">The type that comes before all others in any order; MAX for none.</param>
    public void SetItemSort(EItemSortMenu sortType, ESortOrder order, EItemSubType firstType) =>
        m_dicItem.Sort(new CItemComparer { eMenu = sortType, eOrder = order }, item => item.eSubType == firstType);

    public void SetCardSort(ECardSortMenu sortType, ESortOrder order, EItemSubType firstType) =>
        m_dicCard.Sort(new COptCardComparer { eMenu = sortType, eOrder = order }, card => card.eSubType == firstType);

    public void SetEggSlot(EEggSortMenu sortType, ESortOrder order) =>
        m_dicEgg.Sort(new CEggComparer { eMenu = sortType, eOrder = order });
}
