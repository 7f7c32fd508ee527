using System.Numerics;
using Engine;
using Game;
using static Game.AccountGoodsVO;
using static Game.ReqTutorial;

namespace Tests.Journeys;

public sealed class FieldLessonJourney : AtSchool
{
    static LessonWorld World => Stage.Find<LessonWorld>()!;
    static bool InScene(string name) => Stage.SceneName == name;

    (long Hearts, long Kolva, long Coins) Purse()
    {
        (long, long, long) purse = default;
        Arrange(player => purse = (player.Count(GOODS_TYPE_HART), player.Count(GOODS_TYPE_KOLVA), player.Count(GOODS_TYPE_COIN)));
        return purse;
    }

    void EnrolOnTheHill(int progress) =>
        Enrol((TUTORIAL_TYPE_NEW_RENEW, 100), (TUTORIAL_TYPE_KING_1, 1), (TUTORIAL_TYPE_KING_2, 1),
            (TUTORIAL_TYPE_NEW_BRAKKA_GO_1, progress));

    /// <summary>Quits once at the first tap after every progress that is stored, and tells where that was.</summary>
    List<int> FollowAndQuit(ETutorialType track, string lastScene)
    {
        List<int> left = [];
        Follow(() => InScene(lastScene), meanwhile: () =>
        {
            int reached = Progress.m_nTutorialStep[(int)track];
            if (left.Contains(reached) || !Progress.IsCheckTutorial(track)) return false;
            left.Add(reached);
            Restart();
            return true;
        });
        return left;
    }

    [Fact]
    public void The_first_catch_is_made_without_a_location_and_pays_once_wherever_the_player_quits()
    {
        Enrol((TUTORIAL_TYPE_NEW_RENEW, 1));
        var (hearts, kolva, coins) = Purse();
        Assert.Equal([1, 2, 3], FollowAndQuit(ETutorialType.NewRenew, "Scene_Lobby"));
        Assert.Equal((hearts + 4, kolva, coins), Purse());
        Assert.False(Progress.m_SettingInfo.IsAttackGPS);
    }

    [Fact]
    public void The_hill_is_won_for_nothing_and_pays_once_wherever_the_player_quits()
    {
        EnrolOnTheHill(0);
        var (hearts, kolva, coins) = Purse();
        Assert.Equal([0, 1, 2, 3, 4, 5], FollowAndQuit(ETutorialType.NewBrakkaGo_1, "Scene_GoogleMap"));
        Assert.Equal((hearts + 4, kolva + 10, coins), Purse());
    }

    [Fact]
    public void Who_loses_on_the_hill_challenges_again()
    {
        EnrolOnTheHill(4);
        UILobbyTutorial? lesson = null;
        Follow(() =>
        {
            lesson = Lesson ?? lesson;
            return BattleManager.Existing is { IsFighting: true };
        });
        int hillWon = lesson!.Track.StepAt(UIBrakkaGOTutorial.HillWon);
        Assert.True(lesson.m_nTutorialStep < hillWon, "nobody has won before the battle");
        for (int slot = 0; slot < 4; slot++) BattleManager.Instance.Mine.GetRoraz(slot)!.Die();
        See("The dark tree still stands");
        See("With a CHIMNEY?");
    }

    [Fact]
    public void The_questions_on_the_hill_offer_nothing_but_a_yes_and_wait_for_it()
    {
        EnrolOnTheHill(UIBrakkaGOTutorial.HillWon);
        foreach (string question in (string[])["Plant the tree here?", "Go to the territory map?"])
        {
            Follow(() => Shows(question));
            Back();
            Tap(new(0, 700));
            Assert.True(Shows(question));
            Assert.DoesNotContain(Stage.FindAll<Label>(), static label => label.Text == "No");
        }
        Follow(static () => InScene("Scene_GoogleMap"));
    }

    [Fact]
    public void Who_loses_the_session_while_building_comes_back_to_the_site()
    {
        EnrolOnTheHill(3);
        Follow(() => CanPress("Put it here"));
        Player.Server.EndSessions();
        Press("Put it here");
        Press("OK");
        PassTheGate();
        See("Right under Dorud's nose");
        Follow(() => Shows("With a CHIMNEY?"));
    }

