/*
 * Plays the tutorial lessons as a player would and checks what the screen, the client's data and
 * the server then hold. A test first sets the account's lesson progress, with BeginLessonsAt or
 * StartAfterLessons, and then presses buttons or lets FollowLessons carry the lesson on until a
 * condition holds. Where a test needs a state that play would reach slowly, it edits the account
 * on the server. The client still holds what it loaded before, so such an edit is followed by a
 * restart or by a new request.
 */
using Engine;
using Game;
using Server.Operations;
using static Game.ReqTutorial;

namespace Tests.Journeys;

public sealed class LessonJourney : InTheLessons
{
    /// <summary>
    /// FirstStage goes to MarkAsWon as a stage key, while FreeEggs is the tutorial_type with which
    /// a test asks the server for the eggs directly, past the user interface.
    /// </summary>
    const int FirstStage = 10010101, FreeEggs = ReqEventTutorial.TUTORIAL_EVENT_HIGHIGRAS5;

    /// <summary>
    /// Counted anew at each use, so a test has to copy the value to a local before the action whose
    /// effect it wants to measure. The same holds for Purse.
    /// </summary>
    static int Blankets => Data.GetInvenItemVolume(EItemCategory.Item, CBaseItem.Blanket);
    /// <summary>
    /// A tuple, so that one comparison covers both currencies.
    /// </summary>
    static (int Coins, int Kolva) Purse => (Data.GetGoodsCount(EGoodsType.Coin), Data.GetGoodsCount(EGoodsType.Kolva));

    /// <summary>Starts with an account that has finished all main lessons.</summary>
    void StartAfterLessons()
    {
        BeginLessonsAt((TUTORIAL_TYPE_NEW_BRAKKA_GO_2, 1));
        Press("OK"); // the calendar
    }

    [Fact]
    public void A_player_who_loses_the_first_battle_is_consoled_and_continues()
    {
        BeginLessonsAt();
        FollowLessons(() => Shows("See it shine?"));
        // Waiting for the words first ensures that the battle exists. The loop then kills slots 0
        // to 3, the whole team, and an empty slot would throw here.
        for (int slot = 0; slot < 4; slot++) BattleManager.Instance.Mine.GetRoraz(slot)!.Die();
        FollowLessons(() => Shows("Come back when you're taller"));
        FollowLessons(static () => Stage.SceneName == "Scene_TutorialBrakkaGO");
    }

    /// <summary>
    /// The dialogue has to give way to the opponent's skill and come back after it, so the same
    /// words are awaited three times: shown, gone, and shown again.
    /// </summary>
    [Fact]
    public void An_enemy_skill_that_begins_before_the_tap_only_delays_the_lesson()
    {
        BeginLessonsAt();
        const string words = "See it shine?";
        FollowLessons(() => Shows(words));
        var battle = BattleManager.Instance;
        var enemy = battle.Opponent.GetRoraz(0)!;
        battle.Opponent.SP.Add(10);
        // A remaining cool time below zero makes the skill available without waiting for it.
        enemy.activeSkill!.fCurrCoolTime = -1;
        RunFor(0.05f);
        // Asserted because the rest proves nothing unless the skill has really begun.
        Assert.True(battle.SkillUse.ProcessAutoSkill_AI(enemy));
        Until(() => !Shows(words), "the opponent's skill");
        See(words);
    }

    [Fact]
    public void Both_timing_rings_start_after_the_dialogue_and_wait_at_the_mark_for_the_tap()
    {
        BeginLessonsAt();
        foreach (var (words, onMark) in new[] { ("when it meets the gold", "I'm holding it"), ("Two in a row", "") })
        {
            FollowLessons(() => Shows(words));
            var circle = BattleManager.Instance.SkillUse.Circle;
            // Five seconds with the dialogue open would be enough for a running ring to leave its
            // start, so a progress of at most 0.1 shows that it has been waiting.
            RunFor(5);
            Assert.InRange(circle.Progress, 0, 0.1f);
            Press("Beside");
            Until(() => CanPress("Light"), "the highlight on the ring", 3);
            See(onMark);
            // However long the player hesitates, the ring must stay open at its mark. The tap
            // after these 30 seconds still has to earn the grade perfect.
            RunFor(30);
            Assert.True(circle.IsOpen);
            Press("Light");
            Assert.Equal(eSpiritGrade.perfect, circle.Grade);
        }
        FollowLessons(() => Shows("You did it"));
    }

