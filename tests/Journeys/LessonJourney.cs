using Engine;
using Game;
using Server.Operations;
using static Game.ReqTutorial;

namespace Tests.Journeys;

public sealed class LessonJourney : AtSchool
{
    static int Blankets => Data.GetInvenItemVolume(EItemCategory.Item, CBaseItem.Blanket);
    static (int, int) Purse => (Data.GetGoodsCount(EGoodsType.Coin), Data.GetGoodsCount(EGoodsType.Kolva));

    void PastTheRoad()
    {
        Enrol((TUTORIAL_TYPE_NEW_BRAKKA_GO_2, 1));
        Press("OK"); // the calendar
    }

    [Fact]
    public void Who_loses_the_first_battle_is_comforted_and_goes_on()
    {
        Enrol();
        Follow(static () => Stage.Find<Speech>() is { CanContinue: false });
        for (int slot = 0; slot < 4; slot++) BattleManager.Instance.Mine.GetRoraz(slot)!.Die();
        Follow(() => Shows("Come back when you're taller"));
        Follow(static () => Stage.SceneName == "Scene_TutorialBrakkaGO");
    }

    [Fact]
    public void A_rival_whose_skill_is_faster_than_the_tap_only_puts_off_the_lesson()
    {
        Enrol();
        Follow(static () => Stage.Find<Speech>() is { CanContinue: false });
        const string asked = "See it shine?";
        See(asked);
        var battle = BattleManager.Instance;
        var rival = battle.Opponent.GetRoraz(0)!;
        battle.Opponent.SP.Add(10);
        rival.activeSkill!.fCurrCoolTime = -1;
        RunFor(0.05f);
        Assert.True(battle.SkillUse.ProcessAutoSkill_AI(rival));
        Until(() => !Shows(asked), "the rival's skill");
        See(asked);
    }

    [Fact]
    public void Both_rings_of_the_lesson_start_after_their_words_and_wait_on_the_mark_for_the_tap()
    {
        Enrol();
        foreach (var (words, onMark) in new[] { ("when it meets the gold", "I'm holding it"), ("Two in a row", "") })
        {
            Follow(() => Shows(words));
            var circle = BattleManager.Instance.SkillUse.Circle;
            RunFor(5);
            Assert.InRange(circle.Progress, 0, 0.1f);
            Press("Beside");
            Until(() => CanPress("Light"), "the light on the ring", 3);
            See(onMark);
            RunFor(30);
            Assert.True(circle.IsOpen);
            Press("Light");
            Assert.Equal(eSpiritGrade.perfect, circle.Grade);
        }
        Follow(() => Shows("You did it"));
    }

    [Fact]
    public void The_map_is_explained_where_the_player_is_before_it_flies_to_the_hill_and_leads_there()
    {
        Enrol((TUTORIAL_TYPE_NEW_RENEW, 100), (TUTORIAL_TYPE_KING_1, 1));
        See("Plant a tree");
        var map = GoogleMap_BrakkaKing.Inst!;
        RunFor(4);
        Assert.Equal(MapCell.At(map.currGPSLocationInfo!.Value), MapCell.At(map.View.Centre));
        Press("Beside");
        See("This hill belongs to DORUD");
        var hill = MapCell.At(map.View.Centre);
        Assert.NotEqual(MapCell.At(map.currGPSLocationInfo!.Value), hill);
        Follow(static () => Lesson?.Track.Progress == ETutorialType.NewBrakkaGo_1);
        Assert.Equal((hill.X, hill.Y), Stage.Find<LessonWorld>()!.Location.Zone);
    }

    [Fact]
    public void Who_speaks_stays_in_place_while_the_server_works()
    {
        Enrol((TUTORIAL_TYPE_NEW_RENEW, 100));
        See("That was wonderful");
        RunFor(1);
        var place = Stage.Find<Speech>()!.Node.LocalPosition;
        Screens.OpenPopup(EUIPage.UIConnectServer);
        RunFor(0.1f);
        Assert.Equal(place, Stage.Find<Speech>()!.Node.LocalPosition);
    }

    [Fact]
    public void After_the_first_taxes_a_tap_on_Diri_leads_home()
    {
        Enrol((TUTORIAL_TYPE_NEW_RENEW, 100), (TUTORIAL_TYPE_KING_1, 1), (TUTORIAL_TYPE_KING_2, 1),
            (TUTORIAL_TYPE_NEW_BRAKKA_GO_1, 6));
        Follow(static () => Stage.Find("TutorialDiriIcon") != null);
        Follow(static () => Stage.SceneName == "Scene_Lobby");
    }

    [Theory]
    [InlineData(13, "All it needs now is company")]
    [InlineData(57, "footprints")]
    public void A_progress_that_fits_no_step_goes_on_from_the_last_one_before_it(int progress, string words)
    {
        Enrol((TUTORIAL_TYPE_NEW_RENEW, progress));
        See(words);
    }

