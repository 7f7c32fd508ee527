/*
 * Fills one reward row from portions, with four numbered fields for each. RewardRule calls Add for
 * the rows of its sheet, and TypeAndKey translates what a portion names.
 */
namespace Content;

/// <summary>Adds rows to the reward table.</summary>
static class RewardWriter
{
    /// <summary>
    /// The position of a word is its number in the keys below, so new words belong at the end.
    /// </summary>
    static readonly string[] rarities = ["any", "normal", "special", "unique"];
    static readonly string[] attributes = ["any", "fire", "water", "wood", "light", "dark"];

    /// <param name="drawsOne">True if only one of the entries is given, drawn by weight.</param>
    public static int Add(Design design, int key, Row referrer, IEnumerable<Portion> entries, bool drawsOne = false)
    {
        var row = design["table_reward"].Add(key, referrer.Source).Set("select_type", drawsOne ? 1 : 0);
        var slot = 0;
        foreach (var entry in entries)
        {
            if (++slot > RewardTable.MaxEntries)
                throw new ContentException($"{referrer.Source}: a reward has at most {RewardTable.MaxEntries} prizes");
            var (type, itemKey) = TypeAndKey(design, entry, referrer);
            // The last field is a chance or, if one entry is drawn, a weight. "water 3 50%" gives
            // 5000, and an entry without a third word gives 10000 in both cases.
            row.Set($"item_type_{slot}", type)
                .Set($"item_key_{slot}", itemKey)
                .Set($"item_value_{slot}", entry.Amount)
                .Set($"item_probable_{slot}", entry.Chance);
            if (slot == 1)
                row.Set("reward_type", Goods.Find(entry.Id)?.Type ?? 0);
        }
        return key;
    }

    /// <summary>
    /// Goods come first, then the two patterns, then items. "roraz:special:water" gives 10 * 2 + 2
    /// = 22, and "card:3" gives 3. A card without a number is looked up as an item.
    /// </summary>
    static (int Type, int Key) TypeAndKey(Design design, Portion entry, Row referrer) =>
        Goods.Find(entry.Id) is { } goods ? (goods.RewardType, 0)
        : entry.Id.Split(':') switch
        {
            ["roraz", var rarity, var attribute] => (Goods.AnyCreature,
                10 * rarities.NumberOf(rarity, referrer) + attributes.NumberOf(attribute, referrer)),
            ["card", var grade] when int.TryParse(grade, out var number) => (Goods.AnyCard, number),
            _ => (Goods.ItemReward, entry.ItemKey(design, referrer)),
        };
}
