/*
 * Plays runs through the castle as Mara and checks rooms, coins, revivals, shops, interruptions
 * and the change of seasons. The constructor sets a deck for the castle, without which no run
 * starts. A run begins with a start request, goes on through WinRoom, which reports a won room and
 * enters the next, and ends with a finish or cancel request that pays the coins. Tests move the
 * shared clock and log in again to reach another day or season. Asking for the castle info also
 * changes state: it interrupts an open run or settles one that is over.
 */
using Game;
using Server;
using static Game.AccountGoodsVO;

namespace Tests.Server;

public sealed class CastleTests : ServerTest
{
    const int Potion = 6600101, Timber = 2200022;

    /// <summary>
    /// Total for the whole test, which also grows across several runs. The server takes a report
    /// with the same total as a repeated one, so each won room needs a new value.
    /// </summary>
    int secondsUsed;

    public CastleTests()
    {
        Join("Mara");
        // An empty deck is refused at the start of a run, while a single monster is enough.
        Ask(new ReqInvenUpdateCrowdDeck());
        Assert.Equal(eResult.Failed, Result(new ReqCrowdBattleStart()));
        Ask(new ReqInvenUpdateCrowdDeck { roraz1_crowd_sid = Deck(1).roraz1_inven_sid });
    }

    /// <summary>
    /// Time has to pass first, because a report that comes too early is refused. The answer
    /// describes the room that follows the won one.
    /// </summary>
    ResCrowdBattleNextStart WinRoom(params AccountInventoryVO[] used)
    {
        PassTime();
        secondsUsed += 30;
        return Ask(new ReqCrowdBattleNextStart { lost_second = secondsUsed, use_item_list = [.. used] }).data;
    }

    /// <summary>
    /// Leaves the run after the given number of won rooms without claiming a full win; the answer
    /// tells how many coins this run has paid.
    /// </summary>
    ResCrowdBattleFinish Run(int rooms)
    {
        Ask(new ReqCrowdBattleStart());
        for (int room = 0; room < rooms; room++) WinRoom();
        return Ask(new ReqCrowdBattleFinish()).data;
    }

    [Fact]
    public void The_shops_of_a_castle_run_are_open_only_between_rooms_or_after_the_run()
    {
        Arrange(static player => player.Add(GOODS_TYPE_CROWD_COIN, 1000));
        bool Sells(int offer) => Result(new ReqShopBuy { shop_key = offer, buy_count = 1 }) == eResult.Success;
        // potions in the shop of the lobby, in the one between two rooms, and in the one after a run
        (bool, bool, bool) OpenShops() => (Sells(3007), Sells(3101), Sells(3201));

        Assert.Equal((true, false, false), OpenShops());
        Ask(new ReqCrowdBattleStart());
        // The shop between rooms needs a won room, and the one after a run needs the finish; the
        // lobby sells throughout. The purchases are real, which is why the player gets 1000 coins
        // first.
        WinRoom();
        Assert.Equal((true, true, false), OpenShops());
        Ask(new ReqCrowdBattleFinish());
        Assert.Equal((true, false, true), OpenShops());
    }

    [Fact]
    public void A_whole_run_meets_the_weakest_opponents_first_and_then_the_bosses()
    {
        // The highest ranking number is the weakest keeper, so the descending order is the order
        // in which the run meets them.
        var keepers = Ask(new ReqCrowdMatchList()).data.match_list.OrderByDescending(keeper => keeper.ranking)
            .ToList();
        Assert.Equal(8, keepers.DistinctBy(keeper => keeper.sid).Count());
        Assert.True(keepers[0].account_level < keepers[^1].account_level);
        var first = Ask(new ReqCrowdBattleStart { target_sid = keepers[0].sid }).data;
        Assert.Equal((keepers[0].sid, 4, 50), (first.account_sid, first.roraz.Count, Goods(GOODS_TYPE_BANANA)));
        for (int won = 1; won < 16; won++)
        {
            // The total of -1 was not reported before, so this cannot pass as a repeated report
            // and is refused for the missing time.
            Assert.Equal(eResult.Failed, Result(new ReqCrowdBattleNextStart { lost_second = -1 })); // too early
            var next = WinRoom();
            // The first eight rooms have keepers with four monsters each. From the eighth win on,
            // bosses follow, without an account or a team in the answer.
            Assert.Equal((won, won < 8 ? keepers[won].sid : 0, won < 8 ? 4 : 0),
                (next.crowd_gamecount, next.account_sid, next.roraz.Count));
        }
        PassTime();
        // a repeated report
        Assert.Equal(15, Ask(new ReqCrowdBattleNextStart { lost_second = secondsUsed }).data.crowd_gamecount);
        // no room follows the last one
        Assert.Equal(eResult.Failed, Result(new ReqCrowdBattleNextStart { lost_second = secondsUsed + 1 }));
        // The finish is sent twice, and both answers show 16 rooms and 120 coins. The balance
        // stays at 120, so the second report pays nothing.
        for (int sent = 0; sent < 2; sent++)
        {
            var end = Ask(new ReqCrowdBattleFinish { win = true }).data;
            Assert.Equal((16, 120, 1, 120),
                (end.crowd_gamecount, end.receive_CrowdCoin, end.crowd_ranking, Goods(GOODS_TYPE_CROWD_COIN)));
        }
    }

