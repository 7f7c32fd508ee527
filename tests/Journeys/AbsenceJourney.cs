using Engine;
using Game;
using Game.Country;
using Server;
using Server.Operations;
using Workbench;
using static Game.AccountGoodsVO;

namespace Tests.Journeys;

/// <summary>The game stays open while the player is away.</summary>
public sealed class AbsenceJourney : AmongTheGuards
{
    void Away(int hours)
    {
        Player.ServerClock.Now += TimeSpan.FromHours(hours);
        Clock.Skip(TimeSpan.FromHours(hours));
        RunFor(0.6f);
    }

    [Fact]
    public void The_guards_of_a_land_that_is_lost_meanwhile_are_free_again()
    {
        var home = AreaTile.At(Geo.Start.Latitude, Geo.Start.Longitude);
        Arrange(server =>
        {
            Land.TrySetHome(server, home);
            new Land(server, home).HandTo(server, 1, home.PointAt(0.5, 0.5).Lat, home.PointAt(0.5, 0.5).Lon);
        });
        Player.EnterLobby();
        Assert.True(Guards(1).bGuard);
        for (int looks = 0; looks < 400 && Guards(1).bGuard; looks++)
        {
            Away(hours: 8);
            Player.Ask(new ReqSessionCheck());
            DecksAgreeWithServer();
        }
        Assert.False(Guards(1).bGuard);
    }

    [Fact]
    public void Bananas_have_grown_and_what_rivals_took_is_gone_when_the_player_is_back()
    {
        const int Coins = 90_000;
        Give(static server =>
        {
            server.Set(GOODS_TYPE_COIN, Coins);
            server.Set(GOODS_TYPE_BANANA, 0);
            server.Set(GOODS_TYPE_ALTAR_POINT, 2000); // among far stronger rivals
        });
        for (int hours = 0; hours < 24 * 7 && Data.GetGoodsCount(EGoodsType.Coin) == Coins; hours++)
        {
            Away(hours: 1);
            Assert.NotEqual(0, Bananas);
            Player.Ask(new ReqSessionCheck());
            AgreeWithServer();
        }
        Assert.InRange(Data.GetGoodsCount(EGoodsType.Coin), 0, Coins - 1);
    }

    /// <summary>The field behind the message still looks around now and then.</summary>
    [Fact]
    public void Who_has_signed_in_elsewhere_is_told_only_that()
    {
        EnterField();
        Player.Server.RunTransaction(
            0, static nobody => AccountOperations.Login(nobody, new() { account_id = GameHarness.Id }));
        See("signed in elsewhere", patience: 60);
        Back();
        Assert.Null(Stage.Find<UIPopupAttackDialog>());
        RunFor(60);
        See("signed in elsewhere");
        Press("OK");
        PassTheGate();
    }
}
