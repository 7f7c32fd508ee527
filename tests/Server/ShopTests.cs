/*
 * Buys from the shop as one player and checks prices, delivery, refusals, daily offers, packages
 * and the odds of eggs. The constructor joins as Mara, Arrange then sets her purse or creatures
 * directly on the server, and BuyRequest builds the purchase. Ask is used where the reply matters
 * and Result where a refusal is expected. Tests that move the clock by days log in again, because
 * the session has expired by then.
 */
using Game;
using QZO.TBL;
using Server;
using static Game.AccountGoodsVO;

namespace Tests.Server;

public sealed class ShopTests : ServerTest
{
    const int PremiumEgg = 2001, FivePremiumEggs = 2002, NormalEgg = 2003, Coins = 2201, NestBasket = 5001;
    const int Potions = 3007, HillDeck = 40002;

    /// <summary>
    /// xUnit creates an instance for each test case, so each one starts with a new player.
    /// </summary>
    public ShopTests() => Join("Mara");

    static ReqShopBuy BuyRequest(int key, int count = 1) => new() { shop_key = key, buy_count = count };

    /// <summary>
    /// Sets the amounts instead of adding to them, so tests can compare with exactly 5,000,000
    /// afterwards.
    /// </summary>
    void MakeRich() => Arrange(static player =>
    {
        int[] purse = [GOODS_TYPE_COIN, GOODS_TYPE_KOLVA, GOODS_TYPE_HART, GOODS_TYPE_MANABIT, GOODS_TYPE_CROWD_COIN];
        foreach (int goods in purse) player.Set(goods, 5_000_000);
    });

    [Theory]
    [InlineData(Coins, 2, GOODS_TYPE_KOLVA, 10)]
    [InlineData(2101, 1, GOODS_TYPE_COIN, 18_000)]
    [InlineData(NormalEgg, 1, GOODS_TYPE_HART, 50)]
    [InlineData(Potions, 3, GOODS_TYPE_CROWD_COIN, 60)]
    [InlineData(HillDeck, 1, GOODS_TYPE_COIN, 40_000)]
    public void An_offer_costs_its_price_in_its_own_goods(int key, int count, int goods, int price)
    {
        // One less than the price must be refused and the exact price must leave 0. Two coin
        // offers cost 10 kolva, so 9 are too few.
        Arrange(player => player.Set(goods, price - 1));
        Assert.NotEqual(eResult.Success, Result(BuyRequest(key, count)));
        Arrange(player => player.Set(goods, price));
        Ask(BuyRequest(key, count));
        Assert.Equal(0, Goods(goods));
    }

    [Fact]
    public void Offers_that_are_paid_for_are_delivered()
    {
        MakeRich();
        // One offer brings 2800 coins, so two bring 5600. The potions come in tens, so three
        // offers bring 30.
        Assert.Equal(5600, Ask(BuyRequest(Coins, 2)).data.resReward.coin);
        Assert.Equal(30, Ask(BuyRequest(Potions, 3)).data.resReward.item_list.Single().add_count);
        Ask(new ReqKingDeckList());
        Ask(BuyRequest(HillDeck));
        Assert.Equal([(1, 1), (2, 2)],
            Ask(new ReqKingDeckList()).data.deck_list.Select(deck => (deck.deck_index, deck.kingdeck_key)));
    }

