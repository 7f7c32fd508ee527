namespace Content;

/// <summary>Writes what somebody wins into a row of the reward table.</summary>
static class Prizes
{
    const int Places = 10;
    static readonly string[] rarities = ["any", "normal", "special", "unique"];
    static readonly string[] attributes = ["any", "fire", "water", "wood", "light", "dark"];

    /// <param name="one">Only one of the prizes is given, drawn by its weight.</param>
    public static int Add(Design design, int key, Row user, IEnumerable<Portion> prizes, bool one = false)
    {
        var row = design["table_reward"].Add(key, user.Source).Set("select_type", one ? 1 : 0);
        var place = 0;
        foreach (var prize in prizes)
        {
            if (++place > Places)
                throw new ContentException($"{user.Source}: a reward has at most {Places} prizes");
            var (code, of) = Code(design, prize, user);
            row.Set($"item_type_{place}", code)
                .Set($"item_key_{place}", of)
                .Set($"item_value_{place}", prize.Amount)
                .Set($"item_probable_{place}", prize.Chance);
            if (place == 1)
                row.Set("reward_type", Goods.Find(prize.What)?.Type ?? 0);
        }
        return key;
    }

    static (int Code, int Key) Code(Design design, Portion prize, Row user) =>
        Goods.Find(prize.What) is { } goods ? (goods.Reward, 0)
        : prize.What.Split(':') switch
        {
            ["roraz", var rarity, var attribute] => (Goods.AnyCreature,
                10 * rarities.Number(rarity, user) + attributes.Number(attribute, user)),
            ["card", var grade] when int.TryParse(grade, out var number) => (Goods.AnyCard, number),
            _ => (Goods.ItemReward, prize.Item(design, user)),
        };
}