    [Fact]
    public void The_lesson_on_the_map_begins_at_the_players_position_and_leads_to_the_hill()
    {
        BeginLessonsAt((TUTORIAL_TYPE_NEW_RENEW, 100), (TUTORIAL_TYPE_KING_1, 1));
        See("Plant a tree");
        var map = GoogleMap_BrakkaKing.Inst!;
        RunFor(4);
        // Both positions are turned into map cells before they are compared, so the centre of the
        // view need not match the player's location exactly.
        Assert.Equal(MapCell.At(map.currGPSLocationInfo!.Value), MapCell.At(map.View.Centre));
        Press("Beside");
        See("This hill belongs to DORUD");
        // Remembered now, because the map is left on the way to the next lesson. The last
        // assertion needs this cell to show that the field opened at the hill and not at the
        // player's own position.
        var hill = MapCell.At(map.View.Centre);
        Assert.NotEqual(MapCell.At(map.currGPSLocationInfo!.Value), hill);
        FollowLessons(static () => Lesson?.Plan.Progress == ETutorialType.NewBrakkaGo_1);
        Assert.Equal((hill.X, hill.Y), Stage.Find<LessonWorld>()!.Location.Zone);
    }

    [Fact]
    public void The_speaker_does_not_move_while_the_server_works()
    {
        BeginLessonsAt((TUTORIAL_TYPE_NEW_RENEW, 100));
        See("That was wonderful");
        RunFor(1);
        var position = Stage.Find<Speech>()!.Node.LocalPosition;
        // Opens the popup for server work directly, so that the test needs no slow request. The
        // position before it and the one shortly after must be equal.
        Screens.OpenPopup(EUIPage.UIConnectServer);
        RunFor(0.1f);
        Assert.Equal(position, Stage.Find<Speech>()!.Node.LocalPosition);
    }

    [Fact]
    public void After_the_first_taxes_a_tap_on_Diri_leads_to_the_lobby()
    {
        BeginLessonsAt((TUTORIAL_TYPE_NEW_RENEW, 100), (TUTORIAL_TYPE_KING_1, 1), (TUTORIAL_TYPE_KING_2, 1),
            (TUTORIAL_TYPE_NEW_BRAKKA_GO_1, 6));
        // Stops as soon as the icon exists, which proves that the lesson gets there, and only then
        // goes on to the lobby.
        FollowLessons(static () => Stage.Find("TutorialDiriIcon") != null);
        FollowLessons(static () => Stage.SceneName == "Scene_Lobby");
    }

    /// <summary>
    /// Both cases set the progress of the same lesson and differ only in the number. The words that
    /// appear first tell at which step it resumed.
    /// </summary>
    [Theory]
    [InlineData(13, "All it needs now is company")]
    [InlineData(57, "footprints")]
    public void The_lesson_resumes_at_the_last_step_that_the_progress_has_reached(int progress, string words)
    {
        BeginLessonsAt((TUTORIAL_TYPE_NEW_RENEW, progress));
        See(words);
    }

    /// <summary>Earlier lessons filled the decks before they taught anything else.</summary>
    [Theory]
    [InlineData(11)]
    [InlineData(14)]
    public void A_player_whose_decks_are_already_full_continues_with_the_booster(int progress)
    {
        BeginLessonsAt((TUTORIAL_TYPE_NEW_RENEW, progress));
        OnServer(static player =>
        {
            // Four monsters fill a deck. Their sids go into the first deck of both kinds, Stage
            // and Attack, as the lesson would otherwise have some deck left to fill.
            var team = player.Monsters.List.Take(4).Select(static one => one.sid).ToList();
            var decks = player.Edit<global::Server.Decks>();
            foreach (var kind in (ERorazDeckType[])[ERorazDeckType.Stage, ERorazDeckType.Attack])
                global::Server.Decks.SetMembers(decks.Of(kind)[0], [.. team]);
        });
        Restart();
        See("Here are your boosters");
    }

