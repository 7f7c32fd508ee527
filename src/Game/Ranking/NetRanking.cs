/*
 * Listens for ranking lists and copies the player's own points and rank into the account. The
 * reply does not say which ranking it holds, so the branch is chosen from the request that it
 * answers.
 */
namespace Game;

/// <summary>Updates the player's own rank and points from ranking replies. The pages handle the rest.</summary>
public class NetRanking() : NetBase(ENetAPI_ID.RANKING)
{
    protected override void RegisterHandlers() => On<CResRankingList>(OnRecvRankingList);

    void OnRecvRankingList(CResRankingList reply)
    {
        var list = reply.data;
        var account = Data.GetAccount();
        if (!Succeeded(list)) return;
        if (reply.request.ranking_type == ReqRankingList.RANKING_TYPE_ALTAR)
        {
            account.UpdateAltarRanking(list.point, list.ranking);
            // Rank 0 means unranked and has to be excluded, or it would pass the comparison. With
            // a count of 3, ranks 1 to 3 qualify.
            if (list.ranking != 0 && list.ranking <= list.altar_grandmaster_count) account.SetGrandMaster();
        }
        else if (reply.request.is_today) account.UpdateDailyRanking(list.point, list.ranking);
        else account.UpdateDailyRankingPrev(list.point, list.ranking);
        Data.Changed(EData.Account);
        Net.ResetDayRefreshType(EDayRefreshType.RANKING);
    }
}
