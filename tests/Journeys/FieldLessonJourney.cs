/*
 * Plays the outdoor lessons from chosen points of progress and checks rewards, restarts, lost
 * sessions and steering. A test stores its progress with BeginLessonsAt or StartHillLesson, or
 * starts the tour, and then lets FollowLessons play on until a condition holds. There it steps in
 * by hand or compares the state. Rewards are counted on the server, so that restarts of the client
 * can't distort them.
 */
using System.Numerics;
using Engine;
using Game;
using static Game.AccountGoodsVO;
using static Game.ReqTutorial;

namespace Tests.Journeys;

/// <summary>The lessons outdoors: the first catch, the hill, and the tour before the player has a name.</summary>
public sealed class FieldLessonJourney : InTheLessons
{
    static LessonWorld World => Stage.Find<LessonWorld>()!;
    static bool InScene(string name) => Stage.SceneName == name;

    (long Hearts, long Kolva, long Coins) CountGoods()
    {
        (long, long, long) goods = default;
        OnServer(player => goods =
            (player.Count(GOODS_TYPE_HART), player.Count(GOODS_TYPE_KOLVA), player.Count(GOODS_TYPE_COIN)));
        return goods;
    }

    /// <summary>
    /// Starts the hill lesson at a given step, with the lessons before it stored as done. Without
    /// those entries an earlier lesson could begin instead.
    /// </summary>
    void StartHillLesson(int progress) =>
        BeginLessonsAt((TUTORIAL_TYPE_NEW_RENEW, 100), (TUTORIAL_TYPE_KING_1, 1), (TUTORIAL_TYPE_KING_2, 1),
            (TUTORIAL_TYPE_NEW_BRAKKA_GO_1, progress));

    /// <summary>
    /// Follows a lesson to its end, and restarts the game once at every step that the server has stored. Returns those
    /// steps.
    /// </summary>
    List<int> FollowWithRestarts(ETutorialType track, string lastScene)
    {
        List<int> restartedAt = [];
        FollowLessons(() => InScene(lastScene), meanwhile: () =>
        {
            int reached = Progress.m_nTutorialStep[(int)track];
            // Restarts only at a step not seen before and while the track is still to be done.
            // Without the list, the game would come back at step 2, find step 2 stored and restart
            // forever.
            if (restartedAt.Contains(reached) || !Progress.IsCheckTutorial(track)) return false;
            restartedAt.Add(reached);
            Restart();
            return true;
        });
        return restartedAt;
    }

    [Fact]
    public void The_first_catch_needs_no_GPS_and_is_paid_once_wherever_the_player_quits()
    {
        BeginLessonsAt((TUTORIAL_TYPE_NEW_RENEW, 1));
        var (hearts, kolva, coins) = CountGoods();
        // The list proves that the server stored steps 1, 2 and 3 and that each could be resumed.
        // Three restarts still add up to a single reward of 4 hearts.
        Assert.Equal([1, 2, 3], FollowWithRestarts(ETutorialType.NewRenew, "Scene_Lobby"));
        Assert.Equal((hearts + 4, kolva, coins), CountGoods());
        OnServer(static player => Assert.Equal(2, player.Count(GOODS_TYPE_DAILY_RANKING_POINT)));
        Assert.False(Progress.m_SettingInfo.IsAttackGPS);
    }

    [Fact]
    public void Winning_the_hill_costs_nothing_and_is_paid_once_wherever_the_player_quits()
    {
        StartHillLesson(0);
        var (hearts, kolva, coins) = CountGoods();
        // All six steps from 0 to 5 are interrupted once. A reward paid again after a restart
        // would exceed the 4 hearts and 10 Kolva, and a price for building or fighting would lower
        // them.
        Assert.Equal([0, 1, 2, 3, 4, 5], FollowWithRestarts(ETutorialType.NewBrakkaGo_1, "Scene_GoogleMap"));
        Assert.Equal((hearts + 4, kolva + 10, coins), CountGoods());
    }

