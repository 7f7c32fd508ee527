using Engine;

namespace Game;

/// <summary>The painted country, in the pictures that come nearest to a dot for a pixel.</summary>
public sealed class GroundLayer : MapLayer<Picture>
{
    const int CoarserAhead = 3;

    readonly List<MapCell> cells = [];
    readonly Picture unseen = new();
    Comparison<MapCell>? nearestFirst;

    /// <summary>All that is on the screen is there in full.</summary>
    public bool IsPainted { get; private set; }

    /// <summary>A picture is twice as wide as a cell of the view's zoom.</summary>
    public static int PictureZoom(MapView view) => (int)Math.Round(view.Zoom) - 1;

    protected override void Lay()
    {
        int zoom = PictureZoom(View);
        View.ListCells(zoom, 0, cells);
        cells.Sort(nearestFirst ??= (a, b) => View.ToScreen(a).LengthSquared().CompareTo(View.ToScreen(b).LengthSquared()));
        IsPainted = true;
        foreach (var cell in cells)
        {
            var picture = Put(View.ToScreen(cell));
            picture.Size = new(View.SideOf(zoom) + 0.1f); // rounding must not open a seam
            IsPainted &= Painter.Show(picture, zoom, cell.X, cell.Y);
        }

        // what will stand in when the view slides or rises is painted ahead
        View.ListCells(Math.Max(0, zoom - CoarserAhead), View.Height, cells);
        foreach (var cell in cells) Painter.Show(unseen, cell.Zoom, cell.X, cell.Y);
    }
}
