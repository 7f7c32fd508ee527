using System.Globalization;
using System.Numerics;

namespace Game;

/// <summary>A place on earth, in degrees, and where it lies on the tiles of the map and in the field's world.</summary>
public readonly record struct Coordinates(double latitude, double longitude)
{
    /// <summary>The map ends a little beyond; nobody gets nearer to a pole.</summary>
    public const double MostLatitude = 85;
    const double Radians = Math.PI / 180, EarthRadius = 6_371_000;

    static Coordinates origin;
    static double metresNorth = 1, metresEast = 1;

    public bool IsOnEarth => Math.Abs(latitude) <= 90 && Math.Abs(longitude) <= 180;

    /// <summary>The nearest place that the map has.</summary>
    public Coordinates OnMap => new(Math.Clamp(latitude, -MostLatitude, MostLatitude), Wrapped(longitude));

    /// <summary>As requests carry it, in single precision.</summary>
    public Coordinates Rounded => new((float)latitude, Wrapped((float)longitude));

    /// <summary>From -180 up to, but not including, 180.</summary>
    public static double Wrapped(double longitude) => longitude is >= -180 and < 180 ? longitude : ((longitude - 180) % 360 + 360) % 360 - 180;

    public string toLatLongString() => string.Create(CultureInfo.InvariantCulture, $"{latitude},{longitude}");

    /// <summary>In metres, over the globe.</summary>
    public double DistanceTo(Coordinates other)
    {
        double north = Math.Sin((other.latitude - latitude) * Radians / 2), east = Math.Sin((other.longitude - longitude) * Radians / 2);
        double a = north * north + Math.Cos(latitude * Radians) * Math.Cos(other.latitude * Radians) * east * east;
        return 2 * Math.Atan2(Math.Sqrt(a), Math.Sqrt(Math.Max(0, 1 - a))) * EarthRadius;
    }

    // ---- tiles

    public (int X, int Y) Tile(int zoom) => worldToTilePos(longitude, latitude, zoom);

    public static (int X, int Y) worldToTilePos(double lon, double lat, int zoom) =>
        ((int)((lon + 180) / 360 * (1 << zoom)), (int)((1 - Math.Asinh(Math.Tan(lat * Radians)) / Math.PI) / 2 * (1 << zoom)));

    /// <summary>Whole numbers give a tile's north-west corner.</summary>
    public static Coordinates tileToWorldPos(double tile_x, double tile_y, int zoom) =>
        new(Math.Atan(Math.Sinh(Math.PI - 2 * Math.PI * tile_y / (1 << zoom))) / Radians, tile_x / (1 << zoom) * 360 - 180);

    // ---- the world: a unit is a metre, x goes east and z north

    public static Coordinates getWorldOrigin() => origin;

    public static void setWorldOrigin(Coordinates place)
    {
        double p = place.latitude * Radians;
        origin = place;
        metresNorth = 111132.92 - 559.82 * Math.Cos(2 * p) + 1.175 * Math.Cos(4 * p) - 0.0023 * Math.Cos(6 * p);
        metresEast = 111412.84 * Math.Cos(p) - 93.5 * Math.Cos(3 * p) + 0.118 * Math.Cos(5 * p);
    }

    public Vector3 ToWorld() =>
        new((float)(Wrapped(longitude - origin.longitude) * metresEast), 0, (float)((latitude - origin.latitude) * metresNorth));

    public static Coordinates FromWorld(Vector3 point) =>
        new(origin.latitude + point.Z / metresNorth, Wrapped(origin.longitude + point.X / metresEast));
}

/// <summary>A position on the map of territories.</summary>
public readonly record struct LatLngGoogle(double Latitude, double Longitude)
{
    public static readonly LatLngGoogle Zero = default;

    public double Latitude { get; } = Math.Clamp(Latitude, -90, 90);
    public double Longitude { get; } = Coordinates.Wrapped(Longitude);
}
