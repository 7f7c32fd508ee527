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
        Answered(cEvent);
    }

    void OnRecvItemList(CResShopGetItemList cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        NetManager.Instance.InitShopItem = true;
        NetManager.Instance.ResetDayRefreshType(EDayRefreshType.SHOP_ITEM);
    }
}