    [Fact]
    public void A_report_with_too_many_used_items_is_refused()
    {
        Ask(new ReqCrowdBattleStart());
        eResult Finish(int kinds) => Result(
            new ReqCrowdBattleFinish { use_item_list = [.. Enumerable.Repeat(new AccountInventoryVO(), kinds)] });
        // The refused report with 51 entries leaves the run open, so the one with 50 can still
        // finish it.
        Assert.Equal((eResult.Failed, eResult.Success), (Finish(51), Finish(50)));
        // only a digest of the report is stored
        Arrange(static player => Assert.True(player.Read<global::Server.Battle>().Report.Length < 100));
    }

    [Fact]
    public void Each_room_pays_once_a_day()
    {
        // The first three rooms pay 5 coins each. The second run reaches only rooms that were paid
        // today, and the third adds just the fourth room. The next day two rooms pay 10 again.
        Assert.Equal([15, 0, 5], new[] { 3, 2, 4 }.Select(rooms => Run(rooms).receive_CrowdCoin));
        var info = Ask(new ReqCrowdGetInfo()).data;
        Assert.Equal((0, 4, 3), (info.crowd_point, info.crowd_maxPoint, info.crowd_gameCount));
        clock.Time = clock.Time.AddDays(1);
        Login("id of Mara");
        Assert.Equal(10, Run(2).receive_CrowdCoin);
    }

    [Fact]
    public void A_run_that_ends_on_the_next_day_takes_no_coins_from_that_day()
    {
        // Two rooms are paid on the first day. The run of three rooms also belongs to that day
        // although it ends on the next, so it pays only 5 for its third room. The new day is still
        // untouched and pays all 15.
        Run(2);
        Ask(new ReqCrowdBattleStart());
        for (int room = 0; room < 3; room++) WinRoom();
        clock.Time = clock.Time.AddDays(1);
        Login("id of Mara");
        Assert.Equal((5, 15), (Ask(new ReqCrowdContinueCancel()).data.receive_CrowdCoin, Run(3).receive_CrowdCoin));
    }

    [Fact]
    public void Only_potions_and_scrolls_that_the_player_has_are_used_up()
    {
        Ask(new ReqCrowdBattleStart());
        AccountInventoryVO Used(int item, int count) => new() { item_key = item, count = count };
        // Of ten potions three are used, which leaves 7; the negative count, the timber and the
        // key 0 are ignored. Next, 99 takes no more than the 7 that are left, and the list still
        // has one entry, now with 0.
        Assert.Equal(7, Assert.Single(WinRoom(Used(Potion, 3), Used(Potion, -5), Used(Timber, 1), Used(0, 1)).use_item_list).count);
        Assert.Equal(0, Assert.Single(WinRoom(Used(Potion, 99), Used(Potion, 1)).use_item_list).count);
    }

