using QZO.TBL;

namespace Game;

/// <summary>A kind of egg, option card or item, or a stack of it in the bag. Key 0 is an unknown item.</summary>
public class CBaseItem
{
    // values of nType
    const int FirstBooster = 61, FirstBox = 101;
    public const int Cube = 103, Mango = 104;

    [KeyOf<table_item>] public const int Blanket = 7400001;

    public long nSID;
    public int nKey, nType, nSellGoodsType, nSellCost, nVolume;
    public EGoodsType eCvtSellType;
    public EItemCategory eCategory;
    public EItemSubType eSubType;
    public int nGrade;

    /// <summary>The key of the reward in an egg or box.</summary>
    public int nLinkID;
    /// <summary>What a booster increases; MAX for other items.</summary>
    public EBoostType eBoostType = EBoostType.MAX;
    public string strName = "", strDesc = "", strIcon = "";

    public CBaseItem() { }

    public CBaseItem(int itemID, long sid)
    {
        if (TableManager.GetItem(itemID) is not { } row) return;
        nSID = sid;
        nKey = itemID;
        nType = row._item_type;
        nSellGoodsType = row._sell_type;
        nSellCost = row._sell_value;
        nGrade = row._item_group;
        nLinkID = row._type_key;
        strName = TableManager.GetString(row._name_key);
        strDesc = TableManager.GetString(row._desc_key);
        strIcon = row._icon;
        eCategory = CommonUtil.GetItemCategory(nType);
        // items are only sold for coins, Kolva, mana pieces or hearts
        eCvtSellType = nSellGoodsType <= 4 ? CommonUtil.GetRewardGoods(nSellGoodsType) : EGoodsType.None;
        eSubType = nType switch
        {
            >= 1 and <= 13 => (EItemSubType)nType,
            >= 14 and <= 20 => EItemSubType.SpecialCard,
            21 => EItemSubType.OnlySell,
            >= 22 and <= 50 => EItemSubType.Material,
            >= 51 and <= 100 => EItemSubType.Consume,
            _ => EItemSubType.Useable,
        };
        if (nType is >= FirstBooster and < FirstBooster + (int)EBoostType.MAX)
            eBoostType = (EBoostType)(nType - FirstBooster);
    }

    public bool IsUseableItem() => nType is >= FirstBox and <= Mango;

    /// <summary>The icon of the first monster that needs this block to grow; null for other items.</summary>
    public string? BlockMonsterIcon =>
        table_roraz.Data._list.Find(row => row._base_roraz == nKey - CRorazData.FirstBlock)?._icon;

    public CBaseItem Clone() => (CBaseItem)MemberwiseClone();
    public void SetVolume(int volume) => nVolume = volume;
}

/// <summary>
/// The kinds of items, with the lowest <see cref="CBaseItem.nType"/> of each. An egg's kind is its type, from 1 to 10.
/// </summary>
public enum EItemSubType
{
    Egg = 1, RedCard = 11, YellowCard, BlueCard, SpecialCard, OnlySell = 21, Material,
    Consume = 51, Useable = 101, MAX
}

public static partial class CommonUtil
{
    /// <summary>Returns the category of the bag for a type of item; MAX for an unknown type.</summary>
    public static EItemCategory GetItemCategory(int itemType) => itemType switch
    {
        >= 1 and <= 10 => EItemCategory.Egg,
        >= 11 and <= 20 => EItemCategory.Card,
        >= 21 and <= 110 => EItemCategory.Item,
        _ => EItemCategory.MAX,
    };
}
