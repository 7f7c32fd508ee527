using System.Numerics;

namespace Game;

/// <summary>
/// Stores the areas that the server has sent while the map is open, and labels those that have an owner or are
/// squares. They are loaded in blocks.
/// </summary>
public sealed class OwnerLayer : MapLayer<UIBrakkaKingInfo>
{
    const int BlockSide = 2 * AreaGrid.Reach + 1;

    readonly Dictionary<MapCell, KingAreaVO> areas = [];
    /// <summary>The centres of the blocks that <see cref="NextBlock"/> has returned.</summary>
    readonly HashSet<MapCell> requestedBlocks = [];
    readonly List<MapCell> cells = [];

    /// <summary>True if labels show names and owners, not only coloured corners.</summary>
    public bool ShowsIcons = true;

    public bool Has(MapCell area) => areas.ContainsKey(area);
    public KingAreaVO? Find(MapCell area) => areas.GetValueOrDefault(area);

    public void Clear() => areas.Clear();

    /// <summary>Replaces the known areas of a block. A private area hides a square on the same tile.</summary>
    public void Show(MapCell centre, List<KingAreaVO> privateAreas, List<ZoneAreaVO> zones)
    {
        for (int i = 0; i < BlockSide * BlockSide; i++)
            areas.Remove(centre.Beside(i % BlockSide - AreaGrid.Reach, i / BlockSide - AreaGrid.Reach));
        foreach (var zone in zones.Where(static zone => zone.area_condition != (int)EAreaType.Private))
        {
            Store(new()
            {
                area_x = zone.area_x, area_y = zone.area_y, area_name = zone.area_name,
                area_condition = (int)EAreaType.Public,
            });
        }
        foreach (var area in privateAreas.Where(static area => area.owner_account_sid != 0)) Store(area);

        void Store(KingAreaVO area)
        {
            if (new MapCell(area.area_x, area.area_y) is var cell && centre.DistanceTo(cell) <= AreaGrid.Reach)
                areas[cell] = area;
        }
    }

    /// <summary>Returns the centre of the nearest visible block that was not returned before, or null.</summary>
    public MapCell? NextBlock()
    {
        View.ListCells(MapCell.AreaZoom, margin: 0, cells);
        if (cells.Count == 0) return null;
        var nearest = cells
            .Select(static cell =>
                new MapCell(cell.X / BlockSide * BlockSide + AreaGrid.Reach,
                    cell.Y / BlockSide * BlockSide + AreaGrid.Reach))
            .Distinct()
            .Where(block => !requestedBlocks.Contains(block))
            .OrderBy(block => View.ToScreen(block).LengthSquared())
            .FirstOrDefault();
        return nearest != default && requestedBlocks.Add(nearest) ? nearest : null;
    }

    /// <summary>True if a text would cover a label. Only the middle half of the text is checked.</summary>
    /// <param name="reach">Half the width of the text.</param>
    public bool CoversLabel(Vector2 position, float reach) =>
        ShowsIcons && View.CellSideAt(MapCell.AreaZoom) > UIBrakkaKingInfo.MinLabelSide
        && (Has(MapCell.At(View.ToGeo(position - new Vector2(reach / 2, 0))))
            || Has(MapCell.At(View.ToGeo(position + new Vector2(reach / 2, 0)))));

    /// <summary>Returns a position for a pin where it does not cover the text about an owner.</summary>
    public Vector2 AvoidText(Vector2 position)
    {
        var area = MapCell.At(View.ToGeo(position));
        return CoversLabel(position, 0) && Find(area) is { owner_account_name: not "" }
            ? UIBrakkaKingInfo.AvoidText(position, View.ToScreen(area), View.CellSideAt(MapCell.AreaZoom))
            : position;
    }

    protected override void PlaceItems()
    {
        float side = View.CellSideAt(MapCell.AreaZoom);
        if (side <= UIBrakkaKingInfo.MinLabelSide) return;
        View.ListCells(MapCell.AreaZoom, margin: 0, cells);
        foreach (var cell in cells)
        {
            if (Find(cell) is not { } area) continue;
            var label = PlaceItem(View.ToScreen(cell));
            label.SetKingAreaInfo(area);
            label.Fit(side, ShowsIcons);
        }
    }
}
