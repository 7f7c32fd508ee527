using Engine;
using EventSystem.Msg;
using QZO.TBL;

namespace Game;

/// <summary>The field's shop. Water and seeds are bought here; a decoration is only chosen, and paid when it is placed.</summary>
public class UIPopupBrakkaMarket : TerritoryPopup
{
    [Text] const int AskBuy = 205, NotOnSquares = 81257;
    [KeyOf<table_item>] const int Water = 5100001;
    [KeyOf<table_shop>] static readonly int[] shopKeys = [6999, 7000];
    const int FirstLandmark = 10000;

    [Linked] Choice m_Groups = null!;
    [Linked] UIScrollViewReuse m_ScrollView = null!;
    [Linked] Amount[] m_Purse = [];

    public static UIPopupBrakkaMarket Page => UIManager.Instance.GetUI<UIPopupBrakkaMarket>(EUIPage.UIPopupBrakkaMarket)!;

    bool IsAdmin => m_DataManager.GetAccount().IsAdmin;

    public void Open()
    {
        m_Groups.Chosen = 0;
        Show(true);
        m_ScrollView.ResetPosition();
    }

    protected override EData Shows => EData.Goods;

    protected override void Refresh()
    {
        foreach (var (purse, eGoods) in m_Purse.Zip([EGoodsType.Coin, EGoodsType.Kolva, EGoodsType.Heart]))
            purse.Show(eGoods, m_DataManager.GetGoodsCount(eGoods));
        foreach (var (nTab, tab) in m_Groups.Node.Children.Index()) tab.SetActive(Wares(nTab + 1).Any());
        m_ScrollView.Fill(Wares(m_Groups.Chosen + 1), (BrakkaMarketSlot slot, MarketWare ware) => slot.Init(ware, () => OnCallbackBuyCheck(ware)));
    }

    IEnumerable<MarketWare> Wares(int nGroup) => (nGroup == 1 ? shopKeys : []).Select(static nKey => MarketWare.Of(new CShopItemData(nKey)))
        .Concat(table_decoopt.Data._list.Where(row => row._deco_group == nGroup && (row._key < FirstLandmark || IsAdmin)).Select(MarketWare.Of));

    void OnClickSelectGroup(int _)
    {
        Refresh();
        m_ScrollView.ResetPosition();
    }

    void OnCallbackBuyCheck(MarketWare ware)
    {
        bool bOnSquare = (EAreaType)BrakkaAttackContainer.Instance.fieldZoneCondition == EAreaType.Public;
        if (bOnSquare && ware.ItemKey != Water && !IsAdmin) UIPopupBrakkaMsg.Open(NotOnSquares);
        else UIPopupBrakkaConfirm.Open(CommonUtil.Format(AskBuy, CommonUtil.GetGoodsString(ware.Goods), ware.Price, ware.Name), () => OnCallbackBuy(ware));
    }

    void OnCallbackBuy(MarketWare ware)
    {
        Show(false);
        if (ware.ItemKey != 0) m_NetManager.RequestShopBuy(ware.Key, 1);
        else EventSystem.Handler.Broadcast(new BrakkaFieldEvent(BrakkaFieldEvent.eEventType.buildObject, ware.Key));
    }
}
