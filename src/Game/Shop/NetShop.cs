/*
 * Takes the server's replies to shop requests, writes them into the player's data and tells the
 * player the outcome. RegisterHandlers ties each reply type to its handler. The handlers share the
 * lists held by Data: a purchase lowers the remaining count of a listed offer, while the two list
 * replies empty their list and fill it again. Those three then report EData.Shop as changed, the
 * flag that the shop pages name in Shows. Banana and ticket refills only lead to a message here.
 */
using Engine;

namespace Game;

/// <summary>Handles the replies about the shop.</summary>
public class NetShop() : NetBase(ENetAPI_ID.SHOP)
{
    [Text] const int Purchased = 119, NewDeck = 81100;
    [Text] const int BananasRefilled = 149, BananasAreFull = 135, TicketsRefilled = 339;
    [Text] const int SeedPacked = 81111, WaterPacked = 81272;
    [KeyOf<QZO.TBL.table_item>] const int Seed = 7000005, Water = 5100001;

    protected override void RegisterHandlers()
    {
        On<CResShopBuy>(OnRecvBuy);
        On<CResShopBuyBanana>(static reply => OnRecvBananas(reply.data));
        On<CResShopBuyAltarTicket>(static reply => OnRecvCharge(reply.data, TicketsRefilled));
        On<CResShopPackageList>(OnRecvDisablePackageList);
        On<CResShopGetItemList>(OnRecvItemList);
    }

    void OnRecvBuy(CResShopBuy reply)
    {
        var offer = new CShopItemData(reply.request.shop_key);
        // Looked up before the result is checked, because the list of disabled packages is
        // requested after a failed purchase too.
        bool isPackage = TableManager.GetShopItem(offer.nKey)?._sell_type == CShopItemData.SellTypePackage;
        if (isPackage) Net.RequestShopDisablePackage();
        if (!Succeeded(reply.data))
        {
            // the player has bought it in another window, or a new day has begun
            if (CShopItemData.IsDailyOffer(offer.nKey)) Net.RequestShopItemList(refresh: false);
            return;
        }
        var reward = reply.data.resReward;
        var hatched = Data.AddReward(reward);
        foreach (var mail in reward.mailbox_list) Data.AddMailbox(new(mail));
        // Only an offer in the current item list has its count lowered. For one that is not there,
        // such as an egg, Find gives null and the subtraction is skipped.
        var listed = Data.GetShopItemList().Find(one => one.nKey == reply.data.shopItemVo.shop_key);
        listed?.nRemainCount -= reply.request.buy_count;
        Data.Changed(EData.Shop);
        if (offer.nTblRewardType == CShopItemData.RewardTypeDeck) Net.RefreshKingDeckList();

        // Hatched eggs come first, then the content of a package, and the plain message is left
        // for the rest, so one purchase opens only one of them.
        if (hatched.Count > 0) UIPopupBreakEgg.Open(hatched, UIShopRoraz.EggOf(offer.nKey));
        else if (isPackage) ShowPackage(reward);
        else Announce(offer);
    }

    /// <summary>Shows the content of a package. If that is a single box, the player can open it next.</summary>
    static void ShowPackage(ResReward reward)
    {
        var popup = UIPopupItemRecv.Open(CItemIcon.Of(reward));
        // Matches only if there is exactly one entry in item_list and it updates exactly one item.
        // With two boxes nothing is reserved.
        if (reward.item_list is [{ update_list_item: [var box] }])
            popup.SetReservedItemInfo(EItemCategory.Item, box.sid);
    }

    static void Announce(CShopItemData offer)
    {
        // The first matching case wins, so a daily offer of seeds or water gets the plain "name
        // purchased" message and not the territory text. Zero means that there is no special text.
        int territoryText = offer switch
        {
            _ when CShopItemData.IsDailyOffer(offer.nKey) => 0,
            { nTblRewardType: CShopItemData.RewardTypeDeck } => NewDeck,
            { nTblTypeKey: Seed } => SeedPacked,
            { nTblTypeKey: Water } => WaterPacked,
            _ => 0,
        };
        if (territoryText != 0) Screens.ShowActionMessage(TableManager.GetString(territoryText), isBrakkaKing: true);
        else Screens.ShowActionMessage($"{offer.strName} {TableManager.GetString(Purchased)}");
    }

    static void OnRecvBananas(ResBase data)
    {
        // they may have regenerated while the player was being asked
        bool isFull = data.result != eResult.Success && Data.IsCheckGooldsFull(EGoodsType.Banana);
        if (isFull) Screens.Notice(TableManager.GetString(BananasAreFull));
        else OnRecvCharge(data, BananasRefilled);
    }

    static void OnRecvCharge(ResBase data, int message)
    {
        if (Succeeded(data)) Screens.ShowActionMessage(TableManager.GetString(message));
    }

    void OnRecvDisablePackageList(CResShopPackageList reply)
    {
        if (!Succeeded(reply.data)) return;
        var packages = Data.GetShopDisablePackage();
        packages.Clear();
        // TryAdd keeps the first entry if the reply repeats a key, where Add would throw.
        foreach (var vo in reply.data.list_package) packages.TryAdd(vo.shop_key, vo.shop_key);
        Data.Changed(EData.Shop);
    }

    void OnRecvItemList(CResShopGetItemList reply)
    {
        if (!Succeeded(reply.data)) return;
        Net.InitShopItem = true;
        var offers = Data.GetShopItemList();
        offers.Clear();
        foreach (var vo in reply.data.item_list)
        {
            // An offer missing from the table is logged and skipped, so the rest of the list still
            // arrives.
            if (TableManager.GetShopItem(vo.shop_key) is not { } row)
            {
                Logger.Error($"the shop has no offer {vo.shop_key}");
                continue;
            }
            // The reply counts what was bought, while the shop shows what is left: a maximum of 5
            // with 2 bought leaves 3.
            var offer = new CShopItemData(row) { nRemainCount = row._max_count - vo.buy_count };
            if (offer.cItem is null)
                Logger.Error($"offer {vo.shop_key} sells item {row._type_key}, which does not exist");
            // An offer without an item is kept despite the logged error. ShopItemSlot shows it as
            // an empty place without a price.
            offers.Add(offer);
        }
        Data.Changed(EData.Shop);
        Net.ResetDayRefreshType(EDayRefreshType.SHOP_ITEM);
    }
}
