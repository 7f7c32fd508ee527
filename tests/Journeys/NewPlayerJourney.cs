using Engine;
using Game;
using static Game.AccountGoodsVO;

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
        Follow(IsInTheField);

        Until(static () => BrakkaAttackContainer.Instance.fieldState == BrakkaAttackContainer.FieldState.Area_Enter, "the field");
        for (Pass(1); Screens.IsAnyPopupOpen; Pass(1)) Back(); // its welcome and its calendar
        Press("Menu");
        Press("Back to the lobby");
        Press("Yes");
        Until(() => CanPress("Adventure"), "the free lobby");
        Assert.False(Screens.m_bTutorial);
        HasLearntEverythingOnce();
    }

    /// <summary>Quits wherever something new has been stored; <c>./test lessons</c> does so before every tap.</summary>
    [Fact]
    public void Who_quits_comes_back_to_the_same_lesson_with_nothing_lost_or_doubled()
    {
        Enrol();
        HashSet<string> left = [];
        Follow(IsInTheField, meanwhile: () =>
        {
            var (stored, track) = (string.Join(' ', Progress.m_nTutorialStep), Lesson?.Track.Progress);
            if (!left.Add(everyStep ? $"{Stage.SceneName} {track} {Lesson?.m_nTutorialStep}" : stored)) return false;
            Restart();
            if (track is null || !Progress.IsCheckTutorial(track is ETutorialType.Adventure ? ETutorialType.NewRenew : track.Value)) return true;
            Until(static () => Lesson is not null, "the lesson");
            if (track != ETutorialType.Adventure) Assert.Equal(track, Lesson!.Track.Progress);
            return true;
        });
        TestContext.Current.TestOutputHelper!.WriteLine($"{left.Count} restarts");
        Restart();
        HasLearntEverythingOnce();
    }

    void HasLearntEverythingOnce()
    {
        var friend = Data.GetDeck(ERorazDeckType.Stage, 0)!.Slots[0]!;
        Assert.Equal((SystemValues.LessonTeam[0].Value, 1, 2, 2, 1150001),
            (friend.m_nKey, friend.m_nAwakeningCount, friend.m_nSkillLevel, friend.m_nLeaderSkillLevel, friend.CardIn(0)));
        Assert.All([ERorazDeckType.Stage, ERorazDeckType.Attack], static kind =>
            Assert.Equal(SystemValues.LessonTeam.Select(static key => key.Value), Data.GetDeck(kind, 0)!.Members.Select(static one => one.m_nKey)));
        Arrange(static player =>
        {
            // against an account that has just begun
            var fresh = player.Other(player.World.NewGuest());
            global::Server.Beginning.Create(fresh, "another login");
            int Used(int item) => Held(fresh, item) - Held(player, item);
            Assert.Equal((1, 1, 1), (Used(CRorazData.AwakeningFruit), Used(1150001), Used(6100002)));
            Assert.Equal(2 * SystemValues.CatchLessonHearts, player.Count(GOODS_TYPE_HART) - fresh.Count(GOODS_TYPE_HART));
            Assert.True(player.Count(GOODS_TYPE_COIN) >= fresh.Count(GOODS_TYPE_COIN) + SystemValues.TerritoryLessonReward);
            Assert.True(player.Count(GOODS_TYPE_KOLVA) >= fresh.Count(GOODS_TYPE_KOLVA) + SystemValues.HarvestLessonKolva);
        });

        static int Held(global::Server.Player player, int item) => player.Bag.List.Where(stack => stack.item_key == item).Sum(static stack => stack.count);
    }
}
