/*
 * Models the economy as a list of sources, each with the items it needs and the items it gives.
 * Run repeatedly takes the sources whose needs are met, adds their gifts to the earned items and
 * stops when a round opens nothing new. Items still missing then are reported, which includes
 * those that only need each other in a circle.
 */
using Game;

namespace Content;

/// <summary>
/// Checks that a player can earn every item again and again. Starts with the items from stages, shops, repeating
/// calendars and the pond, and adds those that they unlock until there are no more. One-time gifts do not count.
/// </summary>
sealed class EverythingHasASource : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        var sources = Sources(design).ToList();
        HashSet<int> earned = [];
        // Sources without needs pass in the first round, as All is true for an empty list. A
        // recipe for item C from A and B becomes reachable in the round after both are earned.
        while (sources.FindAll(source => source.Needs.All(earned.Contains)) is { Count: > 0 } reachable)
        {
            earned.UnionWith(reachable.SelectMany(source => source.Gives));
            // Used sources have to go, or they would be found again in each round and the loop
            // would not end.
            sources.RemoveAll(reachable.ToHashSet().Contains);
        }
        return from item in design["table_item"].Rows
               where !earned.Contains(item.Int("key"))
               select item.Problem("cannot be earned again and again: it needs a source such as a stage, a shop or a recipe");
    }

    /// <summary>A way to earn some items for a player who has others.</summary>
    sealed record Source(int[] Needs, IEnumerable<int> Gives);

    /// <summary>
    /// Stages, item offers, repeating calendars and pond rewards need nothing and start the search.
    /// Recipes, dungeons and boxes need items first. A new way to earn items belongs here, or its
    /// items are reported.
    /// </summary>
    static IEnumerable<Source> Sources(Design design)
    {
        foreach (var stage in design["table_world"].Rows)
            yield return new([], Items(stage.Int("clear_reward_key")).Concat(Items(stage.Int("reward_key_1"))));
        foreach (var offer in design["table_shop"].Rows.Where(offer => offer.Int("item_type") == Goods.ItemOffer))
            yield return new([], [offer.Int("type_key")]);
        foreach (var calendar in design["table_attend"].Rows.Where(calendar => calendar.Int("repeat_type") == 1))
            yield return new([], Keys(calendar, "day_reward", calendar.Int("day_scope")).SelectMany(Items));
        foreach (var reward in SystemValues.PondMissionRewards)
            if (design["table_system_value"].Find(reward.Key) is { } row)
                yield return new([], [row.Int($"value_{reward.Column}")]);

        foreach (var recipe in design["table_recipe"].Rows)
            yield return new(Keys(recipe, "material_key", 6), [recipe.Int("make_item")]);
        // Each of the four difficulties is a source of its own, with its own key item and reward.
        foreach (var dungeon in design["table_mahatribe"].Rows)
            for (var difficulty = 1; difficulty <= 4; difficulty++)
                yield return new(
                    [dungeon.Int($"Ipjang_key_{difficulty}")], Items(dungeon.Int($"clear_reward_key_{difficulty}")));
        // A box gives its contents only to a player who can earn the box itself. Its type_key
        // names the reward.
        foreach (var box in design["table_item"].Rows
            .Where(item => item.Int("item_type") is >= ItemTypes.FirstBox and <= ItemTypes.LastBox))
            yield return new([box.Int("key")], Items(box.Int("type_key")));

        // A reward key without a row gives nothing here.
        IEnumerable<int> Items(int reward) => design["table_reward"].Find(reward) is { } row
            ? Loot.Of(row).SelectMany(prize => Loot.Items(design, prize)).Select(item => item.Int("key"))
            : [];
    }

    /// <summary>
    /// Reads numbered columns from 1 to count and drops zeros, which mark unused slots. A zero kept
    /// among the needs of a recipe would demand an item with key 0.
    /// </summary>
    static int[] Keys(Row row, string field, int count) =>
        [.. Enumerable.Range(1, count).Select(i => row.Int($"{field}_{i}")).Where(key => key != 0)];
}
