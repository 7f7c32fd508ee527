namespace Game;

// Buildings that the player sets up, names and removes.
public partial class NetKingOfBrakka
{
    [Text] const int CannotStandHere = 81056, HasNewName = 81115;

    void ObjectHandlers()
    {
        On<CResKingObjectPlant>(OnRecvBrakkaPlantObject);
        On<CResKingObjectDestroy>(OnRecvBrakkaDestroyObject);
        On<CResKingObjectChangeName>(OnRecvBrakkaObjectChangeName);
    }

    static void OnRecvBrakkaPlantObject(CResKingObjectPlant cEvent)
    {
        if (AcceptedInField(cEvent.data, CommonUtil.Format(CannotStandHere, Decorations.Name(cEvent.request.decoopt_key))))
            NetAttack.AskAgain(EAreaCall.Built, cEvent.data.object_sid);
    }

    static void OnRecvBrakkaDestroyObject(CResKingObjectDestroy cEvent)
    {
        Screens.HideUI(EUIPage.UIPopupBrakkaObject);
        Screens.HideUI(EUIPage.UIPopupBrakkaObjectM);
        if (AcceptedInField(cEvent.data))
        {
            cEvent.data.use_item_list.Store();
            if (UIAttackField.Existing is { } page) page.DestroyObject(cEvent.request.zoneObjectSid);
        }
        NetAttack.AskAgain(EAreaCall.Destroyed);
    }

    static void OnRecvBrakkaObjectChangeName(CResKingObjectChangeName cEvent)
    {
        if (!Accepted(cEvent.data)) return;
        Screens.ShowActionMessage(TableManager.GetString(HasNewName), true);
        Screens.HideUI(EUIPage.UIPopupAreaName);
        if (Screens.FindUI(EUIPage.UIPopupBrakkaObject) is UIPopupBrakkaObject popup) popup.Renamed(cEvent.data.after_deploy_name);
        NetAttack.AskAgain(EAreaCall.Refresh);
    }
}
