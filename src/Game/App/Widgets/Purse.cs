using Engine;

namespace Game;

/// <summary>What the player can pay with, on a popup that hides the goods or stands where none are shown.</summary>
public class Purse : Component
{
    [Linked] Amount coins = null!, kolva = null!, hearts = null!;

    public void Show()
    {
        foreach (var (amount, goods) in new[] { (coins, EGoodsType.Coin), (kolva, EGoodsType.Kolva), (hearts, EGoodsType.Heart) })
            amount.Show(goods, DataManager.Instance.GetGoodsCount(goods));
    }
}
