/*
 * Routes the replies of the croud castle. Only the info reply is handled here, by storing it in
 * DataManager; the battle, ranking and deck replies go to Answered.
 */
namespace Game;

/// <summary>Handles the replies of the croud castle.</summary>
public partial class NetCroudCastle
{
    protected override void Handlers()
    {
        On<CResCrowdGetInfo>(OnRecvCroudInitialize);
        On<CResCrowdRankerInfo>(Answered);
        On<CResCrowdMatchList>(Answered);
        On<CResCrowdNowRankingList>(Answered);
        On<CResCrowdNowPlayerInfo>(Answered);
        On<CResInvenUpdateCrowdDeck>(Answered);
        On<CResCrowdBattleStart>(Answered);
        On<CResCrowdBattleNextStart>(Answered);
        On<CResCrowdBattleFinish>(Answered);
        On<CResCrowdBattleContinue>(Answered);
        On<CResCrowdContinueCancel>(Answered);
        On<CResCrowdBattleRevive>(Answered);
    }

    void OnRecvCroudInitialize(CResCrowdGetInfo cEvent)
    {
        // Raised whether or not the request succeeded; the castle's data is replaced only on
        // success.
        NetManager.Instance.InitRecvData = true;
        if (Succeeded(cEvent.data)) DataManager.Instance.InitCroudInfo(cEvent.data);
    }
}
