using Engine;

namespace Game;

/// <summary>A tile of the shop: an offer with its name and price, or the shopkeeper if there is none.</summary>
public abstract class ShopTile : Component
{
    const int BackgroundCount = 5;

    [Linked] protected Sprite m_texItemIcon = null!;
    [Linked] protected Label m_txtItemName = null!;
    [Linked] protected PriceButton m_btnPrice = null!;
    [Linked] Sprite m_sprShelf = null!;
    [Linked] Node m_goKeeper = null!;

    Action? onBuy;

    /// <summary>Returns an offer for each tile of two columns; null for the last one if their number is odd.</summary>
    public static IEnumerable<(int Index, CShopItemData? Offer)> OffersForTiles(IReadOnlyCollection<CShopItemData?> offers) =>
        (offers.Count % 2 == 0 ? offers : offers.Append(null)).Index();

    protected void ShowOffer(CShopItemData? offer, int index, Action<CShopItemData> onBuy)
    {
        m_goKeeper.SetActive(offer is null);
        m_sprShelf.Node.SetActive(offer is not null);
        if (offer is null) return;
        this.onBuy = () => onBuy(offer);
        m_sprShelf.Image = $"bg_item_buy_{index % BackgroundCount + 1:00}";
        m_texItemIcon.Image = offer.strImageName != "" ? offer.strImageName : offer.cItem?.strIcon ?? "";
        m_btnPrice.Show(offer.eCvtPriceType, offer.nPriceValue);
    }

    protected void OnClickBuyItem() => onBuy?.Invoke();
}
