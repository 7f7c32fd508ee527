/*
 * Applies the server's replies about crafting to the player's list of slots. Each handler checks
 * for success, updates the list and calls Data.WatchCraft after the change. Replies about one job
 * go through Store, which replaces the slot with the same index. When such a request fails, the
 * whole list is requested again.
 */
namespace Game;

/// <summary>Handles the replies about crafting.</summary>
public class NetCraft() : NetBase(ENetAPI_ID.CRAFT)
{
    protected override void RegisterHandlers()
    {
        On<CResMakingGetMakingList>(OnRecvCraftList);
        On<CResMakingAddMakingBox>(OnRecvAddCraftSlot);
        On<CResMakingMakingStart>(OnRecvCraftStart);
        On<CResMakingMakingCancel>(static reply => { if (SucceededOrReload(reply.data)) Store(reply.data.makingVo); });
        // Finishing normally and finishing at once return the same data, so they share a handler.
        On<CResMakingMakingFinish>(static reply => OnRecvCraftComplete(reply.data));
        On<CResMakingMakingImmediately>(static reply => OnRecvCraftComplete(reply.data));
    }

    void OnRecvCraftList(CResMakingGetMakingList reply)
    {
        // Does not reload on failure, as the other handlers do: a failing list request would then
        // keep repeating itself.
        if (!Succeeded(reply.data)) return;
        Net.InitCraftItem = true;
        var slots = Data.GetCraftList();
        slots.Clear();
        slots.AddRange(reply.data.makingList.Select(static vo => new CCraftSlotData(vo)));
        Data.WatchCraft();
    }

    void OnRecvAddCraftSlot(CResMakingAddMakingBox reply)
    {
        if (!SucceededOrReload(reply.data)) return;
        reply.data.use_item_list.Store();
        // Indices count from 1, and Count is read before the slot is added: with two slots, the
        // new one gets 3.
        Data.GetCraftList().Add(new() { nIndex = Data.GetCraftList().Count + 1, eState = ECraftState.Wait });
        Data.WatchCraft();
    }

    void OnRecvCraftStart(CResMakingMakingStart reply)
    {
        if (!SucceededOrReload(reply.data)) return;
        Store(reply.data.makingVo);
        reply.data.use_item_list.Store();
        Net.RequestMissionList();
    }

    static void OnRecvCraftComplete(ResMakingMakingFinish data)
    {
        if (!SucceededOrReload(data)) return;
        Store(data.makingVo);
        // Runs before the popup opens, so the products are already stored by then.
        foreach (var added in data.item_list) added.update_list_item.Store();
        // An empty list or an unknown item shows no popup, but the slot is updated all the same.
        if (data.item_list is [var first, ..] && Data.GetBaseItem(first.item_key) is { } item)
            UIPopupCraftResult.Open(item, data.item_count, data.jackpot);
    }

    /// <summary>Returns true if the request succeeded. Otherwise requests the slots again.</summary>
    static bool SucceededOrReload(ResBase data)
    {
        if (Succeeded(data)) return true;
        Net.RequestCraftItemList(); // another window or the clock may have changed them
        return false;
    }

    static void Store(AccountMakingVO vo)
    {
        var slots = Data.GetCraftList();
        // Searches by index, not by position, and puts in a new object, so a reference to the old
        // slot goes stale. Without a match the list stays as it is.
        if (slots.FindIndex(slot => slot.nIndex == vo.idx) is >= 0 and var position) slots[position] = new(vo);
        Data.WatchCraft();
    }
}