    [Fact]
    public void A_player_who_loses_on_the_hill_can_challenge_again()
    {
        StartHillLesson(4);
        UILobbyTutorial? lesson = null;
        FollowLessons(() =>
        {
            // Keeps the last lesson seen, because Lesson may already be null when the battle is
            // running.
            lesson = Lesson ?? lesson;
            return BattleManager.Existing is { IsFighting: true };
        });
        // HillWon is a value of progress, as its use in StartHillLesson shows, so the plan has to
        // translate it into a step before the two can be compared.
        int hillWon = lesson!.Plan.StepAt(UIBrakkaGOTutorial.HillWon);
        Assert.True(lesson.m_nTutorialStep < hillWon, "the hill must not be won before the battle");
        // Kills the player's own four monsters, which loses the battle whatever its course would
        // have been.
        for (int slot = 0; slot < 4; slot++) BattleManager.Instance.Mine.GetRoraz(slot)!.Die();
        See("The dark tree still stands");
        See("With a CHIMNEY?");
    }

    [Fact]
    public void Questions_on_the_hill_can_only_be_answered_with_yes()
    {
        StartHillLesson(UIBrakkaGOTutorial.HillWon);
        foreach (string question in (string[])["Plant the tree here?", "Go to the territory map?"])
        {
            FollowLessons(() => Shows(question));
            // Neither Back nor a tap at another place may dismiss the question, since the lesson
            // has no path for a refusal.
            Back();
            Tap(new(0, 700));
            Assert.True(Shows(question));
            Assert.DoesNotContain(Stage.FindAll<Label>(), static label => label.Text == "No");
        }
        FollowLessons(static () => InScene("Scene_GoogleMap"));
    }

    [Fact]
    public void A_session_lost_while_building_continues_at_the_building_site()
    {
        StartHillLesson(3);
        FollowLessons(() => CanPress("Put it here"));
        // The session ends while the button is already waiting, so the loss comes to light only
        // when the player builds.
        Player.Server.EndSessions();
        Press("Put it here");
        Press("OK");
        PassTitleScreen();
        See("Right under Dorud's nose");
        FollowLessons(() => Shows("With a CHIMNEY?"));
    }

    [Fact]
    public void A_session_lost_on_the_way_to_the_hill_is_reported_in_front_of_the_lesson()
    {
        BeginLessonsAt((TUTORIAL_TYPE_NEW_RENEW, 100), (TUTORIAL_TYPE_KING_1, 1));
        Until(static () => Lesson is not null, "the lesson on the map");
        Player.Server.EndSessions();
        // The lesson must get as far as the hill's scene although the session has already gone.
        FollowLessons(static () => InScene("Scene_TutorialBrakkaGO"));
        RunFor(3); // longer than the field takes to open
        // This press works only if the message lies above the lesson, because covered buttons
        // can't be pressed.
        Press("OK");
        PassTitleScreen();
        See("Plant a tree");
    }

    [Fact]
    public void In_a_lesson_the_player_walks_by_keys_but_neither_far_away_nor_out_of_the_lesson()
    {
        BeginLessonsAt((TUTORIAL_TYPE_NEW_RENEW, 1));
        Until(static () => Lesson is not null, "the lesson");
        Keys.Report(Key.S, true);
        RunFor(1);
        // The lesson has not handed over control yet, so a held key must leave the avatar at its
        // starting point.
        Assert.Equal(default, World.Avatar.Node.Position);

        Keys.Report(Key.S, false);
        // From here on the avatar obeys the keys. The question about skipping is then opened and
        // closed, and steering has to work afterwards too.
        FollowLessons(static () => World.Avatar.IsSteered);
        Press("Skip");
        See("Skip all");
        Press("Close");
        Keys.Report(Key.S, true);
        RunFor(15);
        Back();
        // Fifteen seconds of walking must end between 20 and 30 units from the start, which shows
        // both that the avatar moved and that something held it back.
        Assert.InRange(Vector3.Distance(default, World.Avatar.Node.Position), 20, 30);
        // After Back, the stick must be the only thing that can be pressed: no popup and no way
        // out has opened.
        Assert.IsType<UIJoystick>(Assert.Single(Pressable()).Get<IPointerTarget>());
        Keys.Report(Key.S, false);
        // Walks back the opposite way, so the limit must not have trapped the avatar.
        Keys.Report(Key.W, true);
        Until(() => CanPress("Light"), "the box");
        Keys.Report(Key.W, false);
    }

    [Fact]
    public void A_guides_arrow_disappears_if_the_scene_is_set_up_again()
    {
        StartHillLesson(2);
        var world = Stage.Find<LessonWorld>()!;
        Until(() => world.Guide.Arrow is not null, "the arrow");
        // Holds on to this very arrow, since the check after Clear concerns the old object,
        // whatever Guide.Arrow refers to by then.
        var arrow = world.Guide.Arrow!;
        world.Clear(default);
        RunFor(0.1f);
        Assert.True(arrow.IsDestroyed);
    }

