namespace Content;

/// <summary>A kind of goods with its three numbers: the tables number goods, rewards and prices differently.</summary>
sealed record Goods(string Id, int Type, int Reward, int Price)
{
    public const int ItemReward = 11, ItemOffer = 11, DeckOffer = 12, ExtensionTicket = 11;

    /// <summary>
    /// Rewards for which the server draws a creature or a card. The key of a creature reward is 10 * rarity +
    /// attribute (0 = any), and its amount is the initial grade. The key of a card reward is the grade.
    /// </summary>
    public const int AnyCreature = 20, AnyCard = 21;

    static readonly Goods[] all =
    [
        new("coin", 1, 1, 1), new("kolva", 2, 2, 2), new("banana", 3, 5, 0), new("heart", 4, 4, 6),
        new("mana", 5, 3, 3), new("ticket", 6, 12, 0), new("croud", 9, 14, 7),
    ];

    public static Goods? Find(string id) => all.FirstOrDefault(goods => goods.Id == id);

    public static Goods Named(string id, Row user) =>
        Find(id) ?? throw new ContentException($"{user.Source}: there are no goods called '{id}'");
}
