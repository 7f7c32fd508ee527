/*
 * Shows a daily selection of shop offers and refills goods for Kolva. Offers returns the stored
 * shelves and has Draw fill them when they are empty or when the player pays for a new selection.
 * Refreshes and banana refills each have a counter, which sets the next price through Doubled;
 * tickets have a fixed price.
 */
using Game;
using static Game.AccountGoodsVO;

namespace Server.Operations;

/// <summary>The shop: today's shelves, and goods that are filled up for Kolva.</summary>
static class ShopOperations
{
    /// <summary>
    /// Offers from the key FirstOffer upwards can be drawn, and ShelfPlaces of them are shown.
    /// </summary>
    const int FirstOffer = 1001, ShelfPlaces = 9;

    [Stored("shop-day")]
    sealed class Shelves : Daily
    {
        public List<AccountShopItemVO> Offers = [];
    }

    public static ResShopGetItemList Offers(Player player, ReqShopGetItemList request)
    {
        var shelves = player.Daily<Shelves>();
        if (request.reset_list)
        {
            // The price is taken from the counter before it is raised. With a counter of 0 the
            // plain price is due, with 3 it is shifted left by 3, which is eight times as much,
            // unless the limit is lower.
            player.Pay(GOODS_TYPE_KOLVA, Doubled(SystemValues.ShelfRefreshPrice, player.Count(GOODS_TYPE_SHOPITEM_REFRESH_TIME), SystemValues.ShelfRefreshDoublings));
            player.Add(GOODS_TYPE_SHOPITEM_REFRESH_TIME, 1);
        }
        // A paid reset replaces the shelves even if they are full. Without one, the same offers
        // are returned until the list is empty.
        if (request.reset_list || shelves.Offers.Count == 0) Draw(player, shelves);
        return new() { item_list = shelves.Offers, remainTime = (long)player.DayLeft.TotalMilliseconds };
    }

    static void Draw(Player player, Shelves shelves)
    {
        var offers = TableManager.GetShopItemList(FirstOffer, int.MaxValue).ToArray();
        Lots.Source.Shuffle(offers);
        // Taking from the shuffled array makes the choice random. Sorting by key comes afterwards
        // and only sets the order of display; sorting first would pick the same lowest keys each
        // time.
        shelves.Offers = [.. offers.Take(ShelfPlaces).OrderBy(offer => offer._key)
            .Select(offer => new AccountShopItemVO { account_sid = player.Sid, shop_key = offer._key, reg_date = Player.Text(player.Now) })];
    }

    /// <summary>A price that doubles with each purchase of the day, up to a limit.</summary>
    static long Doubled(int price, long bought, int limit) => (long)price << (int)Math.Min(bought, Math.Min(limit, 30));

    /// <summary>The packages that can no longer be bought.</summary>
    public static ResShopPackageList Packages(Player player, ReqShopPackageList request) => new();

    public static ResShopBuyBanana FillBananas(Player player, ReqShopBuyBanana request)
    {
        // Bananas have their own counter and limit, so shelf refreshes do not make them dearer.
        player.Pay(GOODS_TYPE_KOLVA, Doubled(SystemValues.BananaRefillPrice, player.Count(GOODS_TYPE_BANANA_REFRESH_TIME), SystemValues.BananaRefillDoublings));
        player.Add(GOODS_TYPE_BANANA_REFRESH_TIME, 1);
        player.Fill(GOODS_TYPE_BANANA);
        return new();
    }

    public static ResShopBuyAltarTicket FillTickets(Player player, ReqShopBuyAltarTicket request)
    {
        player.Pay(GOODS_TYPE_KOLVA, SystemValues.AltarTicketPrice);
        player.Fill(GOODS_TYPE_ALTAR_TICKET);
        return new();
    }
}
