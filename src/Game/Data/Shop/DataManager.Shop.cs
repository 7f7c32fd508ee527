/*
 * Keeps the shop's offers, the packages that are not on offer and the workshop's slots, and hands
 * out the live collections rather than copies.
 */
namespace Game;

public partial class DataManager
{
    readonly List<CShopItemData> m_listShopItem = [];
    readonly Dictionary<int, int> m_dicShopDisablePackage = [];
    readonly List<CCraftSlotData> m_listCraftSlot = [];

    public List<CShopItemData> GetShopItemList() => m_listShopItem;
    /// <summary>The packages that are not on offer, each under its shop key.</summary>
    public Dictionary<int, int> GetShopDisablePackage() => m_dicShopDisablePackage;

    public List<CCraftSlotData> GetCraftList() => m_listCraftSlot;
    /// <summary>
    /// Searches by the slot's own nIndex, whereas GetCraftSlot takes the position in the list.
    /// </summary>
    public CCraftSlotData? GetCraftSlotIndex(int nIndex) => m_listCraftSlot.Find(slot => slot.nIndex == nIndex);
    public CCraftSlotData? GetCraftSlot(int nPosition) => m_listCraftSlot.ElementAtOrDefault(nPosition);

    public bool IsCraftComplete() => m_listCraftSlot.Exists(static slot =>
    {
        // Refreshes the state before it is read; Exists stops at the first complete slot, so later
        // ones are not refreshed.
        slot.CheckEndTime();
        return slot.eState == ECraftState.Complete;
    });
}
