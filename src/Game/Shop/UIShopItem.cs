/*
 * Lists the daily offers and lets the player buy one or pay Kolva for a new set. Show draws the
 * page and then requests the list, which NetShop stores in the player's data for Refresh to read.
 * A new day follows the same path, after the day's refresh marks have been set up again.
 */
using Engine;

namespace Game;

/// <summary>The page with today's offers. They are replaced every day, or for Kolva.</summary>
public class UIShopItem : UIBase
{
    [Text] const int AskBuy = 340, AskRestock = 120, Restock = 130, RestockFor = 107002;

    [Linked] UIScrollViewReuse m_ScrollView = null!;
    [Linked] Countdown m_txtUpdateTime = null!;
    [Linked] Label m_txtUpdateValue = null!;
    [Linked] Node m_goTools = null!;
    [Linked] Amount m_Mana = null!;

    /// <summary>
    /// Worked out at each use, as it depends on how many times the shop has been restocked.
    /// </summary>
    int RefreshCost =>
        Doubling.Price(SystemValues.ShopRefreshPrice, m_DataManager.SHOP_CURRENT_UPDATE_COUNT,
            SystemValues.ShopRefreshDoublings);

    public override void Show(bool show)
    {
        base.Show(show);
        if (!show) return;
        m_ScrollView.ResetPosition();
        Fetch();
    }

    protected override EData Shows => EData.Shop | EData.Goods;

    protected override void Refresh()
    {
        // While the list is marked as due for its daily refresh, the page stays empty instead of
        // showing old offers. This also hides the tools.
        var offers = m_NetManager.IsDayRefresh(EDayRefreshType.SHOP_ITEM) ? [] : m_DataManager.GetShopItemList();
        m_ScrollView.Fill(ShopTile.OffersForTiles(offers),
            static (ShopItemSlot tile, (int Index, CShopItemData? Offer) slot) =>
                tile.Show(slot.Offer, slot.Index, Buy));
        m_goTools.SetActive(offers.Count > 0);
        m_txtUpdateTime.Show(Math.Max(0, m_DataManager.DAY_REMAIN_TIME) + 1); // the remaining time is rounded down
        m_txtUpdateValue.Text = CommonUtil.Format(RestockFor, RefreshCost);
        m_Mana.Show(EGoodsType.ManaPiece, m_DataManager.GetGoodsCount(EGoodsType.ManaPiece));
    }

    /// <summary>
    /// Relies on the offer having an item. ShopItemSlot hides the price button of offers without
    /// one.
    /// </summary>
    static void Buy(CShopItemData offer) =>
        Purchase.Ask(offer, Purchase.Question(AskBuy, offer, offer.cItem!.strName, offer.nVolume));

    void Fetch() => m_NetManager.RequestShopItemList(refresh: false);

    void OnNewDay()
    {
        // Comes before Refresh, which asks IsDayRefresh whether the stored offers may still be
        // shown.
        m_NetManager.InitDayRefreshList();
        Refresh();
        Fetch();
    }

    void OnClickRefresh()
    {
        // Checked here because this form of Purchase.Ask takes only a question, and does not look
        // at what the player owns.
        if (!m_DataManager.IsCheckGoods(EGoodsType.Kolva, RefreshCost))
            m_UIManager.LoadPopupLackGoods(EGoodsType.Kolva);
        else Purchase.Ask(CommonUtil.Format(AskRestock, RefreshCost),
            () => m_NetManager.RequestShopItemList(refresh: true), Restock);
    }
}
