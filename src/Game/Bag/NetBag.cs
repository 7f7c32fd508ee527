/*
 * Applies the server's replies about the bag to the local data and then shows the result. Most
 * handlers first pass the reply to StoreStacks, which checks its result and stores the changed
 * stacks; only after that do they add rewards and open popups. Details that the reply lacks, such
 * as the category or the stack that was used, are read from the request that comes with it.
 */
using static Game.GameSoundManager;

namespace Game;

/// <summary>Handles the replies about the bag: more slots, sales, opened items and hatched eggs.</summary>
public class NetBag() : NetBase(ENetAPI_ID.INVEN)
{
    [Text] const int RoomAdded = 598, Received = 176;

    protected override void RegisterHandlers()
    {
        On<CResInvenAddBox>(OnRecvBuyInvenSlot);
        On<CResInvenSalesItem>(OnRecvItemSell);
        On<CResInvenUseItem>(OnRecvUseItem);
        On<CResInvenHatchEgg>(OnRecvHatchEgg);
        On<CResInvenMysteryCube>(OnRecvMisteryCube);
        // Also receives the reload that StoreStacks asks for, so a bag that differs from the
        // server's is set up anew from the full lists.
        On<CResInvenGetListAll>(static reply => { if (Succeeded(reply.data)) Data.InitInventory(reply.data); });
    }

    /// <summary>
    /// Stores the changed stacks; false if the request has failed. If the server does not have an item that the bag
    /// shows, the bag is loaded again.
    /// </summary>
    static bool StoreStacks(ResBase reply, List<AccountInventoryVO> stacks)
    {
        if (reply.result == eResult.NotExistItem) new ReqInvenGetListAll().SendRequest();
        if (!Succeeded(reply)) return false;
        stacks.Store();
        return true;
    }

    void OnRecvBuyInvenSlot(CResInvenAddBox reply)
    {
        if (!StoreStacks(reply.data, reply.data.use_item_list)) return;
        // The reply holds only the two numbers, so the category has to come from the request.
        Data.UpdateInvenSlot(reply.request.Category, reply.data.box_slot_number, reply.data.box_max_cnt);
        UIPopupInvenConfirm.Notice(TableManager.GetString(RoomAdded));
    }

    void OnRecvItemSell(CResInvenSalesItem reply)
    {
        var data = reply.data;
        if (!StoreStacks(data, data.sales_item_list)) return;
        Screens.HideUI(EUIPage.UIPopupItemSell);
        (EGoodsType Goods, int Amount)[] proceeds =
            [
                (EGoodsType.Coin, data.coin), (EGoodsType.Kolva, data.kolva), (EGoodsType.ManaPiece, data.manabit),
                (EGoodsType.Heart, data.heart),
            ];
        // Only the first amount that is not zero is announced: coin 0 and kolva 5 give a notice of
        // 5 Kolva. If all are zero, Find returns the default tuple, whose amount 0 fails the
        // pattern, and no notice appears.
        if (Array.Find(proceeds, static one => one.Amount != 0) is not (var goods, > 0 and var amount)) return;
        GameSoundManager.Instance.PlaySFX(GameSound.ef_coin);
        UIPopupInvenConfirm.Notice(CommonUtil.Format(Received, CommonUtil.GetGoodsString(goods), amount));
    }

    void OnRecvUseItem(CResInvenUseItem reply)
    {
        var reward = reply.data.resReward;
        // StoreStacks stands first so that the used stacks are stored even if the reward has a
        // failed result of its own.
        if (!StoreStacks(reply.data, reply.data.use_item_list) || reward.result != eResult.Success) return;
        Data.AddReward(reward);
        var popup = UIPopupItemRecv.Open(CItemIcon.Of(reward), (int)reward.coin, pack: true);
        popup.SetReservedItemInfo(EItemCategory.Item, reply.request.StackSid);
    }

    void OnRecvHatchEgg(CResInvenHatchEgg reply)
    {
        var reward = reply.data.resReward;
        if (!StoreStacks(reply.data, reply.data.use_item_list) || reward.result != eResult.Success) return;
        // The reward is added before the popup opens, because the popup needs the result of
        // AddReward; the list of received things follows when it is closed.
        UIPopupBreakEgg.Open(Data.AddReward(reward), Data.GetBaseItem((int)reply.request.egg_item_key), onClosed: () =>
            UIPopupItemRecv.Open(CItemIcon.Of(reward), (int)reward.coin)
                .SetReservedItemInfo(EItemCategory.Egg, reply.request.StackSid));
    }

    void OnRecvMisteryCube(CResInvenMysteryCube reply)
    {
        if (!StoreStacks(reply.data, reply.data.use_item_list)) return;
        // This reply grants one item entry and not a whole reward, so it is wrapped to go through
        // the same calls as the others.
        var reward = new ResReward { item_list = [reply.data.add_item] };
        Data.AddReward(reward);
        UIPopupItemRecv.Open(CItemIcon.Of(reward)).SetReservedItemInfo(EItemCategory.Item, reply.request.StackSid);
    }
}
