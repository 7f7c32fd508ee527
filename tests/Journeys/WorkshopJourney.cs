/*
 * Crafts blankets and buys crafting slots by pressing buttons by their labels, answering message
 * boxes and reading what the screen and the client's Data show. Each test opens the workshop
 * itself, and the blanket tests then place their order through OrderBlanket, which expects that
 * screen. Time passes by moving the server's clock and sending a request, whose reply brings the
 * client's clock along. Each test ends with AssertSameAsServer, since the client's copy of the
 * account could drift from the server's without a visible sign.
 */
using Engine;
using Game;
using QZO.TBL;
using Server.Operations;

namespace Tests.Journeys;

public sealed class WorkshopJourney : InTheLobby
{
    const int Timber = 2200022;

    static int OwnedTimber => Data.GetInvenItemVolume(EItemCategory.Item, Timber);
    static int OwnedBlankets => Data.GetInvenItemVolume(EItemCategory.Item, CBaseItem.Blanket);
    static bool IsMarked => Stage.Find<UIMenuBottom>()!.Node.FindBelow("CraftMark")!.Active;

    /// <summary>
    /// Takes the price from the table, so another price in the data doesn't break the tests. N0
    /// adds group separators, as in 1,500.
    /// </summary>
    static string Question =>
        $"Craft Warm Blanket ×1 for {table_recipe.Data.GetItem(CBaseItem.Blanket)!._cost_value:N0} Coins?";

    /// <summary>
    /// Needs the open workshop. The first press opens the choice of recipes, the second accepts the
    /// recipe shown there and the third confirms the price. The last digit is left out of
    /// "00:00:5", so 59 down to 50 seconds match.
    /// </summary>
    void OrderBlanket()
    {
        Press("Craft");
        CloseMessage("What shall we make?", "Craft");
        CloseMessage(Question, "Craft");
        See("00:00:5");
    }

    [Fact]
    public void A_blanket_is_made_while_the_player_is_away_and_collected()
    {
        int blankets = OwnedBlankets;
        Press("Workshop");
        OrderBlanket();
        Back();
        // The job had less than a minute left, so 57 seconds leave it under three: too early for
        // the mark now, but due within the four seconds allowed below.
        Player.ServerClock.Now += TimeSpan.FromSeconds(57);
        Player.Ask(new ReqShopGetItemList()); // updates the client's clock
        Assert.False(IsMarked);
        Until(static () => IsMarked, "the mark on the workshop", timeout: 4);
        Press("Workshop");
        Press("Collect");
        See("You made");
        Keys.Type('\n');
        RunFor(0.1f);
        Assert.False(Screens.IsOpen(EUIPage.UIPopupCraftResult));
        Assert.InRange(OwnedBlankets - blankets, 1, 3); // with luck a job yields three
        Assert.False(IsMarked);
        AssertSameAsServer();
    }

    [Fact]
    public void The_next_free_slot_selects_the_last_recipe()
    {
        // The first recipe that makes three at once; its materials are added beforehand so that
        // the order isn't refused for lack of them.
        var recipe = table_recipe.Data._list.Find(static recipe => recipe._make_count == 3)!;
        EditAccount(player =>
        {
            foreach (var (key, count) in recipe.Materials()) player.AddItem(key, count);
        });
        Press("Workshop");
        Press("Craft");
        Press("×3");
        CloseMessage("What shall we make?", "Craft");
        CloseMessage("×3 for", "Craft");
        Press("Craft");
        See(Data.GetBaseItem(recipe._make_item)!.strDesc);
        AssertSameAsServer();
    }

    [Fact]
    public void A_job_is_finished_early_cancelled_or_reported_as_missing()
    {
        Press("Workshop");
        OrderBlanket();
        Press("Warm Blanket");
        Press("Finish now");
        CloseMessage("You made");
        Assert.Equal(99, Data.GetGoodsCount(EGoodsType.Kolva));

        // Counted only after the first blanket, so that the comparison below covers the second
        // order alone.
        int timber = OwnedTimber;
        int coins = Data.GetGoodsCount(EGoodsType.Coin);
        OrderBlanket();
        Press("Warm Blanket");
        Press("Stop");
        CloseMessage("You'll lose the materials and Coins you paid.", "Stop");
        See("0/3");
        // Stopping gives nothing back: one timber is gone and the coins stay below the earlier
        // amount.
        Assert.Equal((timber - 1, true), (OwnedTimber, Data.GetGoodsCount(EGoodsType.Coin) < coins));

        OrderBlanket();
        // Frees the slots on the server behind the client's back. The client still shows the job,
        // so finishing it is refused, and the refusal must also empty the slot on screen.
        OnServer(static player => MakingOperations.Slots(player)
            .ForEach(static slot => slot.status = AccountMakingVO.MAKING_STATUS_OPEN));
        Press("Warm Blanket");
        Press("Finish now");
        CloseMessage("That's no longer there.");
        See("0/3");
        AssertSameAsServer();
    }

    [Fact]
    public void A_job_that_is_done_before_its_cancellation_is_confirmed_is_collected()
    {
        Press("Workshop");
        OrderBlanket();
        Press("Warm Blanket");
        Press("Stop");
        // The question stays open while the job runs out, so the second "Stop" confirms the
        // cancelling of a job that is already done.
        See("You'll lose the materials");
        Player.ServerClock.Now += TimeSpan.FromSeconds(60);
        Player.Ask(new ReqShopGetItemList()); // updates the client's clock
        Press("Stop");
        See("You made");
        AssertSameAsServer();
    }

    [Fact]
    public void Missing_materials_and_goods_are_named_and_a_slot_is_bought()
    {
        Press("Workshop");
        Press("Craft");
        Press("×3");
        Press("Craft");
        CloseMessage("You need more: Water Shard.");
        Back();
        Press("More");
        See("Not enough Coins.");
        Back();
        // The fourth slot costs Coins and the fifth extension tickets, so the second "More" asks
        // for something else.
        EditAccount(static player => player.Set(AccountGoodsVO.GOODS_TYPE_COIN, 20_000));
        Press("More");
        CloseMessage("Open another crafting slot with Coins?", "Buy");
        See("0/4");
        Press("More");
        CloseMessage("Not enough extension tickets.", "To the shop");
        See("Today's offers");
        Back();

        EditAccount(static player => player.AddItem(BagExpansion.Ticket, 3));
        Press("More");
        CloseMessage("Open another crafting slot with", "Buy");
        See("0/5");
        AssertSameAsServer();
    }
}
