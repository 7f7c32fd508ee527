using Engine;

namespace Game;

/// <summary>
/// From afar only the corners of an area are left, whose colour tells whose it is; from farther still the map says
/// nothing of owners.
/// </summary>
public sealed class OwnerColourLayer : MapLayer<Sprite>
{
    readonly List<MapCell> cells = [];

    protected override void Lay()
    {
        float side = View.SideOf(MapCell.AreaZoom);
        if (View.Zoom < GoogleMap_BrakkaKing.FarthestForAreas || side > UIBrakkaKingInfo.LeastSideWithWords) return;
        View.ListCells(MapCell.AreaZoom, 0, cells);
        foreach (var cell in cells)
        {
            if (Owners.Find(cell) is not { } area) continue;
            var corners = Put(View.ToScreen(cell));
            corners.Image = UIBrakkaKingInfo.CornersOf(area);
            corners.Size = new(side * UIBrakkaKingInfo.ShareOfSide);
        }
    }
}