    [Fact]
    public void An_offer_that_cannot_be_delivered_costs_nothing()
    {
        MakeRich();
        Arrange(static player =>
        {
            // The purchase would reach MaxGoods exactly, and that is already refused.
            player.Set(GOODS_TYPE_COIN, CShopItemData.MaxGoods - 2800); // the offer would add 2800
            // Leaves exactly four free slots, so five eggs must be refused as a whole while four
            // still fit.
            while (player.Monsters.List.Count < player.Space(1).Slots - 4)
                player.AddMonster(SystemValues.LessonCreature);
        });
        // Besides the offers without room, these have counts of zero and below, a count that
        // overflows an int when multiplied by a price above 1, and the key 77.
        ReqShopBuy[] refused =
        [
            BuyRequest(Coins), BuyRequest(FivePremiumEggs), BuyRequest(PremiumEgg, 5),
            BuyRequest(2301, 0), BuyRequest(2301, -1), BuyRequest(2301, int.MaxValue), BuyRequest(77),
        ];
        Assert.All(refused, request => Assert.NotEqual(eResult.Success, Result(request)));
        Assert.Equal((eResult.Failed, eResult.MailbboxMaximumAltarTicket),
            (Result(new ReqShopBuyBanana()), Result(new ReqShopBuyAltarTicket())));
        Assert.Equal(5_000_000, Owned(GOODS_TYPE_KOLVA));
        // Four eggs fit, which shows that the refusal of five was about space and not about the
        // offer.
        Assert.Equal(4, Ask(BuyRequest(PremiumEgg, 4)).data.resReward.roraz_list.Count);
    }

    [Fact]
    public void The_shop_sells_only_todays_offers()
    {
        MakeRich();
        var offers = Ask(new ReqShopGetItemList()).data.item_list.ConvertAll(offer => offer.shop_key);
        Assert.All(SystemValues.GuaranteedShopOffers, offer => Assert.Contains(offer.Value, offers));
        // Takes the first key from 1001 to 1024 that is not on offer today. First would throw if
        // all 24 were.
        Assert.Equal(eResult.NotExist, Result(BuyRequest(Enumerable.Range(1001, 24).Except(offers).First())));
        int limit = TableManager.GetShopItem(offers[0])!._max_count;
        for (int bought = 1; bought <= limit; bought++)
            Assert.Equal(bought, Ask(BuyRequest(offers[0])).data.shopItemVo.buy_count);
        Assert.Equal(eResult.ShopAlreadyBuy, Result(BuyRequest(offers[0])));
        // An offer that is sold out stays in its place in the list, with its count at the limit.
        Assert.Equal(limit, Ask(new ReqShopGetItemList()).data.item_list[0].buy_count);
        clock.Time = clock.Time.AddDays(1);
        Login("id of Mara");
        Assert.Equal(eResult.NotExist, Result(BuyRequest(offers[1])));
    }

    [Theory]
    [InlineData("bananas", 20, 40, 80, 160, 160)]
    [InlineData("offers", 5, 10, 20, 40, 40)]
    public void The_price_of_a_refill_doubles_each_time_until_the_next_day(string refill, params int[] prices)
    {
        MakeRich();
        // Select is lazy, so the comparison itself buys one refill for each expected price, in
        // order. The values only set the number of purchases.
        Assert.Equal(prices, prices.Select(_ => Price()));
        clock.Time = clock.Time.AddDays(1);
        Login("id of Mara");
        Assert.Equal(prices[0], Price());

        int Price()
        {
            // Starts each purchase from 7 bananas, so a refill must give 60 while new offers must
            // leave the 7 untouched.
            Arrange(static player => player.Set(GOODS_TYPE_BANANA, 7));
            long before = Owned(GOODS_TYPE_KOLVA);
            if (refill == "bananas") Ask(new ReqShopBuyBanana());
            else Ask(new ReqShopGetItemList { reset_list = true });
            Assert.Equal(refill == "bananas" ? 60 : 7, Owned(GOODS_TYPE_BANANA));
            return (int)(before - Owned(GOODS_TYPE_KOLVA));
        }
    }

