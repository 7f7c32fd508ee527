/*
 * Runs the shop: it draws the daily offers, sells from all shops and refills bananas and altar
 * tickets. DailyOffers holds both the drawn offers, each with its own buy_count, and the number of
 * packages bought. Buy checks the request, books the purchase against these limits, takes the
 * payment and then lets Deliver hand over the goods. Several checks come after a change, so the
 * code relies on a refusal undoing what the request has done so far.
 */
using Game;
using QZO.TBL;
using static Game.AccountGoodsVO;

namespace Server.Operations;

/// <summary>The shop: today's offers, purchases in all shops, and refills for Kolva.</summary>
static class ShopOperations
{
    /// <summary>The number of offers that the shop draws for a player each day.</summary>
    const int OfferCount = 9;

    [Stored("shop-day")]
    sealed class DailyOffers : Daily
    {
        /// <summary>
        /// The drawn offers. Buy raises buy_count in these same entries, and an empty list makes
        /// Offers draw new ones.
        /// </summary>
        public List<AccountShopItemVO> Offers = [];

        /// <summary>How many of each package were bought today, by key.</summary>
        public Dictionary<int, int> Packages = [];
    }

    public static ResShopGetItemList Offers(Player player, ReqShopGetItemList request)
    {
        var today = player.EditDaily<DailyOffers>();
        if (request.reset_list)
        {
            // Paid before the counter is raised, so that this refresh is priced by the earlier
            // ones only.
            player.Pay(GOODS_TYPE_KOLVA,
                Doubling.Price(SystemValues.ShopRefreshPrice, player.Count(GOODS_TYPE_SHOPITEM_REFRESH_TIME),
                    SystemValues.ShopRefreshDoublings));
            player.Add(GOODS_TYPE_SHOPITEM_REFRESH_TIME, 1);
        }
        // A redraw builds new entries, so the purchases counted in the old ones no longer apply.
        if (request.reset_list || today.Offers.Count == 0) DrawOffers(player, today);
        return new() { item_list = today.Offers, remainTime = (long)player.DayLeft.TotalMilliseconds };
    }

    static void DrawOffers(Player player, DailyOffers today)
    {
        var offers = TableManager.GetShopItemList(CShopItemData.FirstDailyOfferKey, int.MaxValue).ToArray();
        // The sort below is stable and keeps this random order among offers that are equally
        // ranked. With two guaranteed offers in the table, the other seven places go to the first
        // seven of the rest in shuffled order.
        ServerRandom.Source.Shuffle(offers);
        // those that the shop has every day come first, so that they are always among the drawn ones
        today.Offers = [.. offers
            .OrderByDescending(offer => SystemValues.GuaranteedShopOffers.Any(key => key == offer._key))
            .Take(OfferCount).OrderBy(offer => offer._key)
            .Select(offer =>
                new AccountShopItemVO
                {
                    account_sid = player.Sid, shop_key = offer._key, reg_date = Player.FormatTime(player.Now),
                })];
    }

    /// <summary>Returns the packages that are sold out for today.</summary>
    public static ResShopPackageList Packages(Player player, ReqShopPackageList request) => new()
    {
        list_package = [.. player
            .EditDaily<DailyOffers>().Packages
            .Where(bought => bought.Value >= TableManager.GetShopItem(bought.Key)?._max_count)
            .Select(bought => new PackageVO { shop_key = bought.Key, buy_count = bought.Value, buy_max_count = bought.Value })],
    };

