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
        if (!Succeeded(cEvent.data)) return;
        NetManager.Instance.InitCraftItem = true;
        var slots = DataManager.Instance.GetCraftList();
        slots.Clear();
        slots.AddRange(cEvent.data.makingList.Select(static vo => new CCraftSlotData(vo)));
    }
}
