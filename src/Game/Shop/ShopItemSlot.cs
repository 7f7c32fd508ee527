using Engine;

namespace Game;

/// <summary>A tile that sells an item, with the number left. A tap shows the item's description.</summary>
public class ShopItemSlot : ShopTile
{
    [Text] const int Remaining = 107000, SoldOut = 132, Empty = 107001;
    /// <summary>The number left is only shown below this. Offers without a limit are above it.</summary>
    const int UnlimitedCount = 100;
    /// <summary>How far the price moves to the right, to make room for the number left.</summary>
    const int PriceOffset = 93;

    [Linked] Label m_txtItemVolume = null!, m_txtItemRemain = null!, m_txtSlotMsg = null!;
    [Linked] Node m_goSoldOut = null!;

    CShopItemData? m_cData;

    public void Show(CShopItemData? offer, int index, Action<CShopItemData> onBuy)
    {
        m_cData = offer;
        ShowOffer(offer, index, onBuy);
        if (offer is null) return;
        bool isAvailable = offer is { cItem: not null, nRemainCount: > 0 };
        m_txtItemName.Text = offer.cItem?.strName ?? "";
        m_txtItemVolume.Text = isAvailable ? NumberFormat.Times(offer.nVolume) : "";
        m_txtItemRemain.Text = isAvailable && offer.nRemainCount < UnlimitedCount
            ? CommonUtil.Format(Remaining, offer.nRemainCount)
            : "";
        m_txtSlotMsg.Text = TableManager.GetString(offer.cItem is null ? Empty : SoldOut);
        m_texItemIcon.Node.SetActive(isAvailable);
        m_btnPrice.Node.SetActive(isAvailable);
        m_btnPrice.Node.LocalPosition =
            m_btnPrice.Node.LocalPosition with { X = m_txtItemRemain.Text == "" ? 0 : PriceOffset };
        m_goSoldOut.SetActive(!isAvailable);
    }

    void OnClickSlot() { if (m_cData?.cItem is { } item) UIPopupBasicOptionCard.Open(item.nKey, m_cData.nVolume); }
}
