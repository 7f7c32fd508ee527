namespace Game;

/// <summary>Handles the replies of adventure stages and maha clans.</summary>
public partial class NetAdventure
{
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
        Answered(cEvent);
    }

    void OnRecvHelperList(CResAdventureGetHelperList cEvent)
    {
        if (Succeeded(cEvent.data)) NetManager.Instance.InitRecvData = true;
    }

    void OnRecvMahaList(CResMahaList cEvent)
    {
        NetManager.Instance.InitMahaClanList = true;
        Answered(cEvent);
    }
}
