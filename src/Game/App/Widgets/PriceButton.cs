using Engine;

namespace Game;

/// <summary>
/// A button that costs something. While the player holds too little it looks dead, shows the price in red and answers a tap
/// with the reason instead of its click.
/// </summary>
public class PriceButton : UICustomButton
{
    [Text] const int Free = 108000;

    /// <summary>
    /// As the amount held: something else than the price forbids buying, so the button looks dead without a red price.
    /// </summary>
    public const int NotForSale = -1;

    /// <summary>The colour of its number while it cannot be paid.</summary>
    public string Warning = "lack";

    Func<long> held = static () => 0, cost = static () => 0;
    Action explain = static () => { };
    long shown;
    bool lacking;

    public void Show(EGoodsType goods, long price) =>
        Show(goods.ToString(), price, () => DataManager.Instance.GetGoodsCount(goods), () => UIManager.Instance.LoadPopupLackGoods(goods));

    /// <summary>For a price in something else than goods.</summary>
    public void Show(string image, long price, Func<long> held, Action explain) =>
        Show(image, () => price, held, explain);

    /// <summary>For one that an event may change while it stands there.</summary>
    public void Show(string image, Func<long> price, Func<long> held, Action explain)
    {
        cost = price;
        this.held = held;
        this.explain = explain;
        Node.FindBelow("Icon")!.Get<Sprite>()!.Image = image;
        ShowPrice();
    }

    protected override void OnLateUpdate() { if (cost() != shown || lacking != held() < shown) ShowPrice(); }

    protected override bool LooksDead => base.LooksDead || lacking;

    void ShowPrice()
    {
        shown = cost();
        lacking = held() < shown;
        Paint();
        string price = Words(shown);
        Node.FindBelow("Words")!.Get<Label>()!.Text = lacking && held() != NotForSale ? TextTint.Of(price, Warning) : price;
    }

    public static string Words(long cost) => cost == 0 ? TableManager.GetString(Free) : $"{cost:N0}";

    public override void Click()
    {
        if (held() < cost()) explain(); else base.Click();
    }
}
