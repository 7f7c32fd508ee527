using Game;
using Game.Country;

namespace Server;

/// <summary>The square of the map that makes one area.</summary>
readonly record struct AreaTile(int X, int Y)
{
    public const int Across = 1 << PlaceName.AreaZoom;

    /// <summary>Along one side of a tile so many things can stand.</summary>
    public const int Cells = 32;

    public static AreaTile Of(int x, int y) =>
        x is >= 0 and < Across && y is >= 0 and < Across ? new(x, y) : throw new Refusal(eResult.NotExist);

    public static AreaTile At(double lat, double lon)
    {
        var (x, y) = CellAt(lat, lon);
        return Of(x / Cells, y / Cells);
    }

    public static (int X, int Y) CellAt(double lat, double lon)
    {
        Refusal.If(!(Math.Abs(lat) <= 90 && Math.Abs(lon) <= 180), eResult.NotExist);
        var (x, y) = new Geo(lat, lon).ToTile(PlaceName.AreaZoom);
        return ((int)(x * Cells) % (Across * Cells), (int)(y * Cells));
    }

    /// <summary>The middle of the cell that lies so far east and south in the tile, each from 0 to 1.</summary>
    public (double Lat, double Lon) Spot(double east, double south)
    {
        var place = Geo.OfTile(X + ((int)(east * Cells) + 0.5) / Cells, Y + ((int)(south * Cells) + 0.5) / Cells, PlaceName.AreaZoom);
        return (place.Latitude, place.Longitude);
    }

    /// <summary>The middle of the cell so many cells east and south of a place, or of the nearest one in the tile.</summary>
    public (double Lat, double Lon) Beside(double lat, double lon, int east, int south)
    {
        var (x, y) = CellAt(lat, lon);
        return Spot(Math.Clamp(x % Cells + east, 0, Cells - 1) / (double)Cells,
            Math.Clamp(y % Cells + south, 0, Cells - 1) / (double)Cells);
    }

    public int Number => X * Across + Y;

    public static AreaTile Numbered(long number) => Of((int)(number / Across), (int)(number % Across));

    /// <summary>In steps of a king on a board that closes at the date line.</summary>
    public int DistanceTo(AreaTile other) =>
        Math.Max(Math.Min(Math.Abs(X - other.X), Across - Math.Abs(X - other.X)), Math.Abs(Y - other.Y));
}
