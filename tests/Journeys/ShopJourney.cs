/*
 * Plays through purchases in the shop as a player would: the tests press widgets by their visible
 * text, answer the questions that open and compare the client's data with the expected balances.
 * EditAccount and OnServer prepare balances, full bags or sold-out offers, and AssertSameAsServer
 * checks after a purchase that client and server agree. Expected sums in Kolva start from 100
 * unless a test sets its own. Tests about daily stock move the clock close to the change of day
 * first, so their steps depend on that order.
 */
using Engine;
using Game;
using Server.Operations;
using static Game.AccountGoodsVO;

namespace Tests.Journeys;

public sealed class ShopJourney : InTheLobby
{
    static int Kolva => Data.GetGoodsCount(EGoodsType.Kolva);

    /// <summary>
    /// Chooses the button by its type because the callers accept whichever offer is found, whatever
    /// it costs.
    /// </summary>
    void PressPrice() => Press(static widget => widget is PriceButton, "a price");

    [Fact]
    public void An_egg_is_bought_and_opened()
    {
        int before = Data.GetInvenRorazList().Count;
        Press("Shop");
        Press("Roraz eggs");
        See("Unique 8%");
        Press("Premium egg ×1");
        CloseMessage("Buy 1 premium egg for 30 Kolva?", "Buy");
        Press("Tap the egg!");
        Until(() => Data.GetInvenRorazList().Exists(roraz => Shows(roraz.m_strName)), "the hatched monster");
        Back();
        // The egg costs 30 of the 100 Kolva, which leaves 70, and adds one monster to the bag.
        Assert.Equal((70, before + 1), (Kolva, Data.GetInvenRorazList().Count));
        AssertSameAsServer();

        Press("Premium egg ×5");
        CloseMessage("Not enough Kolva.", "To the shop");
        See("300 Kolva");
        Back();
        // Adding monsters until HasRoomForMonster is false keeps the refusal below independent of
        // the bag's capacity.
        EditAccount(static player =>
        {
            while (player.HasRoomForMonster) player.AddMonster(SystemValues.LessonCreature);
        });
        Press("Normal egg ×1");
        See("not enough room");
    }

    [Fact]
    public void A_normal_egg_does_not_have_a_golden_shell()
    {
        Press("Shop");
        Press("Roraz eggs");
        Press("Normal egg ×1");
        Press("Buy");
        See("Tap the egg!");
        // Single also fails the test if there is no such sprite or more than one.
        var shell = Stage.FindAll<Sprite>().Single(static sprite => sprite.Node.Name == "Shell");
        Assert.Equal("big-Egg_01", shell.Image);
    }

    [Fact]
    public void The_folder_of_the_printed_cards_opens()
    {
        List<Uri> opened = [];
        // Records the address instead of opening a folder on the machine that runs the tests;
        // Assert.Single below then proves that it was opened once.
        Device.OpenUri = opened.Add;
        Press("Shop");
        Press("Cards to print");
        CloseMessage("Print cards.pdf");
        Assert.True(File.Exists(Path.Combine(Assert.Single(opened).LocalPath, "cards.pdf")));
    }

    [Fact]
    public void Sold_out_packages_are_hidden_until_the_next_day()
    {
        Press("Shop");
        // The order matters: a package must be bought before the next name is looked for, and the
        // third purchase leads to the sold-out text.
        foreach (string package in (string[])["Nest Basket", "School Bag", "Castle Kit"])
        {
            See(package);
            Press("Package");
            Press("Buy");
            CloseMessage("You received");
            Until(static () => Screens.IsOpen(EUIPage.UIPopupItemInfo), "the box");
            Back();
        }
        See("Today's packages are sold out");
        AssertSameAsServer();
        Back();
        MoveClockToDayChange(secondsAfter: 1);
        Press("Shop");
        See("Nest Basket");
    }

    [Fact]
    public void The_offers_are_updated_after_a_purchase_in_another_window_and_on_a_new_day()
    {
        // The offer that PressPrice finds may be priced in one of several goods, so the player
        // gets plenty of all four.
        EditAccount(static player =>
            Array.ForEach([GOODS_TYPE_COIN, GOODS_TYPE_KOLVA, GOODS_TYPE_HART, GOODS_TYPE_MANABIT],
                goods => player.Set(goods, 90_000)));
        // The ten seconds left must cover the purchase, because the end of the test waits for
        // midnight to pass.
        MoveClockToDayChange(secondsAfter: -10);
        Press("Shop");
        Press("Today's offers");
        Press("Restock 5");
        CloseMessage("Restock the shelves for 5 Kolva?", "Restock");
        See("Restock 10");
        int stock = Data.GetShopItemList().Sum(static offer => offer.nRemainCount);
        PressPrice();
        Press("Buy");
        See("purchased!");
        Assert.Equal(stock - 1, Data.GetShopItemList().Sum(static offer => offer.nRemainCount));
        AssertSameAsServer();

        // Uses up the offers on the server alone. The client still shows prices, so its next
        // purchase is refused and makes it update the page.
        OnServer(static player =>
            ShopOperations.Offers(player, new()).item_list.ForEach(static offer => offer.buy_count = 99));
        PressPrice();
        Press("Buy");
        CloseMessage("You've already bought this.");
        See("Sold out");
        // The restock price had risen from 5 to 10, so seeing 5 again means that the new day has
        // begun; the sold-out marks must be gone with it.
        See("Restock 5");
        Assert.False(Shows("Sold out"));
    }

