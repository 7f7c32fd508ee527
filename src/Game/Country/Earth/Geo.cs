using System.Numerics;

namespace Game.Country;

/// <summary>A position on the earth, in degrees.</summary>
public readonly record struct Geo(double Latitude, double Longitude)
{
    /// <summary>The highest latitude on the map, which is square and so ends before the poles.</summary>
    public const double MaxLatitude = 85.0511;

    /// <summary>The player's position if no other is known.</summary>
    public static readonly Geo Start = new(37.53811, 126.94336);

    /// <summary>Converts to tiles of a zoom, counted east and south from the map's north-western corner.</summary>
    public (double X, double Y) ToTile(int zoom)
    {
        double sine = Math.Sin(double.DegreesToRadians(Math.Clamp(Latitude, -MaxLatitude, MaxLatitude)));
        return ((Longitude + 180) / 360 * (1 << zoom), (1 - Math.Atanh(sine) / Math.PI) / 2 * (1 << zoom));
    }

    public static Geo OfTile(double x, double y, int zoom) =>
        new(double.RadiansToDegrees(Math.Atan(Math.Sinh(Math.PI * (1 - 2 * y / (1 << zoom))))),
            Wrap(x / (1 << zoom) * 360 - 180));

    /// <summary>Converts a longitude to the range from -180 to 180.</summary>
    public static double Wrap(double longitude) => Math.IEEERemainder(longitude, 360);
}

/// <summary>Maps the earth to a plane around a position: one unit is a metre there, x points east, z north.</summary>
public readonly struct WorldOrigin
{
    readonly double metresNorth, metresEast; // per degree

    public WorldOrigin(Geo position)
    {
        Position = position;
        double latitude = double.DegreesToRadians(Math.Clamp(position.Latitude, -Geo.MaxLatitude, Geo.MaxLatitude));
        // the usual series for the length of a degree on the ellipsoid of the earth
        metresNorth = 111132.92 - 559.82 * Math.Cos(2 * latitude) + 1.175 * Math.Cos(4 * latitude)
            - 0.0023 * Math.Cos(6 * latitude);
        metresEast = 111412.84 * Math.Cos(latitude) - 93.5 * Math.Cos(3 * latitude) + 0.118 * Math.Cos(5 * latitude);
    }

    public Geo Position { get; }

    public Vector3 ToWorld(Geo position) => Offset(Position, position);

    /// <summary>The offset between two positions. It is precise even if both are far from the origin.</summary>
    internal Vector3 Offset(Geo from, Geo to) =>
        new((float)(Geo.Wrap(to.Longitude - from.Longitude) * metresEast), 0,
            (float)((to.Latitude - from.Latitude) * metresNorth));

    public Geo ToGeo(Vector3 position) =>
        new(Position.Latitude + position.Z / metresNorth, Geo.Wrap(Position.Longitude + position.X / metresEast));
}
