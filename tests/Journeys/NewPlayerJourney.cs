/*
 * Plays through the lessons with FollowLessons, once without interruption and once with a restart
 * at each new moment. Its first argument says when to stop. The meanwhile callback runs along the
 * way and returns true if it has restarted the game, or false to let the lesson go on.
 */
using Engine;
using Game;

namespace Tests.Journeys;

/// <summary>All lessons of a new player, from the first battle to the lobby.</summary>
public sealed class NewPlayerJourney : InTheLessons
{
    static readonly bool everyStep = Environment.GetEnvironmentVariable("EVERY_STEP") is not null;

    static bool IsInTheField() => Stage.SceneName == "Scene_BrakkaAttack";

    [Fact]
    public void The_lessons_lead_a_new_player_from_the_first_start_to_the_lobby()
    {
        Start(lessons: global::Server.Lessons.All);
        ChooseNameAndPlay();
        FollowLessons(() => Shows("footnote")); // said only if the player has won the first battle
        int powerInLessons = 0;
        FollowLessons(IsInTheField, meanwhile: () =>
        {
            // Overwritten each time, so the last value from the lessons remains and can be
            // compared with the real field.
            powerInLessons = BrakkaAttackContainer.Instance.curFightPoint;
            return false;
        });

        Until(static () =>
            BrakkaAttackContainer.Instance.fieldState == BrakkaAttackContainer.FieldState.Area_Enter, "the field");
        Assert.Equal(powerInLessons, BrakkaAttackContainer.Instance.curFightPoint);
        Press("OK"); // the calendar
        See("Today in the field");
        Press("OK");
        See("Welcome!");
        Press("OK");
        Assert.False(Screens.IsAnyPopupOpen);
        Press("Menu");
        Press("Back to the lobby");
        Press("To the lobby");
        Until(() => CanPress("Adventure"), "the lobby");
        Assert.False(Screens.m_bTutorial);
        AssertLessonRewards();
    }

    /// <summary>Quits whenever new progress was stored; <c>./workbench lessons</c> does so at every step.</summary>
    [Fact]
    public void After_a_restart_the_same_lesson_resumes_and_no_reward_is_lost_or_doubled()
    {
        BeginLessonsAt();
        HashSet<string> quitMoments = [];
        FollowLessons(IsInTheField, meanwhile: () =>
        {
            var stored = string.Join(' ', Progress.m_nTutorialStep);
            var lessonType = Lesson?.Plan.Progress;
            // By default a moment is a distinct state of the stored progress. With EVERY_STEP set,
            // it is each scene, lesson and step.
            string moment = everyStep ? $"{Stage.SceneName} {lessonType} {Lesson?.m_nTutorialStep}" : stored;
            // Add returns false for a moment that was already used. Without this, the game would
            // restart at the same place forever.
            if (!quitMoments.Add(moment)) return false;
            Restart();
            // No lesson was running, so there is none to compare after the restart.
            if (lessonType is null) return true;
            // the first battle has no progress of its own
            var progressType = lessonType == ETutorialType.Adventure ? ETutorialType.NewRenew : lessonType.Value;
            // A lesson is expected to come back only if the restored progress still calls for it;
            // waiting for one otherwise would time out.
            if (!Progress.IsCheckTutorial(progressType)) return true;
            Until(static () => Lesson is not null, "the lesson");
            if (lessonType != ETutorialType.Adventure) Assert.Equal(lessonType, Lesson!.Plan.Progress);
            return true;
        });
        TestContext.Current.TestOutputHelper!.WriteLine($"{quitMoments.Count} restarts");
        // The rewards are checked after one more restart, so they must have been stored and not
        // just shown.
        Restart();
        AssertLessonRewards();
    }
}
