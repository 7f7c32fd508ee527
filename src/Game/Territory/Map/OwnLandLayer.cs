using Engine;

namespace Game;

/// <summary>Pins on the player's own areas. Of overlapping ones, one is shown: one in danger, if any.</summary>
public sealed class OwnLandLayer : MapLayer<LandPin>
{
    const float PinSize = 100;

    readonly List<MapCell> cells = [];
    /// <summary>The area that gets the pin, for each cell that contains areas of the player.</summary>
    readonly Dictionary<MapCell, CBrakkaArea> pins = [];
    (int Zoom, long Changes) gatheredState;

    protected override void PlaceItems()
    {
        if (!Owners.ShowsIcons) return;
        int zoom = Math.Min(MapCell.AreaZoom, (int)View.Zoom);
        GatherPins(zoom);
        bool labelsFit = View.CellSideAt(MapCell.AreaZoom) > UIBrakkaKingInfo.MinLabelSide;
        View.ListCells(zoom, PinSize, cells);
        foreach (bool inDanger in (ReadOnlySpan<bool>)[false, true]) // danger last, so that its countdown is on top
            foreach (var cell in cells)
            {
                if (!pins.TryGetValue(cell, out var area) || IsInDanger(area) != inDanger) continue;
                var areaCell = new MapCell(area.AREA_X, area.AREA_Y);
                bool isLabelled = labelsFit && Owners.Has(areaCell);
                if (!isLabelled || inDanger) PlaceItem(View.ToScreen(areaCell)).Show(area, isLabelled);
            }
    }

    static bool IsInDanger(CBrakkaArea area) => area.strGuardEnd != "";

    void GatherPins(int zoom)
    {
        var state = (zoom, DataManager.Instance.CountChanges(EData.Areas));
        if (state == gatheredState) return;
        gatheredState = state;
        pins.Clear();
        int zoomSteps = MapCell.AreaZoom - zoom;
        foreach (var area in DataManager.Instance.GetBrakkaAreaList())
            if (area.IsMine
                && new MapCell(area.AREA_X >> zoomSteps, area.AREA_Y >> zoomSteps, zoom) is var cell
                && !pins.TryAdd(cell, area)
                && IsInDanger(area))
            {
                pins[cell] = area;
            }
    }
}

/// <summary>The pin of an area. If the area also has a label, only the countdown is shown.</summary>
public sealed class LandPin : Component
{
    [Linked] Node pin = null!, plate = null!;
    [Linked] Countdown danger = null!;

    string guardEnd = "";

    public void Show(CBrakkaArea area, bool isLabelled)
    {
        pin.SetActive(!isLabelled);
        if (area.strGuardEnd == guardEnd) return;
        guardEnd = area.strGuardEnd;
        plate.SetActive(area.SecondsInDanger > 0);
        danger.Show(area.SecondsInDanger);
    }

    void OnTimeIsUp() => UIPopupBrakkaManagement.ReloadAreas();
}
