namespace Game;

public static partial class CommonUtil
{
    /// <summary>The goods that a reward of this kind brings, None when it is something else.</summary>
    public static EGoodsType GetRewardGoods(int nRewardType) => nRewardType switch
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

    /// <summary>The name of a kind of goods in the player's language.</summary>
    public static string GetGoodsString(EGoodsType eGoodsType) => TableManager.GetString(eGoodsType switch
    {
        EGoodsType.Coin => 207,
        EGoodsType.Kolva => 206,
        EGoodsType.Banana => 211,
        EGoodsType.Heart => 209,
        EGoodsType.ManaPiece => 208,
        EGoodsType.AltarTicket => 352,
        EGoodsType.KingsToken => 210,
        EGoodsType.CroudCoin => 697,
        _ => 0,
    });

    /// <summary>The price of something in the player's language.</summary>
    public static string GetShopGoodsString(EGoodsType eGoodsType, int nValue) => eGoodsType switch
    {
        EGoodsType.Coin => Format(8, nValue),
        EGoodsType.Kolva => Format(9, nValue),
        EGoodsType.Heart => Format(7, nValue),
        _ => TableManager.GetString(0),
    };

    /// <summary>The text that tells the player what is lacking.</summary>
    public static int GetLackGoodsStringID(EGoodsType eType) => eType switch
    {
        EGoodsType.Coin => 116,
        EGoodsType.Kolva => 111,
        EGoodsType.Banana => 106,
        EGoodsType.Heart => 334,
        EGoodsType.ManaPiece => 117,
        EGoodsType.KingsToken => 118,
        EGoodsType.CroudCoin => 699,
        EGoodsType.Craft => 825,
        _ => 0,
    };
}
