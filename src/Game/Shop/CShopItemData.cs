using QZO.TBL;

namespace Game;

/// <summary>An offer of the shop.</summary>
public class CShopItemData
{
    /// <summary>Keys of the offers from which the server draws those of the day.</summary>
    public const int FirstDailyOfferKey = 1001, LastDailyOfferKey = 2000;
    /// <summary>The sell type of packages, which are sold on the shop's banner with a daily limit.</summary>
    public const int SellTypePackage = 1;
    /// <summary>
    /// Values of <see cref="nTblRewardType"/>: an item, a guard deck for the territory, or monsters from eggs. 1 to 4
    /// are goods.
    /// </summary>
    public const int RewardTypeItem = 11, RewardTypeDeck = 12, RewardTypeRandom = 20;
    /// <summary>A purchase must leave the player with fewer goods of a kind than this.</summary>
    public const long MaxGoods = 2_000_000_000;

    public int nKey, nVolume, nRemainCount;
    public int nTblPriceType, nPriceValue;
    public float nPriceValue2;
    public int nTblRewardType, nRewardValue, nTblTypeKey;
    /// <summary>The amount that a live event adds to the reward.</summary>
    public int nAddRewardValue;
    public string strImageName = "", strName = "", strDesc = "", strDesc_2 = "";
    public EGoodsType eCvtPriceType = EGoodsType.MAX, eCvtRewardType = EGoodsType.MAX;
    /// <summary>The item that is sold; for goods, an item that only has an icon; null for other rewards.</summary>
    public CBaseItem? cItem;

    public CShopItemData() { }

    public CShopItemData(int key) : this(TableManager.GetShopItem(key)) { }

    public CShopItemData(table_shop.Data.Values? row)
    {
        if (row is null) return;
        nKey = row._key;
        nVolume = row._item_value;
        nRemainCount = row._max_count;
        nTblPriceType = row._price_type;
        nPriceValue = row._price_value;
        nPriceValue2 = row._price_value2;
        nTblRewardType = row._item_type;
        nRewardValue = row._item_value;
        nTblTypeKey = row._type_key;
        strImageName = row._image;
        strName = TableManager.GetString(row._name_key);
        strDesc = TableManager.GetString(row._desc_key);
        strDesc_2 = TableManager.GetString(row._desc2_key);
        eCvtPriceType = ConvertPriceType(row._price_type);
        eCvtRewardType = ConvertItemType(row._item_type);
        cItem = GetShopItem(row._item_type, row._type_key);
    }

    /// <summary>True for an offer that is only sold on the days for which the server has drawn it.</summary>
    public static bool IsDailyOffer(int key) => key is >= FirstDailyOfferKey and <= LastDailyOfferKey;

    public static EGoodsType ConvertPriceType(int type) => type switch
    {
        1 => EGoodsType.Coin,
        2 => EGoodsType.Kolva,
        3 => EGoodsType.ManaPiece,
        4 => EGoodsType.KingsToken,
        5 => EGoodsType.Cash,
        6 => EGoodsType.Heart,
        7 => EGoodsType.CroudCoin,
        _ => EGoodsType.MAX,
    };

    /// <summary>Returns the goods that an offer gives, or MAX if it gives something else.</summary>
    public static EGoodsType ConvertItemType(int type) =>
        type is >= 1 and <= 4 ? CommonUtil.GetRewardGoods(type) : EGoodsType.MAX;

    /// <summary>Returns the value of <see cref="cItem"/> for a reward type and the key of the reward.</summary>
    public static CBaseItem? GetShopItem(int itemType, int itemKey) => ConvertItemType(itemType) switch
    {
        EGoodsType.MAX => itemType == RewardTypeItem ? DataManager.Instance.GetBaseItem(itemKey) : null,
        var goods => new CBaseItem { strIcon = goods.ToString() },
    };
}
