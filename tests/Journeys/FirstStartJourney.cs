/*
 * Covers a new player's way from the choice of a name to the lobby, and two basics that other
 * journeys rely on: downloaded banners and the rule that popups cover the buttons beneath them.
 */
using Game;
using Xunit.Sdk;

namespace Tests.Journeys;

public sealed class FirstStartJourney : Journey
{
    [Fact]
    public void A_new_player_reaches_the_lobby_and_turns_off_the_music()
    {
        Start();
        ChooseNameAndPlay();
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
    public void If_another_player_takes_the_name_first_a_different_one_can_be_chosen()
    {
        Start();
        Press("Ziro");
        Press("That's me!");
        Type("Mina");
        Press("Check name");
        See("This name is free.");
        // Another player joins under the name after the check has called it free, so only the
        // final "Done" can discover the conflict.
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
    public void The_lobby_downloads_the_banners_of_the_shop()
    {
        StartInLobby();
        var packages = DataManager.Instance.GetGameEvent().GetShopPackage();
        Assert.NotEmpty(packages);
        // The texture is a path to a local file, which exists only after its download; hence the
        // wait.
        Until(() => packages.TrueForAll(package => File.Exists(package.texture)), "the banners");
    }

    [Fact]
    public void Buttons_under_a_popup_cannot_be_pressed_and_the_failure_lists_those_that_can()
    {
        StartInLobby();
        Press("Options");
        // The failure is wanted here, so a short timeout keeps the test quick.
        var failure = Assert.Throws<FailException>(() => Press("Adventure", timeout: 1));
        Assert.Matches("Could be pressed: .*Music", failure.Message);
    }
}