    [Fact]
    public void An_interrupted_run_can_be_resumed_with_another_deck_and_a_new_revival_or_given_up_for_its_coins()
    {
        Ask(new ReqCrowdBattleStart());
        Assert.Equal(eResult.CrowdNotEnoughCoin, Result(new ReqCrowdBattleRevive()));
        Arrange(player => player.Add(GOODS_TYPE_CROWD_COIN, 20));
        // A revival costs 5 coins, and a second one is refused until the run has been interrupted
        // and resumed.
        Assert.Equal(15, Ask(new ReqCrowdBattleRevive()).data.crowdcoin_count);
        WinRoom();
        long keeper = WinRoom().account_sid;
        Assert.Equal(eResult.CrowdNotContinueCount, Result(new ReqCrowdBattleRevive()));

        Ask(new ReqCrowdGetInfo()); // interrupts the run; the next request does not count again
        var info = Ask(new ReqCrowdGetInfo()).data;
        Assert.Equal((2, 60, 1), (info.crowd_point, info.lost_second, info.saveCount));
        // Time passes so that the refusal comes from the interruption and not from a report that
        // is too early.
        PassTime();
        Assert.Equal(eResult.Failed, Result(new ReqCrowdBattleFinish { win = true }));
        Ask(new ReqInvenUpdateCrowdDeck());
        Assert.Equal(eResult.Failed, Result(new ReqCrowdBattleContinue()));
        Ask(new ReqInvenUpdateCrowdDeck { roraz1_crowd_sid = Deck(1).roraz2_inven_sid });
        // The resumed run leads back to the same keeper, so an interruption cannot be used to get
        // another opponent.
        Assert.Equal(keeper, Ask(new ReqCrowdBattleContinue()).data.account_sid);
        Assert.Equal(10, Ask(new ReqCrowdBattleRevive()).data.crowdcoin_count);
        Ask(new ReqCrowdBattleContinue()); // the run was not interrupted again
        Assert.Equal(eResult.CrowdNotContinueCount, Result(new ReqCrowdBattleRevive()));
        Assert.Equal(3, WinRoom().crowd_gamecount);

        Ask(new ReqCrowdContinueCancel());
        // After two revivals 10 coins are left, and three won rooms add 15. The balance is read
        // before the info request.
        Assert.Equal((25, 0), (Goods(GOODS_TYPE_CROWD_COIN), Ask(new ReqCrowdGetInfo()).data.crowd_point));
    }

    [Fact]
    public void A_revival_is_refunded_if_the_game_closes_in_its_room_but_not_after_the_run_is_lost()
    {
        Arrange(static player => player.Add(GOODS_TYPE_CROWD_COIN, 100));
        // Logging in again stands for a closed game. The refund is reported with the stage list,
        // null if there is none, and the info request then opens the castle again so that the run
        // can be continued.
        long RefundAfterClosingTheGame()
        {
            Login("id of Mara");
            long refund = Ask(new ReqAdventureGetStageList()).data.given_back?.crowd_coin ?? 0;
            Ask(new ReqCrowdGetInfo());
            return refund;
        }
        Ask(new ReqCrowdBattleStart());
        WinRoom();
        Ask(new ReqCrowdBattleRevive());
        // The first call returns the 5 coins and the second must not return them again, so the
        // balance is back at 100.
        Assert.Equal((5, 0, 100),
            (RefundAfterClosingTheGame(), RefundAfterClosingTheGame(), Owned(GOODS_TYPE_CROWD_COIN)));
        Ask(new ReqCrowdBattleContinue());
        Ask(new ReqCrowdBattleRevive());
        WinRoom();
        // The room of this revival was won, so the 5 coins are spent and 95 remain.
        Assert.Equal((0, 95), (RefundAfterClosingTheGame(), Owned(GOODS_TYPE_CROWD_COIN)));
        Ask(new ReqCrowdBattleContinue());
        Ask(new ReqCrowdBattleRevive());
        // The third revival leaves 90, and the two won rooms pay 10. A wrong refund after the
        // defeat would show as 105.
        Assert.Equal(10, Ask(new ReqCrowdBattleFinish()).data.receive_CrowdCoin);
        Assert.Equal((0, 100), (RefundAfterClosingTheGame(), Owned(GOODS_TYPE_CROWD_COIN)));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(7)] // in another season
    public void A_castle_run_left_in_its_first_room_costs_nothing(int days)
    {
        Arrange(static player =>
        {
            player.Add(GOODS_TYPE_CROWD_COIN, 100);
            player.Add(GOODS_TYPE_BANANA, 100); // above the maximum, so that none regenerate
        });
        long before = Owned(GOODS_TYPE_BANANA);
        Ask(new ReqCrowdBattleStart());
        // Makes sure that the revival has really cost something, or the 100 coins below would
        // prove nothing.
        Assert.True(Ask(new ReqCrowdBattleRevive()).data.crowdcoin_count < 100);
        clock.Time = clock.Time.AddDays(days);
        Login("id of Mara");
        Ask(new ReqAdventureGetStageList());
        var info = Ask(new ReqCrowdGetInfo()).data;
        // Bananas and coins are back as before, and the run does not count as played. The info
        // says so only once, as the next request shows.
        Assert.Equal((before, 100, true, 0, 0),
            (Owned(GOODS_TYPE_BANANA), Owned(GOODS_TYPE_CROWD_COIN), info.is_undone, info.crowd_point, info.crowd_gameCount));
        Assert.False(Ask(new ReqCrowdGetInfo()).data.is_undone);
    }

