namespace Game;

public class ReqShopPackageList() : ReqBase<CResShopPackageList>("shop/package_list.do");

/// <summary>The packages that are sold out for today.</summary>
public class ResShopPackageList : ResBase
{
    public List<PackageVO> list_package = [];
}

public class CResShopPackageList : ResponseEvent<ReqShopPackageList, ResShopPackageList>;

public class ReqShopGetItemList() : ReqBase<CResShopGetItemList>("shop/get_item_list.do", "g|t|r")
{
    /// <summary>True to pay for a new list of offers; false to get the current one.</summary>
    public bool reset_list;
}

public class ResShopGetItemList : ResBase
{
    public List<AccountShopItemVO> item_list = [];
    public long remainTime;
}

public class CResShopGetItemList : ResponseEvent<ReqShopGetItemList, ResShopGetItemList>;

public class ReqShopBuy() : ReqBase<CResShopBuy>("shop/buy.do", "g|sr")
{
    public int shop_key, buy_count = 1;
}

/// <summary>What was bought. <c>shopItemVo</c> is empty unless it is one of today's offers.</summary>
public class ResShopBuy : ResBase
{
    public int buyShopKey;
    public ResReward resReward = new();
    public AccountShopItemVO shopItemVo = new();
}

public class CResShopBuy : ResponseEvent<ReqShopBuy, ResShopBuy>;

public class ReqShopBuyAltarTicket() : ReqBase<CResShopBuyAltarTicket>("shop/buy_altar_ticket.do", "g");

public class ResShopBuyAltarTicket : ResBase;

public class CResShopBuyAltarTicket : ResponseEvent<ReqShopBuyAltarTicket, ResShopBuyAltarTicket>;

public class ReqShopBuyBanana() : ReqBase<CResShopBuyBanana>("shop/buy_banana.do", "g");

public class ResShopBuyBanana : ResBase;

public class CResShopBuyBanana : ResponseEvent<ReqShopBuyBanana, ResShopBuyBanana>;

public partial class NetManager
{
    public ReqShopPackageList RequestShopDisablePackage() => Send(new ReqShopPackageList());

    public ReqShopGetItemList RequestShopItemList(bool refresh) =>
        Send(new ReqShopGetItemList { reset_list = refresh });

    public ReqShopBuy RequestShopBuy(int shopItemID, int buyCount) =>
        Send(new ReqShopBuy { shop_key = shopItemID, buy_count = buyCount });

    /// <summary>Refills bananas or altar tickets; other goods cannot be refilled.</summary>
    public void RequestShopCharge(EGoodsType type)
    {
        if (type == EGoodsType.AltarTicket) Send(new ReqShopBuyAltarTicket());
        else if (type == EGoodsType.Banana) Send(new ReqShopBuyBanana());
    }
}