    [Fact]
    public void A_question_about_todays_offers_closes_when_the_day_ends()
    {
        MoveClockToDayChange(secondsAfter: -10);
        Press("Shop");
        Press("Today's offers");
        Press("Restock 5");
        See("Restock the shelves for 5 Kolva?");
        // Nobody answers the question. It has to close by itself at the change of day, with the
        // restock neither carried out nor paid for.
        Until(static () => !Screens.IsOpen(EUIPage.UIPopup), "the question to close");
        See("Restock 5");
        Assert.Equal(100, Kolva);
    }

    [Fact]
    public void Offers_that_were_not_loaded_can_be_requested_again()
    {
        NetManager.Instance.InitDayRefreshList();
        NetManager.Instance.RemoveAPIEvent(ENetAPI_ID.SHOP); // the game ignores the replies
        Press("Shop");
        Press("Today's offers");
        RunFor(1);
        Assert.False(CanPress("Restock"));
        NetManager.Instance.InitAPIEvent(ENetAPI_ID.SHOP);
        CloseMessage("haven't arrived", "Try again");
        See(" left");
    }

    [Theory]
    [InlineData(EGoodsType.Coin, 2_800, "2,800 Coins", EGoodsType.Kolva, 5, "5 Kolva")]
    [InlineData(EGoodsType.Heart, 30, "30 Hearts", EGoodsType.Kolva, 5, "5 Kolva")]
    [InlineData(EGoodsType.Kolva, 10, "10 Kolva", EGoodsType.Coin, 18_000, "18,000 Coins")]
    public void The_plus_beside_goods_opens_their_shop_which_sells_up_to_two_billion(
        EGoodsType goods, int amount, string offer, EGoodsType priceType, int price, string priceInWords)
    {
        // The largest amount a player can carry. For 2,800 Coins, a balance of 1,999,997,200 would
        // end at 2,000,000,000 and is refused, while 1,999,997,199 ends exactly at the limit and
        // is accepted.
        const int Max = 1_999_999_999;
        void SetGoods(int count) => EditAccount(player =>
        {
            player.Set(global::Server.Player.GoodsKey(goods), count);
            // Twice the price, so that one purchase leaves exactly one price behind: 10 Kolva
            // become 5. A second charge would show in the final comparison.
            player.Set(global::Server.Player.GoodsKey(priceType), 2 * price);
        });
        void PressOffer() => Press(widget => widget is PriceButton && HasTextOrName(widget, $"{price:N0}"), offer);

        // The plus has no text of its own to search for, so it is found in the player's info bar
        // by the goods' picture, whose name equals the enum value.
        Press(widget => widget.Node.GetInParents<UIMyInfo>() != null
            && widget.Node.GetAllInChildren<Sprite>().Any(sprite => sprite.Image == $"{goods}"), $"{goods}");
        See(offer);
        SetGoods(Max + 1 - amount);
        PressOffer();
        CloseMessage("You can't carry any more.");
        SetGoods(Max - amount);
        PressOffer();
        CloseMessage($"Buy {offer} for {priceInWords}?", "Buy");
        See("purchased!");
        Assert.Equal((Max, price), (Data.GetGoodsCount(goods), Data.GetGoodsCount(priceType)));
        AssertSameAsServer();

        Back();
        Until(() => CanPress("Adventure"), "the lobby");
    }

    [Fact]
    public void Bananas_are_refilled_only_when_some_are_missing()
    {
        Screens.OpenShopPage((int)EGoodsType.Banana);
        See("already full");
        Assert.False(CanPress("Refill"));
        EditAccount(static player => player.Set(GOODS_TYPE_BANANA, 2));
        CloseMessage("Refill your Bananas for 20 Kolva?", "Refill");
        See("Bananas refilled!");
        Assert.Equal((80, 60), (Kolva, Bananas));

        Account.UpdateGoods(EGoodsType.Banana, 59); // the last one has only regenerated on the server
        Screens.OpenShopPage((int)EGoodsType.Banana);
        // The client believes that one Banana is missing and offers the refill; the server refuses
        // it, and the 80 Kolva stay untouched.
        Press("Refill");
        CloseMessage("already full");
        Assert.Equal((80, 60), (Kolva, Bananas));
    }
}
