using Engine;

namespace Game;

/// <summary>Shows the player's currencies outside the lobby's frame. A tap opens the shop that sells them.</summary>
public class GoodsBar : Component
{
    [Linked] Label coins = null!, kolva = null!, hearts = null!;
    /// <summary>Castle coins, which cannot be bought. Only the castle's shop shows them.</summary>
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
