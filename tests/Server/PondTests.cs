using Game;
using static Game.AccountGoodsVO;

namespace Tests.Server;

public sealed class PondTests : ServerTest
{
    // the results that the client reports
    const int Won = 1, Lost = 2;

    int chain;
    bool isWon, isTimeOver;

    public PondTests() => Join("Mara");

    ResMoonPondMatchList RequestOpponent() =>
        Ask(new ReqMoonPondMatchList { deck_type = AccountDeckVO.DECK_TYPE_MOONPOND_1 }).data;

    ReqMoonPondSavePoint SavePoint => new() { moonpond_chainpoint = chain, win = isWon, time_over = isTimeOver };

    eResult Begin()
    {
        chain = 0;
        long opponent = Assert.Single(RequestOpponent().match_list).account_sid;
        return Result(new ReqMoonPondBattleStart { target_sid = opponent });
    }

    /// <summary>Wins rounds like the client reports them. The last one may end at a resting place.</summary>
    void Win(int rounds)
    {
        for (int round = 1; round <= rounds; round++)
        {
            PassTime();
            var next = RequestOpponent();
            chain++;
            Assert.Equal((AccountDeckVO.DECK_TYPE_MOONPOND_1 + chain % 4, chain % 4 + 1),
                (next.deck_type, next.match_roraz1.Count));
            if (chain % 3 != 0) continue; // every third win leads to a resting place
            Ask(SavePoint);
            PassTime();
            if (round < rounds) Assert.Equal(Json.Write(next), Json.Write(RequestOpponent()));
        }
    }

    ResMoonPondSavePoint Lose(int seconds = 30)
    {
        if (chain > 0 && chain % 3 == 0) RequestOpponent();
        PassTime(seconds);
        return Ask(SavePoint).data;
    }