    /// <summary>
    /// On another server the account is new, but the device still has the selection of the player's other account.
    /// </summary>
    [Fact]
    public void The_first_stage_is_fought_with_the_deck_of_the_lessons_even_if_another_was_selected()
    {
        BeginLessonsAt((TUTORIAL_TYPE_NEW_RENEW, (int)EGrowthLesson.Card));
        // The selection belongs to the device and not to the account, so it has to be saved to the
        // settings file to outlast the restart.
        Settings.SetLastDeck(ERorazDeckType.Stage, 2);
        CommonUtil.SaveSettingFile();
        Restart();
        FollowLessons(static () => Stage.SceneName == "Scene_Game");
        // The stored selection is still 2 while the deck in use is 0: the lesson overrides the
        // player's choice without overwriting it.
        Assert.Equal((2, 0), (Settings.LastStageDeckIndex, Data.GetCurDeckIndex(ERorazDeckType.Stage)));
    }

    [Fact]
    public void The_lesson_in_the_workshop_is_free_and_pays_once_wherever_the_player_quits()
    {
        StartAfterLessons();
        OnServer(static player =>
        {
            // another item in production: it is not free, and continues
            var recipe = QZO.TBL.table_recipe.Data._list.First(static one => one._key != CBaseItem.Blanket);
            var other = MakingOperations.Slots(player)[0];
            other.status = AccountMakingVO.MAKING_STATUS_MAKING;
            other.item_key = recipe._key;
            other.item_count = 1;
            other.start_time = global::Server.Player.FormatTime(player.Now);
            other.expire_time = global::Server.Player.FormatTime(player.Now.AddHours(2));
        });
        // The item was put into production on the server, so the client has to ask for the slots
        // again and wait for the answer before the lesson looks at them.
        var slots = NetManager.Instance.RequestCraftItemList();
        Until(() => slots.Done, "the workshop's slots");
        var blankets = Blankets;
        var purse = Purse;
        // Holds the steps at which the test has already quit. Add returns false for a known step,
        // so each step is interrupted once and then played; without the set the test would restart
        // at the same step for ever.
        HashSet<int> quitSteps = [];
        Press("Workshop");
        FollowLessons(static () => Lesson is null, meanwhile: () =>
        {
            if (!quitSteps.Add(Lesson!.m_nTutorialStep)) return false;
            Restart();
            Press("Workshop");
            return true;
        });
        Assert.InRange(Blankets - blankets, 1, 3); // with luck a job yields three
        Assert.Equal(purse, Purse);
        Assert.False(Progress.IsCheckTutorial(ETutorialType.Craft) || Screens.m_bTutorial);
    }

