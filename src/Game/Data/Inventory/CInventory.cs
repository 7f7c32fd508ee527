/*
 * Declares the operations on the player's possessions, which fall into two groups with different
 * addressing. A monster is named by its sid alone, while eggs, cards and items need an
 * EItemCategory together with a sid or a table key. Lookups of a single monster or item have
 * nullable results, so callers must handle null; the lists and counts are not nullable. Order is
 * set per kind, with a separate sort menu for monsters, items, cards and eggs.
 */
namespace Game;

/// <summary>Everything that the player owns, in the order in which it is shown.</summary>
public class CInventory
{
    public void Init(ResInvenGetListAll listAll) => throw new NotImplementedException();
    public void Clear() => throw new NotImplementedException();

    public void AddRoraz(AccountInventoryRorazVO voRoraz) => throw new NotImplementedException();
    /// <summary>
    /// Takes the held monster as well as the server's record, so the caller has to look it up first
    /// and deal with a null from GetRoraz.
    /// </summary>
    public void UpdateRoraz(CRorazData cRoraz, AccountInventoryRorazVO voRoraz) => throw new NotImplementedException();
    public void DelRoraz(long nSid) => throw new NotImplementedException();
    public CRorazData? GetRoraz(long nSid) => throw new NotImplementedException();
    public List<CRorazData> GetRorazList() => throw new NotImplementedException();
    public int GetRorazCount(int nRorazKey, bool bChkInDeck) => throw new NotImplementedException();
    /// <summary>
    /// Takes a base key, where GetRorazCount takes a monster key; CRorazData keeps the two apart as
    /// m_nBase and m_nKey, so they are not interchangeable.
    /// </summary>
    public int GetBaseRorazCount(int nBaseKey, bool bChkInDeck) => throw new NotImplementedException();
    public CRorazData? GetNotUseRoraz(int nRorazBase) => throw new NotImplementedException();

    public CBaseItem? AddItem(AccountInventoryVO voItem) => throw new NotImplementedException();
    public void DelItem(AccountInventoryVO voItem) => throw new NotImplementedException();
    public CBaseItem? GetItem(EItemCategory eCategory, long nSid) => throw new NotImplementedException();
    public List<CBaseItem> GetItemList(EItemCategory eCategory) => throw new NotImplementedException();
    public int GetItemVolume(EItemCategory eCategory, int nKey) => throw new NotImplementedException();

    public int GetCurCount(EItemCategory eCategory) => throw new NotImplementedException();
    public bool IsCheckFull(EItemCategory eItemType, int nAddCount) => throw new NotImplementedException();
    public int GetSlotKey(EItemCategory eCategory) => throw new NotImplementedException();
    public int GetMaxSlotCount(EItemCategory eCategory) => throw new NotImplementedException();
    public void UpdateInvenSlot(EItemCategory eCategory, int nNum, int nMax) => throw new NotImplementedException();

    public void SetRorazSort(ERorazSortMenu eSortType, ESortOrder eOrder) => throw new NotImplementedException();
    public void SetItemSort(EItemSortMenu eSortType, ESortOrder eOrder, EItemSubType eFirstType) => throw new NotImplementedException();
    public void SetCardSort(ECardSortMenu eSortType, ESortOrder eOrder, EItemSubType eFirstType) => throw new NotImplementedException();
    public void SetEggSlot(EEggSortMenu eSortType, ESortOrder eOrder) => throw new NotImplementedException();
}
