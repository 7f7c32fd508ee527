using Engine;

namespace Game;

/// <summary>An item of the market, with a description of its effect below.</summary>
public class BrakkaMarketSlot : ShopTile
{
    [Linked] Label m_txtDesc = null!;

    public void Init(CShopItemData? ware, int index, Action<CShopItemData> buy)
    {
        ShowOffer(ware, index, buy);
        m_txtItemName.Text = ware?.strName ?? "";
        m_txtDesc.Text = ware?.strDesc ?? "";
    }
}
