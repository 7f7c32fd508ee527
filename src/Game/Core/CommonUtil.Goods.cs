namespace Game;

public static partial class CommonUtil
{
    [Text]
    static readonly Dictionary<EGoodsType, int> goodsNames = new()
    {
        [EGoodsType.Coin] = 207, [EGoodsType.Kolva] = 206, [EGoodsType.Banana] = 211, [EGoodsType.Heart] = 209,
        [EGoodsType.ManaPiece] = 208, [EGoodsType.AltarTicket] = 352, [EGoodsType.KingsToken] = 210, [EGoodsType.CroudCoin] = 697,
    };

    [Text]
    static readonly Dictionary<EGoodsType, int> priceTexts = new()
    {
        [EGoodsType.Coin] = 8, [EGoodsType.Kolva] = 9, [EGoodsType.Heart] = 7,
    };

    [Text]
    static readonly Dictionary<EGoodsType, int> lackTexts = new()
    {
        [EGoodsType.Coin] = 116, [EGoodsType.Kolva] = 111, [EGoodsType.Banana] = 106, [EGoodsType.Heart] = 334,
        [EGoodsType.ManaPiece] = 117, [EGoodsType.KingsToken] = 118, [EGoodsType.CroudCoin] = 699, [EGoodsType.Craft] = 825,
    };

    /// <summary>Returns the goods that a type of reward gives; None if it gives something else.</summary>
    public static EGoodsType GetRewardGoods(int rewardType) => rewardType switch
    {
        1 => EGoodsType.Coin,
        2 => EGoodsType.Kolva,
        3 => EGoodsType.ManaPiece,
        4 => EGoodsType.Heart,
        5 => EGoodsType.Banana,
        12 => EGoodsType.AltarTicket,
        14 => EGoodsType.CroudCoin,
        _ => EGoodsType.None,
    };

    /// <summary>Returns the name of a kind of goods in the player's language.</summary>
    public static string GetGoodsString(EGoodsType goodsType) => TableManager.GetString(goodsNames.GetValueOrDefault(goodsType));

    /// <summary>Returns a price as text in the player's language.</summary>
    public static string GetShopGoodsString(EGoodsType goodsType, int value) => Format(priceTexts.GetValueOrDefault(goodsType), value);

    /// <summary>Returns the key of the text which says that the player lacks these goods.</summary>
    public static int GetLackGoodsStringID(EGoodsType type) => lackTexts.GetValueOrDefault(type);
}
