/*
 * Handles the ranking reply: once accepted, the player's rank goes to the account and the list to
 * Data.
 */
namespace Game;

public partial class NetKingOfBrakka
{
    void RegisterRankingHandlers() => On<CResKingMyRanking>(OnRecvKingMyRanking);

    void OnRecvKingMyRanking(CResKingMyRanking reply)
    {
        if (!Accepted(reply.data)) return;
        Data.GetAccount().nBrakkaKingRank = reply.data.kingMyRanking.ranking;
        Data.InitBrakkaRankingList(reply.data.kingMyRankingList);
    }
}
