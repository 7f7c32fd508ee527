using Game;
using static Game.AccountGoodsVO;

namespace Tests.Server;

public sealed class PondTests : ServerTest
{
    const int Won = 1, Lost = 2;

    int chain;
    bool isWon, isTimeOver;

    public PondTests() => Join("Mara");

    ResMoonPondMatchList Match() => Ask(new ReqMoonPondMatchList { deck_type = AccountDeckVO.DECK_TYPE_MOONPOND_1 }).data;

    ReqMoonPondSavePoint SavePoint => new() { moonpond_chainpoint = chain, win = isWon, time_over = isTimeOver };

    eResult Begin()
    {
        chain = 0;
        return Result(new ReqMoonPondBattleStart { target_sid = Assert.Single(Match().match_list).account_sid });
    }

    /// <summary>Wins rounds as the client reports them, and stops at a place to rest if the last round leads to one.</summary>
    void Win(int rounds)
    {
        for (int round = 1; round <= rounds; round++)
        {
            Fight();
            var next = Match();
            chain++;
            Assert.Equal((AccountDeckVO.DECK_TYPE_MOONPOND_1 + chain % 4, chain % 4 + 1), (next.deck_type, next.match_roraz1.Count));
            if (chain % 3 != 0) continue;
            Ask(SavePoint);
            Fight();
            if (round < rounds) Assert.Equal(Json.Write(next), Json.Write(Match()));
        }
    }

