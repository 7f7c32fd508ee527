using Engine;

namespace Game;

/// <summary>What the player can pay with, on a page around which the lobby does not show it. A tap leads to where it is sold.</summary>
public class GoodsBar : Component
{
    [Linked] Label coins = null!, kolva = null!, hearts = null!;
    /// <summary>Nowhere for sale; only the castle's shop shows them.</summary>
    [Linked] Amount croudCoins = null!;

    public void Show()
    {
        Node.SetActive(!UIManager.Instance.IsAtHome);
        foreach (var (amount, goods) in new[] { (coins, EGoodsType.Coin), (kolva, EGoodsType.Kolva), (hearts, EGoodsType.Heart) })
            amount.Text = $"{DataManager.Instance.GetGoodsCount(goods):N0}";
        croudCoins.Show(EGoodsType.CroudCoin, DataManager.Instance.GetGoodsCount(EGoodsType.CroudCoin));
    }

    void OnClickOpenGoodsShop(int goods) => UIManager.Instance.OpenShopPage(goods);
}
