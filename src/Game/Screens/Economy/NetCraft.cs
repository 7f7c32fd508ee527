namespace Game;

/// <summary>Handles the replies of crafting.</summary>
public partial class NetCraft
{
    protected override void Handlers()
    {
        On<CResMakingGetMakingList>(OnRecvCraftList);
        On<CResMakingAddMakingBox>(Answered);
        On<CResMakingMakingStart>(Answered);
        On<CResMakingMakingFinish>(Answered);
        On<CResMakingMakingCancel>(Answered);
        On<CResMakingMakingImmediately>(Answered);
    }

    void OnRecvCraftList(CResMakingGetMakingList cEvent)
    {
        if (Succeeded(cEvent.data)) NetManager.Instance.InitCraftItem = true;
    }
}
