/*
 * Builds the replies for the ranking lists and for the team of one ranked player. List picks the
 * daily or the altar ranking and copies the player's own place and the top rows from it, while
 * Deck looks the person up by sid. Both refuse with NotExist when there is nothing to show.
 */
using Game;

namespace Server.Operations;

static class RankingOperations
{
    public static ResRankingList List(Player player, ReqRankingList request)
    {
        // Only the daily ranking looks at is_today: true adds 0 days, false goes back one day.
        var ranking = request.ranking_type switch
        {
            ReqRankingList.RANKING_TYPE_DAILY => DailyRanking.Of(player, player.Today.AddDays(request.is_today ? 0 : -1)),
            ReqRankingList.RANKING_TYPE_ALTAR => Altar.Ranking(player),
            _ => throw new Refusal(eResult.NotExist),
        };
        // The grandmasters are counted over player.Everybody, not over the rows of the chosen
        // ranking, so list_count does not affect them.
        return new()
        {
            ranking = ranking.Mine.Place,
            point = ranking.Mine.Figure,
            altar_grandmaster_count = player.Everybody.Count(person => person.AltarPoint >= Altar.GrandmasterPoint),
            rank_list = [.. ranking.Top.Take(request.list_count).Select(row => new RankingVO
            {
                ranking = row.Place,
                sid = row.Person.Sid,
                account_name = row.Person.Name,
                account_level = row.Person.Level,
                avatar_key = row.Person.Avatar,
                point = row.Figure,
            })],
        };
    }

    /// <summary>Whom a ranked player or a friend fights with.</summary>
    public static ResRankingDeck Deck(Player player, ReqRankingDeck request) =>
        new() { deck_vo = (player.Find(request.target_account_sid) ?? throw new Refusal(eResult.NotExist)).Deck() };
}
