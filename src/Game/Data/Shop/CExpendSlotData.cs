namespace Game;

/// <summary>What one more place in the workshop costs.</summary>
public class CExpendSlotData
{
    public int nID, nTblGoodsType, nGoodsCost, nOpenSlotCount;
    public EGoodsType eCvtGoodsType = EGoodsType.MAX;

    public void ConvertGoodsType()
    {
        if ((EGoodsType)nTblGoodsType is EGoodsType.Coin or EGoodsType.Kolva or EGoodsType.Craft) eCvtGoodsType = (EGoodsType)nTblGoodsType;
    }
}