    [Fact]
    public void A_package_and_the_login_reward_come_once_a_day_even_if_the_clock_is_set_back()
    {
        MakeRich();
        // The days are added to the clock one after another, which gives the days 0, 0, 1, 0, 1,
        // 301 and 2. Days 0 and 1 count once even when the clock returns to them. Day 2 is new
        // although day 301 came before it, so a clock that was once far ahead does not block later
        // rewards.
        foreach (var (days, isNew) in ((int, bool)[])[(0, true), (0, false), (1, true), (-1, false), (1, false), (300, true), (-299, true)])
        {
            clock.Time = clock.Time.AddDays(days);
            Login("id of Mara");
            // The list names the packages already bought that day, so it has to be requested
            // before the purchase below.
            Assert.Equal(isNew ? [] : [NestBasket],
                Ask(new ReqShopPackageList()).data.list_package.Select(package => package.shop_key));
            Assert.Equal(isNew ? eResult.Success : eResult.ShopAlreadyBuy, Result(BuyRequest(NestBasket)));
            Assert.Equal(isNew, Ask(new ReqAttend()).data.recv_reward);
        }
    }

    [Theory]
    [InlineData(NestBasket, "Two eggs and the blankets to hatch them.", "1 Striped Egg, 1 Dotted Egg, 3 Warm Blanket")]
    [InlineData(5002, "Skill Books, Leader Books and Starfruits, two of each.", "2 Skill Book, 2 Leader Book, 2 Starfruit")]
    [InlineData(5003, "Ten potions and four scrolls.", "10 Potion, 1 Scroll of Fire, 1 Scroll of Ice, 2 Scroll of Healing")]
    public void A_package_contains_what_its_text_promises(int key, string promise, string contents)
    {
        // A package arrives as a single box, and using the box gives its contents.
        var box = Ask(BuyRequest(key)).data.resReward.item_list.Single();
        var things = Ask(new ReqInvenUseItem { inven_item_key = box.item_key }).data.resReward.item_list
            .ConvertAll(thing => (Count: thing.add_count, Item: new CBaseItem(thing.item_key, 0)));
        Assert.Equal(promise, TableManager.GetString(TableManager.GetShopItem(key)!._desc_key));
        Assert.Equal(contents, string.Join(", ", things.Select(thing => $"{thing.Count} {thing.Item.strName}")));
        // Hatching needs as many blankets as the grades of the eggs add up to, 3 for the first
        // package. Without eggs both sums are 0.
        Assert.Equal(things.Where(thing => thing.Item.eCategory == EItemCategory.Egg).Sum(egg => egg.Count * egg.Item.nGrade),
            things.Where(thing => thing.Item.nKey == CBaseItem.Blanket).Sum(blankets => blankets.Count));
    }

    [Theory]
    [InlineData(PremiumEgg, new[] { 2, 3, 4 }, 50, 42, 8)]
    [InlineData(NormalEgg, new[] { 1, 1, 1 }, 85, 14, 1)]
    public void Eggs_hatch_with_the_chances_that_the_shop_shows(int key, int[] grades, params int[] percents)
    {
        MakeRich();
        // A fixed seed makes the draws the same in each run.
        ServerRandom.Source = new(1);
        var hatched = new List<table_roraz.Data.Values>();
        for (int hundreds = 0; hundreds < 10; hundreds++)
        {
            // Makes room for the next hundred eggs.
            Arrange(static player => player.Monsters.List.Clear());
            var bought = Ask(BuyRequest(key, 100)).data.resReward.roraz_list;
            hatched.AddRange(bought.Select(roraz => TableManager.GetRoraz(roraz.roraz_key)!));
        }
        // Rarities start at 1, so rarity 1 belongs to the first grade in the array.
        Assert.All(hatched, roraz => Assert.Equal(grades[roraz._roraz_rarity - 1], roraz._grade));
        // Of 1000 eggs, a count divided by 10 is a percentage. The tolerance is 0.9 times the root
        // of the expected value, about 6.4 points for 50 percent and 0.9 for 1 percent. That is at
        // least 2.8 standard deviations.
        foreach (var (i, percent) in percents.Index())
            Assert.InRange(hatched.Count(roraz => roraz._roraz_rarity == i + 1) / 10.0 - percent,
                -Math.Sqrt(percent) * 0.9, Math.Sqrt(percent) * 0.9);
    }
}