    long Finish(int claimed) =>
        Ask(new ReqMoonPondBattleFinish
        {
            battle_result = claimed, moonpond_chainpoint = 99, recive_coin = 99999,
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
        Assert.Equal((coins, coins, 10000 + coins), (Finish(Won), Finish(Won), Goods(GOODS_TYPE_COIN)));
        var info = Ask(new ReqMoonPondGetInfo()).data;
        Assert.Equal((wins, wins, 1),
            (info.moonpond_chainPoint, info.moonpond_maxChainPoint, info.moonpond_today_gameCount));
    }

    [Theory]
    [InlineData(Won, 3000)]
    [InlineData(Lost, 0)]
    public void The_client_decides_a_round_whose_time_ran_out(int decided, int coins)
    {
        Begin();
        Win(1);
        if (decided == Won) chain++;
        isTimeOver = true;
        Lose(175);
        Assert.Equal(coins, Finish(decided));
    }

    [Fact]
    public void A_round_won_by_timeout_leads_to_the_next_deck_and_a_lost_one_cannot_be_skipped()
    {
        Begin();
        Win(2);
        long beaten = RequestOpponent().match_list[0].account_sid;
        PassTime(175);
        chain++;
        Assert.Equal(3, Ask(SavePoint).data.moonpond_maxChainPoint);
        var next = RequestOpponent();
        Assert.Equal(AccountDeckVO.DECK_TYPE_MOONPOND_4, next.deck_type);
        Assert.NotEqual(beaten, next.match_list[0].account_sid);

        PassTime(175);
        Ask(SavePoint);
        Assert.Equal(AccountDeckVO.DECK_TYPE_MOONPOND_1, RequestOpponent().deck_type);
    }

    /// <summary>The game was closed at "VICTORY!", before or after it had requested the next opponent.</summary>
    [Theory]
    [InlineData(30, false)]
    [InlineData(300, false)]
    [InlineData(300, true)]
    public void A_win_that_is_reported_late_still_counts_for_the_run(int seconds, bool wasCounted)
    {
        Begin();
        Win(4);
        PassTime();
        if (wasCounted) RequestOpponent();
        chain++;
        isWon = true;
        PassTime(seconds);
        Login("id of Mara");
        Ask(SavePoint);
        var info = Ask(new ReqMoonPondGetInfo()).data;
        Assert.Equal((5, 5, 2250, 12250),
            (info.moonpond_chainPoint, info.moonpond_paidChain, info.moonpond_paidCoins, Owned(GOODS_TYPE_COIN)));
    }

    [Fact]
    public void Requesting_opponents_too_fast_wins_no_rounds()
    {
        Begin();
        for (int i = 0; i < 9; i++) Assert.Equal(AccountDeckVO.DECK_TYPE_MOONPOND_1, RequestOpponent().deck_type);
        chain = 9;
        Assert.Equal(0, Ask(SavePoint).data.moonpond_maxChainPoint);
    }

    [Fact]
    public void A_lost_round_can_be_retried_for_a_challenge_and_later_for_Kolva()
    {
        Begin();
        Win(1);
        Assert.Equal(eResult.Failed, Result(new ReqMoonPondBattleRevive()));
        foreach (var (games, kolva) in new[] { (2, 100), (3, 100), (3, 95) })
        {
            Lose();
            Assert.Equal((games, kolva),
                (Ask(new ReqMoonPondBattleRevive()).data.moonPond_gameCount, Goods(GOODS_TYPE_KOLVA)));
            PassTime();
            Assert.Equal(AccountDeckVO.DECK_TYPE_MOONPOND_2, RequestOpponent().deck_type);
        }
        Lose();
        Assert.Equal(eResult.MoonPondGameCountOver, Begin()); // without payment this is a new run
        Ask(new ReqMoonPondDailyMissionReSet());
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
    public void A_pond_run_left_in_its_first_battle_costs_no_challenge(bool lost, int games)
    {
        Begin();
        if (lost) Lose();
        for (int visit = 0; visit < 2; visit++)
        {
            var info = Ask(new ReqMoonPondGetInfo()).data;
            Assert.Equal((games, !lost && visit == 0), (info.moonpond_today_gameCount, info.moonpond_isUndone));
        }
    }

    [Theory]
    [InlineData(1, 0, 1, 100)]
    [InlineData(1, Lost, 2, 100)]
    [InlineData(3, 0, 3, 100)]
    [InlineData(3, Lost, 3, 95)]
    [InlineData(3, Won, 3, 95)]
    public void A_retry_costs_nothing_if_the_game_is_closed_during_it(
        int games, int decided, int gamesAfter, int kolva)
    {
        Begin();
        Win(1);
        Lose();
        Arrange(player => player.EditDaily<global::Server.PondDay>().Games = games);
        Ask(new ReqMoonPondBattleRevive());
        RequestOpponent();
        if (decided == Lost) Lose();
        if (decided == Won) Win(1);
        PassTime();
        Login("id of Mara");
        var refund = Ask(new ReqAdventureGetStageList()).data.given_back;
        Assert.Equal(games == 3 && decided == 0 ? 5 : 0, refund?.kolva ?? 0);
        for (int visit = 0; visit < 2; visit++)
        {
            var info = Ask(new ReqMoonPondGetInfo()).data;
            Assert.Equal((gamesAfter, kolva, visit == 0 && games == 1 && decided == 0),
                (info.moonpond_today_gameCount, Owned(GOODS_TYPE_KOLVA), info.moonpond_isUndone));
        }
    }

    [Theory]
    [InlineData(4, false, 0)]
    [InlineData(5, false, 2250)]
    [InlineData(7, true, 4500)] // a paid retry does not raise what the run earns
    public void A_run_that_is_left_during_a_battle_is_paid_like_after_a_defeat(int wins, bool isPaidFor, int coins)
    {
        Begin();
        Win(wins);
        if (isPaidFor)
        {
            Lose();
            Ask(new ReqMoonPondBattleRevive());
        }
        for (int visit = 0; visit < 2; visit++)
        {
            var info = Ask(new ReqMoonPondGetInfo()).data;
            Assert.Equal((wins, visit == 0 ? coins : 0, 10000 + coins),
                (info.moonpond_chainPoint, info.moonpond_paidCoins, Owned(GOODS_TYPE_COIN)));
        }
        Assert.Equal(eResult.Failed, Result(new ReqMoonPondBattleRevive()));
    }

    [Fact]
    public void The_daily_mission_of_the_pond_gives_its_reward_once()
    {
        var mission = TableManager.GetSystemTable(Ask(new ReqMoonPondDailyMissionList()).data.mission_level)!;
        Assert.Equal(5, mission._value_1);
        Begin();
        Win(5);
        var saved = Lose();
        Assert.Equal((mission._value_2, mission._value_3, 99999),
            (saved.add_item.item_key, saved.add_item.add_count, saved.mission_level));
        Finish(Lost);
        Begin();
        Win(5);
        Assert.Empty(Lose().add_item.update_list_item);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void The_reward_of_the_pond_mission_is_mailed_if_the_game_or_the_day_ends_during_the_run(int days)
    {
        var mission = TableManager.GetSystemTable(Ask(new ReqMoonPondDailyMissionList()).data.mission_level)!;
        Begin();
        Win(mission._value_1);
        for (int visit = 1; visit <= 2; visit++)
        {
            clock.Time = clock.Time.AddDays(days);
            Login("id of Mara");
            Ask(new ReqMoonPondGetInfo());
            Assert.Equal(days == 0, Ask(new ReqMoonPondDailyMissionList()).data.clear_yn);
            var mail = Assert.Single(Ask(new ReqMailboxGetMailboxList()).data.mailboxList,
                static one => one.mailbox_type == AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_MISSIONS);
            Assert.Equal((mission._value_2, mission._value_3), (mail.mailbox_item_key, mail.mailbox_item_value));
        }
    }

    [Fact]
    public void A_run_left_at_a_resting_place_is_paid_in_the_lobby_and_a_new_day_ends_a_run()
    {
        Begin();
        Win(3);
        Assert.Equal(eResult.Failed, Result(new ReqMoonPondBattleRevive()));
        Ask(new ReqMoonPondGetInfo());
        Assert.Equal(14500, Goods(GOODS_TYPE_COIN));

        clock.Time = new(2026, 3, 5, 1, 0, 50);
        Login("id of Mara");
        Begin();
        Win(1);
        var saved = Send(SavePoint).data;
        Assert.Equal((eResult.MoonPondDayOver, 3, 0),
            (saved.result, saved.moonpond_maxChainPoint, saved.moonpond_today_gamecount));
        Assert.Equal(eResult.MoonPondDayOver, Result(new ReqMoonPondBattleRevive()));
        Finish(Lost);
    }
}
