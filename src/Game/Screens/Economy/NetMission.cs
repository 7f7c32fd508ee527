namespace Game;

/// <summary>Handles the replies of missions and the collection book.</summary>
public partial class NetMission
{
    protected override void Handlers()
    {
        On<CResMissionList>(OnRecvMissionList);
        On<CResMissionAcquire>(Answered);
        On<CResDictionaryList>(OnRecvArchiveRorazList);
        On<CResDictionaryReceive>(Answered);
    }

    void OnRecvMissionList(CResMissionList cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        bool bFirst = DataManager.Instance.InitMissionList();
        foreach (var mission in DataManager.Instance.GetDailyMissionList())
            if (cEvent.data.map_mission.TryGetValue(mission.nKey, out var news) && mission.UpdateInfo(news) && !bFirst)
                UIManager.Instance.ShowActionMessage(mission.strCompleteMsg);
        NetManager.Instance.InitMissionList = false;
        NetManager.Instance.ResetDayRefreshType(EDayRefreshType.MISSION);
    }

    void OnRecvArchiveRorazList(CResDictionaryList cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        DataManager.Instance.InitArchiveRoraz(cEvent.data.dictionary_list);
        NetManager.Instance.InitArchiveRorazList = true;
    }
}
