/*
 * Sells one kind of goods at a time, chosen by the caller of Open. Refresh reads the table rows
 * for that kind, adds the bonus of running events and fills the grid with tiles. A tile's button
 * leads to Buy, which checks the upper limit before Purchase asks for confirmation.
 */
using Engine;

namespace Game;

/// <summary>The page that sells hearts, coins or Kolva for other goods.</summary>
public class UIShopGoods : UIBase
{
    [Text] const int AskBuy = 205, TooMuch = 62;
    const int MaxOffers = 99;

    [Text]
    static readonly Dictionary<EGoodsType, int> titles =
        new() { [EGoodsType.Heart] = 224, [EGoodsType.Coin] = 226, [EGoodsType.Kolva] = 227 };
    /// <summary>
    /// The key of the first offer for each kind. Open must only be given kinds that are in both
    /// this table and the titles, or Refresh throws.
    /// </summary>
    [KeyOf<QZO.TBL.table_shop>]
    static readonly Dictionary<EGoodsType, int> firstOffers = new()
    {
        [EGoodsType.Heart] = 2301, [EGoodsType.Coin] = 2201, [EGoodsType.Kolva] = 2101,
    };

    [Linked] Label m_txtTitle = null!;
    [Linked] UIScrollViewReuse m_Grid = null!;
    [Linked] GoodsBar m_GoodsBar = null!;

    EGoodsType m_eGoodsType = EGoodsType.Coin;

    public static void Open(EGoodsType type)
    {
        // Set before the page is shown, because Refresh picks the title and the offers by it.
        UIManager.Instance.GetUI<UIShopGoods>()!.m_eGoodsType = type;
        UIManager.Instance.ShowUIPage(EUIPage.UIShopGoods, stack: true);
    }

    protected override EData Shows => EData.Events | EData.Goods;

    protected override void Refresh()
    {
        m_GoodsBar.Show();
        var events = m_DataManager.GetGameEvent();
        var rows = TableManager.GetShopItemList(firstOffers[m_eGoodsType], MaxOffers);
        // The bonus comes from the first event that has this row's key and is running; without one
        // it is 0.
        var offers = rows.ConvertAll(row => new CShopItemData(row)
        {
            nAddRewardValue = events
                .GetShopProductAddCount()
                .Find(gameEvent => gameEvent.nTblKey == row._key && events.IsEventStart(gameEvent))?.nAddVolume
                ?? 0,
        });
        m_txtTitle.Text = TableManager.GetString(titles[m_eGoodsType]);
        m_Grid.Fill(ShopTile.OffersForTiles(offers),
            (ShopGoodsSlot tile, (int Index, CShopItemData? Offer) slot) => tile.Show(slot.Offer, slot.Index, Buy));
    }

    void Buy(CShopItemData offer)
    {
        int amount = offer.nRewardValue + offer.nAddRewardValue;
        // The bonus counts towards the limit, and a total of exactly MaxGoods is already refused.
        // The sum is made in long, so it cannot overflow.
        if ((long)m_DataManager.GetGoodsCount(offer.eCvtRewardType) + amount >= CShopItemData.MaxGoods)
            m_UIManager.Notice(TableManager.GetString(TooMuch));
        else Purchase.Ask(offer,
            Purchase.Question(AskBuy, offer, CommonUtil.GetShopGoodsString(offer.eCvtRewardType, amount)));
    }
}