    /// <summary>Earlier lessons filled the decks before they taught anything else.</summary>
    [Theory]
    [InlineData(11)]
    [InlineData(14)]
    public void Whose_decks_are_full_already_goes_on_with_the_booster(int progress)
    {
        Enrol((TUTORIAL_TYPE_NEW_RENEW, progress));
        Arrange(static player =>
        {
            var team = player.Monsters.List.Take(4).Select(static one => one.sid).ToList();
            var decks = player.Edit<global::Server.Decks>();
            foreach (var kind in (ERorazDeckType[])[ERorazDeckType.Stage, ERorazDeckType.Attack])
                global::Server.Decks.SetMembers(decks.Of(kind)[0], [.. team]);
        });
        Restart();
        See("Here are your boosters");
    }

    /// <summary>On a friend's server everything begins anew, but the device still knows what was chosen at home.</summary>
    [Fact]
    public void The_first_stage_is_fought_by_the_deck_of_the_lessons_whichever_was_chosen_last()
    {
        Enrol((TUTORIAL_TYPE_NEW_RENEW, (int)EGrowthLesson.Card));
        Settings.SetLastDeck(ERorazDeckType.Stage, 2);
        CommonUtil.SaveSettingFile();
        Restart();
        Follow(static () => Stage.SceneName == "Scene_Game");
        Assert.Equal(2, Settings.LastStageDeckIndex);
    }

    [Fact]
    public void The_workshop_gives_one_blanket_for_nothing_wherever_the_player_quits()
    {
        PastTheRoad();
        Arrange(static player =>
        {
            var other = MakingOperations.Slots(player)[0]; // is not free, and goes on
            other.status = AccountMakingVO.MAKING_STATUS_MAKING;
            other.item_key = QZO.TBL.table_recipe.Data._list.First(static recipe => recipe._key != CBaseItem.Blanket)._key;
            other.item_count = 1;
            other.start_time = global::Server.Player.FormatTime(player.Now);
            other.expire_time = global::Server.Player.FormatTime(player.Now.AddHours(2));
        });
        var benches = NetManager.Instance.RequestCraftItemList();
        Until(() => benches.Done, "the benches");
        var blankets = Blankets;
        var purse = Purse;
        HashSet<int> left = [];
        Press("Workshop");
        Follow(static () => Lesson is null, meanwhile: () =>
        {
            if (!left.Add(Lesson!.m_nTutorialStep)) return false;
            Restart();
            Press("Workshop");
            return true;
        });
        Assert.InRange(Blankets - blankets, 1, 3); // with luck a job yields three
        Assert.Equal(purse, Purse);
        Assert.False(Progress.IsCheckTutorial(ETutorialType.Craft) || Screens.m_bTutorial);
    }

    [Fact]
    public void Who_listens_until_the_blanket_is_done_collects_it()
    {
        PastTheRoad();
        var blankets = Blankets;
        Press("Workshop");
        const string words = "finishes anything at once";
        Follow(() => Shows(words));
        Until(() => !Shows(words), "the end of the minute", 70);
        Follow(static () => Lesson is null);
        Assert.True(Blankets > blankets);
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void The_altar_finds_a_first_rival_and_does_not_begin_anew_for_who_quits_then(bool quits)
    {
        PastTheRoad();
        Press("Altar");
        Until(static () => Lesson is not null, "the lesson");
        Follow(() => Lesson is null || quits && Shows("Beatable?"));
        if (quits)
        {
            Player.Step(); // the server has heard of it before anybody can read these words
            Restart();
            Press("Altar");
            RunFor(0.5f);
        }
        Assert.True(Screens.IsOpen(EUIPage.UIAltarReady));
        Back();
        RunFor(0.5f);
        Assert.Null(Lesson);
    }

    /// <summary>As far as the lessons ask.</summary>
    void Win(int stage) =>
        Arrange(player => player.Edit<AdventureOperations.Journey>().Stages.Add(new() { stage_key = stage, clear_flag = 1, star = 1 }));

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Two_chapters_bring_five_eggs_once_also_to_who_finds_them_alone(bool led)
    {
        PastTheRoad();
        if (led) Assert.Equal(eResult.Failed, Player.Ask(new ReqEventTutorial { tutorial_type = 1 }).data.result);
        Win(10020110);
        var creatures = Data.GetInvenRorazList().Count;
        var purse = Purse;
        if (led)
        {
            Restart();
            See("Two whole chapters");
            Follow(static () => Lesson is null);
        }
        else
        {
            Player.Ask(new ReqAdventureGetStageList());
            Press("Shop");
            Press("Roraz eggs");
            Press("Free");
            Press("Thank you!");
            Press("Skip");
            Press("Next");
        }
        Assert.Equal((creatures + 5, purse), (Data.GetInvenRorazList().Count, Purse));
        Assert.Equal(eResult.Failed, Player.Ask(new ReqEventTutorial { tutorial_type = 1 }).data.result);
        See("140");
        Assert.False(Shows("Free"));
    }

    [Fact]
    public void Who_leaves_between_the_first_victory_and_its_last_button_does_not_fight_it_again()
    {
        Enrol((TUTORIAL_TYPE_NEW_RENEW, (int)EGrowthLesson.Booster));
        Win(10010101);
        Restart();
        Until(static () => Lesson is { Track.Progress: ETutorialType.BrakkaKing_1 }, "the way to the map");
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)] // the cat is caught
    public void Who_skips_the_lessons_stands_in_the_field_with_all_that_they_give(int hill)
    {
        if (hill == 0) Enrol();
        else
            Enrol((TUTORIAL_TYPE_NEW_RENEW, 100), (TUTORIAL_TYPE_KING_1, 1), (TUTORIAL_TYPE_KING_2, 1),
                (TUTORIAL_TYPE_NEW_BRAKKA_GO_1, hill));
        if (hill > 0) // it has been taught on the way there
            Arrange(static player => player.Monsters.List[0].roraz_key++);
        Press("Skip");
        See("Skip all");
        Back();
        Until(() => !Shows("Skip all"), "the lesson again");
        Press("Skip");
        See("Skip all");
        Press("Skip");
        Until(static () => BrakkaAttackContainer.Instance.fieldState == BrakkaAttackContainer.FieldState.Area_Enter, "the field");
        Assert.Equal((1, false), (Clock.Scale, Screens.m_bTutorial));
        Assert.All([ERorazDeckType.Stage, ERorazDeckType.Attack], static kind => Assert.Equal(4, Data.GetDeck(kind, 0)!.Members.Count()));
        HasWhatTheLessonsGive(card: 0);
        Restart();
        Until(() => CanPress("Adventure"), "the free lobby");
    }