    [Fact]
    public void A_blanket_that_is_finished_during_the_dialogue_can_be_collected()
    {
        StartAfterLessons();
        var blankets = Blankets;
        Press("Workshop");
        const string words = "finishes anything at once";
        FollowLessons(() => Shows(words));
        // Nobody taps here. The words have to vanish by themselves when the production ends, and
        // 70 seconds leave some margin over its minute.
        Until(() => !Shows(words), "the end of the minute", 70);
        FollowLessons(static () => Lesson is null);
        Assert.True(Blankets > blankets);
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void The_lesson_at_the_altar_finds_an_opponent_and_is_not_repeated_after_a_restart(bool quits)
    {
        StartAfterLessons();
        Press("Altar");
        Until(static () => Lesson is not null, "the lesson");
        // With quits, this stops at the question in the middle of the lesson; without it, only the
        // end of the lesson stops it, as && binds more tightly than ||.
        FollowLessons(() => Lesson is null || quits && Shows("Beatable?"));
        if (quits)
        {
            Player.Step(); // the progress has reached the server before this text can be read
            Restart();
            Press("Altar");
            // Gives a repeated lesson the time to appear, so that its absence below means
            // something.
            RunFor(0.5f);
        }
        Assert.True(Screens.IsOpen(EUIPage.UIAltarReady));
        Back();
        RunFor(0.5f);
        Assert.Null(Lesson);
    }

    /// <summary>Marks a stage as won on the server. That is all that the lessons check.</summary>
    void MarkAsWon(int stage) => OnServer(player =>
        player.Edit<AdventureOperations.Journey>().Stages.Add(new() { stage_key = stage, clear_flag = 1, star = 1 }));

    /// <summary>
    /// The eggs are fetched once by the lesson and once by hand in the shop. Both ways must end
    /// with five more creatures, an unchanged purse and a server that refuses a second request.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Two_chapters_bring_five_free_eggs_once_with_or_without_the_lesson(bool hasLesson)
    {
        StartAfterLessons();
        // The server has to refuse the eggs as long as the stage has not been won, even if it is
        // asked directly.
        if (hasLesson)
            Assert.Equal(eResult.Failed, Player.Ask(new ReqEventTutorial { tutorial_type = FreeEggs }).data.result);
        MarkAsWon(LessonPlans.ShopStage);
        var creatures = Data.GetInvenRorazList().Count;
        var purse = Purse;
        if (hasLesson)
        {
            Restart();
            See("Two whole chapters");
            FollowLessons(static () => Lesson is null);
        }
        else
        {
            // There is no restart in this case, so the client learns of the won stage by asking
            // for the list.
            Player.Ask(new ReqAdventureGetStageList());
            Press("Shop");
            Press("Roraz eggs");
            Press("Free");
            Press("Thank you!");
            Press("Skip");
            Press("Next");
        }
        Assert.Equal((creatures + 5, purse), (Data.GetInvenRorazList().Count, Purse));
        Assert.Equal(eResult.Failed, Player.Ask(new ReqEventTutorial { tutorial_type = FreeEggs }).data.result);
        See("140"); // the price in Kolva, as the eggs are no longer free
        Assert.False(Shows("Free"));
    }

    [Fact]
    public void A_player_who_quits_on_the_result_of_the_first_stage_does_not_have_to_win_it_again()
    {
        BeginLessonsAt((TUTORIAL_TYPE_NEW_RENEW, (int)EGrowthLesson.Booster));
        // The stage is won but the lesson's progress still stands at Booster, which is the state
        // that quitting on the result leaves behind.
        MarkAsWon(FirstStage);
        Restart();
        Until(static () => Lesson is { Plan.Progress: ETutorialType.BrakkaKing_1 }, "the lesson about the map");
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)] // the Clovercat is caught
    public void Skipping_the_lessons_leads_to_the_field_and_gives_all_their_rewards(int hillProgress)
    {
        if (hillProgress == 0) BeginLessonsAt();
        else
            BeginLessonsAt((TUTORIAL_TYPE_NEW_RENEW, 100), (TUTORIAL_TYPE_KING_1, 1), (TUTORIAL_TYPE_KING_2, 1),
                (TUTORIAL_TYPE_NEW_BRAKKA_GO_1, hillProgress));
        if (hillProgress > 0) // an earlier lesson has raised the first monster's grade
            OnServer(static player => player.Monsters.List[0].roraz_key++);
        Press("Skip");
        See("Skip all");
        // Going back must cancel the skip and return to the lesson. Only the second round confirms
        // it, with the Skip button of the question itself.
        Back();
        Until(() => !Shows("Skip all"), "the lesson again");
        Press("Skip");
        See("Skip all");
        Press("Skip");
        Until(static () =>
            BrakkaAttackContainer.Instance.fieldState == BrakkaAttackContainer.FieldState.Area_Enter, "the field");
        Assert.Equal((1, false), (Clock.Scale, Screens.m_bTutorial));
        Assert.All([ERorazDeckType.Stage, ERorazDeckType.Attack],
            static kind => Assert.Equal(4, Data.GetDeck(kind, 0)!.Members.Count()));
        AssertLessonRewards(card: 0);
        // Loads the account again, which shows that the skip was stored and that no lesson blocks
        // the lobby any more.
        Restart();
        Until(() => CanPress("Adventure"), "the free lobby");
    }

