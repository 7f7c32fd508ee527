using Engine;
using Game;
using Tests.Battle;

namespace Tests.Journeys;

/// <summary>Runs at the Moon Pond.</summary>
public sealed class PondJourney : BattleJourney
{
    static int Coins => Data.GetGoodsCount(EGoodsType.Coin);

    /// <summary>Starts a run in the lobby, and wins its first rounds.</summary>
    void StartAndWin(int rounds)
    {
        Press("Moon Pond");
        Press("Close");
        Press("Start");
        for (int round = 0; round < rounds; round++)
        {
            See("VS", timeout: 60);
            UntilFighting();
            Assert.Equal((round, round + 1), (Battle.nCurrWave, Battle.Mine.Lineup.Count));
            DecideRound(win: true);
        }
    }

    [Fact]
    public void A_lost_round_can_be_retried_for_a_challenge_and_the_run_pays_what_its_page_says()
    {
        int coins = Coins;
        StartAndWin(rounds: 3);
        Press("Continue");
        DecideRound(win: false);
        See("Streak 3 (best 3)", timeout: 60);
        See("2/3"); // the challenges left
        Press("Try again");
        foreach (int round in (int[])[4, 5, 6]) DecideRound(win: true);
        See("Streak 6 (best 6)", timeout: 60);
        See("Today's pond mission is done.");
        long promised = PondRules.Coins(6, resting: true);
        See($"+{promised:N0}");
        Press("Stop and collect");
        UntilPage(EUIPage.UIPondOfMoonMain);
        See("Challenges 1/3");
        Assert.Equal(coins + promised, Coins);

        Press("Refill");
        Press("Refill");
        See("Challenges 3/3");
    }

    [Theory]
    [InlineData(EPlayerType.Ziro, "vez")]
    [InlineData(EPlayerType.Vez, "gabi")]
    public void The_pond_is_explained_by_another_character_than_the_players_own(EPlayerType player, string friend)
    {
        Data.GetAccount().ePlayerType = player;
        Press("Moon Pond");
        See("one on one");
        Assert.Equal(CommonUtil.FigureFolder + friend, Stage.Find<Speaker>()!.Node.GetInChildren<Picture>()!.Image);
    }

    [Fact]
    public void A_run_interrupted_at_a_resting_place_is_paid_once_after_a_restart()
    {
        int coins = Coins;
        StartAndWin(rounds: 3);
        See("Streak 3", timeout: 60);
        Restart();
        See($"streak of 3 still counts: the Moon Pond paid {PondRules.Coins(3, resting: true):N0} Coins");
        Restart();
        Assert.False(Shows("streak of 3"));
        Assert.Equal((coins + PondRules.Coins(3, resting: true), 3, 2),
            (Coins, Data.GetPondInfo().nMyMaxHighScore, Data.GetPondInfo().nCurChallengeCount));
    }

    [Fact]
    public void A_run_interrupted_during_a_battle_is_paid_as_after_a_defeat()
    {
        int coins = Coins;
        StartAndWin(rounds: 3);
        See($"these {PondRules.Coins(3, resting: true):N0} Coins are gone", timeout: 60);
        Back(); // has no effect: the page needs a decision
        Press("Continue");
        foreach (int _ in (int[])[4, 5]) DecideRound(win: true);
        UntilFighting();
        Restart();
        long pay = PondRules.Coins(5, resting: false);
        See($"streak of 5 still counts: the Moon Pond paid {pay:N0} Coins");
        Press("OK");
        Assert.Equal(coins + pay, Coins);

        Press("Moon Pond");
        Press("Close"); // the guide, which is shown again
        See("Challenges 2/3");
        See("Streak 5");
        Press("Start");
        UntilFighting();
        Assert.Equal((0, 1), (Battle.nCurrWave, Battle.Mine.Lineup.Count));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_interrupted_run_without_pay_is_reported_and_a_paid_retry_is_refunded_unless_it_was_lost(bool isLost)
    {
        OnServer(static player => player.EditDaily<global::Server.PondDay>().Games = SystemValues.PondChallenges - 1);
        Restart();
        int kolva = Data.GetGoodsCount(EGoodsType.Kolva);
        StartAndWin(rounds: 2);
        DecideRound(win: false);
        Press("Try again", timeout: 60);
        UntilFighting();
        Assert.Equal(kolva - SystemValues.PondReplayPrice, Data.GetGoodsCount(EGoodsType.Kolva));
        if (isLost) DecideRound(win: false);
        Restart();
        See("ended with a streak of 2. It paid no Coins.");
        Assert.Equal(!isLost, Shows($"Kolva +{SystemValues.PondReplayPrice.Value}"));
        Assert.Equal(isLost ? kolva - SystemValues.PondReplayPrice : kolva, Data.GetGoodsCount(EGoodsType.Kolva));
    }

    [Fact]
    public void A_run_needs_a_leader_in_every_pond_deck()
    {
        Press("Moon Pond");
        Press("Close");
        WaitForSuccess(Net.RequestInvenDeckClear(Data.GetDeck(ERorazDeckType.PondMoon, 2)!.nSID));
        Press("Start");
        See("Every pond deck needs a leader.");
        Assert.Equal(3, Data.GetPondInfo().nCurChallengeCount);
    }

    [Fact]
    public void When_the_day_changes_the_open_page_shows_the_new_challenges()
    {
        Player.ServerClock.Now += TimeSpan.FromSeconds(Data.DAY_REMAIN_TIME - 8);
        OnServer(static player => player.EditDaily<global::Server.PondDay>().Games = SystemValues.PondChallenges);
        Restart();
        Press("Moon Pond");
        See("Challenges 0/3");
        See("Challenges 3/3");
    }

    [Fact]
    public void A_run_that_rests_when_the_day_changes_is_paid()
    {
        Player.ServerClock.Now += TimeSpan.FromSeconds(Data.DAY_REMAIN_TIME - 300);
        Restart();
        int coins = Coins;
        StartAndWin(rounds: 3);
        See("Streak 3", timeout: 60);
        Player.ServerClock.Now += TimeSpan.FromSeconds(300);
        Player.Ask(new ReqShopGetItemList()); // any reply updates the client's clock
        Press("Continue");
        See("A new day begins");
        See("You get 4,500 Coins");
        Press("OK");
        UntilPage(EUIPage.UIPondOfMoonMain);
        Assert.Equal(coins + PondRules.Coins(3, resting: true), Coins);
    }

    [Fact]
    public void A_new_day_ends_the_run()
    {
        Player.ServerClock.Now += TimeSpan.FromSeconds(Data.DAY_REMAIN_TIME - 300);
        Restart();
        StartAndWin(rounds: 2);
        UntilFighting();
        Player.ServerClock.Now += TimeSpan.FromSeconds(300);
        DecideRound(win: true);
        See("A new day begins", timeout: 60);
        Assert.Equal(0, Data.GetPondInfo().nMissionSuccessCount);
        Press("OK");
        UntilPage(EUIPage.UIPondOfMoonMain);
        Assert.Equal(3, Data.GetPondInfo().nCurChallengeCount);
    }
}
