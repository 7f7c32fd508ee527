using Game;

namespace Tests.Journeys;

public sealed class RankingJourney : InTheLobby
{
    [Fact]
    public void The_rankings_show_the_players_rank_the_decks_of_others_and_the_rewards()
    {
        OnServer(static player => player.Add(AccountGoodsVO.GOODS_TYPE_DAILY_RANKING_POINT, 4321));
        Press("Ranking");
        See("4,321");
        See("Rank 1");
        Press("Yesterday's ranking");
        See("Unranked");

        Press("Absolute ranking");
        var best = Data.GetAbsoluteRankingList()[0];
        Press(best.strNickname);
        Until(static () => Screens.IsOpen(EUIPage.UIPopupDeckInfo), "the deck");
        Back();
        Press("Rewards");
        See("Rank 71–100");
        Back();
        Back();
        Until(() => CanPress("Adventure"), "the lobby");
    }

    [Fact]
    public void The_territory_ranking_opens_on_the_map()
    {
        // rivals are ranked by their land near the player's home
        OnServer(static player => global::Server.Land.TrySetHome(player, new(27940, 12690)));
        Player.EnterMap();
        Screens.OpenPopup(EUIPage.UIPopupBrakkaRanking);
        See("Unranked");
        Press(Data.GetBrakkaRankingList()[0].strNickname);
        Until(static () => Screens.IsOpen(EUIPage.UIPopupDeckInfo), "the deck");
    }

    [Fact]
    public void The_record_includes_what_has_happened_since_the_lobby_was_opened()
    {
        OnServer(static player =>
        {
            player.Edit<global::Server.Record>().altar_win_count = 1;
            player.Edit<global::Server.Record>().altar_lose_count = 2;
        });
        Screens.OpenPopup(EUIPage.UIPopupMyRecord);
        See("1/2 (33.3%)");
        See("3/20"); // friends
    }
}
