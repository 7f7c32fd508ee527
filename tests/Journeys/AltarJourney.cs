/*
 * Plays altar and ranking battles through the interface, from the lobby to the result page and
 * back. Search leads to the ready page with an opponent chosen, Start pays the ticket, and
 * DecideRound or giving up ends the fight. Tests prepare the account on the server with SetGoods
 * or OnServer and then compare texts on screen with the game's own Data and Account. Where the
 * open game must know a prepared value at once, the test restarts it or sets the client's field as
 * well.
 */
using Game;
using Tests.Battle;
using static Game.AccountGoodsVO;

namespace Tests.Journeys;

/// <summary>Battles at the altar and for the absolute ranking, from the lobby and back.</summary>
public sealed class AltarJourney : BattleJourney
{
    /// <summary>
    /// The count the open game holds, not the server's, so a test may have to wait for a reply
    /// before it changes.
    /// </summary>
    static int Tickets => Data.GetGoodsCount(EGoodsType.AltarTicket);

    void SetGoods(int goods, int count) => OnServer(player => player.Set(goods, count));

    /// <summary>
    /// Expects the lobby and ends on the ready page. No ticket has been spent at that point.
    /// </summary>
    void Search()
    {
        Press("Altar");
        Press("Search");
        See("Altar battle");
    }

    [Fact]
    public void A_win_pays_what_was_shown_and_the_result_page_closes_automatically()
    {
        OnServer(static player => player.Boost(GOODS_TYPE_BOOSTER_BATTLE, TimeSpan.FromHours(1)));
        Restart();
        Search();
        var rival = Data.GetMatchPlayer()!;
        // The booster doubles the coins, and the page must promise the doubled sum that is paid
        // out after the win.
        See($"{2 * rival.nGetCoin:N0}");
        var tickets = Tickets;
        var coins = Data.GetGoodsCount(EGoodsType.Coin);
        Press("Start");
        See("VS");
        Back(); // has no effect: the battle has been paid for
        DecideRound(win: true);
        See("To the altar");
        See("VICTORY");
        Assert.Equal((tickets - 1, coins + 2 * rival.nGetCoin), (Tickets, Data.GetGoodsCount(EGoodsType.Coin)));
        Assert.False(CanPress("Rematch"));
        // Nothing is pressed here: the result page has to close by itself.
        UntilPage(EUIPage.UIAltar);
        See($"Rank {Account.nAltarRanking} · {Account.nAltarPoint:N0} pts");
        Assert.Equal("battle_finish", SentRequestNames);
    }

    [Fact]
    public void Tickets_recharge_in_the_lobby_while_bananas_are_full()
    {
        SetGoods(GOODS_TYPE_ALTAR_TICKET, 1);
        Restart();
        // A precondition: with full bananas, nothing but the ticket is left to recharge.
        Assert.True(Data.IsCheckGooldsFull(EGoodsType.Banana));
        int before = Tickets;
        // Setting the last check back by exactly one charging time makes one ticket due now.
        var due = CommonUtil.GetNowDate().AddSeconds(-Data.GetGameEvent().GetTicketChargeTime());
        Data.SetAltarTicketCheckTime($"{due:yyyy-MM-dd HH:mm:ss}");
        Until(() => Tickets == before + 1, "one more ticket");
    }

