using Game;
using static Game.AccountGoodsVO;

namespace Tests.Server;

/// <summary>
/// A run at the Moon Pond lasts until a round is lost. It pays coins for its wins, every third win leads to a resting
/// place, and the rounds use the four decks in turn. A run costs one of the day's three challenges, and so does a
/// retry while any are left.
/// </summary>
public sealed class PondTests : ServerTest
{
    // the results that the client reports
    const int Won = 1, Lost = 2;

    /// <summary>The time limit is 180 seconds, but the client's clock starts five seconds lower.</summary>
    const int RoundSeconds = 175;

    const int CoinsAtStart = 10_000;

    // what the client reports when it saves the run
    int winsInRun;
    bool isWon, isTimeOver;

    public PondTests() => Join("Mara");

    /// <summary>
    /// Requests the next opponent. During a round this also reports that it was won, unless it was too short. At a
    /// resting place and after a retry was paid for, it begins the next round.
    /// </summary>
    ResMoonPondMatchList RequestOpponent() =>
        Ask(new ReqMoonPondMatchList { deck_type = AccountDeckVO.DECK_TYPE_MOONPOND_1 }).data;

    ReqMoonPondSavePoint SaveRequest =>
        new() { moonpond_chainpoint = winsInRun, win = isWon, time_over = isTimeOver };

    /// <summary>Starts a run, which begins its first round.</summary>
    eResult Begin()
    {
        winsInRun = 0;
        long opponent = Assert.Single(RequestOpponent().match_list).account_sid;
        return Result(new ReqMoonPondBattleStart { target_sid = opponent });
    }

    /// <summary>
    /// Wins rounds, with the requests that the client sends. Afterwards the next round has begun, or the player is at
    /// a resting place.
    /// </summary>
    void Win(int rounds)
    {
        for (int round = 1; round <= rounds; round++)
        {
            PassTime();
            var next = RequestOpponent();
            winsInRun++;
            int deck = winsInRun % 4; // the next round's deck; the first has one monster, the last four
            Assert.Equal((AccountDeckVO.DECK_TYPE_MOONPOND_1 + deck, deck + 1),
                (next.deck_type, next.match_roraz1.Count));
            if (winsInRun % 3 != 0) continue;
            Ask(SaveRequest);
            PassTime();
            if (round < rounds) Assert.Equal(Json.Write(next), Json.Write(RequestOpponent()));
        }
    }

    ResMoonPondSavePoint Lose()
    {
        bool isResting = winsInRun > 0 && winsInRun % 3 == 0;
        if (isResting) RequestOpponent();
        PassTime();
        return Ask(SaveRequest).data;
    }

    /// <summary>Ends the run and returns its coins. The server must ignore everything that this claims.</summary>
    long Finish(int claimedResult) =>
        Ask(new ReqMoonPondBattleFinish
        {
            battle_result = claimedResult, moonpond_chainpoint = 99, recive_coin = 99999,
        }).data.receive_reward;

    [Theory]
    [InlineData(3, false, 4500)]
    [InlineData(6, false, 10800)]
    [InlineData(4, true, 0)]
    [InlineData(5, true, 2250)]
    [InlineData(6, true, 4500)]
    [InlineData(7, true, 4500)]
    public void A_run_pays_for_the_wins_that_the_server_has_counted(int wins, bool thenLost, int coins)
    {
        Begin();
        Win(wins);
        if (thenLost) Lose();
        // the second request is a repeated report, which gets the same reply but is not paid again
        Assert.Equal((coins, coins, CoinsAtStart + coins), (Finish(Won), Finish(Won), Goods(GOODS_TYPE_COIN)));
        var info = Ask(new ReqMoonPondGetInfo()).data;
        Assert.Equal((wins, wins, 1),
            (info.moonpond_chainPoint, info.moonpond_maxChainPoint, info.moonpond_today_gameCount));
    }

    [Theory]
    [InlineData(Won, 3000)]
    [InlineData(Lost, 0)]
    public void The_client_decides_a_round_whose_time_ran_out(int result, int coins)
    {
        Begin();
        Win(1);
        if (result == Won) winsInRun++;
        isTimeOver = true;
        PassTime(RoundSeconds);
        Ask(SaveRequest);
        Assert.Equal(coins, Finish(result));
    }

