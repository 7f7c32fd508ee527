namespace Game;

/// <summary>Handles the replies of missions and the collection book.</summary>
public class NetMission() : NetBase(ENetAPI_ID.MISSION)
{
    [Text] const int Received = 176;

    protected override void Handlers()
    {
        On<CResMissionList>(OnRecvMissionList);
        On<CResMissionAcquire>(OnRecvMissionAcquired);
        On<CResDictionaryList>(OnRecvArchiveRorazList);
        On<CResDictionaryReceive>(OnRecvArchiveReward);
    }

    void OnRecvMissionList(CResMissionList cEvent)
    {
        if (!Arrived(cEvent)) return;
        bool bFirst = Data.InitMissionList();
        foreach (var mission in Data.GetDailyMissionList())
            if (cEvent.data.map_mission.TryGetValue(mission.nKey, out var news) && mission.UpdateInfo(news) && !bFirst)
                Screens.ShowActionMessage(mission.strCompleteMsg);
        Data.Changed(EData.Missions);
        Net.ResetDayRefreshType(EDayRefreshType.MISSION);
    }

    void OnRecvMissionAcquired(CResMissionAcquire cEvent)
    {
        if (!Succeeded(cEvent.data) || Data.FindDailyMission(cEvent.request.mission_type) is not { } mission) return;
        mission.bRecvReward = true;
        Data.Changed(EData.Missions);
        Screens.ShowActionMessage(CommonUtil.Format(Received, CommonUtil.GetGoodsString(mission.eGoods), mission.nGoodsCount));
    }

    void OnRecvArchiveRorazList(CResDictionaryList cEvent)
    {
        if (!Arrived(cEvent)) return;
        Data.InitArchiveRoraz(cEvent.data.dictionary_list);
    }

    void OnRecvArchiveReward(CResDictionaryReceive cEvent)
    {
        if (!Succeeded(cEvent.data) || Data.FindArchiveRoraz(cEvent.request.dic_key) is not { } entry) return;
        entry.Received(cEvent.request.reward_type) = 1;
        Data.Changed(EData.Book);
        Screens.ShowActionMessage(CommonUtil.Format(Received, CommonUtil.GetGoodsString(EGoodsType.Kolva), cEvent.data.reward.kolva));
    }
}
