using Engine;

namespace Game;

/// <summary>A shelf with items, of which only so many may be left. A tap on them tells what they are.</summary>
public class ShopItemSlot : Shelf
{
    [Text] const int Left = 107000, SoldOut = 132, Empty = 107001;
    const int Plenty = 100, BesideRemain = 93;

    [Linked] Label m_txtItemVolume = null!, m_txtItemRemain = null!, m_txtSlotMsg = null!;
    [Linked] Node m_goSoldOut = null!;

    CShopItemData? m_cData;

    public void Show(CShopItemData? offer, int place, Action<CShopItemData> buy)
    {
        Stock(m_cData = offer, place, buy);
        if (offer is null) return;
        bool there = offer is { cItem: not null, nRemainCount: > 0 };
        m_txtItemName.Text = offer.cItem?.strName ?? "";
        m_txtItemVolume.Text = there ? Numbers.Times(offer.nVolume) : "";
        m_txtItemRemain.Text = there && offer.nRemainCount < Plenty ? CommonUtil.Format(Left, offer.nRemainCount) : "";
        m_txtSlotMsg.Text = TableManager.GetString(offer.cItem is null ? Empty : SoldOut);
        m_texItemIcon.Node.SetActive(there);
        m_btnPrice.Node.SetActive(there);
        m_btnPrice.Node.LocalPosition = m_btnPrice.Node.LocalPosition with { X = m_txtItemRemain.Text == "" ? 0 : BesideRemain };
        m_goSoldOut.SetActive(!there);
    }

    void OnClickSlot() { if (m_cData?.cItem is { } item) UIPopupBasicOptionCard.Open(item.nKey, m_cData.nVolume); }
}
