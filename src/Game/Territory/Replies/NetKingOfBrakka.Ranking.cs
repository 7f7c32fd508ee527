namespace Game;

public partial class NetKingOfBrakka
{
    void RankingHandlers() => On<CResKingMyRanking>(OnRecvKingMyRanking);

    void OnRecvKingMyRanking(CResKingMyRanking cEvent)
    {
        if (!Accepted(cEvent.data)) return;
        Data.GetAccount().nBrakkaKingRank = cEvent.data.kingMyRanking.ranking;
        Data.InitBrakkaRankingList(cEvent.data.kingMyRankingList);
    }
}
