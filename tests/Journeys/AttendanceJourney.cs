using Engine;
using Game;

namespace Tests.Journeys;

public sealed class AttendanceJourney : InTheLobby
{
    static int Stamps => Stage.Find<UIPopupAttend>()!.Node.GetAllInChildren<Sprite>()
        .Count(static sprite => sprite.Image == "Stamp_En");

    static int RewardMails => Data.GetMailList().Count(static mail => mail.m_eCategory == EMailCategoty.Normal);

    [Fact]
    public void Each_day_is_stamped_once_and_its_reward_is_mailed()
    {
        Press("Missions");
        Press("Daily rewards");
        See("Day 7");
        Assert.Equal(1, Stamps);
        Press("OK");

        SkipToNextDay(1);
        Screens.ChangeScene(eSCENE_TYPE.LOBBY);
        See("Day 7");
        Assert.Equal(1, Stamps);
        Until(static () => Stamps == 2, "the stamp of the second day");
        Press("OK");
        Until(static () => RewardMails == 2, "both rewards");

        Screens.ChangeScene(eSCENE_TYPE.LOBBY);
        RunFor(2);
        Assert.True(CanPress("Adventure"));
    }

    [Fact]
    public void When_a_day_begins_in_the_lobby_its_reward_comes_immediately()
    {
        SkipToNextDay(-10);
        Player.Ask(new ReqShopGetItemList()); // updates the client's clock
        Assert.False(Player.Within(8, () => Shows("Day 7")));
        Until(static () => Stage.Find<UIPopupAttend>() is { IsActivate: true } && Stamps == 2,
            "the stamp of the second day");
        Until(() => RewardMails == 2, "its reward");
    }
}
