/*
 * Routes the replies of the pond of moon. Its data is loaded in two steps: the info reply is
 * stored and then requests the daily missions, and only their reply raises InitRecvData.
 */
namespace Game;

/// <summary>Handles the replies of the pond of moon.</summary>
public partial class NetPondOfMoon
{
    protected override void Handlers()
    {
        On<CResMoonPondGetInfo>(OnRecvPondInfo);
        On<CResMoonPondMatchList>(Answered);
        On<CResMoonPondDailyMissionList>(OnRecvPondMission);
        On<CResMoonPondDailyMissionReSet>(Answered);
        On<CResMoonPondBattleStart>(Answered);
        On<CResMoonPondBattleFinish>(Answered);
        On<CResMoonPondBattleRevive>(Answered);
        On<CResMoonPondSavePoint>(Answered);
    }

    void OnRecvPondInfo(CResMoonPondGetInfo cEvent)
    {
        if (!Succeeded(cEvent.data))
        {
            // No mission request follows a failed info reply, so the flag has to be raised here.
            NetManager.Instance.InitRecvData = true;
            return;
        }
        DataManager.Instance.InitPondOfMoonData(cEvent.data);
        NetManager.Instance.RequestPondMission();
    }

    void OnRecvPondMission(CResMoonPondDailyMissionList cEvent)
    {
        NetManager.Instance.InitRecvData = true;
        if (!Succeeded(cEvent.data)) return;
        // The mission's success count is taken from the pond's own high score, not from the reply;
        // only the mission's key comes from there.
        var pond = DataManager.Instance.GetPondInfo();
        (pond.nMissionKey, pond.nMissionSuccessCount) = (cEvent.data.mission_level, pond.nMyHighScore);
    }
}
