namespace Game;

using Stacks = BagShelf<CBaseItem>;

/// <summary>
/// Everything that the player owns. Each shelf is in the order in which it is shown: the newest first, until the player
/// chooses another.
/// </summary>
public class CInventory
{
    const int MostShown = 999;

    readonly BagShelf<CRorazData> m_dicRoraz = new(new CRorazComparer { eMenu = ERorazSortMenu.Index, eOrder = ESortOrder.DESC });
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

    /// <summary>Adds a monster that the tables know. One that is held already keeps its record and its marks.</summary>
    public void AddRoraz(AccountInventoryRorazVO voRoraz)
    {
        if (GetRoraz(voRoraz.sid) is { } held && held.m_nKey == voRoraz.roraz_key)
        {
            UpdateRoraz(held, voRoraz);
            return;
        }
        if (CommonUtil.GetRorazInfo(voRoraz) is not { m_nSID: not 0 } roraz) return;
        roraz.m_nIndex = m_dicRoraz.Count;
        m_dicRoraz.Put(roraz.m_nSID, roraz);
    }

    public void UpdateRoraz(CRorazData roraz, AccountInventoryRorazVO voRoraz)
    {
        roraz.Update(voRoraz);
        m_dicRoraz.Changed();
    }

    public void DelRoraz(long sid) => m_dicRoraz.Remove(sid);
    public CRorazData? GetRoraz(long sid) => m_dicRoraz[sid];
    public List<CRorazData> GetRorazList() => [.. m_dicRoraz.InOrder];

    public int GetRorazCount(int rorazKey, bool chkInDeck) =>
        m_dicRoraz.InOrder.Count(roraz => roraz.m_nKey == rorazKey && (!chkInDeck || IsFree(roraz)));

    /// <param name="chkInDeck">Counts only the monsters that may be given away.</param>
    public int GetBaseRorazCount(int baseKey, bool chkInDeck) =>
        m_dicRoraz.InOrder.Count(roraz =>
            roraz.m_nBase == baseKey && (!chkInDeck || IsFree(roraz) && !roraz.m_bLocked && !roraz.m_bInGuardDeck));

    public CRorazData? GetNotUseRoraz(int rorazBase) =>
        m_dicRoraz.InOrder.FirstOrDefault(roraz => roraz.m_nBase == rorazBase && IsFree(roraz));

    static bool IsFree(CRorazData roraz) => roraz.m_nBrakkaDeckIndex == -1 && !roraz.m_bInsertDeck;

    // ---- eggs, option cards and items

    /// <summary>Adds a stack, or takes over its new count: none removes it.</summary>
    public CBaseItem? AddItem(AccountInventoryVO voItem)
    {
        if (Shelf(voItem) is not { } shelf) return null;
        if (voItem.count == 0)
        {
            shelf.Remove(voItem.sid);
            return null;
        }
        if (shelf[voItem.sid] is not { } item)
        {
            item = new(voItem.item_key, voItem.sid);
            if (item.nKey == 0)
            {
                Log.Info($"Table does not have ID.. ID:{voItem.item_key}");
                return null;
            }
            shelf.Put(voItem.sid, item);
        }
        item.SetVolume(voItem.count);
        shelf.Changed();
        return item;
    }

    public void DelItem(AccountInventoryVO voItem) => Shelf(voItem)?.Remove(voItem.sid);
    public CBaseItem? GetItem(EItemCategory category, long sid) => Shelf(category)?[sid];
    public List<CBaseItem> GetItemList(EItemCategory category) => [.. Shelf(category)?.InOrder ?? []];

    public int GetItemVolume(EItemCategory category, int key) =>
        (int)Math.Min(MostShown, GetItemList(category).Where(item => item.nKey == key).Sum(static item => (long)item.nVolume));

    Stacks? Shelf(AccountInventoryVO vo) => vo.item_type switch
    {
        AccountInventoryVO.INVENTORY_ITEM_TYPE_EGG => m_dicEgg,
        AccountInventoryVO.INVENTORY_ITEM_TYPE_OPT => m_dicCard,
        AccountInventoryVO.INVENTORY_ITEM_TYPE_ITEM => m_dicItem,
        _ => null,
    };

    Stacks? Shelf(EItemCategory category) => category switch
    {
        EItemCategory.Egg => m_dicEgg,
        EItemCategory.Card => m_dicCard,
        EItemCategory.Item => m_dicItem,
        _ => null,
    };

    // ---- room

    public int GetCurCount(EItemCategory category) => category == EItemCategory.Roraz ? m_dicRoraz.Count : Shelf(category)?.Count ?? 0;

    /// <summary>Whether a shelf is full after adding so many: the last place counts as taken.</summary>
    public bool IsCheckFull(EItemCategory itemType, int addCount) =>
        HasRoom(itemType) && GetCurCount(itemType) + addCount >= m_nMaxSlot[(int)itemType];

    public int GetSlotKey(EItemCategory category) => HasRoom(category) ? m_nSlotKey[(int)category] : 0;
    public int GetMaxSlotCount(EItemCategory category) => HasRoom(category) ? m_nMaxSlot[(int)category] : 0;

    /// <param name="num">How many times the shelf has been extended.</param>
    public void UpdateInvenSlot(EItemCategory category, int num, int max)
    {
        if (HasRoom(category))
        {
            m_nSlotKey[(int)category] = num;
            m_nMaxSlot[(int)category] = max;
        }
    }

    static bool HasRoom(EItemCategory category) => category is >= EItemCategory.Roraz and < EItemCategory.MAX;

    // ---- order

    public void SetRorazSort(ERorazSortMenu sortType, ESortOrder order) =>
        m_dicRoraz.Sort(new CRorazComparer { eMenu = sortType, eOrder = order });

    /// <param name="firstType">Comes before all others, however they are sorted; MAX for none.</param>
    public void SetItemSort(EItemSortMenu sortType, ESortOrder order, EItemSubType firstType) =>
        m_dicItem.Sort(new CItemComparer { eMenu = sortType, eOrder = order }, item => item.eSubType == firstType);

    public void SetCardSort(ECardSortMenu sortType, ESortOrder order, EItemSubType firstType) =>
        m_dicCard.Sort(new COptCardComparer { eMenu = sortType, eOrder = order }, card => card.eSubType == firstType);

    public void SetEggSlot(EEggSortMenu sortType, ESortOrder order) =>
        m_dicEgg.Sort(new CEggComparer { eMenu = sortType, eOrder = order });
}