    [Theory]
    [InlineData(2000, nameof(TaleOfMorning), 4)]
    [InlineData(2840, nameof(TaleOfMana), 6)]
    public void A_story_turns_its_pages_automatically_while_the_game_is_paused(int title, string stage, int pages)
    {
        StartAfterLessons();
        // Real time, because the game's clock stands still during a frozen step.
        double start = Clock.RealTime;
        UILobbyTutorial.Open(new(ETutorialType.Altar, [Step.Tell(title, stage).Frozen()]));
        // The pages' texts follow the title's key: for 2000 with four pages they are 2001 to 2004.
        // The loop only watches, so the pages have to turn without a tap.
        for (int page = 1; page <= pages; page++) See(TableManager.GetString(title + page));
        Until(static () => Lesson is null, "the end of the story");
        Assert.InRange(Clock.RealTime - start, 10, 25);
    }

    [Fact]
    public void Taps_beside_the_highlight_and_the_back_key_do_nothing_and_other_popups_can_be_closed()
    {
        BeginLessonsAt((TUTORIAL_TYPE_NEW_RENEW, (int)EGrowthLesson.Booster));
        Until(() => CanPress("Light"), "the highlight");
        int step = Lesson!.m_nTutorialStep;
        Tap(new(450, -860));
        Back();
        RunFor(10);
        // Neither the step nor the current page may have changed. The press on the highlight at
        // the end shows that the lesson was still waiting for it.
        Assert.Equal((step, EUIPage.MAX), (Lesson.m_nTutorialStep, Screens.GetCurrentPage()));

        Screens.OpenPopup(EUIPage.UIPopupBuff);
        Press("Close");
        Screens.Notice("Hello");
        Press("OK");
        Press("Light");
        Assert.Equal(EUIPage.UIAdventure, Screens.GetCurrentPage());
    }

    [Fact]
    public void A_lesson_blocks_input_at_the_edges_of_a_wide_window_too()
    {
        BeginLessonsAt((TUTORIAL_TYPE_NEW_RENEW, 100));
        FollowLessons(static () => Stage.SceneName == "Scene_GoogleMap" && Lesson is not null);
        // At 32:9 the window is far wider than usual, and the short run lets the layout follow
        // before the button near the edge is tested.
        Camera.SetWindowAspect(32 / 9f);
        RunFor(0.1f);
        Assert.False(CanPress("Menu"));
    }

    [Fact]
    public void A_step_without_its_target_is_tried_once_more_and_then_skipped()
    {
        StartAfterLessons();
        int starts = 0;
        // The first step counts how often the lesson starts, and the second looks for a target
        // that the lobby lacks. One start and one retry make two; a third would mean that the
        // lesson is caught in a loop.
        UILobbyTutorial.Open(new(ETutorialType.Altar,
            [Step.Do(() => starts++), Step.Tap(EUIPage.UILobby, "nothing")]));
        Until(static () => Lesson is null, "the end of the lesson");
        Assert.Equal(2, starts);
        Press("Adventure");
        ClearErrors();
    }

    [Fact]
    public void After_a_lost_session_the_lesson_resumes()
    {
        BeginLessonsAt((TUTORIAL_TYPE_NEW_RENEW, 5));
        FollowLessons(static () => Screens.IsOpen(EUIPage.UIPopupRorazUpgrade));
        // The client does not notice this until its next request, which the press on the highlight
        // causes. It then shows a message, and OK leads back to the title screen.
        Player.Server.EndSessions();
        Press("Light");
        Press("OK");
        PassTitleScreen();
        FollowLessons(static () => Progress.m_nTutorialStep[(int)ETutorialType.NewRenew] == (int)EGrowthLesson.Grade);
    }
}
