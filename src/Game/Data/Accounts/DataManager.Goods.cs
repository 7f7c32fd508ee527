namespace Game;

public partial class DataManager
{
    /// <summary>How often the shop was refreshed and the bananas refilled today.</summary>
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

    public int GetGoodsCount(EGoodsType type) => m_cMyAccount.GetGoodsValue(type);
    public int GetGoodsMaxCount(EGoodsType type) => m_cMyAccount.GetGoodsValue(type, max: true);
    public bool IsCheckGoods(EGoodsType type, int cost) => m_cMyAccount.IsCheckCost(type, cost);
    public bool IsCheckGooldsFull(EGoodsType type) => m_cMyAccount.IsFull(type);
    public bool IsBoost(EBoostType type) => m_cMyAccount.IsBoost(type);

    /// <summary>Returns the price of a banana refill. It doubles with each refill of the day, up to a limit.</summary>
    public int GetBananaChargeCost() =>
        Doubling.Price(SystemValues.BananaRefillPrice, BANANA_CHARGE_COUNT, SystemValues.BananaRefillDoublings);
}
