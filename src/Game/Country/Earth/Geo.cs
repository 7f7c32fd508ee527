using System.Numerics;

namespace Game.Country;

/// <summary>A place on the earth, in degrees.</summary>
public readonly record struct Geo(double Latitude, double Longitude)
{
    /// <summary>The map is square, and so ends short of the poles.</summary>
    public const double LastLatitude = 85.0511;

    /// <summary>Where a player stands who has not said otherwise.</summary>
    public static readonly Geo Start = new(37.53811, 126.94336);

    /// <summary>In tiles of that zoom, east and south from the map's corner.</summary>
    public (double X, double Y) ToTile(int zoom)
    {
        double sine = Math.Sin(double.DegreesToRadians(Math.Clamp(Latitude, -LastLatitude, LastLatitude)));
        return ((Longitude + 180) / 360 * (1 << zoom), (1 - Math.Atanh(sine) / Math.PI) / 2 * (1 << zoom));
    }

    public static Geo OfTile(double x, double y, int zoom) =>
        new(double.RadiansToDegrees(Math.Atan(Math.Sinh(Math.PI * (1 - 2 * y / (1 << zoom))))), Wrap(x / (1 << zoom) * 360 - 180));

    /// <summary>The same longitude from -180 to 180.</summary>
    public static double Wrap(double longitude) => Math.IEEERemainder(longitude, 360);
}

/// <summary>Lays the earth flat around a place: one unit is a metre there, x points east and z north.</summary>
public readonly struct WorldOrigin
{
    readonly double metresNorth, metresEast; // in a degree

    public WorldOrigin(Geo place)
    {
        Place = place;
        double p = double.DegreesToRadians(Math.Clamp(place.Latitude, -Geo.LastLatitude, Geo.LastLatitude));
        metresNorth = 111132.92 - 559.82 * Math.Cos(2 * p) + 1.175 * Math.Cos(4 * p) - 0.0023 * Math.Cos(6 * p);
        metresEast = 111412.84 * Math.Cos(p) - 93.5 * Math.Cos(3 * p) + 0.118 * Math.Cos(5 * p);
    }

    public Geo Place { get; }

    public Vector3 ToWorld(Geo place) => Span(Place, place);

    /// <summary>The way between two places, exact however far they are from the origin.</summary>
    internal Vector3 Span(Geo from, Geo to) =>
        new((float)(Geo.Wrap(to.Longitude - from.Longitude) * metresEast), 0, (float)((to.Latitude - from.Latitude) * metresNorth));

    public Geo ToGeo(Vector3 at) => new(Place.Latitude + at.Z / metresNorth, Geo.Wrap(Place.Longitude + at.X / metresEast));
}
