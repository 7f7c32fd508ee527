using System.Numerics;

namespace Game;

/// <summary>
/// What the server has told about areas while the map is open, and a label on each that has an owner or is a public zone.
/// It is asked about them by blocks.
/// </summary>
public sealed class OwnerLayer : MapLayer<UIBrakkaKingInfo>
{
    const int BlockSide = 2 * AreaGrid.Reach + 1;

    readonly Dictionary<MapCell, KingAreaVO> areas = [];
    /// <summary>The middles of the blocks that have been asked for.</summary>
    readonly HashSet<MapCell> asked = [];
    readonly List<MapCell> cells = [];

    /// <summary>The labels show who owns an area, not only that somebody does.</summary>
    public bool ShowsIcons = true;

    public bool Has(MapCell area) => areas.ContainsKey(area);
    public KingAreaVO? Find(MapCell area) => areas.GetValueOrDefault(area);

    public void Forget() => areas.Clear();

    /// <summary>All that there is to tell about the block around an area. A private area comes before a zone on the same tile.</summary>
    public void Show(MapCell centre, List<KingAreaVO> privateAreas, List<ZoneAreaVO> zones)
    {
        for (int i = 0; i < BlockSide * BlockSide; i++)
            areas.Remove(centre.Beside(i % BlockSide - AreaGrid.Reach, i / BlockSide - AreaGrid.Reach));
        foreach (var zone in zones.Where(static zone => zone.area_condition != (int)EAreaType.Private))
            Keep(new() { area_x = zone.area_x, area_y = zone.area_y, area_name = zone.area_name, area_condition = (int)EAreaType.Public });
        foreach (var area in privateAreas.Where(static area => area.owner_account_sid != 0)) Keep(area);

        void Keep(KingAreaVO area)
        {
            if (new MapCell(area.area_x, area.area_y) is var cell && centre.DistanceTo(cell) <= AreaGrid.Reach) areas[cell] = area;
        }
    }

    /// <summary>The middle of the nearest block on the screen that has not been asked for. It counts as asked from now on.</summary>
    public MapCell? NextBlock()
    {
        View.ListCells(MapCell.AreaZoom, 0, cells);
        if (cells.Count == 0) return null;
        var nearest = cells
            .Select(static cell =>
                new MapCell(cell.X / BlockSide * BlockSide + AreaGrid.Reach,
                    cell.Y / BlockSide * BlockSide + AreaGrid.Reach))
            .Distinct().Where(block => !asked.Contains(block)).OrderBy(block => View.ToScreen(block).LengthSquared()).FirstOrDefault();
        return nearest != default && asked.Add(nearest) ? nearest : null;
    }

    /// <summary>Whether a line of words, so far to either side of a place, would run into a label.</summary>
    public bool Hides(Vector2 place, float reach) => ShowsIcons && View.SideOf(MapCell.AreaZoom) > UIBrakkaKingInfo.LeastSideWithWords
        && (Has(MapCell.At(View.ToGeo(place - new Vector2(reach / 2, 0))))
            || Has(MapCell.At(View.ToGeo(place + new Vector2(reach / 2, 0)))));

    /// <summary>Where a pin for this place hides no words about an owner.</summary>
    public Vector2 KeepOffWords(Vector2 place)
    {
        var area = MapCell.At(View.ToGeo(place));
        return Hides(place, 0) && Find(area) is { owner_account_name: not "" }
            ? UIBrakkaKingInfo.KeepOffWords(place, View.ToScreen(area), View.SideOf(MapCell.AreaZoom))
            : place;
    }

    protected override void Lay()
    {
        float side = View.SideOf(MapCell.AreaZoom);
        if (side <= UIBrakkaKingInfo.LeastSideWithWords) return;
        View.ListCells(MapCell.AreaZoom, 0, cells);
        foreach (var cell in cells)
        {
            if (Find(cell) is not { } area) continue;
            var label = Put(View.ToScreen(cell));
            label.SetKingAreaInfo(area);
            label.Fit(side, ShowsIcons);
        }
    }
}
