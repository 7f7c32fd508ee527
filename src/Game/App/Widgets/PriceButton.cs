using Engine;

namespace Game;

/// <summary>
/// A button with a price. While the player cannot afford it, it looks disabled, the price is red, and a tap explains
/// the reason instead of raising a click.
/// </summary>
public class PriceButton : UICustomButton
{
    [Text] const int Free = 108000;

    /// <summary>
    /// Passed instead of the amount owned if something other than the price prevents buying. The button then looks
    /// disabled, but its price is not red.
    /// </summary>
    public const int NotForSale = -1;

    /// <summary>Name of the colour of a price that the player cannot afford.</summary>
    public string Warning = "lack";

    Func<long> getOwned = static () => 0, getPrice = static () => 0;
    Action explain = static () => { };
    long displayedPrice;
    bool cannotAfford;

    public void Show(EGoodsType goods, long price) =>
        Show(goods.ToString(), price, () => DataManager.Instance.GetGoodsCount(goods), () => UIManager.Instance.LoadPopupLackGoods(goods));

    /// <summary>Shows a price in something other than goods.</summary>
    public void Show(string image, long price, Func<long> owned, Action explain) =>
        Show(image, () => price, owned, explain);

    /// <summary>Shows a price that an event may change while the button is visible.</summary>
    public void Show(string image, Func<long> price, Func<long> owned, Action explain)
    {
        getPrice = price;
        getOwned = owned;
        this.explain = explain;
        Node.FindBelow("Icon")!.Get<Sprite>()!.Image = image;
        ShowPrice();
    }

    protected override void OnLateUpdate()
    {
        if (getPrice() != displayedPrice || cannotAfford != (getOwned() < displayedPrice)) ShowPrice();
    }

    protected override bool LooksDisabled => base.LooksDisabled || cannotAfford;

    void ShowPrice()
    {
        displayedPrice = getPrice();
        cannotAfford = getOwned() < displayedPrice;
        UpdateColours();
        string price = FormatPrice(displayedPrice);
        Node.FindBelow("Words")!.Get<Label>()!.Text =
            cannotAfford && getOwned() != NotForSale ? TextTint.Of(price, Warning) : price;
    }

    public static string FormatPrice(long price) => price == 0 ? TableManager.GetString(Free) : $"{price:N0}";

    public override void Click()
    {
        if (getOwned() < getPrice()) explain(); else base.Click();
    }
}
