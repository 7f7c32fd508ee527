using Engine;

namespace Game;

/// <summary>The ground of the map. It uses the tiles whose resolution is closest to that of the screen.</summary>
public sealed class GroundLayer : MapLayer<Picture>
{
    /// <summary>How many zoom levels coarser the tiles are that are painted in advance.</summary>
    const int CoarserLevels = 3;

    readonly List<MapCell> tiles = [];
    /// <summary>Never on the screen. Showing a tile in it makes the painter paint and cache that tile.</summary>
    readonly Picture hiddenPicture = new();
    Comparison<MapCell>? nearestFirst; // created once, as it is needed in every frame

    /// <summary>True if everything on the screen is shown in full resolution.</summary>
    public bool IsFullyPainted { get; private set; }

    /// <summary>The zoom of the tiles for a view. A tile is twice as wide as a cell of the view's zoom.</summary>
    public static int TileZoom(MapView view) => (int)Math.Round(view.Zoom) - 1;

    protected override void PlaceItems()
    {
        int zoom = TileZoom(View);
        View.ListCells(zoom, margin: 0, tiles);
        tiles.Sort(nearestFirst ??= (a, b) =>
            View.ToScreen(a).LengthSquared().CompareTo(View.ToScreen(b).LengthSquared()));
        IsFullyPainted = true;
        foreach (var tile in tiles)
        {
            var picture = PlaceItem(View.ToScreen(tile));
            picture.Size = new(View.CellSideAt(zoom) + 0.1f); // so that rounding leaves no gap
            IsFullyPainted &= Painter.Show(picture, zoom, tile.X, tile.Y);
        }

        // paint in advance the coarser tiles that are shown first when the view moves or zooms out
        View.ListCells(Math.Max(0, zoom - CoarserLevels), margin: View.Height, tiles);
        foreach (var tile in tiles) Painter.Show(hiddenPicture, tile.Zoom, tile.X, tile.Y);
    }
}
