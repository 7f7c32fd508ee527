/*
 * Turns rewards into entries for display, either from a row of the reward table or from a reward
 * sent by the server. An entry made from an EGoodsType carries the enum's name as its icon and 0
 * as its key, and Name parses that name back. Items and monsters carry the icon and key of their
 * table row, and Name looks them up by key.
 */
namespace Game;

/// <summary>One entry in a list of rewards.</summary>
public record CItemIcon(EItemIconType eIconType, string strIconName, int nValue, int nItemKey)
{
    /// <summary>In the player's language.</summary>
    public string Name => eIconType switch
    {
        EItemIconType.Goods => CommonUtil.GetGoodsString(Enum.Parse<EGoodsType>(strIconName)),
        EItemIconType.Item => DataManager.Instance.GetBaseItem(nItemKey)!.strName,
        _ => DataManager.Instance.GetBaseRoraz(nItemKey)!.m_strName,
    };

    /// <summary>Creates an icon for an entry of the reward table; a question mark if the reward is random.</summary>
    public static CItemIcon Of(QZO.TBL.RewardEntry entry) => entry.Type switch
    {
        _ when CommonUtil.GetRewardGoods(entry.Type) is not EGoodsType.None and var type =>
            new(EItemIconType.Goods, type.ToString(), entry.Amount, 0),
        AccountMailboxVO.MAILBOX_ITEM_TYPE_ITEM when TableManager.GetItem(entry.Key) is { } item =>
            new(EItemIconType.Item, item._icon, entry.Amount, item._key),
        AccountMailboxVO.MAILBOX_ITEM_TYPE_RORAZ when TableManager.GetRoraz(entry.Key) is { } roraz =>
            new(EItemIconType.Roraz, roraz._icon, entry.Amount, roraz._key),
        _ => new(EItemIconType.Goods, "icon-question", 1, 0),
    };

    /// <summary>Returns icons for everything in a reward: goods, then items, then monsters.</summary>
    public static IEnumerable<CItemIcon> Of(ResReward reward)
    {
        (EGoodsType, long)[] goods =
        [
            (EGoodsType.AltarTicket, reward.altar_ticket), (EGoodsType.Banana, reward.banana),
            (EGoodsType.Coin, reward.coin),
            (EGoodsType.Kolva, reward.kolva), (EGoodsType.Heart, reward.heart), (EGoodsType.ManaPiece, reward.manabit),
            (EGoodsType.CroudCoin, reward.crowd_coin),
        ];
        // The order of this array is the order in which goods are shown; amounts of 0 are left
        // out.
        foreach (var (type, amount) in goods)
            if (amount != 0) yield return new(EItemIconType.Goods, type.ToString(), (int)amount, 0);
        // Shows what was added, while DataManager.AddReward stores the stacks in update_list_item.
        // Keys missing from the table are skipped.
        foreach (var vo in reward.item_list)
            if (TableManager.GetItem(vo.item_key) is { } item)
                yield return new(EItemIconType.Item, item._icon, vo.add_count, item._key);
        // Each monster is an entry of its own, so two of one kind give two entries of 1.
        foreach (var vo in reward.roraz_list)
            if (TableManager.GetRoraz(vo.roraz_key) is { } roraz)
                yield return new(EItemIconType.Roraz, roraz._icon, 1, roraz._key);
    }
}

public enum EItemIconType { Goods, Item, Roraz }
