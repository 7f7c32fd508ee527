namespace Game;

/// <summary>Handles the replies of the rankings.</summary>
public partial class NetRanking
{
    protected override void Handlers()
    {
        On<CResRankingList>(OnRecvRankingList);
        On<CResRankingDeck>(Answered);
    }

    void OnRecvRankingList(CResRankingList cEvent)
    {
        if (Succeeded(cEvent.data)) NetManager.Instance.ResetDayRefreshType(EDayRefreshType.RANKING);
    }
}
