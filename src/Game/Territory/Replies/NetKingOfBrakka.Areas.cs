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
        if (!Accepted(reply.data)) return;
        if (reply.request.Changes is { } changes && changes != Data.CountChanges(EData.Areas))
        {
            // the player's areas have changed since, and the reply might bring back one that was given up
            Net.RequestKingAreaList(blocksInput: false);
            return;
        }
        // known areas are updated in place, since a popup may be open on one
        HashSet<(int, int)> listed =
        [
            .. reply.data.kingareaList.Select(static land => (land.area_x, land.area_y)),
            .. reply.data.kingareajoinList.Select(static land => (land.area_x, land.area_y)),
        ];
        var removed = Data.GetBrakkaAreaList().FindAll(land => !listed.Contains((land.AREA_X, land.AREA_Y)));
        foreach (var land in removed) GoogleMap_BrakkaKing.Renew(land.AREA_X, land.AREA_Y);
        Data.GetBrakkaAreaList().RemoveAll(removed.Contains);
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
        GoogleMap_BrakkaKing.Renew(x, y);
    }
}
