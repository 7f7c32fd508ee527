/*
 * Answers the requests for ranking lists, for the player's own record and for the team of another
 * player. List and Territory choose a ranking by a number in the request, then copy the player's
 * own row and the top rows into the reply. Record refreshes the stored record from several other
 * stores before it is sent. A ranking or player that does not exist is refused with NotExist.
 */
using Game;

namespace Server.Operations;

static class RankingOperations
{
    public static ResRankingList List(Player player, ReqRankingList request)
    {
        // is_today matters only for the daily ranking: false picks the day before. The altar
        // ranking takes no day.
        var ranking = request.ranking_type switch
        {
            ReqRankingList.RANKING_TYPE_DAILY => DailyRanking.Of(player, player.Today.AddDays(request.is_today ? 0 : -1)),
            ReqRankingList.RANKING_TYPE_ALTAR => Altar.Ranking(player),
            _ => throw new RefusedException(eResult.NotExist),
        };
        var mine = ranking.Mine;
        // The count is the sum of two separate groups, the player's rivals and the figures in the
        // world's PlayerStats. Whoever has exactly GrandmasterPoint counts as well.
        int grandmasters = player.Rivals.All.Count(static rival => rival.AltarPoint >= Altar.GrandmasterPoint)
            + player.World.PlayerStats.Figures.Values.Count(static other => other.AltarPoint >= Altar.GrandmasterPoint);
        // Take cuts the top rows to list_count. A count of zero or less gives an empty list, and
        // one beyond the end gives all rows there are.
        return new()
        {
            ranking = mine.Rank,
            point = mine.Figure,
            altar_grandmaster_count = grandmasters,
            rank_list = [.. ranking.Top.Take(request.list_count).Select(row => new RankingVO
            {
                ranking = row.Rank,
                sid = row.Person.Sid,
                account_name = row.Person.Name,
                account_level = row.Person.Level,
                avatar_key = row.Person.Avatar,
                point = row.Figure,
            })],
        };
    }

    public static ResKingMyRanking Territory(Player player, ReqKingMyRanking request)
    {
        // A cast turns any number into an ELandRanking without an error, so undefined values have
        // to be refused before LandRanking.Of gets one.
        RefusedException.ThrowIf(!Enum.IsDefined((ELandRanking)request.rankingFlag), eResult.NotExist);
        var ranking = LandRanking.Of(player, (ELandRanking)request.rankingFlag, player.Today);
        return new()
        {
            kingMyRanking = ranking.Mine.ToRankingRecord(),
            kingMyRankingList = [.. ranking.Top.Select(LandRanking.ToRankingRecord)],
        };
    }

    /// <summary>Returns the player's record. Some of its numbers are only computed here.</summary>
    public static ResKingMyInfo Record(Player player, ReqKingMyInfo request)
    {
        // Opened with Edit because the figures below are written into it, while most of the
        // sources are only read. Each figure is assigned, not added, so repeated requests do not
        // make it grow.
        var record = player.Edit<Record>();
        var decks = player.Read<GuardDecks>().List;
        record.account_sid = player.Sid;
        record.inven_roraz_count = player.Read<Monsters>().List.Count;
        record.my_friend_count = player.Read<Friends>().Since.Count;
        record.my_max_friend_count = player.MaxFriends;
        record.brakka_king_zone_count = player.Read<Holdings>().Held.Count;
        record.guard_deck_count = decks.Count;
        // This is the day's total that SummonOperations.Finish raises, kept apart from the
        // record's summon_coin_count.
        record.summon_today_coin_count = player.EditDaily<SummonDay>().Gold;
        var lands = Land.Of(player);
        // Ripe and beaten lands are counted independently, so a land that is both appears in both
        // figures.
        record.ripe_land_count = lands.Count(static land => land.IsRipe);
        record.endangered_land_count = lands.Count(static land => land.IsBeaten);
        record.not_use_guard_deck_count = decks.Count(deck => !deck.use_deck);
        return new() { kingmyInfo = record };
    }

    /// <summary>Returns the team of a ranked player or a friend.</summary>
    public static ResRankingDeck Deck(Player player, ReqRankingDeck request) =>
        new()
        {
            deck_vo = (player.Find(request.target_account_sid) ?? throw new RefusedException(eResult.NotExist)).Deck(),
        };
}
