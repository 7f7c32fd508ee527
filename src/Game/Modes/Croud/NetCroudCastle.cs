namespace Game;

/// <summary>Handles the replies of the croud castle.</summary>
public class NetCroudCastle() : NetBase(ENetAPI_ID.CROUD_CASTLE)
{
    protected override void Handlers() => On<CResCrowdGetInfo>(OnRecvCroudInitialize);

    void OnRecvCroudInitialize(CResCrowdGetInfo cEvent)
    {
        if (Succeeded(cEvent.data)) Data.InitCroudInfo(cEvent.data);
    }
}
