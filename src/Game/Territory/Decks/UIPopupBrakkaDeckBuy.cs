/*
 * Lists an offer for each entry of the deck shop table and leads from a tap to the purchase.
 * Refresh fills the list, and each row's Init wraps its entry in an offer and keeps the popup's
 * callback. A tap runs from the row's OnClickBuyDeck to OnCallbackBuyConfirm, which hands the
 * question and the request for one deck to Purchase.Ask.
 */
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>Sells territory decks of all types, in any number.</summary>
public class UIPopupBrakkaDeckBuy : TerritoryPopup
{
    [Text] const int AskBuy = 81202;

    [Linked] UIScrollViewReuse m_ScrollView = null!;
    [Linked] Purse m_Purse = null!;

    protected override void Refresh()
    {
        m_ScrollView.Fill(table_deckshop.Data._list,
            (BrakkaDeckBuy row, table_deckshop.Data.Values kind) => row.Init(kind, OnCallbackBuyConfirm));
        m_ScrollView.ResetPosition();
        m_Purse.Show();
    }

    void OnCallbackBuyConfirm(CShopItemData offer)
    {
        Purchase.Ask(Purchase.Question(AskBuy, offer, offer.strName), () =>
        {
            Show(false);
            m_NetManager.RequestShopBuy(offer.nKey, 1);
        });
    }
}

/// <summary>A type of deck with its price.</summary>
public class BrakkaDeckBuy : Component
{
    [Linked] BrakkaDeckInfo m_cDeckInfo = null!;
    [Linked] Label m_txtDesc = null!;
    [Linked] PriceButton m_btnBuy = null!;

    Action m_OnCbBuy = null!;

    public void Init(table_deckshop.Data.Values kind, Action<CShopItemData> buy)
    {
        var offer = new CShopItemData(kind._tabel_shop_key);
        m_txtDesc.Text = DeckTexts.DescribeRules(kind);
        // Assigned rather than added, so a row that is filled again buys only its latest offer.
        m_OnCbBuy = () => buy(offer);
        m_cDeckInfo.InitBuyDeck(kind);
        m_btnBuy.Show(offer.eCvtPriceType, offer.nPriceValue);
    }

    void OnClickBuyDeck() => m_OnCbBuy();
}
