namespace Game;

/// <summary>
/// Handles the replies about option cards, which are put on and taken off in the lobby, in the field and on the map
/// alike.
/// </summary>
public class NetOptionCards : NetBase
{
    [Text] const int CardIsOff = 584;

    protected override void Handlers()
    {
        On<CResInvenUpdateRorazOptionCard>(OnRecvEquipOptCard);
        On<CResInvenRemoveRorazOptionCard>(OnRecvUnequipOptCard);
    }

    void OnRecvEquipOptCard(CResInvenUpdateRorazOptionCard reply)
    {
        if (!Succeeded(reply.data)) return;
        NetInventory.Take(reply.data.use_item_list, reply.data.voRoraz);
        NetInventory.Learnt(EGrowthLesson.Card);
    }

    void OnRecvUnequipOptCard(CResInvenRemoveRorazOptionCard reply)
    {
        if (!Succeeded(reply.data)) return;
        NetInventory.Take(reply.data.use_item_list, reply.data.voRoraz);
        UIPopupInvenConfirm.Notice(TableManager.GetString(CardIsOff));
    }
}