    /// <summary>Sells an offer of any shop.</summary>
    public static ResShopBuy Buy(Player player, ReqShopBuy request)
    {
        // The offer is read from the table by its key, so price, amount and limits come from there
        // and the request supplies only key and count.
        var offer = TableManager.GetShopItem(request.shop_key) ?? throw new RefusedException(eResult.NotExist);
        int count = request.buy_count;
        // This limits a single request. Daily offers and packages are also checked against the
        // day's total below; for other offers this is the only limit on the number.
        RefusedException.ThrowIf(count < 1 || count > offer._max_count);
        // The player's castle decides which shops sell to the player. An offer of another shop is
        // answered as if it did not exist.
        RefusedException.ThrowIf(!player.Read<Castle>().Sells((ECroudShop)offer._sell_type), eResult.NotExist);
        var reply = new ResShopBuy { buyShopKey = offer._key, resReward = new() { result = eResult.Success } };
        if (CShopItemData.IsDailyOffer(offer._key))
        {
            // Being in the table is not enough for a daily offer: it must be among those drawn for
            // this player.
            reply.shopItemVo = player.EditDaily<DailyOffers>().Offers.Find(one => one.shop_key == offer._key)
                ?? throw new RefusedException(eResult.NotExist);
            reply.shopItemVo.buy_count += count; // a refusal rolls this back
            RefusedException.ThrowIf(reply.shopItemVo.buy_count > offer._max_count, eResult.ShopAlreadyBuy);
        }
        else if (offer._sell_type == CShopItemData.SellTypePackage)
        {
            var bought = player.EditDaily<DailyOffers>().Packages;
            // The new total is stored first and then checked. With a limit of 5, 3 bought and 3
            // more wanted, the total of 6 is refused. A total of exactly the limit passes, and
            // Packages then lists the package as sold out.
            bought[offer._key] = bought.GetValueOrDefault(offer._key) + count;
            RefusedException.ThrowIf(bought[offer._key] > offer._max_count, eResult.ShopAlreadyBuy);
        }
        // The cast makes the multiplication run in long, so a high price times the count does not
        // overflow an int.
        player.Pay(Player.GoodsKey(CShopItemData.ConvertPriceType(offer._price_type)),
            (long)offer._price_value * count);
        Deliver(player, offer, offer._item_value * count, reply.resReward);
        return reply;
    }

    /// <summary>
    /// Hands over what was bought and enters random and ordinary rewards in the reply's ResReward.
    /// Buy calls it after payment, so a refusal in here has to undo the payment too.
    /// </summary>
    static void Deliver(Player player, table_shop.Data.Values offer, int amount, ResReward reward)
    {
        switch (offer._item_type)
        {
            case CShopItemData.RewardTypeRandom:
                // Room is checked again before each egg because the one before may have taken the
                // last place. With three free places and five eggs that each give a monster, the
                // fourth is refused and with it the whole purchase.
                for (int egg = 0; egg < amount; egg++)
                {
                    RefusedException.ThrowIf(!player.HasRoomForMonster);
                    player.GiveReward(offer._type_key, reward);
                }
                break;
            case CShopItemData.RewardTypeDeck:
                GuardDecks.Add(player, offer._type_key);
                break;
            default:
                // GoodsKeyOfReward gives 0 for rewards that are not goods, and these skip the
                // check. For goods the new total must stay below MaxGoods; reaching it exactly is
                // already refused.
                RefusedException.ThrowIf(Player.GoodsKeyOfReward(offer._item_type) is not 0 and var goods
                    && player.Count(goods) + amount >= CShopItemData.MaxGoods);
                player.AddToReward(reward, offer._item_type, offer._type_key, amount);
                break;
        }
    }

    /// <summary>
    /// Each refill raises the price of the next through the counter, up to BananaRefillDoublings.
    /// Whether the bananas are full is checked only in Refill, after payment.
    /// </summary>
    public static ResShopBuyBanana FillBananas(Player player, ReqShopBuyBanana request)
    {
        player.Pay(GOODS_TYPE_KOLVA,
            Doubling.Price(SystemValues.BananaRefillPrice, player.Count(GOODS_TYPE_BANANA_REFRESH_TIME),
                SystemValues.BananaRefillDoublings));
        player.Add(GOODS_TYPE_BANANA_REFRESH_TIME, 1);
        Refill(player, GOODS_TYPE_BANANA);
        return new();
    }

    /// <summary>
    /// The price is fixed and no counter is kept. Refill makes the same check for full goods, but
    /// testing here first gives the client the result code meant for tickets.
    /// </summary>
    public static ResShopBuyAltarTicket FillTickets(Player player, ReqShopBuyAltarTicket request)
    {
        // the tickets may have regenerated while the player was being asked
        RefusedException.ThrowIf(player.Count(GOODS_TYPE_ALTAR_TICKET) >= player.MaxOf(GOODS_TYPE_ALTAR_TICKET),
            eResult.MailbboxMaximumAltarTicket);
        player.Pay(GOODS_TYPE_KOLVA, SystemValues.AltarTicketPrice);
        Refill(player, GOODS_TYPE_ALTAR_TICKET);
        return new();
    }

    /// <summary>Fills up goods that were paid for. If they are full, it refuses, which undoes the payment.</summary>
    static void Refill(Player player, int goods)
    {
        RefusedException.ThrowIf(player.Count(goods) >= player.MaxOf(goods));
        player.Fill(goods);
    }
}
