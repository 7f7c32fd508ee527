namespace Game;

/// <summary>Handles the replies of the rankings.</summary>
public class NetRanking() : NetBase(ENetAPI_ID.RANKING)
{
    protected override void Handlers() => On<CResRankingList>(OnRecvRankingList);

    void OnRecvRankingList(CResRankingList cEvent)
    {
        if (Succeeded(cEvent.data)) Net.ResetDayRefreshType(EDayRefreshType.RANKING);
    }
}
