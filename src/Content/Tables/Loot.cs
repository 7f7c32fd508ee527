namespace Content;

/// <summary>Reads finished rows of the reward table as the server pays them.</summary>
static class Loot
{
    const int Places = 10, FirstCardType = 11, LastCardType = 18;

    public readonly record struct Prize(int Type, int Key, int Amount, int Chance);

    /// <summary>The prizes that have a chance.</summary>
    public static IEnumerable<Prize> Of(Row reward) =>
        from place in Enumerable.Range(1, Places)
        where reward.Int($"item_type_{place}") != 0 && reward.Int($"item_probable_{place}") > 0
        select new Prize(reward.Int($"item_type_{place}"), reward.Int($"item_key_{place}"), reward.Int($"item_value_{place}"),
            reward.Int($"item_probable_{place}"));

    /// <summary>The rows of the items that a prize may turn out to be.</summary>
    public static IEnumerable<Row> Items(Design design, Prize prize) => prize.Type switch
    {
        Goods.ItemReward => design["table_item"].Find(prize.Key) is { } item ? [item] : [],
        Goods.AnyCard => design["table_item"].Rows.Where(item => IsCard(item) && item.Int("item_group") == prize.Key),
        _ => [],
    };

    public static bool IsCard(Row item) => item.Int("item_type") is >= FirstCardType and <= LastCardType;
}
