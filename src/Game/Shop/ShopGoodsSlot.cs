/*
 * Adds the goods' amount and an event bonus to the offer that ShopTile draws; without an offer,
 * only the shopkeeper is left.
 */
using Engine;

namespace Game;

/// <summary>A tile that sells hearts, coins or Kolva, with the bonus from an event.</summary>
public class ShopGoodsSlot : ShopTile
{
    [Text] const int Bonus = 107003;

    [Linked] Label m_txtBonusLabel = null!, m_txtBonusValue = null!;
    [Linked] Node m_goBonusFlag = null!;

    public void Show(CShopItemData? offer, int index, Action<CShopItemData> onBuy)
    {
        ShowOffer(offer, index, onBuy);
        if (offer is null) return;
        m_txtItemName.Text = CommonUtil.GetShopGoodsString(offer.eCvtRewardType, offer.nRewardValue);
        m_goBonusFlag.SetActive(offer.nAddRewardValue != 0);
        // The bonus in percent, rounded down: 30 extra on 200 gives 15. The long factor prevents
        // an overflow, and Math.Max a division by zero.
        m_txtBonusLabel.Text =
            CommonUtil.Format(Bonus, 100L * offer.nAddRewardValue / Math.Max(1, offer.nRewardValue));
        m_txtBonusValue.Text = $"+ {offer.nAddRewardValue:N0}";
    }
}
