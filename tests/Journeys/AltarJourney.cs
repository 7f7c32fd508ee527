using Game;
using Tests.Battle;
using static Game.AccountGoodsVO;

namespace Tests.Journeys;

/// <summary>From the lobby to a rival at the altar or in the absolute ranking, and back.</summary>
public sealed class AltarJourney : BattleJourney
{
    static int Tickets => Data.GetGoodsCount(EGoodsType.AltarTicket);

    void Give(int goods, int count) => Arrange(player => player.Set(goods, count));

    void Search()
    {
        Press("Altar");
        Press("Search");
        See("Altar battle");
    }

    [Fact]
    public void A_win_pays_the_stakes_and_the_result_leads_back_by_itself()
    {
        Arrange(static player => player.Boost(GOODS_TYPE_BOOSTER_BATTLE, TimeSpan.FromHours(1)));
        Restart();
        Search();
        var rival = Data.GetMatchPlayer()!;
        See($"{2 * rival.nGetCoin:N0}");
        var tickets = Tickets;
        var coins = Data.GetGoodsCount(EGoodsType.Coin);
        Press("Start");
        See("VS");
        Back(); // the battle has been paid for
        Decide(win: true);
        See("To the altar");
        See("VICTORY");
        Assert.Equal((tickets - 1, coins + 2 * rival.nGetCoin), (Tickets, Data.GetGoodsCount(EGoodsType.Coin)));
        Assert.False(CanPress("Rematch"));
        UntilPage(EUIPage.UIAltar);
        See($"Rank {Account.nAltarRanking} · {Account.nAltarPoint:N0} pts");
        Assert.Equal("battle_finish", Asked);
    }

    [Fact]
    public void Tickets_grow_in_the_lobby_while_bananas_are_full()
    {
        Give(GOODS_TYPE_ALTAR_TICKET, 1);
        Restart();
        Assert.True(Data.IsCheckGooldsFull(EGoodsType.Banana));
        int before = Tickets;
        var due = CommonUtil.GetNowDate().AddSeconds(-Data.GetGameEvent().GetTicketChargeTime());
        Data.SetAltarTicketCheckTime($"{due:yyyy-MM-dd HH:mm:ss}");
        Until(() => Tickets == before + 1, "one more ticket");
    }

    [Fact]
    public void Who_waits_is_kept_for_nothing_and_what_a_defeat_takes_is_told_before_the_start_and_before_leaving()
    {
        Search();
        var rival = Data.GetMatchPlayer()!;
        See("Even fight");
        See($"-{rival.nLoseCoin:N0}");
        See($"-{rival.nLoseManaPiece:N0}");
        See($"-{rival.nLosePoint} pts");
        Back();
        UntilPage(EUIPage.UIAltar);
        Assert.True(CanPress("Find a rival"));
        Press("To your rival");
        UntilPage(EUIPage.UIAltarReady);
        Assert.Equal((rival.nSid, 1), (Data.GetMatchPlayer()!.nSid, Account.nAltarFindCount));
        Press("Start");
        UntilFighting();
        Back();
        See($"it costs {rival.nLoseCoin:N0} Coins, {rival.nLoseManaPiece:N0} Mana Shards and {rival.nLosePoint} points");
        Answer(yes: true);
        See($"-{rival.nLosePoint}", patience: 60);
        UntilPage(EUIPage.UIAltar);
        See("Find a rival");
    }

    [Fact]
    public void Who_has_dropped_out_of_the_hundred_may_still_take_the_lost_place_back()
    {
        Arrange(static player => player.Edit<global::Server.Climber>().LostPlace = 98);
        Give(GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT, SystemValues.WinsForRankingBattles);
        Screens.ShowUIPage(EUIPage.UIAbsoluteRanking, true);
        Press("Take back rank 98");
        Press("Take back");
        Until(static () => Account.nAbsoluteRank == 98, "the old place");
        Until(() => !CanPress("Take back rank 98"), "nothing more to take back");
        See("Your next goal: 5 places higher.");

        Press("Take back"); // in the player's own row
        See("Once a day you can take back a rank");
        Press(widget => Bears(widget, "Take back") && widget.Node.GetInParents<UIPopupAbsReturnConfirm>() is not null,
            "the answer");
        See("There's no rank to take back right now.");
    }

