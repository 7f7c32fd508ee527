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

    /// <summary>
    /// Returns the goods that a type of reward or price stands for, as tables and mails number them; None for anything
    /// else.
    /// </summary>
    public static EGoodsType GetRewardGoods(int rewardType) => rewardType switch
    {
        AccountMailboxVO.MAILBOX_ITEM_TYPE_COIN => EGoodsType.Coin,
        AccountMailboxVO.MAILBOX_ITEM_TYPE_KOLVA => EGoodsType.Kolva,
        AccountMailboxVO.MAILBOX_ITEM_TYPE_MANA => EGoodsType.ManaPiece,
        AccountMailboxVO.MAILBOX_ITEM_TYPE_HART => EGoodsType.Heart,
        AccountMailboxVO.MAILBOX_ITEM_TYPE_BANANA => EGoodsType.Banana,
        AccountMailboxVO.MAILBOX_ITEM_TYPE_ALTAR_TICKET => EGoodsType.AltarTicket,
        AccountMailboxVO.MAILBOX_ITEM_TYPE_CROWD_COIN => EGoodsType.CroudCoin,
        _ => EGoodsType.None,
    };

    /// <summary>Returns the name of a kind of goods in the player's language.</summary>
    public static string GetGoodsString(EGoodsType goodsType) =>
        TableManager.GetString(goodsNames.GetValueOrDefault(goodsType));

    /// <summary>Returns a price as text in the player's language.</summary>
    public static string GetShopGoodsString(EGoodsType goodsType, int value) =>
        Format(priceTexts.GetValueOrDefault(goodsType), value);

    /// <summary>Returns the key of the text which says that the player lacks these goods.</summary>
    public static int GetLackGoodsStringID(EGoodsType type) => lackTexts.GetValueOrDefault(type);
}
