using Engine;

namespace Game;

/// <summary>Shows the player's currencies on a popup that covers them, or where no others are shown.</summary>
public class Purse : Component
{
    [Linked] Amount coins = null!, kolva = null!, hearts = null!;

    public void Show()
    {
        foreach (var (amount, goods) in new[] { (coins, EGoodsType.Coin), (kolva, EGoodsType.Kolva), (hearts, EGoodsType.Heart) })
            amount.Show(goods, DataManager.Instance.GetGoodsCount(goods));
    }
}
