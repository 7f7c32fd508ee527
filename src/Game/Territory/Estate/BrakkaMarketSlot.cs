using Engine;

namespace Game;

/// <summary>One shelf of the market, and below it what its ware is good for.</summary>
public class BrakkaMarketSlot : Shelf
{
    [Linked] Label m_txtDesc = null!;

    public void Init(CShopItemData? ware, int place, Action<CShopItemData> buy)
    {
        Stock(ware, place, buy);
        m_txtItemName.Text = ware?.strName ?? "";
        m_txtDesc.Text = ware?.strDesc ?? "";
    }
}
