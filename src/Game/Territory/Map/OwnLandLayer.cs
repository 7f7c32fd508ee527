using Engine;

namespace Game;

/// <summary>
/// A pin on the player's own areas, wherever they are. Of those that would stand on each other, one stands for all: one
/// in danger, if any.
/// </summary>
public sealed class OwnLandLayer : MapLayer<LandPin>
{
    const float PinSize = 100;

    readonly List<MapCell> cells = [];
    /// <summary>For every cell of a zoom that holds land of the player's, one of the areas.</summary>
    readonly Dictionary<MapCell, CBrakkaArea> pins = [];
    (int Zoom, long Changes) gathered;

    protected override void Lay()
    {
        if (!Owners.ShowsIcons) return;
        int zoom = Math.Min(MapCell.AreaZoom, (int)View.Zoom);
        Gather(zoom);
        bool labelled = View.SideOf(MapCell.AreaZoom) > UIBrakkaKingInfo.LeastSideWithWords;
        View.ListCells(zoom, PinSize, cells);
        foreach (bool inDanger in (ReadOnlySpan<bool>)[false, true]) // their clocks lie over the other pins
            foreach (var cell in cells)
            {
                if (!pins.TryGetValue(cell, out var area) || area.strGuardEnd != "" != inDanger) continue;
                var place = new MapCell(area.AREA_X, area.AREA_Y);
                bool isLabelled = labelled && Owners.Has(place);
                if (!isLabelled || inDanger) Put(View.ToScreen(place)).Show(area, isLabelled);
            }
    }

    void Gather(int zoom)
    {
        var now = (zoom, DataManager.Instance.CountChanges(EData.Areas));
        if (now == gathered) return;
        gathered = now;
        pins.Clear();
        int coarser = MapCell.AreaZoom - zoom;
        foreach (var area in DataManager.Instance.GetBrakkaAreaList())
            if (area.IsMine
                && new MapCell(area.AREA_X >> coarser, area.AREA_Y >> coarser, zoom) is var cell
                && !pins.TryAdd(cell, area)
                && area.strGuardEnd != "")
            {
                pins[cell] = area;
            }
    }
}

/// <summary>The pin of one area; where the map says whose it is, only its clock is left.</summary>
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

    void OnTimeIsUp() => UIPopupBrakkaManagement.AskAnew();
}
