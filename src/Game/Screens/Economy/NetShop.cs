namespace Game;

/// <summary>Handles the replies of the shop.</summary>
public partial class NetShop
{
    protected override void Handlers()
    {
        On<CResShopBuy>(Answered);
        On<CResShopPackageList>(OnRecvDisablePackageList);
        On<CResShopGetItemList>(OnRecvItemList);
        On<CResShopBuyBanana>(Answered);
        On<CResShopBuyAltarTicket>(Answered);
    }

    void OnRecvDisablePackageList(CResShopPackageList cEvent)
    {
        NetManager.Instance.InitShopPackageList = false;
        if (!Succeeded(cEvent.data)) return;
        var packages = DataManager.Instance.GetShopDisablePackage();
        packages.Clear();
        foreach (var vo in cEvent.data.list_package) packages.TryAdd(vo.shop_key, vo.shop_key);
    }

    void OnRecvItemList(CResShopGetItemList cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        NetManager.Instance.InitShopItem = true;
        var offers = DataManager.Instance.GetShopItemList();
        offers.Clear();
        foreach (var vo in cEvent.data.item_list)
        {
            if (TableManager.GetShopItem(vo.shop_key) is not { } row)
            {
                Log.Error($"Shop::OnRecvItemList === Table does not have ID.. ID:{vo.shop_key}");
                continue;
            }
            var offer = new CShopItemData(row) { nRemainCount = row._max_count - vo.buy_count };
            if (offer.cItem is null) Log.Error($"Table does not have ID.. ShopKey:{vo.shop_key} Type:11 ItemID:{row._type_key}");
            offers.Add(offer);
        }
        NetManager.Instance.ResetDayRefreshType(EDayRefreshType.SHOP_ITEM);
    }
}