    [Fact]
    public void The_opponent_is_kept_for_free_and_the_cost_of_a_defeat_is_shown_before_start_and_surrender()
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
        // Coming back shows the same rival, and the find count is still 1, so the return was not
        // booked as another search.
        Assert.Equal((rival.nSid, 1), (Data.GetMatchPlayer()!.nSid, Account.nAltarFindCount));
        Press("Start");
        UntilFighting();
        Back();
        // The warning must name the same amounts that the ready page showed before the start.
        See($"it costs {rival.nLoseCoin:N0} Coins, "
            + $"{rival.nLoseManaPiece:N0} Mana Shards and {rival.nLosePoint} points");
        Answer(yes: true);
        See($"-{rival.nLosePoint}", timeout: 60);
        UntilPage(EUIPage.UIAltar);
        See("Find a rival");
    }

    [Fact]
    public void A_player_who_has_dropped_out_of_the_ranking_can_still_take_back_the_lost_rank()
    {
        // The player holds no rank now, but the server remembers 98 as the one that was lost.
        OnServer(static player => player.Edit<global::Server.Climber>().LostPlace = 98);
        SetGoods(GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT, SystemValues.WinsForRankingBattles);
        Screens.ShowUIPage(EUIPage.UIAbsoluteRanking, stack: true);
        Press("Take back rank 98");
        Press("Take back");
        Until(static () => Account.nAbsoluteRank == 98, "the old rank");
        Until(() => !CanPress("Take back rank 98"), "nothing more to take back");
        See("Your next goal: 5 places higher.");

        Press("Take back"); // in the player's own row
        See("Once a day you can take back a rank");
        // The row and the confirmation both have a button "Take back", so the predicate accepts
        // only the one inside the popup.
        Press(widget => HasTextOrName(widget, "Take back") && widget.Node.GetInParents<UIPopupAbsReturnConfirm>() is not null,
            "the answer");
        See("There's no rank to take back right now.");
    }

    [Fact]
    public void The_advice_after_an_even_fight_does_not_blame_strength()
    {
        Search();
        See("Even fight");
        Press("Start");
        DecideRound(win: false);
        See("DEFEAT");
        RunFor(1);
        Assert.False(Shows("too strong"));
        See("Up"); // any rank is better than none
    }

    [Fact]
    public void A_new_grade_is_announced_with_its_reward()
    {
        // One point below the lowest Silver score, so that any win crosses the limit.
        int silver = AltarRules.Grades.First(static grade => grade._rank == (int)EAltarGrade.Silver)._min_point;
        SetGoods(GOODS_TYPE_ALTAR_POINT, silver - 1);
        Search();
        Press("Start");
        DecideRound(win: true);
        See("Now Silver!");
        See("60,000");
    }

    [Fact]
    public void The_result_leaves_out_points_that_were_lost_to_an_attack_during_the_battle()
    {
        const int Before = 1300, Attacked = 1290;
        SetGoods(GOODS_TYPE_ALTAR_POINT, Before);
        Search();
        Press("Start");
        UntilFighting();
        SetGoods(GOODS_TYPE_ALTAR_POINT, Attacked);
        DecideRound(win: true);
        Until(static () => Account.nAltarPoint != Before, "the new points");
        // The gain counts from the 1290 left after the attack. A new total of 1310, for example,
        // must read +20, not +10 as measured from the 1300 before the battle.
        See($"+{Account.nAltarPoint - Attacked}");
    }

    [Fact]
    public void A_mission_that_an_abandoned_battle_completes_can_be_collected_at_once()
    {
        OnServer(static player => player.AdvanceMissions(MissionGoal.AltarBattle, times: 2));
        Search();
        Press("Start");
        UntilFighting();
        // Restarting in the middle of the fight abandons it without a result.
        Restart();
        // The battle is not booked yet, so the mission still lacks it; opening the altar is what
        // completes it.
        Assert.False(Data.IsMissionReward());
        Press("Altar"); // books the battle as lost
        Until(static () => Data.IsMissionReward(), "the mission's reward");
    }

    [Fact]
    public void A_rank_that_was_unknown_before_the_battle_is_not_shown_as_a_rise()
    {
        SetGoods(GOODS_TYPE_ALTAR_POINT, 1300);
        Search();
        Account.nAltarRanking = 0; // as for a revenge, which starts from a mail
        Press("Start");
        DecideRound(win: true);
        See("VICTORY");
        RunFor(1);
        Assert.False(Shows("Up"));
    }

    [Fact]
    public void A_paid_rematch_is_kept_until_the_player_confirms_the_search_for_another_opponent()
    {
        Search();
        var rival = Data.GetMatchPlayer()!.nSid;
        var kolva = Data.GetGoodsCount(EGoodsType.Kolva);
        Press("Start");
        GiveUp();
        See("To the altar");
        RunFor(8); // the result page closes after ten seconds
        Press("Rematch");
        UntilPage(EUIPage.UIAltarReady);
        // The rematch keeps the opponent and takes its price in Kolva at once, before the battle
        // starts.
        Assert.Equal((rival, kolva - SystemValues.AltarReplayPrice),
            (Data.GetMatchPlayer()!.nSid, Data.GetGoodsCount(EGoodsType.Kolva)));
        RunFor(2);
        Back(); // closes the guide, which opens after a defeat
        Back();
        UntilPage(EUIPage.UIAltar);
        // Going out to the lobby and in again must lead straight to the ready page, as the paid
        // opponent is still waiting.
        Back();
        Press("Altar");
        UntilPage(EUIPage.UIAltarReady);
        Assert.Equal(rival, Data.GetMatchPlayer()!.nSid);

        Press("Another rival");
        See("You paid Kolva for this rematch.");
        // The back key answers the question with no. The short run that follows gives an unwanted
        // search time to show itself.
        Back();
        RunFor(0.5f);
        Assert.Equal(rival, Data.GetMatchPlayer()!.nSid);
        Press("Another rival");
        See("You paid Kolva for this rematch.");
        // With the question open, the button of the same name is its confirmation.
        Press("Another rival");
        Until(() => Data.GetMatchPlayer()!.nSid != rival, "another rival");
        // This rival was not paid for with Kolva, so the next search must go ahead without asking.
        var unpaid = Data.GetMatchPlayer()!.nSid;
        Press("Another rival");
        Until(() => Data.GetMatchPlayer()!.nSid != unpaid, "a third one, without a question");
    }

    [Fact]
    public void The_back_key_closes_only_what_is_on_top()
    {
        Search();
        Press("Start");
        UntilFighting();
        Back();
        See("Leave this battle?");
        Back();
        // Closing the question must also let the battle run on; a pause that stayed would block
        // the round decided next.
        Assert.Equal((false, false), (Scene.IsShowMsgBox(), Battle.TimeScaler.IsPaused));
        DecideRound(win: true);
        Press(static widget => widget.Get<RorazSlot>() != null, "a monster");
        Until(static () => Screens.IsOpen(EUIPage.UIPopupRorazInfo), "its popup");
        Back();
        // The first key press closes the monster's popup and leaves the result page open; the next
        // one leads back to the altar.
        Assert.Equal((false, true), (Screens.IsOpen(EUIPage.UIPopupRorazInfo), Screens.IsOpen(EUIPage.UIAltarResult)));
        Back();
        Assert.Equal(EUIPage.UIAltar, UntilLobby(timeout: 1));
    }

    [Fact]
    public void A_double_click_on_Search_starts_no_battle_and_on_Start_a_single_one()
    {
        // The position is taken once, so the second tap lands on whatever has appeared there 0.15
        // s later. The second of waiting beforehand keeps it apart from earlier taps.
        void DoubleClick(string button)
        {
            RunFor(1);
            var position = Middle(Pressable().First(widget => HasTextOrName(widget, button)));
            Tap(position);
            RunFor(0.15f);
            Tap(position);
        }
        Press("Altar");
        int tickets = Tickets;
        DoubleClick("Search");
        RunFor(1);
        Assert.Equal(tickets, Tickets);
        DoubleClick("Start");
        UntilFighting();
        // One ticket fewer shows that the second tap started no further battle, and no popup may
        // have been opened by it either.
        Assert.Equal((tickets - 1, false), (Tickets, Screens.IsAnyPopupOpen));
    }

    [Fact]
    public void An_opponent_who_no_longer_exists_costs_no_ticket_and_the_next_search_is_free()
    {
        Search();
        int tickets = Tickets;
        int mana = Data.GetGoodsCount(EGoodsType.ManaPiece);
        // No player has this id, so the server cannot find the opponent when Start is pressed.
        OnServer(static player => player.Edit<global::Server.Duels>().Opponent = long.MaxValue);
        Press("Start");
        Press("OK");
        See("Free");
        Press("Another rival");
        // The price was "Free"; as soon as it is above 0 again, the free search has been used and
        // the new rival is there.
        Until(static () => AltarRules.GetManaPieceCost() > 0, "another rival");
        Assert.Equal(mana, Data.GetGoodsCount(EGoodsType.ManaPiece));
        Press("Start");
        UntilFighting();
        // Only the second Start has cost a ticket.
        Assert.Equal(tickets - 1, Tickets);
    }

    [Fact]
    public void While_the_monthly_ranking_is_being_settled_the_altar_leads_back_to_the_lobby()
    {
        Press("Altar");
        Until(static () => Screens.IsOpen(EUIPage.UIAltar), "the altar");
        // Hands the game a reply with this result directly, as if the server had answered the
        // search with it.
        GalderEvent.EventManager.Instance.ExcuteEvent(
            new CResAltarFindOpponent { data = { result = eResult.AltarMonthReward } });
        See("ranking is being settled");
        Press("OK");
        Until(() => CanPress("Adventure"), "the lobby");
    }

    [Fact]
    public void An_empty_ranking_says_so_and_can_be_requested_again()
    {
        Screens.ShowUIPage(EUIPage.UIAbsoluteRanking, stack: true);
        RunFor(0.1f);
        // Empties the list in the game only and announces a reply. The server still has its
        // ranking, so "Try again" can fetch the full list.
        Data.InitAbsoluteRankingList(0, []);
        GalderEvent.EventManager.Instance.ExcuteEvent(new CResAbsRankList { request = new() });
        See("Nobody is ranked yet.");
        Press("Try again");
        Until(static () => Data.GetAbsoluteRankingList().Count == AltarRules.AbsoluteRankingSize, "the list");
    }

    [Fact]
    public void A_second_search_costs_mana_and_tickets_can_be_bought_at_the_price_shown()
    {
        SetGoods(GOODS_TYPE_ALTAR_TICKET, 0);
        SetGoods(GOODS_TYPE_MANABIT, 100);
        int kolva = Data.GetGoodsCount(EGoodsType.Kolva);
        Press("Altar");
        Press("Search");
        See($"for {SystemValues.AltarTicketPrice.Value} Kolva?");
        Press("Refill");
        Until(static () => Tickets > 0, "the tickets");
        Press("Search");
        See("Altar battle");
        var first = Data.GetMatchPlayer()!.nSid;
        // Read before the search, because the search may change the price of the next one.
        var price = AltarRules.GetManaPieceCost();
        Press("Another rival");
        Until(() => Data.GetMatchPlayer()!.nSid != first, "another rival");
        Assert.InRange(price, 1, 100);
        // Only the price of the second search is missing from the 100 mana, so the first was free,
        // and the Kolva paid for a single refill.
        Assert.Equal((100 - price, kolva - SystemValues.AltarTicketPrice),
            (Data.GetGoodsCount(EGoodsType.ManaPiece), Data.GetGoodsCount(EGoodsType.Kolva)));
    }

    [Fact]
    public void The_absolute_ranking_opens_after_some_wins_and_a_won_challenge_takes_the_opponents_rank()
    {
        Press("Altar");
        Press("Challenge");
        See($"Win {SystemValues.WinsForRankingBattles.Value} more");
        Press("OK");
        Back();
        SetGoods(GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT, SystemValues.WinsForRankingBattles);
        // The server already has the wins; the open game is told directly, which saves a restart.
        Account.nAltarTotalWinCnt = SystemValues.WinsForRankingBattles;
        // Switched off so that the later check proves that ranking battles turn it on by
        // themselves.
        Settings.IsAutoBattle = false;
        Press("Altar");
        Press("Challenge");
        See("Challenge one of the bottom 5");
        Press("Challenge");
        See("Ranking battle");
        int rank = Data.GetMatchPlayer()!.nAbsoluteRank;
        Press("Start");
        // One round each leaves the battle open, so the third decides it.
        foreach (bool win in (bool[])[true, false, true]) DecideRound(win);
        Assert.True(Battle.Controls.IsAutoBattle); // always, in ranking battles
        See($"Absolute rank {rank}");
        Press("Absolute ranking");
        UntilPage(EUIPage.UIAbsoluteRanking);
        See("You're in the top hundred");
        // The player now holds the rank the opponent had before the battle.
        Assert.Equal(("battle_finish", rank), (SentRequestNames, Account.nAbsoluteRank));
    }
}
