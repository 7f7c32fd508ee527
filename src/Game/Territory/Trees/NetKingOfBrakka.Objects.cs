/*
 * Handles the server's replies about buildings in an area. RegisterObjectHandlers ties one method
 * to each reply type, and the methods read the original request as well as the returned data.
 * Planting and removal are judged by AcceptedInField, renaming by Accepted; a new request for the
 * area follows, with its reason.
 */
namespace Game;

// Buildings that the player sets up, names and removes.
public partial class NetKingOfBrakka
{
    [Text] const int CannotStandHere = 81056, HasNewName = 81115;

    void RegisterObjectHandlers()
    {
        On<CResKingObjectPlant>(OnRecvBrakkaPlantObject);
        On<CResKingObjectDestroy>(OnRecvBrakkaDestroyObject);
        On<CResKingObjectChangeName>(OnRecvBrakkaObjectChangeName);
    }

    static void OnRecvBrakkaPlantObject(CResKingObjectPlant reply)
    {
        // Built before the result is known; AcceptedInField shows it only for
        // NotLocationObjectOrTree.
        string cannotPlace = CommonUtil.Format(CannotStandHere, Decorations.Name(reply.request.decoopt_key));
        if (AcceptedInField(reply.data, cannotPlace))
            NetAttack.RequestArea(EAreaRequestReason.Built, reply.data.object_sid);
    }

    static void OnRecvBrakkaDestroyObject(CResKingObjectDestroy reply)
    {
        Screens.HideUI(EUIPage.UIPopupBrakkaObject);
        Screens.HideUI(EUIPage.UIPopupBrakkaObjectM);
        if (AcceptedInField(reply.data))
        {
            reply.data.use_item_list.Store();
            if (UIAttackField.Existing is { } page) page.DestroyObject(reply.request.zoneObjectSid);
        }
        // Outside the if, so a refused removal also requests the area again.
        NetAttack.RequestArea(EAreaRequestReason.Destroyed);
    }

    static void OnRecvBrakkaObjectChangeName(CResKingObjectChangeName reply)
    {
        bool hasNewName = Accepted(reply.data);
        // UnServiceNameing, for example, ends here, leaving the naming popup open with its
        // message. NotExist continues, because the building on display is outdated.
        if (!hasNewName && reply.data.result != eResult.NotExist) return;
        Screens.HideUI(EUIPage.UIPopupAreaName);
        if (!hasNewName) Screens.HideUI(EUIPage.UIPopupBrakkaObject); // another player has removed the building
        else
        {
            Screens.ShowActionMessage(TableManager.GetString(HasNewName), isBrakkaKing: true);
            if (Screens.FindUI(EUIPage.UIPopupBrakkaObject) is UIPopupBrakkaObject popup)
                popup.OnRenamed(reply.data.after_deploy_name);
        }
        NetAttack.RequestArea(EAreaRequestReason.Refresh);
    }
}
