namespace Game;

// The player's own areas.
public partial class NetKingOfBrakka
{
    void AreaHandlers()
    {
        On<CResKingAreaList>(OnRecvBrakkaAreaList);
        On<CResKingChangeName>(OnRecvBrakkaChangeName);
    }

    void OnRecvBrakkaAreaList(CResKingAreaList reply)
    {
        bool overview = Screens.m_bRefreshAreaList;
        Screens.m_bRefreshAreaList = false;
        if (!Accepted(reply.data)) return;
        // the map keeps those that were seen in the field
        if (overview || Screens.m_eCurScene == eSCENE_TYPE.ATTACK) Data.GetBrakkaAreaList().Clear();
        reply.data.kingareaList.ForEach(Data.UpdateBrakkaArea);
        reply.data.kingareajoinList.ForEach(Data.UpdateBrakkaArea);
        Data.Changed(EData.Areas);
    }

    void OnRecvBrakkaChangeName(CResKingChangeName reply)
    {
        var x = reply.request.king_area_x;
        var y = reply.request.king_area_y;
        if (!Accepted(reply.data, (x, y))) return;
        Screens.HideUI(EUIPage.UIPopupAreaName);
        if (Data.GetArea(x, y) is not { } area) return;
        area.strAreaName = reply.data.after_zone_name;
        area.nNameChangeCount++;
        if (Data.GetBrakkaDeck(area.nGuardDeckIndex) is { } guard) guard.strDeckName = area.strAreaName;
        Data.Changed(EData.Areas | EData.Decks);
    }
}
