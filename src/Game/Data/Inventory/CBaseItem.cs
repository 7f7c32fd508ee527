namespace Game;

/// <summary>One kind of egg, option card or item, or a held stack of it.</summary>
public class CBaseItem
{
    public long nSID;
    public int nKey, nType, nSellGoodsType, nSellCost, nVolume;
    public EGoodsType eCvtSellType;
    public EItemCategory eCategory;
    public EItemSubType eSubType;
    public int nGrade, nLinkID;
    public EBoostType eBoostType = EBoostType.MAX;
    public string strName = "", strDesc = "", strIcon = "";

    public CBaseItem() { }

    public CBaseItem(int nItemID, long nSid) => throw new NotImplementedException();
}

public enum EItemSubType { Egg = 1, RedCard = 11, YellowCard, BlueCard, SpecialCard, OnlySell = 21, Material, Consume = 51, Useable = 101, MAX }

/// <summary>What kind of thing an icon in a reward list shows.</summary>
public enum EItemIconType { Goods, Item, Roraz }
