namespace Game;

/// <summary>Handles the replies of the shop.</summary>
public class NetShop() : NetBase(ENetAPI_ID.SHOP)
{
    protected override void Handlers()
    {
        On<CResShopPackageList>(OnRecvDisablePackageList);
        On<CResShopGetItemList>(OnRecvItemList);
    }

    void OnRecvDisablePackageList(CResShopPackageList cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        var packages = Data.GetShopDisablePackage();
        packages.Clear();
        foreach (var vo in cEvent.data.list_package) packages.TryAdd(vo.shop_key, vo.shop_key);
        Data.Changed(EData.Shop);
    }

    void OnRecvItemList(CResShopGetItemList cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        Net.InitShopItem = true;
        var offers = Data.GetShopItemList();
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
        Data.Changed(EData.Shop);
        Net.ResetDayRefreshType(EDayRefreshType.SHOP_ITEM);
    }
}
