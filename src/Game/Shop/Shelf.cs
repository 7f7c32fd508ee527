using Engine;

namespace Game;

/// <summary>One place on the shop's wall: a thing with its name and its price, or the shopkeeper where a place is left over.</summary>
public abstract class Shelf : Component
{
    const int Colours = 5;

    [Linked] protected Sprite m_texItemIcon = null!;
    [Linked] protected Label m_txtItemName = null!;
    [Linked] protected PriceButton m_btnPrice = null!;
    [Linked] Sprite m_sprShelf = null!;
    [Linked] Node m_goKeeper = null!;

    Action? buy;

    /// <summary>The offers with their places, and nothing in the last one when they leave it free.</summary>
    public static IEnumerable<(int Place, CShopItemData? Offer)> Places(IReadOnlyCollection<CShopItemData?> offers) =>
        (offers.Count % 2 == 0 ? offers : offers.Append(null)).Index();

    protected void Stock(CShopItemData? offer, int place, Action<CShopItemData> buy)
    {
        m_goKeeper.SetActive(offer is null);
        m_sprShelf.Node.SetActive(offer is not null);
        if (offer is null) return;
        this.buy = () => buy(offer);
        m_sprShelf.Image = $"bg_item_buy_{place % Colours + 1:00}";
        m_texItemIcon.Image = offer.strImageName != "" ? offer.strImageName : offer.cItem?.strIcon ?? "";
        m_btnPrice.Show(offer.eCvtPriceType, offer.nPriceValue);
    }

    protected void OnClickBuyItem() => buy?.Invoke();
}
