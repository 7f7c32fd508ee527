using Engine;

namespace Game;

/// <summary>A pin on the player's own areas, wherever they are. Of those that would stand on each other, one stands for all.</summary>
public sealed class OwnLandLayer : MapLayer<Widget>
{
    const float PinSize = 100;

    readonly List<MapCell> cells = [];
    /// <summary>For every cell of a zoom that holds land of the player's, one of the areas.</summary>
    readonly Dictionary<MapCell, MapCell> pins = [];
    (int Zoom, long Changes) gathered;

    protected override void Lay()
    {
        if (!Owners.ShowsIcons) return;
        int zoom = Math.Min(MapCell.AreaZoom, (int)View.Zoom);
        Gather(zoom);
        bool labelled = View.SideOf(MapCell.AreaZoom) > UIBrakkaKingInfo.LeastSideWithWords;
        View.ListCells(zoom, PinSize, cells);
        foreach (var cell in cells)
            if (pins.TryGetValue(cell, out var area) && !(labelled && Owners.Has(area))) Put(View.ToScreen(area));
    }

    void Gather(int zoom)
    {
        var now = (zoom, DataManager.Instance.CountChanges(EData.Areas));
        if (now == gathered) return;
        gathered = now;
        pins.Clear();
        int coarser = MapCell.AreaZoom - zoom;
        foreach (var area in DataManager.Instance.GetBrakkaAreaList())
            pins.TryAdd(new(area.AREA_X >> coarser, area.AREA_Y >> coarser, zoom), new(area.AREA_X, area.AREA_Y));
    }
}
