using System.Numerics;
using Engine;
using Game.Country;

namespace Game;

/// <summary>
/// The part of the map that is on the screen. It draws nothing itself: in every frame, the layers below it ask where
/// to put their items. Screen positions are in interface units from the centre.
/// </summary>
public sealed class MapView : Panel
{
    /// <summary>At the lowest zoom, the world still fills the height of a portrait window.</summary>
    public const double MinZoom = 3, MaxZoom = 17;
    /// <summary>The side of a cell at its own zoom, in interface units.</summary>
    public const float CellSide = 270;

    double x = 0.5, y = 0.5; // the centre of the screen; the whole map is 1 wide
    double worldSide = CellSide * (1 << (int)MinZoom); // the width of the whole map at this zoom, in interface units
    Flight? flight;

    /// <summary>
    /// The lowest zoom for this window. The world must be wider than the window by one tile of the ground (at most a
    /// quarter of the world), otherwise the same tile would be needed at both ends.
    /// </summary>
    double MinZoomHere => Math.Max(MinZoom, Math.Log2(Width / CellSide * 4 / 3));

    public double Zoom { get; private set; } = MinZoom;
    public Geo Centre => Geo.OfTile(x, y, 0);
    public bool IsFlying => flight is not null;

    public void SetMapPosition(Geo centre, double zoom)
    {
        flight = null;
        var (east, south) = centre.ToTile(0);
        SetView(east, south, zoom);
    }

    /// <summary>
    /// Flies to a position, zooming out on the way if it is far. Any other movement of the map cancels the flight, and
    /// arrived is not called.
    /// </summary>
    public void FlyTo(Geo centre, double zoom, Action? arrived = null) =>
        flight = new((x, y), Zoom, centre.ToTile(0), Math.Clamp(zoom, MinZoomHere, MaxZoom), arrived);

    public void Pan(Vector2 delta)
    {
        flight = null;
        SetView(x - delta.X / worldSide, y + delta.Y / worldSide, Zoom);
    }

    /// <summary>Zooms by a number of levels, and keeps the ground at a screen position where it is.</summary>
    public void ZoomAt(Vector2 position, double levels)
    {
        var (east, south) = ToCells(position, 0);
        SetView(x, y, Zoom + levels);
        Pan(position - ToScreen(east, south, 0, around: position));
    }

    void SetView(double east, double south, double zoom)
    {
        Zoom = Math.Clamp(zoom, MinZoomHere, MaxZoom);
        worldSide = CellSide * Math.Pow(2, Zoom);
        double half = Height / 2 / worldSide;
        x = east - Math.Floor(east);
        y = Math.Clamp(south, half, 1 - half);
    }

    /// <summary>Zooms in if the window has become too wide for the world.</summary>
    protected override void OnResized() => SetView(x, y, Zoom);

    protected override void OnUpdate()
    {
        if (flight is not { } current) return;
        var (east, south, zoom) = current.Advance(Clock.RealDelta);
        SetView(east, south, zoom);
        if (!current.IsOver) return;
        flight = null;
        current.Arrived?.Invoke();
    }

    /// <summary>The side of a cell of this zoom on the screen, in interface units.</summary>
    public float CellSideAt(int zoom) => (float)(worldSide / (1 << zoom));

    /// <summary>
    /// The screen position of a point that is given in cells of a zoom. The map repeats east and west: this is the
    /// copy nearest to <paramref name="around"/>.
    /// </summary>
    public Vector2 ToScreen(double east, double south, int zoom, Vector2 around = default) => new(
        around.X + (float)(Math.IEEERemainder(east / (1 << zoom) - x - around.X / worldSide, 1) * worldSide),
        (float)((y - south / (1 << zoom)) * worldSide));

    public Vector2 ToScreen(MapCell cell) => ToScreen(cell.X + 0.5, cell.Y + 0.5, cell.Zoom);

    public Vector2 ToScreen(Geo position)
    {
        var (east, south) = position.ToTile(0);
        return ToScreen(east, south, 0);
    }

    public (double East, double South) ToCells(Vector2 position, int zoom) =>
        ((x + position.X / worldSide) * (1 << zoom), (y - position.Y / worldSide) * (1 << zoom));

    public Geo ToGeo(Vector2 position)
    {
        var (east, south) = ToCells(position, 0);
        return Geo.OfTile(east, south, 0);
    }

    /// <summary>True if any part of an item of this size would be visible at a screen position.</summary>
    public bool IsVisible(Vector2 position, float size) =>
        2 * Math.Abs(position.X) < Width + size && 2 * Math.Abs(position.Y) < Height + size;

    /// <summary>
    /// Lists the cells of a zoom that are on the screen or within a margin of it, from north to south.
    /// </summary>
    public void ListCells(int zoom, float margin, List<MapCell> into)
    {
        var southEast = new Vector2(Width / 2 + margin, -Height / 2 - margin);
        var (west, north) = ToCells(-southEast, zoom);
        var (east, south) = ToCells(southEast, zoom);
        into.Clear();
        for (int row = Math.Max(0, (int)north); row < Math.Min(south, 1 << zoom); row++)
            for (int column = (int)Math.Floor(west); column < east; column++)
                into.Add(new MapCell(column, row, zoom).Wrapped);
    }
}
