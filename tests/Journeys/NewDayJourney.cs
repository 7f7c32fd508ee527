using Engine;
using Game;
using Server;
using Server.Operations;

namespace Tests.Journeys;

/// <summary>A page is open while something ends that it shows.</summary>
public sealed class NewDayJourney : OnTheRoad
{
    /// <summary>Begins the game anew ten seconds before that.</summary>
    void StandBefore(double secondsLeft)
    {
        Player.ServerClock.Now += TimeSpan.FromSeconds(secondsLeft - 10);
        Player.Restart();
        Player.EnterLobby();
    }

    [Fact]
    public void A_package_that_was_bought_yesterday_is_offered_again()
    {
        int package = Data.GetGameEvent().GetShopPackage()[0].nTblKey;
        Arrange(player => ShopOperations.Buy(player, new() { shop_key = package }));
        StandBefore(ESeason.Day.SecondsLeft());
        Press("Shop");
        See("School Bag");
        Assert.Single(Data.GetShopDisablePackage());
        See("Nest Basket");
    }

    [Fact]
    public void The_lobby_that_still_loads_as_the_day_turns_shows_the_new_one()
    {
        int all = SystemValues.PondChallenges;
        Arrange(static player => player.EditDaily<PondDay>().Games = 1);
        WebAgent.WaitForTransfer = transfer =>
        {
            transfer.Wait();
            return Wait.RealSeconds(Data.GetPondInfo().nCurChallengeCount == all - 1 ? 4 : 0); // slow once the pond has answered
        };
        StandBefore(ESeason.Day.SecondsLeft());
        Until(() => Data.GetPondInfo().nCurChallengeCount == all, "today's challenges");
    }

    [Fact]
    public void The_calendar_waits_for_an_egg_that_hatches()
    {
        StandBefore(ESeason.Day.SecondsLeft());
        UIPopupBreakEgg.Open([Data.GetInvenRorazList()[0]]);
        RunFor(15);
        Assert.False(Screens.IsOpen(EUIPage.UIPopupAttend));
        Back();
        Until(static () => Screens.IsOpen(EUIPage.UIPopupAttend), "the calendar");
    }

    [Fact]
    public void The_fields_missions_that_were_put_aside_after_midnight_are_shown_the_next_evening()
    {
        const string Missions = "Catch Roraz 0/3", Welcome = "Welcome!";
        StandBefore((TimeSpan.FromDays(1) - CommonUtil.GetNowDate().TimeOfDay).TotalSeconds + 600);
        Player.EnterField();
        See(Missions);
        Press("Hide for today");
        Press("OK");
        Read(Welcome);
        Player.EnterField();
        See(Welcome);
        Assert.False(Shows(Missions));
        StandBefore(20 * 3600);
        Player.EnterField();
        See(Missions);
    }

    [Fact]
    public void Who_comes_back_after_weeks_is_told_of_all_that_has_been_paid_meanwhile()
    {
        Arrange(static player =>
        {
            player.Edit<Pond>().Run = new() { Day = player.Today, State = PondState.Lost, Wins = 5, Rested = 3 };
            Castle.Of(player).Run = new() { Rooms = 2, IsInterrupted = true };
            player.BeginBattle(EBattleType.Adventure, 0);
            player.PayForBattle(AccountMailboxVO.MAILBOX_ITEM_TYPE_KOLVA, 7);
        });
        StandBefore(20 * 24 * 3600);
        See("Kolva +7");
        See("They paid 10 Croud Coins");
        See("Your last streak of 5 still counts");
        Press("OK");
        Assert.False(Screens.IsOpen(EUIPage.UIPopup));
    }

    [Fact]
    public void A_run_that_ends_with_its_season_is_no_longer_offered()
    {
        Arrange(static player => Castle.Of(player).Run = new() { Rooms = 2, IsInterrupted = true, Interruptions = 1 });
        StandBefore(ESeason.Week.SecondsLeft());
        See("Resume");
        Read("They paid 10 Croud Coins");
        Assert.False(Screens.IsOpen(EUIPage.UIPopupCroudContinue));
    }

    [Fact]
    public void The_castle_shows_its_new_master()
    {
        StandBefore(ESeason.Week.SecondsLeft());
        Screens.ShowUIPage(EUIPage.UICastellanOfCroud, false);
        var old = Data.GetCastellanList()[^1];
        See($"Master No. {old.nSeason}");
        See($"Master No. {old.nSeason + 1}");
    }

    [Fact]
    public void The_events_follow_a_clock_that_is_set_right()
    {
        StandBefore(5 * 24 * 3600); // a Monday
        Assert.False(Shows("EVENT"));
        Player.ServerClock.Now -= TimeSpan.FromDays(1);
        Player.Ask(new ReqShopGetItemList()); // tells the time
        See("EVENT");
    }

    [Fact]
    public void The_lobby_counts_the_entries_to_the_clans_from_midnight_on()
    {
        Player.Ask(new ReqMahaOpen { maha_key = 104 }); // its gate has shut for today
        StandBefore((TimeSpan.FromDays(1) - CommonUtil.GetNowDate().TimeOfDay).TotalSeconds);
        SeeEntries(3); // not the dawn clan's: nobody is of its size yet
        SeeEntries(4);

        void SeeEntries(int count) => Until(
            () => Pressable().Any(button => Bears(button, "Maha Clans") && Bears(button, $"{count}")),
            $"{count} entries");
    }
}
