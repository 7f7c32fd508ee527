using Engine;
using Game;

namespace Tests.Journeys;

/// <summary>The whole road of lessons, from the first battle to the free lobby.</summary>
public sealed class NewPlayerJourney : AtSchool
{
    static readonly bool everyStep = Environment.GetEnvironmentVariable("EVERY_STEP") is not null;

    static bool IsInTheField() => Stage.SceneName == "Scene_BrakkaAttack";

    [Fact]
    public void A_new_player_is_led_from_the_first_start_to_the_free_lobby()
    {
        Start(lessons: global::Server.Lessons.All);
        TakeANameAndPlay();
        Follow(() => Shows("footnote"));
        int power = 0;
        Follow(IsInTheField, meanwhile: () =>
        {
            power = BrakkaAttackContainer.Instance.curFightPoint;
            return false;
        });

        Until(static () => BrakkaAttackContainer.Instance.fieldState == BrakkaAttackContainer.FieldState.Area_Enter, "the field");
        Assert.Equal(power, BrakkaAttackContainer.Instance.curFightPoint);
        Press("OK"); // the calendar
        See("Today in the field");
        Press("OK");
        See("Welcome!");
        Press("OK");
        Assert.False(Screens.IsAnyPopupOpen);
        Press("Menu");
        Press("Back to the lobby");
        Press("To the lobby");
        Until(() => CanPress("Adventure"), "the free lobby");
        Assert.False(Screens.m_bTutorial);
        HasWhatTheLessonsGive();
    }

    /// <summary>Quits wherever something new has been stored; <c>./workbench lessons</c> does so before every tap.</summary>
    [Fact]
    public void Who_quits_comes_back_to_the_same_lesson_with_nothing_lost_or_doubled()
    {
        Enrol();
        HashSet<string> left = [];
        Follow(IsInTheField, meanwhile: () =>
        {
            var stored = string.Join(' ', Progress.m_nTutorialStep);
            var track = Lesson?.Track.Progress;
            if (!left.Add(everyStep ? $"{Stage.SceneName} {track} {Lesson?.m_nTutorialStep}" : stored)) return false;
            Restart();
            if (track is null
                || !Progress.IsCheckTutorial(track is ETutorialType.Adventure ? ETutorialType.NewRenew : track.Value))
            {
                return true;
            }
            Until(static () => Lesson is not null, "the lesson");
            if (track != ETutorialType.Adventure) Assert.Equal(track, Lesson!.Track.Progress);
            return true;
        });
        TestContext.Current.TestOutputHelper!.WriteLine($"{left.Count} restarts");
        Restart();
        HasWhatTheLessonsGive();
    }
}