    [Fact]
    public void A_new_season_ends_the_run_pays_its_coins_and_shows_the_rank_in_the_last_one()
    {
        Ask(new ReqCrowdBattleStart());
        WinRoom();
        clock.Time = clock.Time.AddDays(7);
        Login("id of Mara");
        // A run cannot be continued in a later season. The info request then closes it, pays 5
        // coins for its one room and reports this payment a single time.
        Assert.Equal(eResult.CrowdSeasonError, Result(new ReqCrowdBattleContinue()));
        var info = Ask(new ReqCrowdGetInfo()).data;
        Assert.Equal((0, 0, 0, 5),
            (info.crowd_point, info.crowd_maxPoint, info.crowd_ranking, Owned(GOODS_TYPE_CROWD_COIN)));
        Assert.Equal((1, 5), (info.paid_rooms, info.paid_coins));
        Assert.Equal(0, Ask(new ReqCrowdGetInfo()).data.paid_coins);
        Assert.Equal(5, Run(1).receive_CrowdCoin);
        Assert.InRange(info.backWeek_maxCount, 2, 121);
    }

    /// <summary>
    /// WinRoom moves the clock forward, so the eight rooms go beyond the change of season while the
    /// run is still open.
    /// </summary>
    void StartRunBeforeNewSeason()
    {
        clock.Time = new(2026, 3, 9, 1, 0, 0); // a Monday, a minute before the new season
        Login("id of Mara");
        Ask(new ReqCrowdBattleStart());
        for (int room = 0; room < 8; room++) WinRoom();
    }

    [Fact]
    public void A_run_that_is_left_in_a_new_season_counts_for_that_one_even_if_the_player_only_returns_after_it()
    {
        StartRunBeforeNewSeason();
        // One more week makes the season in which the run went on the last one. The best result of
        // the current season is therefore 0, while the info pays for the eight rooms and shows a
        // rank for the season before.
        clock.Time = clock.Time.AddDays(7);
        Login("id of Mara");
        var info = Ask(new ReqCrowdGetInfo()).data;
        Assert.Equal((8, 0), (info.paid_rooms, info.crowd_maxPoint));
        Assert.InRange(info.backWeek_maxCount, 2, 121);
    }

    [Fact]
    public void Others_see_the_rooms_that_a_player_has_won_in_a_new_season_before_leaving_a_castle_run()
    {
        StartRunBeforeNewSeason();
        // Mara's run is neither finished nor interrupted when Lora asks, so the list has to
        // include rooms of a run in progress.
        Join("Lora");
        Assert.Contains(Ask(new ReqCrowdNowRankingList()).data.rank_list,
            static row => (row.account_name, row.crowd_gamepoint) == ("Mara", 8));
    }

    [Fact]
    public void A_run_that_goes_on_in_a_new_season_counts_for_that_one_too()
    {
        StartRunBeforeNewSeason();
        Assert.Equal(1, Ask(new ReqCrowdBattleFinish()).data.crowd_ranking);
        var info = Ask(new ReqCrowdGetInfo()).data;
        // The run counts in full for the new season, with 8 rooms, one game and the first rank,
        // and the last season still shows a rank too.
        Assert.Equal((8, 1, 1), (info.crowd_maxPoint, info.crowd_gameCount, info.crowd_ranking));
        Assert.InRange(info.backWeek_maxCount, 2, 121);
    }
}
