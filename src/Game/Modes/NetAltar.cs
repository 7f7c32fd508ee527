/*
 * Routes the replies of the altar and the absolute ranking, most of them to Answered. A successful
 * altar info opens the altar page, and a ranking list is stored in DataManager.
 */
namespace Game;

/// <summary>Handles the replies of the altar and the absolute ranking.</summary>
public partial class NetAltar
{
    protected override void Handlers()
    {
        On<CResAltarGetInfo>(OnRecvAltarInfo);
        On<CResAltarFindOpponent>(Answered);
        On<CResAltarBattleStart>(Answered);
        On<CResAltarBattleFinish>(Answered);
        On<CResAltarBattleDraw>(Answered);
        On<CResAltarBattleRestart>(Answered);
        On<CResAbsRankList>(OnRecvAbsRankList);
        On<CResAbsRankBattleStart>(Answered);
        On<CResAbsRankBattleFinish>(Answered);
        On<CResAbsRankReturn>(OnRecvAbsRankReturn);
    }

    void OnRecvAltarInfo(CResAltarGetInfo cEvent)
    {
        if (Succeeded(cEvent.data)) UIManager.Instance.ShowUIPage(EUIPage.UIAltar, true);
    }

    void OnRecvAbsRankList(CResAbsRankList cEvent)
    {
        // Set before the check for success, so a failed reply raises it too.
        NetManager.Instance.InitRecvData = true;
        if (!Succeeded(cEvent.data)) return;
        // The player's own rank is kept in the account, apart from the list of ranked players.
        DataManager.Instance.GetAccount().nAbsoluteRank = (int)cEvent.data.my_ranking;
        DataManager.Instance.InitAbsoluteRankingList(cEvent.data.grandmaster_point, cEvent.data.rank_list);
    }

    void OnRecvAbsRankReturn(CResAbsRankReturn cEvent)
    {
        // Returning does not update the ranking itself; it requests the list again, whose reply
        // arrives in OnRecvAbsRankList.
        if (Succeeded(cEvent.data)) NetManager.Instance.RequestAbsRankingList();
    }
}
