/*
 * Lets hours pass on the server and in the running game together, then compares what the two
 * believe. StayAway moves both clocks and runs some frames, ReqSessionCheck makes the game talk to
 * the server, and the assertions look at guards, coins and bananas. The last test instead replaces
 * the session by a second login and checks which message stays on screen.
 */
using Engine;
using Game;
using Game.Country;
using Server;
using Server.Operations;
using Workbench;
using static Game.AccountGoodsVO;

namespace Tests.Journeys;

/// <summary>The game stays open while the player is away.</summary>
public sealed class AbsenceJourney : InTheTerritory
{
    /// <summary>Lets time pass on the server and in the open game, without any input.</summary>
    void StayAway(int hours)
    {
        // Both clocks must move by the same amount; otherwise the game and the server would
        // disagree about anything that refills with time.
        Player.ServerClock.Now += TimeSpan.FromHours(hours);
        Clock.Skip(TimeSpan.FromHours(hours));
        RunFor(0.6f);
    }

    [Fact]
    public void Guards_are_free_again_after_their_land_was_lost()
    {
        var home = AreaTile.At(Geo.Start.Latitude, Geo.Start.Longitude);
        OnServer(server =>
        {
            Land.TrySetHome(server, home);
            new Land(server, home).HandTo(server, deckIndex: 1, home.PointAt(0.5, 0.5).Lat, home.PointAt(0.5, 0.5).Lon);
        });
        Player.EnterLobby();
        Assert.True(Guards(1).bGuard);
        // sooner or later, a rival takes the land
        for (int checks = 0; checks < 400 && Guards(1).bGuard; checks++)
        {
            StayAway(hours: 8);
            Player.Ask(new ReqSessionCheck());
            AssertDecksSameAsServer();
        }
        Assert.False(Guards(1).bGuard);
    }

    [Fact]
    public void Bananas_refill_and_rivals_take_coins_while_the_player_is_away()
    {
        const int Coins = 90_000;
        EditAccount(static server =>
        {
            server.Set(GOODS_TYPE_COIN, Coins);
            server.Set(GOODS_TYPE_BANANA, 0);
            server.Set(GOODS_TYPE_ALTAR_POINT, 2000); // among far stronger rivals
        });
        // At most 168 hourly steps, left as soon as the coins differ. The range below then fails
        // if they never changed or if they grew.
        for (int hours = 0; hours < 24 * 7 && Data.GetGoodsCount(EGoodsType.Coin) == Coins; hours++)
        {
            StayAway(hours: 1);
            // Checked before the request, so the game must have refilled the bananas by its own
            // clock.
            Assert.NotEqual(0, Bananas);
            Player.Ask(new ReqSessionCheck());
            AssertSameAsServer();
        }
        Assert.InRange(Data.GetGoodsCount(EGoodsType.Coin), 0, Coins - 1);
    }

    [Fact]
    public void Looking_in_every_few_minutes_does_not_delay_the_next_banana()
    {
        EditAccount(static server => server.Set(GOODS_TYPE_BANANA, 0));
        Player.Restart();
        Player.EnterLobby();
        // Six looks of 5 minutes make half an hour. A refill timer that began again at each look
        // would fall behind the server's count.
        for (int minutes = 0; minutes < 30; minutes += 5)
        {
            Player.ServerClock.Now += TimeSpan.FromMinutes(5);
            Clock.Skip(TimeSpan.FromMinutes(5)); // minimised
            RunFor(0.6f);
        }
        OnServer(static server => Assert.Equal(server.Count(GOODS_TYPE_BANANA), Bananas));
    }

    /// <summary>The field behind the message still refreshes its area at intervals.</summary>
    [Fact]
    public void A_player_who_has_signed_in_elsewhere_sees_only_that_message()
    {
        EnterField();
        // This login goes directly to the server, so the open game only finds out when one of its
        // own requests is answered.
        Player.Server.RunTransaction(
            0, static anonymous => AccountOperations.Login(anonymous, new() { account_id = GameHarness.Id }));
        See("signed in elsewhere", timeout: 60);
        Back();
        Assert.Null(Stage.Find<UIPopupAttackDialog>());
        // Long enough for further refreshes of the field, none of which may replace the message.
        RunFor(60);
        See("signed in elsewhere");
        Press("OK");
        PassTitleScreen();
    }
}
