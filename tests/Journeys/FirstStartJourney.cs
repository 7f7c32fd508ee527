using Game;
using Xunit.Sdk;

namespace Tests.Journeys;

public sealed class FirstStartJourney : Journey
{
    [Fact]
    public void A_new_player_comes_to_the_lobby_turns_the_music_off_and_goes_back()
    {
        Start();
        TakeANameAndPlay();
        See("Day 1");
        Press("OK");

        Press("Options");
        Press("Music");
        Assert.False(GameManagerContainer.Instance.m_SettingInfo.IsBGM);
        Back();
        Until(() => CanPress("Adventure"), "the lobby");
        Assert.True(Shows("Mina"));
    }

    [Fact]
    public void A_name_that_a_friend_takes_first_is_told_and_another_one_chosen()
    {
        Start();
        Press("Ziro");
        Press("That's me!");
        Type("Mina");
        Press("Check name");
        See("This name is free.");
        Join("Mina");
        Press("Done");
        See("Somebody already has this name.");
        Type("2");
        Press("Check name");
        See("This name is free.");
        Press("Done");
        See("Tap to play");
    }

    [Fact]
    public void The_banners_of_the_shop_come_with_the_lobby()
    {
        StartInLobby();
        var packages = DataManager.Instance.GetGameEvent().GetShopPackage();
        Assert.NotEmpty(packages);
        Until(() => packages.TrueForAll(package => File.Exists(package.texture)), "the banners");
    }

    [Fact]
    public void What_lies_under_a_popup_cannot_be_pressed_and_the_journey_says_what_can()
    {
        StartInLobby();
        Press("Options");
        var stuck = Assert.Throws<FailException>(() => Press("Adventure", patience: 1));
        Assert.Matches("Could be pressed: .*Music", stuck.Message);
    }
}
