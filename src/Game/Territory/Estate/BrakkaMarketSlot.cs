using Engine;

namespace Game;

/// <summary>An item of the market, with a description of its effect below.</summary>
public class BrakkaMarketSlot : ShopTile
{
    [Linked] Label m_txtDesc = null!;

    public void Init(CShopItemData? offer, int index, Action<CShopItemData> buy)
    {
        ShowOffer(offer, index, buy);
        m_txtItemName.Text = offer?.strName ?? "";
        m_txtDesc.Text = offer?.strDesc ?? "";
    }
}