    [Fact]
    public void If_GPS_is_available_the_player_turns_it_off_before_the_walk()
    {
        Device.Location = (37.5f, 127);
        BeginLessonsAt((TUTORIAL_TYPE_NEW_RENEW, 2));
        FollowLessons(() => Shows("with your own two legs"));
        // GPS is on at first because the device has a position. Step 3 may be reached only after
        // the question has turned it off.
        Assert.True(Progress.m_SettingInfo.IsAttackGPS);
        Press("Light");
        See("Turn GPS off and walk with the stick?");
        FollowLessons(static () => Progress.m_nTutorialStep[(int)ETutorialType.NewRenew] == 3);
        Assert.False(Progress.m_SettingInfo.IsAttackGPS);
    }

    [Fact]
    public void The_last_lesson_ends_in_the_real_field()
    {
        // Progress 6 is one past the last step of the hill lesson, so only the final lesson
        // remains.
        BeginLessonsAt((TUTORIAL_TYPE_NEW_RENEW, 100), (TUTORIAL_TYPE_KING_1, 1), (TUTORIAL_TYPE_KING_2, 1),
            (TUTORIAL_TYPE_NEW_BRAKKA_GO_1, 6), (TUTORIAL_TYPE_KING_3, 1), (TUTORIAL_TYPE_HOW_TO_BRAKKA, 1));
        FollowLessons(static () =>
            BrakkaAttackContainer.Instance.fieldState == BrakkaAttackContainer.FieldState.Area_Enter);
        Assert.False(Screens.m_bTutorial || Progress.IsCheckTutorial(ETutorialType.NewBrakkaGo_2));
        Assert.True(UIAttackField.Existing!.mLocationMgr.Position.DistanceTo(Game.Country.Geo.Start) < 100,
            "positions in lessons must not be saved");
    }

    [Fact]
    public void The_field_is_covered_until_its_lesson_begins_and_is_set_up_only_once()
    {
        BeginLessonsAt((TUTORIAL_TYPE_NEW_RENEW, 1));
        Until(static () => Screens.IsOpen(EUIPage.UIPopupGPSLoading), "the cover");
        Node? wild = null;
        // Steps frame by frame, because a cover that vanished for a single frame would escape a
        // longer wait.
        while (Lesson is null)
        {
            Assert.True(Screens.IsOpen(EUIPage.UIPopupGPSLoading));
            wild = World.Markers.GetItem("1")?.objMarker;
            Player.Step();
        }
        // The marker must exist before the lesson begins and still be the same object afterwards.
        // A second setup would have replaced it.
        Assert.True(wild != null && wild == World.Markers.GetItem("1")!.objMarker);
    }

    [Fact]
    public void The_tour_shows_town_hall_and_tower_to_a_player_without_a_name()
    {
        Start(lessons: global::Server.Lessons.Tour);
        FollowLessons(static () => Lesson?.Plan.Progress == ETutorialType.Preview_1);
        Camera.SetWindowAspect(16 / 9f);
        See("Town Hall");
        FollowLessons(static () => Lesson?.Plan.Progress == ETutorialType.Preview_4);
        // The tour stands at its fourth part, so the first and third must count as done.
        Assert.False(
            Progress.IsCheckTutorial(ETutorialType.Preview_1) || Progress.IsCheckTutorial(ETutorialType.Preview_3));
    }

    [Fact]
    public void The_tour_ends_at_the_choice_of_a_name_even_if_its_sign_out_is_refused()
    {
        string path = "";
        // A reply doesn't say what it answers, so the path of the latest request is remembered and
        // only the reply to the sign-out is turned into a failure.
        using var network = new FlakyNetwork
        {
            OnRequest = (carried, _) => path = carried,
            EditReply = answer =>
            {
                if (path == new ReqAccountLogout().Path) answer["data"]!["result"] = (int)eResult.Failed;
            },
        };
        Start(lessons: global::Server.Lessons.Tour);
        FollowLessons(static () =>
            !Progress.IsCheckTutorial(ETutorialType.Preview_4) && Stage.SceneName == "Scene_GoogleMap");
        // Ziro is one of the characters offered where a new player chooses a name, so seeing him
        // means that the choice is open.
        See("Ziro");
    }
}
