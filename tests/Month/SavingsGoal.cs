/*
 * Looks up what selected purchases cost, reading the game's tables anew on each access, so the
 * tables must be loaded first.
 */
using Game;
using QZO.TBL;

namespace Tests.Month;

/// <summary>An expensive offer that a player saves for, with its price from the tables.</summary>
sealed record SavingsGoal(string Name, EGoodsType Goods, int Price)
{
    // Offers of the shops.
    public const int FivePremiumEggs = 2002, FiveNormalEggs = 2004, BasketOfKolva = 2102, KingMango = 3005;
    public const int GoldenEgg = 3001;
    const int CardBox = 1017, SpecialCard = 3010, TownHall = 10011;

    public static int HillDeck => DeckOffer(2);
    static int RoyalDeck => DeckOffer(1008);

    /// <summary>
    /// Town Hall is priced from table_decoopt instead of the shop, and its currency is written here
    /// by hand, so it doesn't follow the table.
    /// </summary>
    public static IEnumerable<SavingsGoal> All =>
    [
        Offer("five normal eggs", FiveNormalEggs), Offer("five premium eggs", FivePremiumEggs), Offer("Card Box", CardBox),
        Offer("Golden Egg", GoldenEgg), Offer("special card", SpecialCard), Offer("King Mango", KingMango), Offer("Royal Deck", RoyalDeck),
        new("Town Hall", EGoodsType.Kolva, table_decoopt.Data.GetItem(TownHall)!._price_value),
    ];

    /// <summary>
    /// The first deck offer whose _type_key equals the kind wins, so HillDeck is the key of the
    /// first one with 2. The ! checks nothing at run time.
    /// </summary>
    static int DeckOffer(int kind) =>
        table_shop.Data._list.Find(offer => offer._item_type == CShopItemData.RewardTypeDeck && offer._type_key == kind)!._key;

    /// <summary>
    /// Takes currency and price from the same properties that MonthOfPlay.Buy checks, so a goal's
    /// price matches what Buy demands before any reserve.
    /// </summary>
    static SavingsGoal Offer(string name, int key)
    {
        var offer = new CShopItemData(key);
        return new(name, offer.eCvtPriceType, offer.nPriceValue);
    }
}
