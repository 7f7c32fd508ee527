/*
 * Checks the daily reward calendar across a change of day, once with the lobby entered again
 * afterwards and once with the player waiting in it. The tests place the clock relative to the day
 * change, then compare the stamps drawn in the popup with the reward mails in the client's data.
 */
using Engine;
using Game;

namespace Tests.Journeys;

public sealed class AttendanceJourney : InTheLobby
{
    /// <summary>A text that is only on the calendar of the first week.</summary>
    const string CalendarText = "Day 7";

    /// <summary>
    /// Needs the calendar in the scene, otherwise it ends in a null reference; callers wait for the
    /// popup first.
    /// </summary>
    static int StampCount => Stage.Find<UIPopupAttend>()!.Node.GetAllInChildren<Sprite>()
        .Count(static sprite => sprite.Image == "Stamp_En");

    static int RewardMails => Data.GetMailList().Count(static mail => mail.m_eCategory == EMailCategoty.Normal);

    [Fact]
    public void Each_day_is_stamped_once_and_its_reward_is_mailed()
    {
        Press("Missions");
        Press("Daily rewards");
        See(CalendarText);
        Assert.Equal(1, StampCount);
        Press("OK");

        MoveClockToDayChange(secondsAfter: 1);
        Screens.ChangeScene(eSCENE_TYPE.LOBBY);
        See(CalendarText);
        Assert.Equal(1, StampCount); // the new stamp appears a moment after the calendar
        Until(static () => StampCount == 2, "the stamp of the second day");
        Press("OK");
        Until(static () => RewardMails == 2, "both rewards");

        Screens.ChangeScene(eSCENE_TYPE.LOBBY);
        RunFor(2);
        Assert.True(CanPress("Adventure"), "the calendar has opened again on the same day");
    }

    [Fact]
    public void When_a_day_begins_in_the_lobby_its_reward_comes_immediately()
    {
        // The eight seconds watched below end two seconds before the day changes.
        MoveClockToDayChange(secondsAfter: -10);
        Player.Ask(new ReqShopGetItemList()); // updates the client's clock
        Assert.False(Player.Within(8, () => Shows(CalendarText)), "the calendar has opened before the new day");
        Until(static () => Stage.Find<UIPopupAttend>() is { IsActivate: true } && StampCount == 2,
            "the stamp of the second day");
        Until(() => RewardMails == 2, "its reward");
    }
}