    [Fact]
    public void A_walk_takes_keys_stays_near_its_goal_and_offers_no_way_out_of_the_lesson()
    {
        Enrol((TUTORIAL_TYPE_NEW_RENEW, 1));
        Until(static () => Lesson is not null, "the lesson");
        Keys.Report(Key.S, true);
        RunFor(1);
        Assert.Equal(default, World.Avatar.Node.Position);

        Keys.Report(Key.S, false);
        Follow(static () => World.Avatar.IsSteered);
        Press("Skip");
        See("Skip all");
        Press("Close");
        Keys.Report(Key.S, true);
        RunFor(15);
        Back();
        Assert.InRange(Vector3.Distance(default, World.Avatar.Node.Position), 20, 30);
        Assert.IsType<UIJoystick>(Assert.Single(Pressable()).Get<IPointerTarget>());
        Keys.Report(Key.S, false);
        Keys.Report(Key.W, true);
        Until(() => CanPress("Light"), "the box");
        Keys.Report(Key.W, false);
    }

    [Fact]
    public void Where_the_device_knows_its_place_the_player_turns_GPS_off_before_the_walk()
    {
        Device.Location = (37.5f, 127);
        Enrol((TUTORIAL_TYPE_NEW_RENEW, 2));
        Follow(() => Shows("with your own two legs"));
        Assert.True(Progress.m_SettingInfo.IsAttackGPS);
        Press("Light");
        See("Turn GPS off and walk with the stick?");
        Follow(static () => Progress.m_nTutorialStep[(int)ETutorialType.NewRenew] == 3);
        Assert.False(Progress.m_SettingInfo.IsAttackGPS);
    }

    [Fact]
    public void The_farewell_ends_all_lessons_in_the_real_field()
    {
        Enrol((TUTORIAL_TYPE_NEW_RENEW, 100), (TUTORIAL_TYPE_KING_1, 1), (TUTORIAL_TYPE_KING_2, 1), (TUTORIAL_TYPE_NEW_BRAKKA_GO_1, 6),
            (TUTORIAL_TYPE_KING_3, 1), (TUTORIAL_TYPE_HOW_TO_BRAKKA, 1));
        Follow(static () => BrakkaAttackContainer.Instance.fieldState == BrakkaAttackContainer.FieldState.Area_Enter);
        Assert.False(Screens.m_bTutorial || Progress.IsCheckTutorial(ETutorialType.NewBrakkaGo_2));
        Assert.True(UIAttackField.Existing!.mLocationMgr.Position.DistanceTo(Game.Country.Geo.Start) < 100,
            "the lessons' places are not kept");
    }

    [Fact]
    public void The_field_is_covered_until_its_lesson_begins_and_set_up_once()
    {
        Enrol((TUTORIAL_TYPE_NEW_RENEW, 1));
        Until(static () => Screens.IsOpen(EUIPage.UIPopupGPSLoading), "the cover");
        Node? wild = null;
        while (Lesson is null)
        {
            Assert.True(Screens.IsOpen(EUIPage.UIPopupGPSLoading));
            wild = World.Markers.GetItem("1")?.objMarker;
            Player.Step();
        }
        Assert.True(wild != null && wild == World.Markers.GetItem("1")!.objMarker);
    }

    [Fact]
    public void The_tour_shows_hall_and_tower_to_one_who_has_no_name()
    {
        Start(lessons: global::Server.Lessons.Tour);
        Follow(static () => Lesson?.Track.Progress == ETutorialType.Preview_1);
        Camera.SetWindowAspect(16 / 9f);
        See("Town Hall");
        Follow(static () => Lesson?.Track.Progress == ETutorialType.Preview_4);
        Assert.False(Progress.IsCheckTutorial(ETutorialType.Preview_1) || Progress.IsCheckTutorial(ETutorialType.Preview_3));
    }

    [Fact]
    public void The_tour_ends_at_the_choice_of_a_name_even_when_its_sign_out_is_refused()
    {
        string path = "";
        using var line = new BadLine
        {
            Carried = (carried, _) => path = carried,
            Forge = answer => { if (path == new ReqAccountLogout().Path) answer["data"]!["result"] = (int)eResult.Failed; },
        };
        Start(lessons: global::Server.Lessons.Tour);
        Follow(static () => !Progress.IsCheckTutorial(ETutorialType.Preview_4) && Stage.SceneName == "Scene_GoogleMap");
        See("Ziro");
    }
}
