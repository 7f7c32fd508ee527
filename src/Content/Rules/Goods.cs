using Game;

namespace Content;

/// <summary>A kind of goods with its three numbers: the tables number goods, rewards and prices differently.</summary>
/// <param name="Type">Its value in <see cref="EGoodsType"/>.</param>
/// <param name="RewardType">Its type in a reward, or as the content of a shop offer.</param>
/// <param name="PriceType">Its type in a price; 0 if nothing costs it.</param>
sealed record Goods(string Id, int Type, int RewardType, int PriceType)
{
    /// <summary>Coins and Kolva have the same number as goods, reward and price.</summary>
    public const int Coin = 1, Kolva = 2;

    /// <summary>Types of rewards and offers that are no goods.</summary>
    public const int CreatureReward = 10, ItemReward = 11;
    public const int ItemOffer = CShopItemData.RewardTypeItem, DeckOffer = CShopItemData.RewardTypeDeck;

    /// <summary>The cost type of extensions that cost a ticket.</summary>
    public const int ExtensionTicket = (int)EGoodsType.Craft;

    /// <summary>
    /// Rewards for which the server draws a creature or a card. The key of a creature reward is 10 * rarity +
    /// attribute (0 = any), and its amount is the initial grade. The key of a card reward is the grade.
    /// </summary>
    public const int AnyCreature = 20, AnyCard = 21;

    static readonly Goods[] all =
    [
        new("coin", Coin, Coin, Coin), new("kolva", Kolva, Kolva, Kolva),
        new("banana", 3, 5, 0), new("heart", 4, 4, 6),
        new("mana", 5, 3, 3), new("ticket", 6, 12, 0), new("croud", 9, 14, 7),
    ];

    public static Goods? Find(string id) => all.FirstOrDefault(goods => goods.Id == id);

    public static Goods FindRequired(string id, Row referrer) =>
        Find(id) ?? throw new ContentException($"{referrer.Source}: there are no goods called '{id}'");
}
