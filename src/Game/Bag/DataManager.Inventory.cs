using QZO.TBL;

namespace Game;

public partial class DataManager
{
    readonly CInventory m_Inventory = new();
    [KeptAtLogout] readonly Dictionary<int, CBaseItem> m_dicBaseItem = [];
    [KeptAtLogout] readonly Dictionary<int, CBaseRoraz> m_dicUIRoraz = [];

    public void InitInventory(ResInvenGetListAll inventory)
    {
        Changed(EData.Creatures | EData.Items);
        m_Inventory.Init(inventory);
        for (var category = EItemCategory.Roraz; category < EItemCategory.MAX; category++) BagOrder.Apply(category);
        MarkDecks();
    }

    /// <summary>Marks the monsters that are in decks, as new objects do not have their marks yet.</summary>
    void MarkDecks()
    {
        CheckInDeckRorazAll();
        foreach (var deck in GetBrakkaDeckList()) SetBrakkaDeck(deck.nIndex, reset: false);
    }

    public CBaseItem? AddInvenItem(AccountInventoryVO voItem)
    {
        Changed(EData.Items);
        return m_Inventory.AddItem(voItem);
    }

    void IEnvelopeSink.AddInvenItem(AccountInventoryVO item) => AddInvenItem(item);

    public void RemoveInvenItem(AccountInventoryVO voItem)
    {
        Changed(EData.Items);
        m_Inventory.DelItem(voItem);
    }

    public CBaseItem? GetInvenItem(EItemCategory category, long sid) => m_Inventory.GetItem(category, sid);
    public List<CBaseItem> GetInvenItemList(EItemCategory category) => m_Inventory.GetItemList(category);
    public int GetInvenItemVolume(EItemCategory category, int key) => m_Inventory.GetItemVolume(category, key);

    public bool IsCheckInventoryFull(EItemCategory category, int addCount) =>
        m_Inventory.IsCheckFull(category, addCount);
    public int GetSlotExtendKey(EItemCategory category) => m_Inventory.GetSlotKey(category);
    public int GetMaxInvenSlot(EItemCategory category) => m_Inventory.GetMaxSlotCount(category);
    public int GetInvenCount(EItemCategory category) => m_Inventory.GetCurCount(category);

    public void UpdateInvenSlot(EItemCategory category, int extensionCount, int capacity)
    {
        Changed(EData.Creatures | EData.Items);
        m_Inventory.UpdateInvenSlot(category, extensionCount, capacity);
    }

    public void SetInvenItemSort(EItemSortMenu menu, ESortOrder order, EItemSubType firstType)
    {
        Changed(EData.Items);
        m_Inventory.SetItemSort(menu, order, firstType);
    }

    public void SetInvenCardSort(ECardSortMenu menu, ESortOrder order, EItemSubType firstType)
    {
        Changed(EData.Items);
        m_Inventory.SetCardSort(menu, order, firstType);
    }

    public void SetInvenEggSort(EEggSortMenu menu, ESortOrder order)
    {
        Changed(EData.Items);
        m_Inventory.SetEggSlot(menu, order);
    }

    public void SetInvenRorazSort(ERorazSortMenu menu, ESortOrder order)
    {
        Changed(EData.Creatures);
        m_Inventory.SetRorazSort(menu, order);
    }

    /// <summary>Adds or updates a monster. One that has reached a new grade keeps its slots in the decks.</summary>
    public void AddInvenRoraz(AccountInventoryRorazVO roraz)
    {
        Changed(EData.Creatures);
        m_Inventory.AddRoraz(roraz);
        UnseenMonsters.MarkSeen(roraz.sid);
        MarkDecks();
    }

    /// <summary>
    /// Adds the items and monsters of a reward and returns the monsters. Goods come with the envelope.
    /// </summary>
    public List<CRorazData> AddReward(ResReward reward)
    {
        foreach (var stack in reward.item_list.SelectMany(static item => item.update_list_item)) AddInvenItem(stack);
        reward.roraz_list.ForEach(AddInvenRoraz);
        return [.. reward.roraz_list.Select(roraz => GetInvenRoraz(roraz.sid)).OfType<CRorazData>()];
    }

    public void RemoveInvenRoraz(long sid)
    {
        Changed(EData.Creatures);
        m_Inventory.DelRoraz(sid);
    }

    /// <summary>
    /// Removes a monster for good, also from the castle deck, from the territory decks and as the envoy. The other
    /// decks are updated by the server's list.
    /// </summary>
    public void RemoveRorazEverywhere(long sid)
    {
        Changed(EData.Decks | EData.Friends);
        GetDeck(ERorazDeckType.Croud, 0)?.Remove(sid);
        foreach (var deck in GetBrakkaDeckList()) deck.Remove(sid);
        if (GetAccount().nAgentRorazSID == sid) GetAccount().nAgentRorazSID = 0;
        RemoveInvenRoraz(sid);
    }

    public CRorazData? GetInvenRoraz(long sid) => m_Inventory.GetRoraz(sid);
    public List<CRorazData> GetInvenRorazList() => m_Inventory.GetRorazList();
    /// <summary>Returns a monster of the given line that is in no deck; null if there is none.</summary>
    public CRorazData? GetInvenNotUseRoraz(int rorazBase) => m_Inventory.GetNotUseRoraz(rorazBase);

    /// <param name="onlyUnused">True to count only monsters that are in no deck.</param>
    public int GetInvenRorazVolume(int rorazKey, bool onlyUnused) => m_Inventory.GetRorazCount(rorazKey, onlyUnused);
    public int GetInvenBaseRorazVolume(int baseKey, bool onlyUnused) =>
        m_Inventory.GetBaseRorazCount(baseKey, onlyUnused);

    public void UpdateInvenRoraz(CRorazData? roraz, AccountInventoryRorazVO? voRoraz)
    {
        Changed(EData.Creatures);
        if (roraz is not null && voRoraz is not null) m_Inventory.UpdateRoraz(roraz, voRoraz);
    }

    // ---- kinds of items and monsters, cached for all lists that show them

    public CBaseItem? GetBaseItem(int nKey) =>
        GetOrCreate(
            m_dicBaseItem, nKey, static key => table_item.Data._map.ContainsKey(key), static key => new(key, 0));
    public CBaseRoraz? GetBaseRoraz(int nKey) =>
        GetOrCreate(m_dicUIRoraz, nKey, static key => table_roraz.Data._map.ContainsKey(key), static key => new(key));

    static T? GetOrCreate<T>(Dictionary<int, T> kinds, int key, Func<int, bool> exists, Func<int, T> create)
        where T : class
    {
        if (!kinds.TryGetValue(key, out var kind) && exists(key))
        {
            kind = create(key);
            kinds.Add(key, kind);
        }

        return kind;
    }
}
