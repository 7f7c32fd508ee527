/*
 * Plays adventure battles from the start to the result as a player would, with pauses, revivals,
 * helpers and presses on the buttons of the pages. StartFirstStage requests the stage and waits
 * until that has succeeded; DecideRound then ends a round, and two won rounds win the stage. The
 * tests wait for pages or words to appear, then check the account and the requests recorded in
 * Sent. The start request made by StartFirstStage itself isn't expected among those.
 */
using Engine;
using Game;

namespace Tests.Battle;

public sealed class AdventureJourney : BattleJourney
{
    void StartFirstStage() => WaitForSuccess(Net.RequestStageStart(FirstStage, 0));

    [Fact]
    public void A_won_stage_is_reported_once_and_rewarded()
    {
        var coins = Account.GetGoodsValue(EGoodsType.Coin);
        var deck = Data.GetCurrentDeck(ERorazDeckType.Stage)!;
        StartFirstStage();
        See("1-1");
        // The battle is fought to its end here, without DecideRound, hence the long timeout.
        Press("Stages", timeout: 200);
        Assert.Equal(EUIPage.UIAdventure, UntilLobby());

        Assert.Equal("stage_finish", SentRequestNames);
        var finish = (ReqAdventureStageFinish)Sent[0];
        Assert.Equal((true, FirstStage, deck.nSID), (finish.win, finish.stage_key, finish.deck_sid));
        Assert.InRange(finish.battle_time, 60, 174); // the seconds that were left
        Assert.True(Account.GetGoodsValue(EGoodsType.Coin) > coins);
        // A level-up can bring the experience back to 0, so either value proves the reward; the
        // same goes for the monsters below.
        Assert.True(Account.nLevel > 1 || Account.nCurrExp > 0);
        Assert.All(deck.Members, static roraz => Assert.True(roraz.m_nCurExp > 0 || roraz.m_nAwakeningCount > 0));
        // Leaving the battle has to reset the game speed and turn the battle sounds off.
        Assert.Equal((1, false), (Clock.Scale, BattleSounds.IsEnabled));
    }

    [Fact]
    public void A_revival_costs_Kolva_and_a_player_who_cannot_pay_can_only_leave_without_a_report()
    {
        int kolva = Account.GetGoodsValue(EGoodsType.Kolva);
        StartFirstStage();
        DecideRound(win: false);
        See("5"); // the price
        Assert.Equal(0, Clock.Scale);
        Answer(yes: true);
        UntilFighting();
        Assert.Equal((kolva - 5, 4), (Account.GetGoodsValue(EGoodsType.Kolva), Battle.Mine.CountAlive()));

        // 9 is one less than the second price, so the press on yes below must have no effect: the
        // dialog stays open, and no can still be answered.
        Account.UpdateGoods(EGoodsType.Kolva, 9);
        DecideRound(win: false);
        See("10"); // each revival costs more
        Dialog.btnYes.Get<UICustomButton>()!.Click();
        Answer(yes: false);
        // The one revival request is the paid one; neither the second try nor the defeat is sent.
        Assert.Equal((EUIPage.UIAdventure, "stage_revival"), (UntilLobby(), SentRequestNames));
    }

    [Fact]
    public void The_menu_pauses_the_battle_even_during_a_skill_and_then_resumes_it()
    {
        StartFirstStage();
        Until(static () => BattleManager.Existing is { TimeScaler.IsWindingUp: true }, "a skill", 60);
        Back();
        Scene.ShowMessageBox_Draw();
        // The menu is already open, so the second call must not add another dialog.
        Assert.Single(Stage.FindAll<Panel_MessageDialog>());
        // The clock, the health, the attack progress and the caster of the skill being started
        // stand for the whole battle: if one of them moved during the pause, the tuples would
        // differ.
        static (float, float, float, object?) State() =>
            (Battle.Clock.RemainedTime, Battle.Mine.HealthSum(), Battle.Mine.Igrases[0].fAccumAttackSpeed,
                Battle.SkillUse.Caster);
        var before = State();
        RunFor(3);
        Assert.Equal(before, State());
        Dialog.Click_Cancel();
        Until(static () => Clock.Scale == 1.5f, "the battle's speed", 2);
    }

    [Fact]
    public void A_won_stage_cannot_be_given_up_before_its_result_is_shown()
    {
        StartFirstStage();
        DecideRound(win: true);
        DecideRound(win: true);
        Back();
        // Going back opens the menu during a fight, but a stage that is already won must not be
        // lost that way.
        Assert.False(Scene.IsShowMsgBox());
        Until(static () => Stage.Find<UIAdventureResult>() is { IsActivate: true }, "the result");
        Assert.True(Shows("CLEAR!") && Shows("1-1"));
        Assert.False(Cover.IsUp, "the result of a win shows the battlefield behind it");
    }