    [Fact]
    public void A_defeat_in_an_even_fight_is_not_put_down_to_strength()
    {
        Search();
        See("Even fight");
        Press("Start");
        Decide(win: false);
        See("DEFEAT");
        RunFor(1);
        Assert.False(Shows("too strong"));
        See("Up"); // the first rank after none
    }

    [Fact]
    public void A_new_grade_is_told_with_what_it_brings()
    {
        int silver = AltarRules.Grades.First(static grade => grade._rank == (int)EAltarGrade.Silver)._min_point;
        Give(GOODS_TYPE_ALTAR_POINT, silver - 1);
        Search();
        Press("Start");
        Decide(win: true);
        See("Now Silver!");
        See("60,000");
    }

    [Fact]
    public void A_result_leaves_out_the_points_that_an_attack_took_during_the_battle()
    {
        const int Before = 1300, Attacked = 1290;
        Give(GOODS_TYPE_ALTAR_POINT, Before);
        Search();
        Press("Start");
        UntilFighting();
        Give(GOODS_TYPE_ALTAR_POINT, Attacked);
        Decide(win: true);
        Until(static () => Account.nAltarPoint != Before, "the new points");
        See($"+{Account.nAltarPoint - Attacked}");
    }

    [Fact]
    public void A_rank_that_was_not_known_before_the_battle_is_not_said_to_have_risen()
    {
        Give(GOODS_TYPE_ALTAR_POINT, 1300);
        Search();
        Account.nAltarRanking = 0; // as for who comes from a letter
        Press("Start");
        Decide(win: true);
        See("VICTORY");
        RunFor(1);
        Assert.False(Shows("Up"));
    }

    [Fact]
    public void Who_gave_up_may_buy_the_same_rival_again_who_then_waits_until_sent_away()
    {
        Search();
        var rival = Data.GetMatchPlayer()!.nSid;
        var kolva = Data.GetGoodsCount(EGoodsType.Kolva);
        Press("Start");
        GiveUp();
        See("To the altar");
        RunFor(8);
        Press("Rematch");
        UntilPage(EUIPage.UIAltarReady);
        Assert.Equal((rival, kolva - SystemValues.AltarReplayPrice), (Data.GetMatchPlayer()!.nSid, Data.GetGoodsCount(EGoodsType.Kolva)));
        RunFor(2);
        Back(); // from the guide, which opens for who has lost
        Back();
        UntilPage(EUIPage.UIAltar);
        Back();
        Press("Altar");
        UntilPage(EUIPage.UIAltarReady);
        Assert.Equal(rival, Data.GetMatchPlayer()!.nSid);

        Press("Another rival");
        See("You paid Kolva for this rematch.");
        Back();
        RunFor(0.5f);
        Assert.Equal(rival, Data.GetMatchPlayer()!.nSid);
        Press("Another rival");
        See("You paid Kolva for this rematch.");
        Press("Another rival");
        Until(() => Data.GetMatchPlayer()!.nSid != rival, "another rival");
        var unpaid = Data.GetMatchPlayer()!.nSid;
        Press("Another rival");
        Until(() => Data.GetMatchPlayer()!.nSid != unpaid, "a third one, without a question");
    }

    [Fact]
    public void The_back_key_closes_the_menu_of_a_battle_then_what_lies_on_its_result_then_the_result()
    {
        Search();
        Press("Start");
        UntilFighting();
        Back();
        See("Leave this battle?");
        Back();
        Assert.Equal((false, false), (Scene.IsShowMsgBox(), Battle.TimeScaler.IsPaused));
        Decide(win: true);
        Press(static widget => widget.Get<RorazSlot>() != null, "a monster");
        Until(static () => Screens.IsOpen(EUIPage.UIPopupRorazInfo), "its popup");
        Back();
        Assert.Equal((false, true), (Screens.IsOpen(EUIPage.UIPopupRorazInfo), Screens.IsOpen(EUIPage.UIAltarResult)));
        Back();
        Assert.Equal(EUIPage.UIAltar, UntilLobby(patience: 1));
    }

