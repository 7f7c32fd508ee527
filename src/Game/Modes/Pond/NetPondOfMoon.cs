namespace Game;

/// <summary>Handles the replies of the pond of moon.</summary>
public class NetPondOfMoon() : NetBase(ENetAPI_ID.POND_MOON)
{
    protected override void Handlers()
    {
        On<CResMoonPondGetInfo>(OnRecvPondInfo);
        On<CResMoonPondDailyMissionList>(OnRecvPondMission);
    }

    void OnRecvPondInfo(CResMoonPondGetInfo cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        Data.InitPondOfMoonData(cEvent.data);
        cEvent.request.Sequel = Net.RequestPondMission();
    }

    void OnRecvPondMission(CResMoonPondDailyMissionList cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        var pond = Data.GetPondInfo();
        (pond.nMissionKey, pond.nMissionSuccessCount) = (cEvent.data.mission_level, pond.nMyHighScore);
        Data.Changed(EData.Modes);
    }
}
