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
        NetManager.Instance.InitMissionList = false;
        NetManager.Instance.ResetDayRefreshType(EDayRefreshType.MISSION);
    }

    void OnRecvArchiveRorazList(CResDictionaryList cEvent)
    {
        if (Succeeded(cEvent.data)) NetManager.Instance.InitArchiveRorazList = true;
    }
}
