using Engine;

namespace Game;

/// <summary>The ground of the map. It uses the tiles whose resolution is closest to that of the screen.</summary>
public sealed class GroundLayer : MapLayer<Picture>
{
    const int PrefetchLevels = 3;

    readonly List<MapCell> cells = [];
    readonly Picture prefetched = new();
    Comparison<MapCell>? nearestFirst;

    /// <summary>True if everything on the screen is shown in full resolution.</summary>
    public bool IsPainted { get; private set; }

    /// <summary>The zoom of the tiles for a view. A tile is twice as wide as a cell of the view's zoom.</summary>
    public static int TileZoom(MapView view) => (int)Math.Round(view.Zoom) - 1;

    protected override void PlaceItems()
    {
        int zoom = TileZoom(View);
        View.ListCells(zoom, 0, cells);
        cells.Sort(nearestFirst ??= (a, b) =>
            View.ToScreen(a).LengthSquared().CompareTo(View.ToScreen(b).LengthSquared()));
        IsPainted = true;
        foreach (var cell in cells)
        {
            var picture = PlaceItem(View.ToScreen(cell));
            picture.Size = new(View.CellSideAt(zoom) + 0.1f); // so that rounding leaves no gap
            IsPainted &= Painter.Show(picture, zoom, cell.X, cell.Y);
        }

        // paint in advance the coarser tiles that are shown first when the view moves or zooms out
        View.ListCells(Math.Max(0, zoom - PrefetchLevels), View.Height, cells);
        foreach (var cell in cells) Painter.Show(prefetched, cell.Zoom, cell.X, cell.Y);
    }
}
