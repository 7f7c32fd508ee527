/*
 * Applies the server's replies after a card is put on or taken off a monster. Both handlers stop
 * at a failed reply; otherwise they pass the changed items and monster to NetInventory before
 * anything else reacts.
 */
namespace Game;

/// <summary>Handles the replies about option cards. Cards can be changed in the lobby, field and map scenes.</summary>
public class NetOptionCards : NetBase
{
    [Text] const int CardIsOff = 584;

    protected override void RegisterHandlers()
    {
        On<CResInvenUpdateRorazOptionCard>(OnRecvEquipOptCard);
        On<CResInvenRemoveRorazOptionCard>(OnRecvUnequipOptCard);
    }

    void OnRecvEquipOptCard(CResInvenUpdateRorazOptionCard reply)
    {
        if (!Succeeded(reply.data)) return;
        NetInventory.StoreRorazChange(reply.data.use_item_list, reply.data.voRoraz);
        // Comes after the check, so a failed attempt does not advance the lesson.
        NetInventory.ReportLessonStep(EGrowthLesson.Card);
    }

    void OnRecvUnequipOptCard(CResInvenRemoveRorazOptionCard reply)
    {
        if (!Succeeded(reply.data)) return;
        NetInventory.StoreRorazChange(reply.data.use_item_list, reply.data.voRoraz);
        UIPopupInvenConfirm.Notice(TableManager.GetString(CardIsOff));
    }
}
