namespace Game;

public partial class DataManager
{
    /// <summary>Shop refreshes and stamina refills of today.</summary>
    public int SHOP_CURRENT_UPDATE_COUNT { get; set; }
    public int BANANA_CHARGE_COUNT { get; set; }

    public void UpdateGoods(List<AccountGoodsVO> goods)
    {
        Changed(EData.Goods);
        foreach (var vo in goods)
            switch (vo.goods_item_key)
            {
                case AccountGoodsVO.GOODS_TYPE_SHOPITEM_REFRESH_TIME: SHOP_CURRENT_UPDATE_COUNT = (int)vo.goods_item_count; break;
                case AccountGoodsVO.GOODS_TYPE_BANANA_REFRESH_TIME: BANANA_CHARGE_COUNT = (int)vo.goods_item_count; break;
                default: m_cMyAccount.UpdateGoods(vo); break;
            }
        if (m_cMyAccount.GetActiveBuffCount() > 0) ChkBoost();
    }

    public int GetGoodsCount(EGoodsType eType) => m_cMyAccount.GetGoodsValue(eType);
    public int GetGoodsMaxCount(EGoodsType eType) => m_cMyAccount.GetGoodsValue(eType, bMax: true);
    public bool IsCheckGoods(EGoodsType eType, int nCost) => m_cMyAccount.IsCheckCost(eType, nCost);
    public bool IsCheckGooldsFull(EGoodsType eType) => m_cMyAccount.IsFull(eType);
    public bool IsBoost(EBoostType eType) => m_cMyAccount.IsBoost(eType);

    /// <summary>What the next stamina refill costs: each one of a day doubles it, up to a number of times.</summary>
    public int GetBananaChargeCost() =>
        SystemValues.BananaRefillPrice << Math.Clamp(BANANA_CHARGE_COUNT, 0, Math.Max(SystemValues.BananaRefillDoublings, 0));
}
