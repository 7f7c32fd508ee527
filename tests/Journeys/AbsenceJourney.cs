using Engine;
using Game;
using static Game.AccountGoodsVO;

namespace Tests.Journeys;

/// <summary>The game stays open while the player is away.</summary>
public sealed class AbsenceJourney : OnTheRoad
{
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
            Player.ServerClock.Now += TimeSpan.FromHours(1);
            Clock.Skip(TimeSpan.FromHours(1));
            Pass(0.6f);
            Assert.NotEqual(0, Bananas);
            Player.Ask(new ReqSessionCheck());
            AgreeWithServer();
        }
        Assert.InRange(Data.GetGoodsCount(EGoodsType.Coin), 0, Coins - 1);
    }
}
