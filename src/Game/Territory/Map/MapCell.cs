using Game.Country;

namespace Game;

/// <summary>A cell of the map at a zoom. Those of zoom 15 are the areas.</summary>
public readonly record struct MapCell(int X, int Y, int Zoom = MapCell.AreaZoom)
{
    public const int AreaZoom = PlaceName.AreaZoom;

    public static MapCell At(Geo position, int zoom = AreaZoom)
    {
        var (x, y) = position.ToTile(zoom);
        return new MapCell((int)Math.Floor(x), Math.Clamp((int)y, 0, (1 << zoom) - 1), zoom).Wrapped;
    }

    public Geo Middle => Geo.OfTile(X + 0.5, Y + 0.5, Zoom);

    /// <summary>The cell with X wrapped around at the date line.</summary>
    public MapCell Wrapped => this with { X = X & ((1 << Zoom) - 1) };

    /// <summary>Returns the cell this many steps away. East and west it wraps around at the date line.</summary>
    public MapCell Beside(int east, int south) => new MapCell(X + east, Y + south, Zoom).Wrapped;

    /// <summary>Distance in cells, where a diagonal step counts as one.</summary>
    public int DistanceTo(MapCell other) =>
        Math.Max((int)Math.Abs(Math.IEEERemainder(X - other.X, 1 << Zoom)), Math.Abs(Y - other.Y));

    /// <summary>The text that records have by default would contain <see cref="Wrapped"/>, and so never end.</summary>
    public override string ToString() => $"{X}, {Y} at zoom {Zoom}";
}