    [Fact]
    public void Repeated_taps_to_skip_the_result_do_not_start_another_battle()
    {
        StartFirstStage();
        DecideRound(win: true);
        DecideRound(win: true);
        Until(static () => Stage.Find<UIAdventureResult>() is { IsActivate: true }, "the result");
        for (int i = 0; i < 12; i++)
        {
            // The taps go on for 3.6 seconds, so some may land where a button has just appeared;
            // none of them may request a new battle.
            Tap(new(0, -864)); // where the buttons for the next battle appear
            RunFor(0.3f);
        }
        Assert.Equal("stage_finish", SentRequestNames);
        Press("Again");
        Until(() => SentRequestNames.EndsWith("stage_start"), "another battle");
    }

    [Fact]
    public void The_result_page_shows_the_new_price_when_a_cheap_day_ends()
    {
        // Tuesday's last minutes
        Player.ServerClock.Now += TimeSpan.FromDays(6) + TimeSpan.FromSeconds(Data.DAY_REMAIN_TIME - 300);
        // The server's clock now stands 300 seconds before the end of the day, and the restart
        // lets the client begin with this time.
        Restart();
        StartFirstStage();
        DecideRound(win: true);
        DecideRound(win: true);
        Until(() => CanPress("Again"), "the result", 60);
        Assert.Equal(["2", "2"], Prices());
        Player.ServerClock.Now += TimeSpan.FromSeconds(300);
        Player.Ask(new ReqShopGetItemList()); // the reply contains the time
        RunFor(0.1f);
        Assert.Equal(["3", "3"], Prices());

        static IEnumerable<string> Prices() => Stage.Find<UIAdventureResult>()!.Node.GetAllInChildren<PriceButton>()
            .Select(static button => button.Node.FindBelow("Words")!.Get<Label>()!.Text);
    }

    [Fact]
    public void A_newly_unlocked_stage_stays_selected_until_another_is_played()
    {
        StartFirstStage();
        DecideRound(win: true);
        DecideRound(win: true);
        Press("Stages", timeout: 20);
        Assert.Equal(EUIPage.UIAdventure, UntilLobby());
        RunFor(5); // the team walks to it
        Back();
        Press("Adventure");
        Press("Enter");
        Until(static () => Screens.GetCurrentPage() == EUIPage.UIAdventureReady, "the deck");
        // The win has unlocked 1-2, and opening the page again must not fall back to 1-1.
        See("Clover Hill 1-2");
    }

    [Fact]
    public void The_next_battle_starts_in_the_same_scene()
    {
        StartFirstStage();
        DecideRound(win: true);
        var scene = Scene;
        var first = Battle;
        StartFirstStage();
        UntilFighting();
        // The engine's == reports a destroyed object as null, so this shows that the first battle
        // is gone although the variable still refers to it.
        Assert.Equal((scene, true, 0, 1.5f), (Scene, first == null, Battle.nCurrWave, Clock.Scale));
        Assert.Equal(5, Stage.FindAll<Roraz>(inactive: true).Count); // the team and the first opponent
    }

    [Fact]
    public void A_stranger_helps_in_one_battle_and_can_be_befriended_after_it()
    {
        var strangers = Data.GetHelperList().FindAll(static user => user.bHelper);
        (string Button, string Answer)[] cases =
            [("Again", "Not now"), ("Next stage", "Send request"), ("Stages", "Not now")];
        foreach (var (i, (button, answer)) in cases.Index())
        {
            Helpers.Choose(strangers[i], Screens, static () => { });
            Until(() => Data.GetHelper() == strangers[i], "the choice");
            StartFirstStage();
            UntilFightingBeside(strangers[i].cAgentRoraz);
            DecideRound(win: true);
            DecideRound(win: true);
            Press(button, timeout: 60);
            See("Make friends with your helper?");
            Assert.True(Shows(strangers[i].strNickname));
            Press(answer);
            // The helper must not come along to the next battle. Waiting for null also passes over
            // the battle just won, which still has its helper.
            if (button != "Stages") UntilFightingBeside(null);
        }
        Assert.Equal(EUIPage.UIAdventure, UntilLobby());
        // Of the three answers just the second sends a request, so it has to name the second
        // stranger.
        Assert.Equal(strangers[1].nSid, Assert.Single(Sent.OfType<ReqCommunityRequestFriend>()).friend_account_sid);

        void UntilFightingBeside(CRorazData? helper) =>
            Until(() => BattleManager.Existing is { IsFighting: true } battle && battle.Setup.Helper == helper,
                "the battle");
    }

    [Fact]
    public void A_refused_battle_report_shows_an_error_and_leaves_the_battle()
    {
        Account.nSelectStageKey = FirstStage;
        Scene_Game.Enter(EBattleType.Adventure); // without a start request to the server
        DecideRound(win: true);
        DecideRound(win: true);
        Until(static () => Screens.IsOpen(EUIPage.UIPopup), "the error message");
        // The error doesn't close the battle by itself, even after a while; the player leaves by
        // answering it.
        RunFor(2);
        Assert.NotNull(Scene_Game.Instance);
        Screens.GetUI<UIPopup>()!.OnButtonPress(0);
        Assert.Equal(EUIPage.UIAdventure, UntilLobby());
    }
}
