namespace Content;

/// <summary>Reads rows of the finished reward table the way the server pays them.</summary>
static class RewardTable
{
    /// <summary>The number of entries for which a row has fields.</summary>
    public const int MaxEntries = 10;

    /// <param name="Type">The type of the reward, see <see cref="Goods.RewardType"/>.</param>
    /// <param name="Chance">In 1/10000, or a weight if only one entry is drawn.</param>
    public readonly record struct RewardEntry(int Type, int Key, int Amount, int Chance);

    /// <summary>Returns the entries of a reward that have a chance above 0.</summary>
    public static IEnumerable<RewardEntry> EntriesOf(Row reward) =>
        from slot in Enumerable.Range(1, MaxEntries)
        where reward.Int($"item_type_{slot}") != 0 && reward.Int($"item_probable_{slot}") > 0
        select new RewardEntry(
            reward.Int($"item_type_{slot}"),
            reward.Int($"item_key_{slot}"),
            reward.Int($"item_value_{slot}"),
            reward.Int($"item_probable_{slot}"));

    /// <summary>Returns the rows of all items that an entry can give; none for goods and creatures.</summary>
    public static IEnumerable<Row> ItemsOf(Design design, RewardEntry entry) => entry.Type switch
    {
        Goods.ItemReward => design["table_item"].Find(entry.Key) is { } item ? [item] : [],
        Goods.AnyCard => design["table_item"].Rows.Where(item => IsCard(item) && item.Int("item_group") == entry.Key),
        _ => [],
    };

    public static bool IsCard(Row item) => item.Int("item_type") is >= ItemTypes.FirstCard and <= ItemTypes.LastCard;
}
