using Engine;
using QZO.TBL;

namespace Game;

/// <summary>What the market offers: a product of the shop, or a decoration, which has no item.</summary>
public sealed record MarketWare(int Key, int ItemKey, string Icon, string Name, string Desc, EGoodsType Goods, int Price)
{
    public static MarketWare Of(CShopItemData product) =>
        new(product.nKey, product.nTblTypeKey, product.strImageName, product.strName, product.strDesc, product.eCvtPriceType, product.nPriceValue);

    public static MarketWare Of(table_decoopt.Data.Values row) => new(row._key, 0, row._md_icon, TableManager.GetString(row._name_key),
        CommonUtil.Format(row._use_opt_desc_key, row._use_value_1 / 100),
        row._price_type is >= 1 and <= 4 ? CommonUtil.GetRewardGoods(row._price_type) : EGoodsType.Kolva, row._price_value);
}

/// <summary>One shelf of the market.</summary>
public class BrakkaMarketSlot : Component
{
    [Linked] Picture m_texShelf = null!;
    [Linked] Sprite m_sprIcon = null!;
    [Linked] Label m_txtName = null!, m_txtDesc = null!;
    [Linked] PriceButton m_btnBuy = null!;

    Action m_OnCbBuy = null!;

    public void Init(MarketWare ware, Action buy)
    {
        (m_sprIcon.Image, m_txtName.Text, m_txtDesc.Text, m_OnCbBuy) = (ware.Icon, ware.Name, ware.Desc, buy);
        m_texShelf.Image = ware.ItemKey != 0 ? "bg_item_buy_01" : "bg_item_buy_02";
        m_btnBuy.Show(ware.Goods, ware.Price);
    }

    void OnClickBuy() => m_OnCbBuy();
}
