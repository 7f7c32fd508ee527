namespace Game;

/// <summary>Handles the replies of crafting.</summary>
public class NetCraft() : NetBase(ENetAPI_ID.CRAFT)
{
    protected override void Handlers()
    {
        On<CResMakingGetMakingList>(OnRecvCraftList);
        On<CResMakingAddMakingBox>(OnRecvAddCraftSlot);
        On<CResMakingMakingStart>(OnRecvCraftStart);
        On<CResMakingMakingCancel>(static cEvent => { if (Agreed(cEvent.data)) Store(cEvent.data.makingVo); });
        On<CResMakingMakingFinish>(static cEvent => OnRecvCraftComplete(cEvent.data));
        On<CResMakingMakingImmediately>(static cEvent => OnRecvCraftComplete(cEvent.data));
    }

    void OnRecvCraftList(CResMakingGetMakingList cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        Net.InitCraftItem = true;
        var slots = Data.GetCraftList();
        slots.Clear();
        slots.AddRange(cEvent.data.makingList.Select(static vo => new CCraftSlotData(vo)));
        Data.WatchCraft();
    }

    void OnRecvAddCraftSlot(CResMakingAddMakingBox cEvent)
    {
        if (!Agreed(cEvent.data)) return;
        cEvent.data.use_item_list.Store();
        Data.GetCraftList().Add(new() { nIndex = Data.GetCraftList().Count + 1, eState = ECraftState.Wait });
        Data.WatchCraft();
    }

    void OnRecvCraftStart(CResMakingMakingStart cEvent)
    {
        if (!Agreed(cEvent.data)) return;
        Store(cEvent.data.makingVo);
        cEvent.data.use_item_list.Store();
        Net.RequestMissionList();
    }

    static void OnRecvCraftComplete(ResMakingMakingFinish data)
    {
        if (!Agreed(data)) return;
        Store(data.makingVo);
        foreach (var made in data.item_list) made.update_list_item.Store();
        if (data.item_list is [var first, ..] && Data.GetBaseItem(first.item_key) is { } item)
            UIPopupCraftResult.Open(item, data.item_count, data.jackpot);
    }

    /// <summary>After a refusal the slots are fetched again: another window or the clock may have changed them.</summary>
    static bool Agreed(ResBase data)
    {
        if (Succeeded(data)) return true;
        Net.RequestCraftItemList();
        return false;
    }

    static void Store(AccountMakingVO vo)
    {
        var slots = Data.GetCraftList();
        if (slots.FindIndex(slot => slot.nIndex == vo.idx) is >= 0 and var nPosition) slots[nPosition] = new(vo);
        Data.WatchCraft();
    }
}
