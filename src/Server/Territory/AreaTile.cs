using Game;
using Game.Country;

namespace Server;

/// <summary>The position of an area: a tile of the web map (Mercator), counted from the north-west corner.</summary>
readonly record struct AreaTile(int X, int Y)
{
    /// <summary>Tiles along each side of the world map.</summary>
    public const int TilesPerSide = 1 << PlaceName.AreaZoom;

    /// <summary>Cells along each side of a tile. A cell has room for one tree or building.</summary>
    public const int CellsPerSide = 32;

    public static AreaTile Of(int x, int y) =>
        x is >= 0 and < TilesPerSide && y is >= 0 and < TilesPerSide
            ? new(x, y)
            : throw new RefusedException(eResult.NotExist);

    public static AreaTile At(double lat, double lon)
    {
        var (x, y) = CellAt(lat, lon);
        return Of(x / CellsPerSide, y / CellsPerSide);
    }

    public static (int X, int Y) CellAt(double lat, double lon)
    {
        RefusedException.ThrowIf(!(Math.Abs(lat) <= 90 && Math.Abs(lon) <= 180), eResult.NotExist);
        var (x, y) = new Geo(lat, lon).ToTile(PlaceName.AreaZoom);
        return ((int)(x * CellsPerSide) % (TilesPerSide * CellsPerSide), (int)(y * CellsPerSide));
    }

    /// <summary>The centre of a cell. East and south are its position in the tile, from 0 to 1.</summary>
    public (double Lat, double Lon) PointAt(double east, double south)
    {
        double x = X + ((int)(east * CellsPerSide) + 0.5) / CellsPerSide;
        double y = Y + ((int)(south * CellsPerSide) + 0.5) / CellsPerSide;
        var position = Geo.OfTile(x, y, PlaceName.AreaZoom);
        return (position.Latitude, position.Longitude);
    }

    /// <summary>The centre of the cell this many cells east and south of a position, but within the tile.</summary>
    public (double Lat, double Lon) Beside(double lat, double lon, int east, int south)
    {
        var (x, y) = CellAt(lat, lon);
        return PointAt(Math.Clamp(x % CellsPerSide + east, 0, CellsPerSide - 1) / (double)CellsPerSide,
            Math.Clamp(y % CellsPerSide + south, 0, CellsPerSide - 1) / (double)CellsPerSide);
    }

    /// <summary>The tile as a single number, from 0.</summary>
    public int Number => X * TilesPerSide + Y;

    public static AreaTile OfNumber(long number) => Of((int)(number / TilesPerSide), (int)(number % TilesPerSide));

    /// <summary>The distance in tiles; a diagonal step counts as one. It wraps around at the date line.</summary>
    public int DistanceTo(AreaTile other) =>
        Math.Max(Math.Min(Math.Abs(X - other.X), TilesPerSide - Math.Abs(X - other.X)), Math.Abs(Y - other.Y));
}
