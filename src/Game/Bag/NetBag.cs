using static Game.GameSoundManager;

namespace Game;

/// <summary>Handles the replies of the bag: more room, sales, and whatever is opened or hatched.</summary>
public class NetBag() : NetBase(ENetAPI_ID.INVEN)
{
    [Text] const int RoomAdded = 598, Received = 176;

    protected override void Handlers()
    {
        On<CResInvenAddBox>(OnRecvBuyInvenSlot);
        On<CResInvenSalesItem>(OnRecvItemSell);
        On<CResInvenUseItem>(OnRecvUseItem);
        On<CResInvenHatchEgg>(OnRecvHatchEgg);
        On<CResInvenMysteryCube>(OnRecvMisteryCube);
        On<CResInvenGetListAll>(static cEvent => { if (Succeeded(cEvent.data)) Data.InitInventory(cEvent.data); });
    }

    /// <summary>Books what was taken. When the server misses something that the bag shows, the bag is read anew.</summary>
    static bool Took(ResBase reply, List<AccountInventoryVO> stacks)
    {
        if (reply.result == eResult.NotExistItem) new ReqInvenGetListAll().SendRequest();
        if (!Succeeded(reply)) return false;
        stacks.Store();
        return true;
    }

    void OnRecvBuyInvenSlot(CResInvenAddBox cEvent)
    {
        if (!Took(cEvent.data, cEvent.data.use_item_list)) return;
        Data.UpdateInvenSlot(cEvent.request.Category, cEvent.data.box_slot_number, cEvent.data.box_max_cnt);
        UIPopupInvenConfirm.Notice(TableManager.GetString(RoomAdded));
    }

    void OnRecvItemSell(CResInvenSalesItem cEvent)
    {
        var data = cEvent.data;
        if (!Took(data, data.sales_item_list)) return;
        Screens.HideUI(EUIPage.UIPopupItemSell);
        (EGoodsType Goods, int Amount)[] proceeds =
            [(EGoodsType.Coin, data.coin), (EGoodsType.Kolva, data.kolva), (EGoodsType.ManaPiece, data.manabit), (EGoodsType.Heart, data.heart)];
        if (Array.Find(proceeds, static one => one.Amount != 0) is not (var eGoods, > 0 and var nAmount)) return;
        GameSoundManager.Instance.PlaySFX(GameSound.ef_coin);
        UIPopupInvenConfirm.Notice(CommonUtil.Format(Received, CommonUtil.GetGoodsString(eGoods), nAmount));
    }

    void OnRecvUseItem(CResInvenUseItem cEvent)
    {
        var reward = cEvent.data.resReward;
        if (!Took(cEvent.data, cEvent.data.use_item_list) || reward.result != eResult.Success) return;
        Data.AddReward(reward);
        UIPopupItemRecv.Open(CItemIcon.Of(reward), (int)reward.coin, bPack: true).SetReservedItemInfo(EItemCategory.Item, cEvent.request.StackSid);
    }

    void OnRecvHatchEgg(CResInvenHatchEgg cEvent)
    {
        var reward = cEvent.data.resReward;
        if (!Took(cEvent.data, cEvent.data.use_item_list) || reward.result != eResult.Success) return;
        UIPopupBreakEgg.Open(Data.AddReward(reward), Data.GetBaseItem((int)cEvent.request.egg_item_key), then: () =>
            UIPopupItemRecv.Open(CItemIcon.Of(reward), (int)reward.coin).SetReservedItemInfo(EItemCategory.Egg, cEvent.request.StackSid));
    }

    void OnRecvMisteryCube(CResInvenMysteryCube cEvent)
    {
        if (!Took(cEvent.data, cEvent.data.use_item_list)) return;
        var reward = new ResReward { item_list = [cEvent.data.add_item] };
        Data.AddReward(reward);
        UIPopupItemRecv.Open(CItemIcon.Of(reward)).SetReservedItemInfo(EItemCategory.Item, cEvent.request.StackSid);
    }
}
