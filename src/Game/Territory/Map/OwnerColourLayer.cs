using Engine;

namespace Game;

/// <summary>
/// Shows coloured corners instead of labels where these would be too small. The colour tells whose an area is. At even
/// lower zooms, nothing is shown.
/// </summary>
public sealed class OwnerColourLayer : MapLayer<Sprite>
{
    readonly List<MapCell> cells = [];

    protected override void PlaceItems()
    {
        float side = View.CellSideAt(MapCell.AreaZoom);
        if (View.Zoom < GoogleMap_BrakkaKing.MinAreaZoom || side > UIBrakkaKingInfo.MinLabelSide) return;
        View.ListCells(MapCell.AreaZoom, margin: 0, cells);
        foreach (var cell in cells)
        {
            if (Owners.Find(cell) is not { } area) continue;
            var corners = PlaceItem(View.ToScreen(cell));
            corners.Image = UIBrakkaKingInfo.CornersOf(area);
            corners.Size = new(side * UIBrakkaKingInfo.FrameFraction);
        }
    }
}
