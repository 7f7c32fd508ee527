namespace Game;

/// <summary>Handles the replies of crafting.</summary>
public class NetCraft() : NetBase(ENetAPI_ID.CRAFT)
{
    protected override void Handlers() => On<CResMakingGetMakingList>(OnRecvCraftList);

    void OnRecvCraftList(CResMakingGetMakingList cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        Net.InitCraftItem = true;
        var slots = Data.GetCraftList();
        slots.Clear();
        slots.AddRange(cEvent.data.makingList.Select(static vo => new CCraftSlotData(vo)));
        Data.Changed(EData.Craft);
    }
}
