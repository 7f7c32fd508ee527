using System.Numerics;
using Engine;
using Game.Country;

namespace Game;

/// <summary>
/// What part of the world is on the screen. It draws nothing: the layers below it ask it every frame where their things stand.
/// Places on the screen are in interface units from its middle.
/// </summary>
public sealed class MapView : Panel
{
    /// <summary>At the farthest zoom the world still fills an upright window from top to bottom.</summary>
    public const double Farthest = 3, Nearest = 17;
    /// <summary>The side of a cell at its own zoom.</summary>
    public const float CellSide = 270;

    double x = 0.5, y = 0.5; // the middle of the screen; the world is 1 wide
    double worldSide = CellSide * 8;
    Flight? flight;

    /// <summary>
    /// The world stays wider than the window by a picture of the ground, a quarter of it at most: none is due at both
    /// ends.
    /// </summary>
    double FarthestHere => Math.Max(Farthest, Math.Log2(Width / CellSide * 4 / 3));

    public double Zoom { get; private set; } = Farthest;
    public Geo Centre => Geo.OfTile(x, y, 0);
    public bool IsFlying => flight is not null;

    public void SetMapPosition(Geo centre, double zoom)
    {
        flight = null;
        var (east, south) = centre.ToTile(0);
        Set(east, south, zoom);
    }

    /// <summary>
    /// Rises as far as the way needs, and comes down there. Whatever else moves the map ends the flight, without
    /// arrival.
    /// </summary>
    public void FlyTo(Geo centre, double zoom, Action? arrived = null) =>
        flight = new((x, y), Zoom, centre.ToTile(0), Math.Clamp(zoom, FarthestHere, Nearest), arrived);

    public void Slide(Vector2 way)
    {
        flight = null;
        Set(x - way.X / worldSide, y + way.Y / worldSide, Zoom);
    }

    /// <summary>Zooms by so many levels; what lies at that place of the screen stays there.</summary>
    public void ZoomAt(Vector2 place, double levels)
    {
        var (east, south) = ToCells(place, 0);
        Set(x, y, Zoom + levels);
        Slide(place - ToScreen(east, south, 0, around: place));
    }

    void Set(double east, double south, double zoom)
    {
        Zoom = Math.Clamp(zoom, FarthestHere, Nearest);
        worldSide = CellSide * Math.Pow(2, Zoom);
        double half = Height / 2 / worldSide;
        x = east - Math.Floor(east);
        y = Math.Clamp(south, half, 1 - half);
    }

    /// <summary>In a window that has become wider the world may end before its sides.</summary>
    protected override void OnResized() => Set(x, y, Zoom);

    protected override void OnUpdate()
    {
        if (flight is not { } going) return;
        var (east, south, zoom) = going.Advance(Clock.RealDelta);
        Set(east, south, zoom);
        if (!going.IsOver) return;
        flight = null;
        going.Arrived?.Invoke();
    }

    /// <summary>How large the cells of a zoom are now.</summary>
    public float SideOf(int zoom) => (float)(worldSide / (1 << zoom));

    /// <summary>Where a point, counted in cells of a zoom, is seen: of its copies round the world the nearest.</summary>
    public Vector2 ToScreen(double east, double south, int zoom, Vector2 around = default) => new(
        around.X + (float)(Math.IEEERemainder(east / (1 << zoom) - x - around.X / worldSide, 1) * worldSide),
        (float)((y - south / (1 << zoom)) * worldSide));

    public Vector2 ToScreen(MapCell cell) => ToScreen(cell.X + 0.5, cell.Y + 0.5, cell.Zoom);

    public Vector2 ToScreen(Geo place)
    {
        var (east, south) = place.ToTile(0);
        return ToScreen(east, south, 0);
    }

    public (double East, double South) ToCells(Vector2 place, int zoom) =>
        ((x + place.X / worldSide) * (1 << zoom), (y - place.Y / worldSide) * (1 << zoom));

    public Geo ToGeo(Vector2 place)
    {
        var (east, south) = ToCells(place, 0);
        return Geo.OfTile(east, south, 0);
    }

    /// <summary>Whether something of that size is on the screen there.</summary>
    public bool Sees(Vector2 place, float size) => 2 * Math.Abs(place.X) < Width + size && 2 * Math.Abs(place.Y) < Height + size;

    /// <summary>Lists the cells of a zoom that are on the screen or within a margin of it, from north to south.</summary>
    public void ListCells(int zoom, float margin, List<MapCell> into)
    {
        var corner = new Vector2(Width / 2 + margin, -Height / 2 - margin);
        var (west, north) = ToCells(-corner, zoom);
        var (east, south) = ToCells(corner, zoom);
        into.Clear();
        for (int row = Math.Max(0, (int)north); row < Math.Min(south, 1 << zoom); row++)
            for (int column = (int)Math.Floor(west); column < east; column++)
                into.Add(new MapCell(column, row, zoom).Beside(0, 0));
    }
}