    [Fact]
    public void A_double_click_on_the_search_starts_no_battle_and_one_on_the_start_only_one()
    {
        void DoubleClick(string button)
        {
            RunFor(1);
            var place = Middle(Pressable().First(widget => Bears(widget, button)));
            Tap(place);
            RunFor(0.15f);
            Tap(place);
        }
        Press("Altar");
        int tickets = Tickets;
        DoubleClick("Search");
        RunFor(1);
        Assert.Equal(tickets, Tickets);
        DoubleClick("Start");
        UntilFighting();
        Assert.Equal((tickets - 1, false), (Tickets, Screens.IsAnyPopupOpen));
    }

    [Fact]
    public void A_rival_who_is_gone_costs_no_ticket_and_another_is_free()
    {
        Search();
        int tickets = Tickets;
        int mana = Data.GetGoodsCount(EGoodsType.ManaPiece);
        Arrange(static player => player.Edit<global::Server.Duels>().Opponent = long.MaxValue);
        Press("Start");
        Press("OK");
        See("Free");
        Press("Another rival");
        Until(static () => AltarRules.GetManaPieceCost() > 0, "another rival");
        Assert.Equal(mana, Data.GetGoodsCount(EGoodsType.ManaPiece));
        Press("Start");
        UntilFighting();
        Assert.Equal(tickets - 1, Tickets);
    }

    [Fact]
    public void While_the_month_is_being_settled_the_altar_leads_back_to_the_lobby()
    {
        Press("Altar");
        Until(static () => Screens.IsOpen(EUIPage.UIAltar), "the altar");
        GalderEvent.EventManager.Instance.ExcuteEvent(
            new CResAltarFindOpponent { data = { result = eResult.AltarMonthReward } });
        See("ranking is being settled");
        Press("OK");
        Until(() => CanPress("Adventure"), "the lobby");
    }

    [Fact]
    public void A_list_that_fails_says_so_and_is_asked_for_again()
    {
        Screens.ShowUIPage(EUIPage.UIAbsoluteRanking, true);
        RunFor(0.1f);
        Data.InitAbsoluteRankingList(0, []);
        GalderEvent.EventManager.Instance.ExcuteEvent(new CResAbsRankList { request = new() });
        See("Nobody is ranked yet.");
        Press("Try again");
        Until(static () => Data.GetAbsoluteRankingList().Count == AltarRules.Places, "the list");
    }

    [Fact]
    public void A_second_search_costs_mana_and_tickets_are_bought_at_their_price()
    {
        Give(GOODS_TYPE_ALTAR_TICKET, 0);
        Give(GOODS_TYPE_MANABIT, 100);
        int kolva = Data.GetGoodsCount(EGoodsType.Kolva);
        Press("Altar");
        Press("Search");
        See($"for {SystemValues.AltarTicketPrice.Value} Kolva?");
        Press("Refill");
        Until(static () => Tickets > 0, "the tickets");
        Press("Search");
        See("Altar battle");
        var first = Data.GetMatchPlayer()!.nSid;
        var price = AltarRules.GetManaPieceCost();
        Press("Another rival");
        Until(() => Data.GetMatchPlayer()!.nSid != first, "another rival");
        Assert.InRange(price, 1, 100);
        Assert.Equal((100 - price, kolva - SystemValues.AltarTicketPrice),
            (Data.GetGoodsCount(EGoodsType.ManaPiece), Data.GetGoodsCount(EGoodsType.Kolva)));
    }

    [Fact]
    public void The_ranking_opens_after_some_wins_and_a_won_challenge_takes_the_place()
    {
        Press("Altar");
        Press("Challenge");
        See($"Win {SystemValues.WinsForRankingBattles.Value} more");
        Press("OK");
        Back();
        Give(GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT, SystemValues.WinsForRankingBattles);
        Account.nAltarTotalWinCnt = SystemValues.WinsForRankingBattles;
        Settings.IsAutoBattle = false;
        Press("Altar");
        Press("Challenge");
        See("Challenge one of the bottom 5");
        Press("Challenge");
        See("Ranking battle");
        int place = Data.GetMatchPlayer()!.nAbsoluteRank;
        Press("Start");
        foreach (bool win in (bool[])[true, false, true]) Decide(win);
        Assert.True(Battle.Controls.IsAutoBattle);
        See($"Absolute rank {place}");
        Press("Absolute ranking");
        UntilPage(EUIPage.UIAbsoluteRanking);
        See("You're in the top hundred");
        Assert.Equal(("battle_finish", place), (Asked, Account.nAbsoluteRank));
    }
}
