namespace Game;

/// <summary>Handles the replies of crafting.</summary>
public class NetCraft() : NetBase(ENetAPI_ID.CRAFT)
{
    protected override void Handlers()
    {
        On<CResMakingGetMakingList>(OnRecvCraftList);
        On<CResMakingAddMakingBox>(OnRecvAddCraftSlot);
        On<CResMakingMakingStart>(static reply => Took(reply.data, reply.data.makingVo, reply.data.use_item_list));
        On<CResMakingMakingCancel>(static reply => Took(reply.data, reply.data.makingVo, reply.data.use_item_list));
        On<CResMakingMakingFinish>(static reply => OnRecvCraftComplete(reply.data));
        On<CResMakingMakingImmediately>(static reply => OnRecvCraftComplete(reply.data));
    }

    void OnRecvCraftList(CResMakingGetMakingList reply)
    {
        if (!Succeeded(reply.data)) return;
        Net.InitCraftItem = true;
        var slots = Data.GetCraftList();
        slots.Clear();
        slots.AddRange(reply.data.makingList.Select(static vo => new CCraftSlotData(vo)));
        Data.WatchCraft();
    }

    void OnRecvAddCraftSlot(CResMakingAddMakingBox reply)
    {
        if (!Agreed(reply.data)) return;
        reply.data.use_item_list.Store();
        Data.GetCraftList().Add(new() { nIndex = Data.GetCraftList().Count + 1, eState = ECraftState.Wait });
        Data.WatchCraft();
    }

    /// <summary>A job has begun or was cancelled: its materials have left the bag, or are back in it.</summary>
    static void Took(ResBase data, AccountMakingVO slot, List<AccountInventoryVO> materials)
    {
        if (!Agreed(data)) return;
        Store(slot);
        materials.Store();
    }

    static void OnRecvCraftComplete(ResMakingMakingFinish data)
    {
        if (!Agreed(data)) return;
        Store(data.makingVo);
        foreach (var made in data.item_list) made.update_list_item.Store();
        Net.RequestMissionList();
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
        if (slots.FindIndex(slot => slot.nIndex == vo.idx) is >= 0 and var position) slots[position] = new(vo);
        Data.WatchCraft();
    }
}
