namespace Game;

// The player's own areas.
public partial class NetKingOfBrakka
{
    void AreaHandlers()
    {
        On<CResKingAreaList>(OnRecvBrakkaAreaList);
        On<CResKingChangeName>(OnRecvBrakkaChangeName);
    }

    void OnRecvBrakkaAreaList(CResKingAreaList cEvent)
    {
        bool bOverview = Screens.m_bRefreshAreaList;
        Screens.m_bRefreshAreaList = false;
        if (!Accepted(cEvent.data)) return;
        // the map keeps those that were seen in the field
        if (bOverview || Screens.m_eCurScene == eSCENE_TYPE.ATTACK) Data.GetBrakkaAreaList().Clear();
        cEvent.data.kingareaList.ForEach(Data.UpdateBrakkaArea);
        cEvent.data.kingareajoinList.ForEach(Data.UpdateBrakkaArea);
        Data.Changed(EData.Areas);
    }

    void OnRecvBrakkaChangeName(CResKingChangeName cEvent)
    {
        var (x, y) = (cEvent.request.king_area_x, cEvent.request.king_area_y);
        if (!Accepted(cEvent.data, (x, y))) return;
        Screens.HideUI(EUIPage.UIPopupAreaName);
        if (Data.GetArea(x, y) is not { } area) return;
        area.strAreaName = cEvent.data.after_zone_name;
        area.nNameChangeCount++;
        if (Data.GetBrakkaDeck(area.nGuardDeckIndex) is { } guard) guard.strDeckName = area.strAreaName;
        Data.Changed(EData.Areas | EData.Decks);
    }
}
