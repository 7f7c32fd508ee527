/*
 * Lets the player choose how many of an offer to buy and then requests the purchase. Open passes
 * the offer and its limit to SetData, which fills the popup and sets the range of the stepper.
 * OnChangeCount works out the volume and the price for a count, and OnClickItemBuy sends the
 * stepper's value.
 */
using Engine;

namespace Game;

/// <summary>An offer with its contents, a stepper for the number to buy, and the total price.</summary>
public class UIPopupItemBuy : UIBase
{
    const int MaxCount = 999;

    [Linked] Sprite m_texIcon = null!;
    [Linked] Label m_txtName = null!, m_txtDesc = null!, m_txtVolume = null!;
    [Linked] Node m_goContents = null!;
    [Linked] Layout m_GridContents = null!;
    [Linked] Stepper m_Count = null!;
    [Linked] PriceButton m_btnBuy = null!;

    CShopItemData m_cShopItem = new();

    /// <param name="isUnlimited">True if the player can buy more than the offer has left.</param>
    public static void Open(CShopItemData shopItem, bool isUnlimited) =>
        UIManager.Instance.GetUI<UIPopupItemBuy>()!.SetData(shopItem, isUnlimited ? MaxCount : shopItem.nRemainCount);

    void SetData(CShopItemData offer, int remaining)
    {
        m_cShopItem = offer;
        // Stays null for rewards that are not items; icon, name and description then come from the
        // offer itself.
        var item = offer.nTblRewardType == CShopItemData.RewardTypeItem ? offer.cItem : null;
        m_texIcon.Image = item?.strIcon ?? offer.strImageName;
        m_txtName.Text = item?.strName ?? offer.strName;
        m_txtDesc.Text = item is null ? offer.strDesc : DropOdds.Describe(item);

        bool isPackage = TableManager.GetShopItem(offer.nKey)?._sell_type == CShopItemData.SellTypePackage;
        var contents = isPackage && item is not null ? TableManager.GetReward(item.nLinkID)?.Entries() ?? [] : [];
        m_goContents.SetActive(contents.Length > 0);
        m_GridContents.Fill(contents.Select(CItemIcon.Of), static (PrizeTile tile, CItemIcon icon) => tile.Show(icon));

        // How many the player can pay for, rounded down: 2500 goods at a price of 600 allow 4. A
        // price of 0 is divided as 1, to avoid a division by zero.
        int affordable = m_DataManager.GetGoodsCount(offer.eCvtPriceType) / Math.Max(1, offer.nPriceValue);
        m_Count.Node.SetActive(remaining > 1);
        m_Count.Show(1, 1, Math.Min(affordable, Math.Min(remaining, MaxCount)));
        // Fills in volume and price for the starting count of 1, in place of those from the last
        // offer.
        OnChangeCount(1);
        Show(true);
    }

    void OnChangeCount(int count)
    {
        // Widened to long before multiplying, as the product may not fit an int.
        long amount = (long)m_cShopItem.nVolume * count;
        m_txtVolume.Text = amount > 1 ? NumberFormat.Times(amount) : "";
        m_btnBuy.Show(m_cShopItem.eCvtPriceType, (long)m_cShopItem.nPriceValue * count);
    }

    void OnClickItemBuy()
    {
        Show(false);
        m_NetManager.RequestShopBuy(m_cShopItem.nKey, m_Count.Value);
    }
}
