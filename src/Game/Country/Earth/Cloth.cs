namespace Game.Country;

/// <summary>
/// A cloth lies crumpled around the earth, and roads are its threads. Everything is decided on the smooth cloth (u, v) and drawn on
/// the crumpled one (x, y), which is the ordinary map. Both count in tiles of zoom 19, east and south.
/// </summary>
public static class Cloth
{
    public const int Zoom = 19, Around = 1 << Zoom;

    public static (double X, double Y) Crumple(in Site site)
    {
        double east = 0, south = 0;
        int seed = Seeds.Cloth;
        for (double length = 160_000; length > 150; length /= 2, seed += 2)
        {
            double depth = length * (length > 9000 ? 0.09 : length > 1200 ? 0.07 : 0.055);
            east += site.Wave(length, seed) * depth;
            south += site.Wave(length, seed + 1) * depth;
        }
        return (site.U + east / site.Metres, site.V + south / site.Metres);
    }

    /// <summary>The site that is crumpled to this point of the map.</summary>
    public static Site Smooth(double x, double y, int zoom = Zoom)
    {
        const int PlainSteps = 3, MostSteps = 24;
        double pixel = (1 << Zoom - zoom) / 256.0;
        double enough = Math.Max(0.001, pixel / 16);
        double apart = Math.Max(0.1, pixel);
        var site = new Site(x, y, zoom);
        for (int step = 0; step < MostSteps; step++)
        {
            var at = Crumple(site);
            double dx = x - at.X, dy = y - at.Y;
            if (Math.Abs(dx) + Math.Abs(dy) < enough) break;
            if (step >= PlainSteps)
            {
                var east = Crumple(new(site.U + apart, site.V, zoom));
                var south = Crumple(new(site.U, site.V + apart, zoom));
                double xu = (east.X - at.X) / apart;
                double yu = (east.Y - at.Y) / apart;
                double xv = (south.X - at.X) / apart;
                double yv = (south.Y - at.Y) / apart;
                double area = Math.Max(0.25, xu * yv - xv * yu);
                (dx, dy) = ((dx * yv - dy * xv) / area, (dy * xu - dx * yu) / area);
            }
            site = new(site.U + dx, site.V + dy, zoom);
        }
        return site;
    }

    public static Site Under(Geo place)
    {
        var (x, y) = place.ToTile(Zoom);
        return Smooth(x, y);
    }

    public static Geo PlaceOf(in Site site)
    {
        var (x, y) = Crumple(site);
        return Geo.OfTile(x, y, Zoom);
    }

    /// <summary>The number of the stretch, so many threads long, in which a thread lies.</summary>
    internal static int Cell(double thread, int length) => (int)Math.Floor(thread / length);

    /// <summary>The square cells, so many threads wide, that touch a part of the cloth.</summary>
    internal static IEnumerable<(int Column, int Row)> Cells(int length, double west, double north, double east, double south)
    {
        for (int row = Cell(north, length); row <= Cell(south, length); row++)
            for (int column = Cell(west, length); column <= Cell(east, length); column++) yield return (column, row);
    }
}