    ResMoonPondSavePoint Lose(int seconds = 30)
    {
        if (chain > 0 && chain % 3 == 0) Match();
        Fight(seconds);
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
    public void A_run_pays_by_the_servers_count_whatever_is_claimed(int wins, bool thenLost, int coins)
    {
        Begin();
        Win(wins);
        if (thenLost) Lose();
        Assert.Equal((coins, coins, 10000 + coins), (Finish(Won), Finish(Won), Goods(GOODS_TYPE_COIN)));
        var info = Ask(new ReqMoonPondGetInfo()).data;
        Assert.Equal((wins, wins, 1), (info.moonpond_chainPoint, info.moonpond_maxChainPoint, info.moonpond_today_gameCount));
    }

    [Theory]
    [InlineData(Won, 3000)]
    [InlineData(Lost, 0)]
    public void A_round_whose_time_ran_out_is_the_clients_to_decide(int decided, int coins)
    {
        Begin();
        Win(1);
        if (decided == Won) chain++;
        isTimeOver = true;
        Lose(175);
        Assert.Equal(coins, Finish(decided));
    }

    [Fact]
    public void A_round_won_on_time_leads_on_to_the_next_deck_and_one_lost_on_time_cannot_be_passed_over()
    {
        Begin();
        Win(2);
        long beaten = Match().match_list[0].account_sid;
        Fight(175);
        chain++;
        Assert.Equal(3, Ask(SavePoint).data.moonpond_maxChainPoint);
        var next = Match();
        Assert.Equal(AccountDeckVO.DECK_TYPE_MOONPOND_4, next.deck_type);
        Assert.NotEqual(beaten, next.match_list[0].account_sid);

        Fight(175);
        Ask(SavePoint);
        Assert.Equal(AccountDeckVO.DECK_TYPE_MOONPOND_1, Match().deck_type);
    }

    /// <summary>The game broke off at "VICTORY!", before or after the next opponent had been asked for.</summary>
    [Theory]
    [InlineData(30, false)]
    [InlineData(300, false)]
    [InlineData(300, true)]
    public void A_win_that_is_told_of_late_lengthens_the_chain_that_ends(int seconds, bool wasCounted)
    {
        Begin();
        Win(4);
        Fight();
        if (wasCounted) Match();
        chain++;
        isWon = true;
        Fight(seconds);
        Login("id of Mara");
        Ask(SavePoint);
        var info = Ask(new ReqMoonPondGetInfo()).data;
        Assert.Equal((5, 5, 2250, 12250),
            (info.moonpond_chainPoint, info.moonpond_paidChain, info.moonpond_paidCoins, Owned(GOODS_TYPE_COIN)));
    }

    [Fact]
    public void Asking_for_opponents_in_a_hurry_wins_nothing()
    {
        Begin();
        for (int i = 0; i < 9; i++) Assert.Equal(AccountDeckVO.DECK_TYPE_MOONPOND_1, Match().deck_type);
        chain = 9;
        Assert.Equal(0, Ask(SavePoint).data.moonpond_maxChainPoint);
    }

    [Fact]
    public void A_lost_round_is_fought_again_for_a_challenge_and_then_for_Kolva()
    {
        Begin();
        Win(1);
        Assert.Equal(eResult.Failed, Result(new ReqMoonPondBattleRevive()));
        foreach (var (games, kolva) in new[] { (2, 100), (3, 100), (3, 95) })
        {
            Lose();
            Assert.Equal((games, kolva), (Ask(new ReqMoonPondBattleRevive()).data.moonPond_gameCount, Goods(GOODS_TYPE_KOLVA)));
            Fight();
            Assert.Equal(AccountDeckVO.DECK_TYPE_MOONPOND_2, Match().deck_type);
        }
        Lose();
        Assert.Equal(eResult.MoonPondGameCountOver, Begin()); // going on unpaid is a new run
        Ask(new ReqMoonPondDailyMissionReSet());
        Assert.Equal((85, eResult.Success), (Goods(GOODS_TYPE_KOLVA), Begin()));
    }

    [Fact]
    public void Only_who_has_been_met_is_fought_and_only_with_four_teams()
    {
        eResult Start(long opponent) => Result(new ReqMoonPondBattleStart { target_sid = opponent });
        Assert.Equal(eResult.NotExist, Start(0));
        long met = Match().match_list[0].account_sid;
        Assert.Equal((eResult.NotExist, eResult.Success), (Start(met + 1), Start(met)));
        Lose();
        Ask(new ReqInvenResetDeck { deck_sid = Deck(AccountDeckVO.DECK_TYPE_MOONPOND_4).sid });
        Assert.Equal((eResult.Failed, eResult.Failed), (Result(new ReqMoonPondBattleRevive()), Begin()));
        Assert.Equal(1, Ask(new ReqMoonPondGetInfo()).data.moonpond_today_gameCount);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void A_run_that_breaks_off_in_its_first_battle_costs_no_challenge(bool lost, int games)
    {
        Begin();
        if (lost) Lose();
        for (int look = 0; look < 2; look++)
        {
            var info = Ask(new ReqMoonPondGetInfo()).data;
            Assert.Equal((games, !lost && look == 0), (info.moonpond_today_gameCount, info.moonpond_isUndone));
        }
    }

    [Theory]
    [InlineData(1, 0, 1, 100)]
    [InlineData(1, Lost, 2, 100)]
    [InlineData(3, 0, 3, 100)]
    [InlineData(3, Lost, 3, 95)]
    [InlineData(3, Won, 3, 95)]
    public void Another_try_that_the_end_of_the_game_cuts_short_costs_nothing(
        int games, int decided, int gamesAfter, int kolva)
    {
        Begin();
        Win(1);
        Lose();
        Arrange(player => player.EditDaily<global::Server.PondDay>().Games = games);
        Ask(new ReqMoonPondBattleRevive());
        Match();
        if (decided == Lost) Lose();
        if (decided == Won) Win(1);
        Fight();
        Login("id of Mara");
        var back = Ask(new ReqAdventureGetStageList()).data.given_back;
        Assert.Equal(games == 3 && decided == 0 ? 5 : 0, back?.kolva ?? 0);
        for (int look = 0; look < 2; look++)
        {
            var info = Ask(new ReqMoonPondGetInfo()).data;
            Assert.Equal((gamesAfter, kolva, look == 0 && games == 1 && decided == 0),
                (info.moonpond_today_gameCount, Owned(GOODS_TYPE_KOLVA), info.moonpond_isUndone));
        }
    }

    [Theory]
    [InlineData(4, false, 0)]
    [InlineData(5, false, 2250)]
    [InlineData(7, true, 4500)] // to fight the lost round again saves nothing of the chain
    public void A_run_that_is_left_in_a_battle_ends_with_what_a_defeat_would_leave(int wins, bool isPaidFor, int coins)
    {
        Begin();
        Win(wins);
        if (isPaidFor)
        {
            Lose();
            Ask(new ReqMoonPondBattleRevive());
        }
        for (int look = 0; look < 2; look++)
        {
            var info = Ask(new ReqMoonPondGetInfo()).data;
            Assert.Equal((wins, look == 0 ? coins : 0, 10000 + coins),
                (info.moonpond_chainPoint, info.moonpond_paidCoins, Owned(GOODS_TYPE_COIN)));
        }
        Assert.Equal(eResult.Failed, Result(new ReqMoonPondBattleRevive()));
    }

    [Fact]
    public void The_mission_of_the_day_gives_its_present_once()
    {
        var mission = TableManager.GetSystemTable(Ask(new ReqMoonPondDailyMissionList()).data.mission_level)!;
        Assert.Equal(5, mission._value_1);
        Begin();
        Win(5);
        var saved = Lose();
        Assert.Equal((mission._value_2, mission._value_3, 99999), (saved.add_item.item_key, saved.add_item.add_count, saved.mission_level));
        Finish(Lost);
        Begin();
        Win(5);
        Assert.Empty(Lose().add_item.update_list_item);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void The_present_of_a_chain_that_the_end_of_the_game_or_the_day_cuts_off_comes_by_mail(int days)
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
            var present = Assert.Single(Ask(new ReqMailboxGetMailboxList()).data.mailboxList,
                static mail => mail.mailbox_type == AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_MISSIONS);
            Assert.Equal((mission._value_2, mission._value_3), (present.mailbox_item_key, present.mailbox_item_value));
        }
    }

    [Fact]
    public void A_run_left_at_a_rest_is_paid_in_the_lobby_and_a_new_day_ends_a_run()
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
        Assert.Equal((eResult.MoonPondDayOver, 3, 0), (saved.result, saved.moonpond_maxChainPoint, saved.moonpond_today_gamecount));
        Assert.Equal(eResult.MoonPondDayOver, Result(new ReqMoonPondBattleRevive()));
        Finish(Lost);
    }
}