    [Fact]
    public void A_run_continues_with_the_next_deck_after_a_win_by_timeout_and_ends_after_a_defeat_by_timeout()
    {
        Begin();
        Win(2);
        long beaten = RequestOpponent().match_list[0].account_sid;
        PassTime(RoundSeconds);
        winsInRun++;
        Assert.Equal(3, Ask(SaveRequest).data.moonpond_maxChainPoint);
        var next = RequestOpponent();
        Assert.Equal(AccountDeckVO.DECK_TYPE_MOONPOND_4, next.deck_type);
        Assert.NotEqual(beaten, next.match_list[0].account_sid);

        PassTime(RoundSeconds);
        Ask(SaveRequest); // with no new win, so this round was lost
        Assert.Equal(AccountDeckVO.DECK_TYPE_MOONPOND_1, RequestOpponent().deck_type);
        // the fifth round would use the first deck too, but there is no run left
        Assert.Equal(eResult.Failed, Result(new ReqMoonPondBattleFinish()));
    }

    /// <summary>
    /// The game was closed at "VICTORY!", before or after it had requested the next opponent. It reports the win when
    /// it is started again.
    /// </summary>
    [Theory]
    [InlineData(30, false)]
    [InlineData(300, false)]
    [InlineData(300, true)]
    public void A_win_that_is_reported_late_still_counts_for_the_run(int seconds, bool hasRequestedOpponent)
    {
        Begin();
        Win(4);
        PassTime();
        if (hasRequestedOpponent) RequestOpponent();
        winsInRun++;
        isWon = true;
        PassTime(seconds);
        Login("id of Mara");
        Ask(SaveRequest);
        var info = Ask(new ReqMoonPondGetInfo()).data;
        Assert.Equal((5, 5, 2250, CoinsAtStart + 2250),
            (info.moonpond_chainPoint, info.moonpond_paidChain, info.moonpond_paidCoins, Owned(GOODS_TYPE_COIN)));
    }

    [Fact]
    public void Requesting_opponents_too_fast_wins_no_rounds()
    {
        Begin();
        for (int i = 0; i < 9; i++) Assert.Equal(AccountDeckVO.DECK_TYPE_MOONPOND_1, RequestOpponent().deck_type);
        winsInRun = 9;
        Assert.Equal(0, Ask(SaveRequest).data.moonpond_maxChainPoint);
    }

    [Fact]
    public void A_lost_round_can_be_retried_for_a_challenge_and_later_for_Kolva()
    {
        Begin();
        Win(1);
        Assert.Equal(eResult.Failed, Result(new ReqMoonPondBattleRevive()));
        foreach (var (usedChallenges, kolva) in new[] { (2, 100), (3, 100), (3, 95) })
        {
            Lose();
            Assert.Equal((usedChallenges, kolva),
                (Ask(new ReqMoonPondBattleRevive()).data.moonPond_gameCount, Goods(GOODS_TYPE_KOLVA)));
            PassTime();
            Assert.Equal(AccountDeckVO.DECK_TYPE_MOONPOND_2, RequestOpponent().deck_type);
        }
        Lose();
        Assert.Equal(eResult.MoonPondGameCountOver, Begin()); // a new run needs a challenge
        Ask(new ReqMoonPondDailyMissionReSet()); // gives all challenges back for 10 Kolva
        Assert.Equal((85, eResult.Success), (Goods(GOODS_TYPE_KOLVA), Begin()));
    }

