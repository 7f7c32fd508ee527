using System.Globalization;
using System.Numerics;
using Game.Country;

namespace Game;

/// <summary>A position on earth in degrees. It can be converted to map tiles and to the field's world.</summary>
public readonly record struct Coordinates(double latitude, double longitude)
{
    /// <summary>The map ends a little beyond this latitude; the player cannot get nearer to a pole.</summary>
    public const double MaxLatitude = 85;
    const double Radians = Math.PI / 180, EarthRadius = 6_371_000;

    static WorldOrigin origin = new(Geo.Start);

    public static implicit operator Geo(Coordinates position) => new(position.latitude, position.longitude);
    public static implicit operator Coordinates(Geo position) => new(position.Latitude, Wrapped(position.Longitude));

    public bool IsOnEarth => Math.Abs(latitude) <= 90 && Math.Abs(longitude) <= 180;

    /// <summary>The nearest position that is on the map.</summary>
    public Coordinates OnMap => new(Math.Clamp(latitude, -MaxLatitude, MaxLatitude), Wrapped(longitude));

    /// <summary>The position in single precision, as requests transmit it.</summary>
    public Coordinates Rounded => new((float)latitude, Wrapped((float)longitude));

    /// <summary>Brings a longitude into the range from -180 up to, but not including, 180.</summary>
    public static double Wrapped(double longitude) =>
        longitude is >= -180 and < 180 ? longitude : ((longitude - 180) % 360 + 360) % 360 - 180;

    /// <summary>
    /// Replaces the generated method of records. It would never end, as some properties are coordinates themselves.
    /// </summary>
    public override string ToString() => toLatLongString();
    public string toLatLongString() => string.Create(CultureInfo.InvariantCulture, $"{latitude},{longitude}");

    /// <summary>Returns the distance along the earth's surface, in metres.</summary>
    public double DistanceTo(Coordinates other)
    {
        double north = Math.Sin((other.latitude - latitude) * Radians / 2);
        double east = Math.Sin((other.longitude - longitude) * Radians / 2);
        double a = north * north + Math.Cos(latitude * Radians) * Math.Cos(other.latitude * Radians) * east * east;
        return 2 * Math.Atan2(Math.Sqrt(a), Math.Sqrt(Math.Max(0, 1 - a))) * EarthRadius;
    }

    // ---- tiles

    public (int X, int Y) Tile(int zoom) => worldToTilePos(longitude, latitude, zoom);

    public static (int X, int Y) worldToTilePos(double lon, double lat, int zoom)
    {
        var (x, y) = new Geo(lat, lon).ToTile(zoom);
        return ((int)x, (int)y);
    }

    /// <summary>Converts tile coordinates. Whole numbers give the north-west corner of a tile.</summary>
    public static Coordinates tileToWorldPos(double tile_x, double tile_y, int zoom) =>
        Geo.OfTile(tile_x, tile_y, zoom);

    // ---- the world: a unit is a metre, x goes east and z north

    public static void setWorldOrigin(Coordinates position) => origin = new(position);

    public Vector3 ToWorld() => origin.ToWorld(this);
    public static Coordinates FromWorld(Vector3 point) => origin.ToGeo(point);
}

/// <summary>A position on the map of territories.</summary>
public readonly record struct LatLngGoogle(double Latitude, double Longitude)
{
    public static readonly LatLngGoogle Zero = default;

    public double Latitude { get; } = Math.Clamp(Latitude, -90, 90);
    public double Longitude { get; } = Coordinates.Wrapped(Longitude);
}
