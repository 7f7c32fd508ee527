using Engine;

namespace Game;

/// <summary>The places where the castle's shop opens. The values are <c>_sell_type</c> in the table.</summary>
public enum ECroudShop { Lobby = 7, Battle, BattleEnd }

/// <summary>The castle's shop: in the lobby, for a short time between two rooms, and after a run.</summary>
public class UICroudShop : UIBase
{
    [Text] const int PaidLater = 108051, FillsUp = 108054;

    [Linked] UIScrollViewReuse m_Shelves = null!;
    [Linked] Amount m_CroudCoin = null!;
    [Linked] GoodsBar m_GoodsBar = null!;
    [Linked] Countdown m_Timer = null!;
    [Linked] Node m_goFooter = null!, m_goBattle = null!, m_goFinish = null!;
    [Linked] Node m_goMerchantsWords = null!;
    [Linked] Label m_txtMerchantsWords = null!;
    [Linked] PriceButton m_BtnReplay = null!;

    ECroudShop m_eMode = ECroudShop.Lobby;

    public static void Open(ECroudShop mode)
    {
        var page = UIManager.Instance.GetUI<UICroudShop>()!;
        page.m_eMode = mode;
        UIManager.Instance.ShowUIPage(EUIPage.UICroudShop, stack: true);
        page.m_Shelves.ResetPosition();
    }

    public override void Show(bool show)
    {
        base.Show(show);
        if (show) m_Timer.Show(SystemValues.CroudShopSeconds); // restarts after a detour to buy goods
    }

    protected override EData Shows => EData.Goods;

    protected override void Refresh()
    {
        m_CroudCoin.Show(EGoodsType.CroudCoin, m_DataManager.GetGoodsCount(EGoodsType.CroudCoin));
        m_CroudCoin.Node.SetActive(m_UIManager.IsAtHome); // otherwise the goods bar shows them
        m_GoodsBar.Show();
        m_goFooter.SetActive(m_eMode != ECroudShop.Lobby);
        m_goBattle.SetActive(m_eMode == ECroudShop.Battle);
        m_goFinish.SetActive(m_eMode == ECroudShop.BattleEnd);
        CroudRun.ShowPrice(m_BtnReplay);
        List<CShopItemData> offers = [.. QZO.TBL.table_shop.Data._list
            .Where(row => row._sell_type == (int)m_eMode)
            .Select(static row => new CShopItemData(row))];
        bool canBuy = offers.Exists(offer => m_DataManager.IsCheckGoods(offer.eCvtPriceType, offer.nPriceValue));
        m_goMerchantsWords.SetActive(m_eMode == ECroudShop.Battle);
        m_txtMerchantsWords.Text = TableManager.GetString(canBuy ? FillsUp : PaidLater);
        m_Shelves.Fill(ShopTile.OffersForTiles(offers), static (ShopItemSlot shelf, (int Index, CShopItemData? Offer) one) =>
            shelf.Show(one.Offer, one.Index, static offer => UIPopupItemBuy.Open(offer, isUnlimited: true)));
    }

    public override void OnClickBackButton()
    {
        if (m_eMode == ECroudShop.Lobby) base.OnClickBackButton();
        else OnClickClose();
    }

    /// <summary>Continues with the next room, or returns to the lobby after a run.</summary>
    public override void OnClickClose()
    {
        m_UIManager.HideAllPopup();
        Show(false);
        if (Scene_Game.Instance is not { } scene) return;
        if (m_eMode == ECroudShop.Battle) scene.OnCloseShop();
        else scene.Leave();
    }

    void OnClickReplay() => CroudRun.StartOrResume(this, needsRoom: false);
}
