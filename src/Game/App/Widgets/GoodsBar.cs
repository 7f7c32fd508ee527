using Engine;

namespace Game;

/// <summary>What the player can pay with, on a page around which the lobby does not show it. A tap leads to where it is sold.</summary>
public class GoodsBar : Component
{
    [Linked] Label coins = null!, kolva = null!, hearts = null!;

    public void Show()
    {
        Node.SetActive(!UIManager.Instance.IsAtHome);
        foreach (var (amount, goods) in new[] { (coins, EGoodsType.Coin), (kolva, EGoodsType.Kolva), (hearts, EGoodsType.Heart) })
            amount.Text = $"{DataManager.Instance.GetGoodsCount(goods):N0}";
    }

    void OnClickOpenGoodsShop(int goods) => UIManager.Instance.OpenShopPage(goods);
}
