/*
 * Plays a player's first evening in the adventure, from a locked stage through three victories to
 * a defeat, and separately checks the reward for stars. The long test goes through the screens,
 * and its steps build on each other: each victory opens the next stage, and the helper chosen for
 * 1-1 stays for 1-2. The other test sends its battles straight to the server and uses the screens
 * only to collect.
 */
using Game;

namespace Tests.Journeys;

public sealed class FirstEveningJourney : InTheLobby
{
    [Fact]
    public void A_player_wins_three_stages_and_a_level_and_then_loses_revives_and_gives_up()
    {
        var coins = Data.GetGoodsCount(EGoodsType.Coin);
        var hearts = Data.GetGoodsCount(EGoodsType.Heart);
        Press("Adventure");
        Enter("1-2");
        // Stage 1-2 stays closed until 1-1 has been cleared.
        CloseMessage("Clear Clover Hill 1-1 first");
        Enter("1-1");
        var helper = Data.GetHelperList()[0];
        Press(helper.strNickname);
        Press("Start!");
        UntilFighting();
        Assert.Equal(helper.cAgentRoraz, BattleManager.Instance.Setup.Helper);
        Press("Auto");
        Press("Speed");

        SeeResult("1-1 CLEAR");
        Assert.False(CanPress("Next stage")); // not before all rewards have been shown
        Press("Next stage");
        SeeResult("1-2 CLEAR");
        Assert.Equal(helper.cAgentRoraz, BattleManager.Instance.Setup.Helper); // a friend helps until the lobby
        Press("Skip");
        Press("Stages", timeout: 0.5f);
        Enter("1-3");
        StartAlone();
        SeeResult("1-3 CLEAR");
        See("Bananas refilled!");
        Assert.Equal((2, true), (Account.nLevel, Data.IsCheckGooldsFull(EGoodsType.Banana)));
        Press("Stages");
        See("Collect stars");
        Assert.True(Data.GetGoodsCount(EGoodsType.Coin) > coins);
        // The friend fought in two stages, but the hearts for a friend's help are paid once.
        Assert.Equal(hearts + SystemValues.FriendHearts, Data.GetGoodsCount(EGoodsType.Heart));
        AssertSameAsServer();

        Enter("1-4");
        Press("2");
        PressSlot(0);
        // Puts the monster with the fewest hit points into the second deck, so that the player is
        // unlikely to win before the defeat is forced.
        Pick(Data.GetInvenRorazList().MinBy(static roraz => roraz.m_cStat.nHP)!);
        StartAlone();
        // Counted before the defeat, so that the wait below can recognise the price of the
        // revival.
        int kolva = Data.GetGoodsCount(EGoodsType.Kolva);
        LoseBattle();
        See("Raise a Roraz's grade");
        Press("Revive");
        Until(() => Data.GetGoodsCount(EGoodsType.Kolva) < kolva && BattleManager.Instance.IsFighting, "the revival");
        LoseBattle();
        Press("Give up");
        See("Collect stars");
        // Giving up after a paid revival must not clear 1-4.
        Assert.Equal([true, true, true, false], Data.GetStageList().Take(4).Select(static stage => stage.IsClear));
        AssertSameAsServer();
    }

    /// <summary>Loses the battle: with luck, even the weakest monster might win it alone.</summary>
    void LoseBattle()
    {
        RunFor(3);
        Until(static () => BattleManager.Instance.IsFighting, "the fight");
        EndRound(win: false);
    }

    [Fact]
    public void The_reward_for_stars_is_paid_once()
    {
        // Counts on three stars for each victory: a reward at 30 stars would need 10 stages.
        foreach (var stage in Data.GetStageList().Take(SystemValues.StarsForReward / 3))
        {
            OnServer(player => player.BeginBattle(EBattleType.Adventure, stage.nKey));
            // Lets a minute pass on the server between beginning and end, so that the battle
            // doesn't seem to be over at once.
            Player.ServerClock.Now += TimeSpan.FromMinutes(1);
            Player.Ask(new ReqAdventureStageFinish
            {
                stage_key = stage.nKey, deck_sid = Deck.nSID, win = true, battle_time = 170,
            });
        }
        // The client took no part in these battles, so it enters the lobby afresh to learn of the
        // stars.
        Player.EnterLobby();
        int mails = Data.GetMailList().Count;
        Press("Adventure");
        Press("Present");
        See("Your star reward is in your mailbox!");
        Press("Present");
        CloseMessage("You already have the star reward");
        // One more mail after two presses shows that the second press paid nothing.
        Assert.Equal(mails + 1, Data.GetMailList().Count);
    }
}
