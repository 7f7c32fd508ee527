using Engine;

namespace Game;

public partial class DataManager
{
    readonly List<CShopItemData> m_listShopItem = [];
    [KeptAtLogout] readonly Dictionary<int, int> m_dicShopDisablePackage = [];
    readonly List<CCraftSlotData> m_listCraftSlot = [];

    public List<CShopItemData> GetShopItemList() => m_listShopItem;
    /// <summary>The shop keys of the packages that are sold out for today, both as keys and as values.</summary>
    public Dictionary<int, int> GetShopDisablePackage() => m_dicShopDisablePackage;

    public List<CCraftSlotData> GetCraftList() => m_listCraftSlot;
    public CCraftSlotData? GetCraftSlot(int position) => m_listCraftSlot.ElementAtOrDefault(position);

    public bool IsCraftComplete() => m_listCraftSlot.Exists(static slot =>
    {
        slot.CheckEndTime();
        return slot.eState == ECraftState.Complete;
    });

    /// <summary>Reports a change of the workshop now, and again every time a job is done.</summary>
    public void WatchCraft()
    {
        StopRoutine(nameof(ProcCraft));
        StartRoutine(ProcCraft());
    }

    IEnumerator<Wait> ProcCraft()
    {
        while (true)
        {
            m_listCraftSlot.ForEach(static slot => slot.CheckEndTime());
            Changed(EData.Craft);
            int? secondsToNext = m_listCraftSlot
                .Where(static slot => slot.eState == ECraftState.Craft)
                .Min(static slot => (int?)slot.GetRemainTime());
            if (secondsToNext is not { } seconds) yield break; // no job is running
            yield return Wait.RealSeconds(Math.Max(1, seconds));
        }
    }
}
