/*
 * Keeps the areas in Data in step with the server: the list reply drops, reloads and updates
 * areas, and the name reply changes one of them.
 */
namespace Game;

// The player's own areas.
public partial class NetKingOfBrakka
{
    void RegisterAreaHandlers()
    {
        On<CResKingAreaList>(OnRecvBrakkaAreaList);
        On<CResKingChangeName>(OnRecvBrakkaChangeName);
    }

    void OnRecvBrakkaAreaList(CResKingAreaList reply)
    {
        if (!Accepted(reply.data)) return;
        // An outdated list is dropped before the merge, as it could undo newer data, and requested
        // again without blocking input.
        if (IsOutdated(reply, EData.Areas))
        {
            Net.RequestKingAreaList(blocksInput: false);
            return;
        }
        // known areas are updated in place, since a popup may be open on one
        HashSet<(int X, int Y)> listed =
        [
            .. reply.data.kingareaList.Select(static area => (area.area_x, area.area_y)),
            .. reply.data.kingareajoinList.Select(static area => (area.area_x, area.area_y)),
        ];
        // If Data holds (1, 1) and (2, 2) and the reply lists (2, 2) and (3, 3), only (1, 1) is
        // reloaded and removed.
        var removed = Data.GetBrakkaAreaList().FindAll(area => !listed.Contains((area.AREA_X, area.AREA_Y)));
        foreach (var area in removed) GoogleMap_BrakkaKing.ReloadArea(area.AREA_X, area.AREA_Y);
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
        // The guard deck carries the name of its area, so both change together; without a deck
        // only the area does.
        if (Data.GetBrakkaDeck(area.nGuardDeckIndex) is { } deck) deck.strDeckName = area.strAreaName;
        Data.Changed(EData.Areas | EData.Decks);
        GoogleMap_BrakkaKing.ReloadArea(x, y);
    }
}
