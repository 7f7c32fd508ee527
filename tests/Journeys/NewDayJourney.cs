/*
 * Moves the server's clock to shortly before a boundary, restarts the game and lets the boundary
 * pass while a page is open or still loading. Most tests prepare the player's record on the server
 * first, then call RestartBefore, and finally wait for the text or state that belongs to the new
 * period. What must hold before the change has to be checked within the first ten seconds after
 * the restart.
 */
using Engine;
using Game;
using Server;
using Server.Operations;

namespace Tests.Journeys;

/// <summary>What open pages show when a day, a season or an event ends.</summary>
public sealed class NewDayJourney : InTheLobby
{
    /// <summary>Restarts the game ten seconds before the given time, counted in seconds from now.</summary>
    void RestartBefore(double seconds)
    {
        // With 3600 seconds left in the day, the clock moves on by 3590. It has to move before the
        // restart, so that the game starts with the new time.
        Player.ServerClock.Now += TimeSpan.FromSeconds(seconds - 10);
        Player.Restart();
        Player.EnterLobby();
    }

    [Fact]
    public void A_package_that_was_bought_yesterday_is_offered_again()
    {
        int package = Data.GetGameEvent().GetShopPackage()[0].nTblKey;
        OnServer(player => ShopOperations.Buy(player, new() { shop_key = package }));
        RestartBefore(ESeason.Day.SecondsLeft());
        Press("Shop");
        See("School Bag");
        // Still before midnight, so the purchase blocks one package. The next line then waits
        // beyond the change of day.
        Assert.Single(Data.GetShopDisablePackage());
        See("Nest Basket");
    }

    [Fact]
    public void A_lobby_that_is_still_loading_when_the_day_changes_shows_the_new_day()
    {
        int max = SystemValues.PondChallenges;
        OnServer(static player => player.EditDaily<PondDay>().Games = 1);
        // Runs for each transfer. Once the reply with yesterday's count has arrived, one below the
        // maximum, each later reply takes 4 seconds more, so the day changes while the lobby is
        // loading.
        WebAgent.WaitForTransfer = transfer =>
        {
            transfer.Wait();
            bool hasPondReplied = Data.GetPondInfo().nCurChallengeCount == max - 1;
            return Wait.RealSeconds(hasPondReplied ? 4 : 0); // later replies are slow
        };
        RestartBefore(ESeason.Day.SecondsLeft());
        Until(() => Data.GetPondInfo().nCurChallengeCount == max, "today's challenges");
    }

    [Fact]
    public void The_coins_of_card_battles_count_from_0_when_a_day_begins_on_their_page()
    {
        OnServer(static player => player.EditDaily<SummonDay>().Gold = SystemValues.SummonDailyCoins);
        RestartBefore(ESeason.Day.SecondsLeft());
        Player.EnterCards();
        See("500/500");
        // Nobody leaves the page, so it has to update itself.
        Until(() => !Shows("500/500"), "the new day's coins");
    }

    [Fact]
    public void The_calendar_waits_until_the_hatching_page_is_closed()
    {
        RestartBefore(ESeason.Day.SecondsLeft());
        UIPopupBreakEgg.Open([Data.GetInvenRorazList()[0]]);
        // 15 seconds reach beyond the change of day, which comes after ten. The calendar is
        // therefore due, but must wait for the hatching page.
        RunFor(15);
        Assert.False(Screens.IsOpen(EUIPage.UIPopupAttend));
        Back();
        Until(static () => Screens.IsOpen(EUIPage.UIPopupAttend), "the calendar");
    }

    [Fact]
    public void Field_missions_that_were_hidden_after_midnight_are_shown_again_the_next_evening()
    {
        const string Missions = "Catch Roraz 0/3", Welcome = "Welcome!";
        // The first term is the time until midnight. With 600 seconds added and the ten of
        // RestartBefore taken off, the game starts at about 00:10.
        RestartBefore((TimeSpan.FromDays(1) - CommonUtil.GetNowDate().TimeOfDay).TotalSeconds + 600);
        Player.EnterField();
        See(Missions);
        Press("Hide for today");
        Press("OK");
        CloseMessage(Welcome);
        Player.EnterField();
        See(Welcome);
        Assert.False(Shows(Missions));
        // About 20:10 on the same date, so hiding the missions after midnight must not last until
        // the next midnight.
        RestartBefore(20 * 3600);
        Player.EnterField();
        See(Missions);
    }

    [Fact]
    public void A_player_who_returns_after_weeks_is_told_of_everything_that_was_paid()
    {
        OnServer(static player =>
        {
            player.Edit<Pond>().Run = new() { Day = player.Today, State = PondState.Lost, Wins = 5, Rested = 3 };
            Castle.Of(player).Run = new() { Rooms = 2, IsInterrupted = true };
            // A battle that is begun and paid for but never finished, next to a lost pond run and
            // an interrupted castle run.
            player.BeginBattle(EBattleType.Adventure, 0);
            player.PayForBattle(AccountMailboxVO.MAILBOX_ITEM_TYPE_KOLVA, 7);
        });
        RestartBefore(20 * 24 * 3600);
        See("Kolva +7");
        See("They paid 10 Croud Coins");
        See("Your last streak of 5 still counts");
        Press("OK");
        // A single OK was pressed, so all three messages must have been in one popup.
        Assert.False(Screens.IsOpen(EUIPage.UIPopup));
    }

    [Fact]
    public void A_castle_run_that_ended_with_its_season_can_no_longer_be_resumed()
    {
        OnServer(static player =>
            Castle.Of(player).Run = new() { Rooms = 2, IsInterrupted = true, Interruptions = 1 });
        RestartBefore(ESeason.Week.SecondsLeft());
        // The offer to resume appears in the last seconds of the season. When the season ends, the
        // payment has to take its place.
        See("Resume");
        CloseMessage("They paid 10 Croud Coins");
        Assert.False(Screens.IsOpen(EUIPage.UIPopupCroudContinue));
    }

    [Fact]
    public void The_castle_shows_its_new_owner()
    {
        RestartBefore(ESeason.Week.SecondsLeft());
        Screens.ShowUIPage(EUIPage.UICastellanOfCroud, stack: false);
        // Read before the season ends, so that the next number can be derived from it afterwards.
        var old = Data.GetCastellanList()[^1];
        See($"Master No. {old.nSeason}");
        See($"Master No. {old.nSeason + 1}");
    }

    [Fact]
    public void The_events_follow_a_correction_of_the_servers_clock()
    {
        RestartBefore(5 * 24 * 3600); // a Monday
        Assert.False(Shows("EVENT"));
        // Back from Monday to Sunday, when the event is still on.
        Player.ServerClock.Now -= TimeSpan.FromDays(1);
        Player.Ask(new ReqShopGetItemList()); // any reply updates the client's clock
        See("EVENT");
    }

    [Fact]
    public void The_lobby_shows_the_new_entries_to_the_clans_from_midnight_on()
    {
        Player.Ask(new ReqMahaOpen { maha_key = 104 }); // this fortress is closed for today
        RestartBefore((TimeSpan.FromDays(1) - CommonUtil.GetNowDate().TimeOfDay).TotalSeconds);
        SeeEntries(3); // without the Dawn Clan, which admits none of the player's monsters yet
        SeeEntries(4);

        // Both texts must belong to the same button, so a 3 or 4 elsewhere in the lobby does not
        // count.
        void SeeEntries(int count) => Until(
            () => Pressable().Any(button => HasTextOrName(button, "Maha Clans") && HasTextOrName(button, $"{count}")),
            $"{count} entries");
    }
}