    [Fact]
    public void A_pond_run_starts_only_against_the_found_opponent_and_with_four_decks()
    {
        eResult Start(long sid) => Result(new ReqMoonPondBattleStart { target_sid = sid });
        Assert.Equal(eResult.NotExist, Start(0));
        long opponent = RequestOpponent().match_list[0].account_sid;
        Assert.Equal((eResult.NotExist, eResult.Success), (Start(opponent + 1), Start(opponent)));
        Lose();
        Ask(new ReqInvenResetDeck { deck_sid = Deck(AccountDeckVO.DECK_TYPE_MOONPOND_4).sid });
        Assert.Equal((eResult.Failed, eResult.Failed), (Result(new ReqMoonPondBattleRevive()), Begin()));
        Assert.Equal(1, Ask(new ReqMoonPondGetInfo()).data.moonpond_today_gameCount);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void A_run_that_is_left_returns_its_challenge_only_if_the_first_round_was_not_decided(
        bool isLost, int usedChallenges)
    {
        Begin();
        if (isLost) Lose();
        for (int visit = 0; visit < 2; visit++)
        {
            var info = Ask(new ReqMoonPondGetInfo()).data;
            Assert.Equal((usedChallenges, !isLost && visit == 0),
                (info.moonpond_today_gameCount, info.moonpond_isUndone));
        }
    }

    [Theory]
    [InlineData(1, null, 1, 100)]
    [InlineData(1, Lost, 2, 100)]
    [InlineData(3, null, 3, 100)]
    [InlineData(3, Lost, 3, 95)]
    [InlineData(3, Won, 3, 95)]
    public void A_retry_is_refunded_only_if_the_game_is_closed_before_it_is_decided(
        int usedChallenges, int? result, int usedAfterwards, int kolva)
    {
        Begin();
        Win(1);
        Lose();
        Arrange(player => player.EditDaily<global::Server.PondDay>().Games = usedChallenges);
        Ask(new ReqMoonPondBattleRevive()); // for a challenge, or for Kolva if all three are used
        RequestOpponent();
        if (result == Lost) Lose();
        if (result == Won) Win(1);
        PassTime();
        Login("id of Mara");
        var refund = Ask(new ReqAdventureGetStageList()).data.given_back;
        Assert.Equal(usedChallenges == 3 && result == null ? 5 : 0, refund?.kolva ?? 0);
        for (int visit = 0; visit < 2; visit++)
        {
            var info = Ask(new ReqMoonPondGetInfo()).data;
            Assert.Equal((usedAfterwards, kolva, visit == 0 && usedChallenges == 1 && result == null),
                (info.moonpond_today_gameCount, Owned(GOODS_TYPE_KOLVA), info.moonpond_isUndone));
        }
    }

    [Theory]
    [InlineData(4, false, 0)]
    [InlineData(5, false, 2250)]
    [InlineData(7, true, 4500)] // a paid retry does not raise what the run earns
    public void A_run_that_is_left_during_a_battle_is_paid_like_after_a_defeat(int wins, bool isRetry, int coins)
    {
        Begin();
        Win(wins);
        if (isRetry)
        {
            Lose();
            Ask(new ReqMoonPondBattleRevive());
        }
        for (int visit = 0; visit < 2; visit++)
        {
            var info = Ask(new ReqMoonPondGetInfo()).data;
            Assert.Equal((wins, visit == 0 ? coins : 0, CoinsAtStart + coins),
                (info.moonpond_chainPoint, info.moonpond_paidCoins, Owned(GOODS_TYPE_COIN)));
        }
        Assert.Equal(eResult.Failed, Result(new ReqMoonPondBattleRevive())); // the run has ended
    }

    [Fact]
    public void The_daily_mission_of_the_pond_gives_its_reward_once()
    {
        var mission = TableManager.GetSystemTable(Ask(new ReqMoonPondDailyMissionList()).data.mission_level)!;
        Assert.Equal(5, mission._value_1); // the wins that it needs
        Begin();
        Win(5);
        var saved = Lose();
        const int NoMissionLeft = 99999;
        Assert.Equal((mission._value_2, mission._value_3, NoMissionLeft),
            (saved.add_item.item_key, saved.add_item.add_count, saved.mission_level));
        Finish(Lost);
        Begin();
        Win(5);
        Assert.Empty(Lose().add_item.update_list_item);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void The_reward_of_the_pond_mission_is_mailed_if_the_run_is_left(int daysBetweenLogins)
    {
        var mission = TableManager.GetSystemTable(Ask(new ReqMoonPondDailyMissionList()).data.mission_level)!;
        Begin();
        Win(mission._value_1);
        for (int visit = 1; visit <= 2; visit++)
        {
            clock.Time = clock.Time.AddDays(daysBetweenLogins);
            Login("id of Mara");
            Ask(new ReqMoonPondGetInfo());
            Assert.Equal(daysBetweenLogins == 0, Ask(new ReqMoonPondDailyMissionList()).data.clear_yn);
            var mail = Assert.Single(Ask(new ReqMailboxGetMailboxList()).data.mailboxList,
                static one => one.mailbox_type == AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_MISSIONS);
            Assert.Equal((mission._value_2, mission._value_3), (mail.mailbox_item_key, mail.mailbox_item_value));
        }
    }

    [Fact]
    public void A_run_that_is_left_at_a_resting_place_is_paid_in_full_and_a_new_day_ends_a_run()
    {
        Begin();
        Win(3);
        Assert.Equal(eResult.Failed, Result(new ReqMoonPondBattleRevive()));
        Ask(new ReqMoonPondGetInfo()); // the client sends this in the lobby, so the player has left the run
        Assert.Equal(CoinsAtStart + 4500, Goods(GOODS_TYPE_COIN));

        clock.Time = new(2026, 3, 5, 1, 0, 50); // ten seconds before the next day begins
        Login("id of Mara");
        Begin();
        Win(1);
        var saved = Send(SaveRequest).data;
        Assert.Equal((eResult.MoonPondDayOver, 3, 0),
            (saved.result, saved.moonpond_maxChainPoint, saved.moonpond_today_gamecount));
        Assert.Equal(eResult.MoonPondDayOver, Result(new ReqMoonPondBattleRevive()));
        Finish(Lost);
    }
}
