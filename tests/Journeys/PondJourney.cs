using Engine;
using Game;
using Tests.Battle;

namespace Tests.Journeys;

/// <summary>Chains at the pond of moon.</summary>
public sealed class PondJourney : BattleJourney
{
    static int Coins => Data.GetGoodsCount(EGoodsType.Coin);

    void Win(int rounds)
    {
        Press("Moon Pond");
        Press("Close");
        Press("Start");
        for (int round = 0; round < rounds; round++)
        {
            See("VS", patience: 60);
            UntilFighting();
            Assert.Equal((round, round + 1), (Battle.nCurrWave, Battle.Mine.Lineup.Count));
            Decide(win: true);
        }
    }

    [Fact]
    public void A_lost_round_is_fought_again_for_a_challenge_and_the_chain_pays_what_its_page_says()
    {
        int coins = Coins;
        Win(rounds: 3);
        Press("Continue");
        Decide(win: false);
        See("Streak 3 (best 3)", patience: 60);
        Press("Try again");
        foreach (int round in (int[])[4, 5, 6]) Decide(win: true);
        See("Streak 6 (best 6)", patience: 60);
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
    public void The_pond_is_explained_by_a_friend_and_never_by_the_player_themselves(EPlayerType player, string friend)
    {
        Data.GetAccount().ePlayerType = player;
        Press("Moon Pond");
        See("one on one");
        Assert.Equal(CommonUtil.FigureFolder + friend, Stage.Find<Speaker>()!.Node.GetInChildren<Picture>()!.Image);
    }

    [Fact]
    public void A_chain_that_is_broken_off_at_a_rest_is_paid_once_after_a_restart()
    {
        int coins = Coins;
        Win(rounds: 3);
        See("Streak 3", patience: 60);
        Restart();
        See($"streak of 3 still counts: the Moon Pond paid {PondRules.Coins(3, resting: true):N0} Coins");
        Restart();
        Assert.False(Shows("streak of 3"));
        Assert.Equal((coins + PondRules.Coins(3, resting: true), 3, 2),
            (Coins, Data.GetPondInfo().nMyMaxHighScore, Data.GetPondInfo().nCurChallengeCount));
    }

    [Fact]
    public void A_chain_that_the_end_of_the_game_cuts_short_is_paid_as_after_a_defeat()
    {
        int coins = Coins;
        Win(rounds: 3);
        See($"these {PondRules.Coins(3, resting: true):N0} Coins are gone", patience: 60);
        Back(); // no answer
        Press("Continue");
        foreach (int _ in (int[])[4, 5]) Decide(win: true);
        UntilFighting();
        Restart();
        long left = PondRules.Coins(5, resting: false);
        See($"streak of 5 still counts: the Moon Pond paid {left:N0} Coins");
        Press("OK");
        Assert.Equal(coins + left, Coins);

        Press("Moon Pond");
        Press("Close"); // its guide comes once more
        See("Challenges 2/3");
        See("Streak 5");
        Press("Start");
        UntilFighting();
        Assert.Equal((0, 1), (Battle.nCurrWave, Battle.Mine.Lineup.Count));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_chain_that_is_cut_short_before_it_pays_is_told_of_too_and_a_paid_try_comes_back_unless_it_is_lost(bool lost)
    {
        Arrange(static player => player.EditDaily<global::Server.PondDay>().Games = SystemValues.PondChallenges - 1);
        Restart();
        int kolva = Data.GetGoodsCount(EGoodsType.Kolva);
        Win(rounds: 2);
        Decide(win: false);
        Press("Try again", patience: 60);
        UntilFighting();
        Assert.Equal(kolva - SystemValues.PondReplayPrice, Data.GetGoodsCount(EGoodsType.Kolva));
        if (lost) Decide(win: false);
        Restart();
        See("ended with a streak of 2. It paid no Coins.");
        Assert.Equal(!lost, Shows($"Kolva +{SystemValues.PondReplayPrice.Value}"));
        Assert.Equal(lost ? kolva - SystemValues.PondReplayPrice : kolva, Data.GetGoodsCount(EGoodsType.Kolva));
    }

    [Fact]
    public void Nobody_sets_out_until_every_deck_has_a_leader()
    {
        Press("Moon Pond");
        Press("Close");
        Done(Net.RequestInvenDeckClear(Data.GetDeck(ERorazDeckType.PondMoon, 2)!.nSID));
        Press("Start");
        See("Every pond deck needs a leader.");
        Assert.Equal(3, Data.GetPondInfo().nCurChallengeCount);
    }

    [Fact]
    public void A_day_that_turns_over_the_open_page_brings_its_challenges()
    {
        Player.ServerClock.Now += TimeSpan.FromSeconds(Data.DAY_REMAIN_TIME - 8);
        Arrange(static player => player.EditDaily<global::Server.PondDay>().Games = SystemValues.PondChallenges);
        Restart();
        Press("Moon Pond");
        See("Challenges 0/3");
        See("Challenges 3/3");
    }

    [Fact]
    public void A_chain_that_rests_over_the_end_of_the_day_is_paid()
    {
        Player.ServerClock.Now += TimeSpan.FromSeconds(Data.DAY_REMAIN_TIME - 300);
        Restart();
        int coins = Coins;
        Win(rounds: 3);
        See("Streak 3", patience: 60);
        Player.ServerClock.Now += TimeSpan.FromSeconds(300);
        Player.Ask(new ReqShopGetItemList()); // tells the time
        Press("Continue");
        See("A new day begins");
        Press("OK");
        UntilPage(EUIPage.UIPondOfMoonMain);
        Assert.Equal(coins + PondRules.Coins(3, resting: true), Coins);
    }

    [Fact]
    public void A_new_day_ends_the_chain()
    {
        Player.ServerClock.Now += TimeSpan.FromSeconds(Data.DAY_REMAIN_TIME - 300);
        Restart();
        Win(rounds: 2);
        UntilFighting();
        Player.ServerClock.Now += TimeSpan.FromSeconds(300);
        Decide(win: true);
        See("A new day begins", patience: 60);
        Assert.Equal(0, Data.GetPondInfo().nMissionSuccessCount);
        Press("OK");
        UntilPage(EUIPage.UIPondOfMoonMain);
        Assert.Equal(3, Data.GetPondInfo().nCurChallengeCount);
    }
}
