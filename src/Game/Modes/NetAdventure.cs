/*
 * Routes the replies of adventure stages and maha clans. The three list replies have methods of
 * their own, which write the data into DataManager; the others go to Answered. Each list method
 * sets its NetManager flag before it checks for success, so the flag changes after a failed reply
 * too.
 */
namespace Game;

/// <summary>Handles the replies of adventure stages and maha clans.</summary>
public partial class NetAdventure
{
    const int FirstStage = 10010101;

    protected override void Handlers()
    {
        On<CResAdventureGetStageList>(OnRecvStageList);
        On<CResAdventureGetHelperList>(OnRecvHelperList);
        On<CResAdventureStageStart>(Answered);
        On<CResAdventureStageFinish>(Answered);
        On<CResAdventureReceiveReward>(Answered);
        On<CResAdventureStageRevival>(Answered);
        On<CResMahaList>(OnRecvMahaList);
        On<CResMahaOpen>(Answered);
        On<CResMahaStart>(Answered);
        On<CResMahaFinish>(Answered);
        On<CResMahaRevival>(Answered);
    }

    void OnRecvStageList(CResAdventureGetStageList cEvent)
    {
        NetManager.Instance.InitStageList = false;
        if (!Succeeded(cEvent.data)) return;
        var data = DataManager.Instance;
        data.InitStageList();
        int nFurthest = 0;
        foreach (var vo in cEvent.data.stage_list)
        {
            // Passes over stages that are not cleared and keys that DataManager does not know.
            if (vo.clear_flag != 1 || data.GetStageData((int)vo.stage_key) is not { } stage) continue;
            if (!stage.IsClear) stage.SetDeplay_R();
            stage.UpdateClear(vo.star, (int)vo.score);
            // Taking the maximum makes the order of the reply irrelevant: 10010103 followed by
            // 10010102 leaves 10010103.
            nFurthest = Math.Max(nFurthest, stage.nKey);
        }
        // 0 means that no known stage was cleared, as for a new player; the first stage is then
        // enabled so that there is one to start with.
        if (nFurthest != 0) data.GetAccount().SetClearAdventure(nFurthest);
        else data.GetStageData(FirstStage)?.SetEnable(true);
        data.GetAccount().bRecvMissionStar = cEvent.data.is_receive_star_reward;
    }

    void OnRecvHelperList(CResAdventureGetHelperList cEvent)
    {
        NetManager.Instance.InitRecvData = true;
        if (Succeeded(cEvent.data)) DataManager.Instance.InitHelperList(cEvent.data.friendList, cEvent.data.noFriendList);
    }

    void OnRecvMahaList(CResMahaList cEvent)
    {
        NetManager.Instance.InitMahaClanList = true;
        var data = cEvent.data;
        if (Succeeded(data)) DataManager.Instance.InitMahaClanList(data.list, data.account_open_list, data.account_daily_list);
    }
}
