namespace Game;

/// <summary>Handles the replies of adventure stages and maha clans.</summary>
public class NetAdventure() : NetBase(ENetAPI_ID.ADVENTURE)
{
    [KeyOf<QZO.TBL.table_world>] const int FirstStage = 10010101;

    protected override void Handlers()
    {
        On<CResAdventureGetStageList>(OnRecvStageList);
        On<CResAdventureGetHelperList>(OnRecvHelperList);
        On<CResMahaList>(OnRecvMahaList);
    }

    void OnRecvStageList(CResAdventureGetStageList cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        Data.InitStageList();
        int nFurthest = 0;
        foreach (var vo in cEvent.data.stage_list)
        {
            if (vo.clear_flag != 1 || Data.GetStageData((int)vo.stage_key) is not { } stage) continue;
            if (!stage.IsClear) stage.SetDeplay_R();
            stage.UpdateClear(vo.star, (int)vo.score);
            nFurthest = Math.Max(nFurthest, stage.nKey);
        }
        if (nFurthest != 0) Data.GetAccount().SetClearAdventure(nFurthest);
        else Data.GetStageData(FirstStage)?.SetEnable(true);
        Data.GetAccount().bRecvMissionStar = cEvent.data.is_receive_star_reward;
        Data.Changed(EData.Stages);
    }

    void OnRecvHelperList(CResAdventureGetHelperList cEvent)
    {
        if (Succeeded(cEvent.data)) Data.InitHelperList(cEvent.data.friendList, cEvent.data.noFriendList);
    }

    void OnRecvMahaList(CResMahaList cEvent)
    {
        var data = cEvent.data;
        if (Succeeded(data)) Data.InitMahaClanList(data.list, data.account_open_list, data.account_daily_list);
    }
}
