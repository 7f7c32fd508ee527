using QZO.TBL;

namespace Game;

public partial class DataManager
{
    readonly CInventory m_Inventory = new();
    readonly Dictionary<int, CBaseItem> m_dicBaseItem = [];
    readonly Dictionary<int, CBaseRoraz> m_dicUIRoraz = [];

    public void InitInventory(ResInvenGetListAll inventory)
    {
        Changed(EData.Creatures | EData.Items);
        m_Inventory.Init(inventory);
        MarkDecks();
    }

    /// <summary>New records do not know yet in which decks their monsters stand.</summary>
    void MarkDecks()
    {
        CheckInDeckRorazAll();
        foreach (var deck in GetBrakkaDeckList()) SetBrakkaDeck(deck.nIndex, bReset: false);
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

    public CBaseItem? GetInvenItem(EItemCategory eCategory, long nSid) => m_Inventory.GetItem(eCategory, nSid);
    public List<CBaseItem> GetInvenItemList(EItemCategory eCategory) => m_Inventory.GetItemList(eCategory);
    public int GetInvenItemVolume(EItemCategory eCategory, int nKey) => m_Inventory.GetItemVolume(eCategory, nKey);

    public bool IsCheckInventoryFull(EItemCategory eCategory, int nAddCount) => m_Inventory.IsCheckFull(eCategory, nAddCount);
    public int GetSlotExtendKey(EItemCategory eCategory) => m_Inventory.GetSlotKey(eCategory);
    public int GetMaxInvenSlot(EItemCategory eCategory) => m_Inventory.GetMaxSlotCount(eCategory);
    public int GetInvenCount(EItemCategory eCategory) => m_Inventory.GetCurCount(eCategory);

    public void UpdateInvenSlot(EItemCategory eCategory, int nNum, int nMax)
    {
        Changed(EData.Creatures | EData.Items);
        m_Inventory.UpdateInvenSlot(eCategory, nNum, nMax);
    }

    public void SetInvenItemSort(EItemSortMenu eMenu, ESortOrder eOrder, EItemSubType eFirstType)
    {
        Changed(EData.Items);
        m_Inventory.SetItemSort(eMenu, eOrder, eFirstType);
    }

    public void SetInvenCardSort(ECardSortMenu eMenu, ESortOrder eOrder, EItemSubType eFirstType)
    {
        Changed(EData.Items);
        m_Inventory.SetCardSort(eMenu, eOrder, eFirstType);
    }

    public void SetInvenEggSort(EEggSortMenu eMenu, ESortOrder eOrder)
    {
        Changed(EData.Items);
        m_Inventory.SetEggSlot(eMenu, eOrder);
    }

    public void SetInvenRorazSort(ERorazSortMenu eMenu, ESortOrder eOrder)
    {
        Changed(EData.Creatures);
        m_Inventory.SetRorazSort(eMenu, eOrder);
    }

    /// <summary>Adds a monster, or one that was raised to another kind and stays where it stood.</summary>
    public void AddInvenRoraz(AccountInventoryRorazVO roraz)
    {
        Changed(EData.Creatures);
        m_Inventory.AddRoraz(roraz);
        MarkDecks();
    }

    /// <summary>Books the items and monsters of a reward, and answers the monsters. Goods come with the envelope.</summary>
    public List<CRorazData> AddReward(ResReward reward)
    {
        foreach (var stack in reward.item_list.SelectMany(static item => item.update_list_item)) AddInvenItem(stack);
        reward.roraz_list.ForEach(AddInvenRoraz);
        return [.. reward.roraz_list.Select(roraz => GetInvenRoraz(roraz.sid)).OfType<CRorazData>()];
    }

    public void RemoveInvenRoraz(long nSid)
    {
        Changed(EData.Creatures);
        m_Inventory.DelRoraz(nSid);
    }

    public CRorazData? GetInvenRoraz(long nSid) => m_Inventory.GetRoraz(nSid);
    public List<CRorazData> GetInvenRorazList() => m_Inventory.GetRorazList();

    /// <param name="bChkInDeck">Counts only the monsters that are free.</param>
    public int GetInvenRorazVolume(int nRorazKey, bool bChkInDeck) => m_Inventory.GetRorazCount(nRorazKey, bChkInDeck);
    public int GetInvenBaseRorazVolume(int nBaseKey, bool bChkInDeck) => m_Inventory.GetBaseRorazCount(nBaseKey, bChkInDeck);

    public void UpdateInvenRoraz(CRorazData? cRoraz, AccountInventoryRorazVO? voRoraz)
    {
        Changed(EData.Creatures);
        if (cRoraz is not null && voRoraz is not null) m_Inventory.UpdateRoraz(cRoraz, voRoraz);
    }

    // ---- kinds, made once for all the lists that show them

    public CBaseItem? GetBaseItem(int nKey) => Kind(m_dicBaseItem, nKey, static key => table_item.Data._map.ContainsKey(key), static key => new(key, 0));
    public CBaseRoraz? GetBaseRoraz(int nKey) => Kind(m_dicUIRoraz, nKey, static key => table_roraz.Data._map.ContainsKey(key), static key => new(key));

    static T? Kind<T>(Dictionary<int, T> kinds, int nKey, Func<int, bool> exists, Func<int, T> make) where T : class
    {
        if (!kinds.TryGetValue(nKey, out var kind) && exists(nKey)) kinds.Add(nKey, kind = make(nKey));
        return kind;
    }
}
