using Engine;
using Game;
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
        Follow(static () => Stage.Find<Speech>() is { GoesOn: false });
        for (int slot = 0; slot < 4; slot++) BattleManager.Instance.Mine.GetRoraz(slot)!.Die();
        Follow(() => Shows("Come back when you are taller"));
        Follow(static () => Stage.SceneName == "Scene_TutorialBrakkaGO");
    }

    [Theory]
    [InlineData(13, "first one leads")]
    [InlineData(57, "footprints")]
    public void A_progress_that_fits_no_step_goes_on_from_the_last_one_before_it(int progress, string words)
    {
        Enrol((TUTORIAL_TYPE_NEW_RENEW, progress));
        See(words);
    }

    [Fact]
    public void The_workshop_gives_one_blanket_for_nothing_wherever_the_player_quits()
    {
        PastTheRoad();
        var (blankets, purse) = (Blankets, Purse);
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
    public void The_altar_finds_a_first_rival()
    {
        PastTheRoad();
        Press("Altar");
        Until(static () => Lesson is not null, "the lesson");
        Follow(static () => Lesson is null);
        Assert.True(Screens.IsOpen(EUIPage.UIAltarReady));
        Back();
        Pass(0.5f);
        Assert.Null(Lesson);
    }

    [Fact]
    public void The_first_chapter_brings_five_eggs_once()
    {
        PastTheRoad();
        var (creatures, purse) = (Data.GetInvenRorazList().Count, Purse);
        Screens.OpenLesson(ETutorialType.SHOP);
        Follow(static () => Lesson is null);
        Assert.Equal((creatures + 5, purse), (Data.GetInvenRorazList().Count, Purse));
        Assert.Equal(eResult.Failed, Player.Ask(new ReqEventTutorial { tutorial_type = 1 }).data.result);
    }

    [Fact]
    public void Who_skips_the_lessons_stands_in_the_field_with_full_decks()
    {
        Enrol();
        Press("Skip");
        See("Skip all");
        Press("Skip");
        Until(static () => BrakkaAttackContainer.Instance.fieldState == BrakkaAttackContainer.FieldState.Area_Enter, "the field");
        Assert.Equal((1, false), (Clock.Scale, Screens.m_bTutorial));
        Assert.All([ERorazDeckType.Stage, ERorazDeckType.Attack], static kind => Assert.Equal(4, Data.GetDeck(kind, 0)!.Members.Count()));
        Restart();
        Until(() => CanPress("Adventure"), "the free lobby");
    }

    [Fact]
    public void Taps_beside_the_light_and_the_back_key_change_nothing_and_a_stray_popup_can_be_closed()
    {
        Enrol((TUTORIAL_TYPE_NEW_RENEW, (int)EGrowthLesson.Booster));
        Until(() => CanPress("Light"), "the light");
        int step = Lesson!.m_nTutorialStep;
        Tap(new(450, -860));
        Back();
        Pass(10);
        Assert.Equal((step, EUIPage.MAX), (Lesson.m_nTutorialStep, Screens.GetCurrentPage()));

        Screens.OpenPopup(EUIPage.UIPopupBuff);
        Press("Close");
        Screens.Notice("Hello");
        Press("OK");
        Press("Light");
        Assert.Equal(EUIPage.UIAdventure, Screens.GetCurrentPage());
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
        Press("Tap to play");
        Follow(static () => Progress.m_nTutorialStep[(int)ETutorialType.NewRenew] == (int)EGrowthLesson.Grade);
    }
}