    [Theory]
    [InlineData(2000, nameof(TaleOfMorning), 4)]
    [InlineData(2840, nameof(TaleOfMana), 6)]
    public void A_tale_turns_its_pages_by_itself_while_the_game_stands_still(int title, string stage, int pages)
    {
        PastTheRoad();
        double begun = Clock.RealTime;
        UILobbyTutorial.Open(new(ETutorialType.Altar, [Step.Tell(title, stage).Frozen()]));
        for (int page = 1; page <= pages; page++) See(TableManager.GetString(title + page));
        Until(static () => Lesson is null, "the end of the tale");
        Assert.InRange(Clock.RealTime - begun, 10, 25);
    }

    [Fact]
    public void Taps_beside_the_light_and_the_back_key_change_nothing_and_a_stray_popup_can_be_closed()
    {
        Enrol((TUTORIAL_TYPE_NEW_RENEW, (int)EGrowthLesson.Booster));
        Until(() => CanPress("Light"), "the light");
        int step = Lesson!.m_nTutorialStep;
        Tap(new(450, -860));
        Back();
        RunFor(10);
        Assert.Equal((step, EUIPage.MAX), (Lesson.m_nTutorialStep, Screens.GetCurrentPage()));

        Screens.OpenPopup(EUIPage.UIPopupBuff);
        Press("Close");
        Screens.Notice("Hello");
        Press("OK");
        Press("Light");
        Assert.Equal(EUIPage.UIAdventure, Screens.GetCurrentPage());
    }

    [Fact]
    public void A_lesson_keeps_the_pointer_from_the_edges_of_a_wide_window_too()
    {
        Enrol((TUTORIAL_TYPE_NEW_RENEW, 100));
        Follow(static () => Stage.SceneName == "Scene_GoogleMap" && Lesson is not null);
        Camera.SetWindowAspect(32 / 9f);
        RunFor(0.1f);
        Assert.False(CanPress("Menu"));
    }

    [Fact]
    public void A_step_without_its_target_is_tried_once_more_and_then_left_out()
    {
        PastTheRoad();
        int begun = 0;
        UILobbyTutorial.Open(new(ETutorialType.Altar, [Step.Do(() => begun++), Step.Tap(EUIPage.UILobby, "nothing")]));
        Until(static () => Lesson is null, "the end of the lesson");
        Assert.Equal(2, begun);
        Press("Adventure");
        ForgetErrors();
    }

    [Fact]
    public void A_lost_session_leads_out_of_the_lesson_and_back_into_it()
    {
        Enrol((TUTORIAL_TYPE_NEW_RENEW, 5));
        Follow(static () => Screens.IsOpen(EUIPage.UIPopupRorazUpgrade));
        Player.Server.EndSessions();
        Press("Light");
        Press("OK");
        PassTheGate();
        Follow(static () => Progress.m_nTutorialStep[(int)ETutorialType.NewRenew] == (int)EGrowthLesson.Grade);
    }
}
