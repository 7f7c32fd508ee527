/*
 * Fills one reward row from a list of prizes, a numbered group of four fields for each. Add counts
 * the slots and asks TypeAndKey for the code and key that stand for a prize.
 */
namespace Content;

/// <summary>Writes prizes into a row of the reward table.</summary>
static class Prizes
{
    static readonly string[] rarities = ["any", "normal", "special", "unique"];
    static readonly string[] attributes = ["any", "fire", "water", "wood", "light", "dark"];

    /// <param name="drawsOne">True if only one of the prizes is given, drawn by weight.</param>
    public static int Add(Design design, int key, Row user, IEnumerable<Portion> prizes, bool drawsOne = false)
    {
        // Callers choose the key, and RewardWriter and Rewards add to this table too, so their
        // ranges must not meet.
        var row = design["table_reward"].Add(key, user.Source).Set("select_type", drawsOne ? 1 : 0);
        var slot = 0;
        foreach (var prize in prizes)
        {
            // Slots count from 1, and the check comes before the fields of a surplus slot are
            // written.
            if (++slot > Loot.Slots)
                throw new ContentException($"{user.Source}: a reward has at most {Loot.Slots} prizes");
            var (type, itemKey) = TypeAndKey(design, prize, user);
            row.Set($"item_type_{slot}", type)
                .Set($"item_key_{slot}", itemKey)
                .Set($"item_value_{slot}", prize.Amount)
                .Set($"item_probable_{slot}", prize.Chance);
            // The first prize alone decides the reward_type of the row, which is 0 if that prize
            // is not among the Goods.
            if (slot == 1)
                row.Set("reward_type", Goods.Find(prize.Id)?.Type ?? 0);
        }
        return key;
    }

    static (int Type, int Key) TypeAndKey(Design design, Portion prize, Row user) =>
        Goods.Find(prize.Id) is { } goods ? (goods.Reward, 0)
        : prize.Id.Split(':') switch
        {
            ["roraz", var rarity, var attribute] => (Goods.AnyCreature,
                10 * rarities.Number(rarity, user) + attributes.Number(attribute, user)),
            ["card", var grade] when int.TryParse(grade, out var number) => (Goods.AnyCard, number),
            _ => (Goods.ItemReward, prize.Item(design, user)),
        };
}
