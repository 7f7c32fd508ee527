namespace Content;

/// <summary>Reads rows of the finished reward table the way the server pays them.</summary>
static class Loot
{
    /// <summary>The number of prizes for which a row has fields.</summary>
    public const int Slots = 10;

    /// <param name="Type">The type of the reward, see <see cref="Goods.Reward"/>.</param>
    /// <param name="Chance">In 1/10000, or a weight if only one prize is drawn.</param>
    public readonly record struct Prize(int Type, int Key, int Amount, int Chance);

    /// <summary>Returns the prizes of a reward that have a chance above 0.</summary>
    public static IEnumerable<Prize> Of(Row reward) =>
        from slot in Enumerable.Range(1, Slots)
        where reward.Int($"item_type_{slot}") != 0 && reward.Int($"item_probable_{slot}") > 0
        select new Prize(
            reward.Int($"item_type_{slot}"),
            reward.Int($"item_key_{slot}"),
            reward.Int($"item_value_{slot}"),
            reward.Int($"item_probable_{slot}"));

    /// <summary>Returns the rows of all items that a prize can give; none for goods and creatures.</summary>
    public static IEnumerable<Row> Items(Design design, Prize prize) => prize.Type switch
    {
        Goods.ItemReward => design["table_item"].Find(prize.Key) is { } item ? [item] : [],
        Goods.AnyCard => design["table_item"].Rows.Where(item => IsCard(item) && item.Int("item_group") == prize.Key),
        _ => [],
    };

    public static bool IsCard(Row item) => item.Int("item_type") is >= ItemTypes.FirstCard and <= ItemTypes.LastCard;
}
