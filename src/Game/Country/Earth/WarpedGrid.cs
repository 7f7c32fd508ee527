namespace Game.Country;

/// <summary>
/// A square grid around the earth, warped so that it looks natural: roads follow its lines. Everything is decided on
/// the regular grid (u, v) and drawn on the warped one (x, y), which is the ordinary map. Both count in tiles of zoom
/// 19, east and south.
/// </summary>
public static class WarpedGrid
{
    public const int Zoom = 19, Circumference = 1 << Zoom;

    public static (double X, double Y) Warp(in Site site)
    {
        double east = 0, south = 0;
        int seed = Seeds.Warp;
        for (double length = 160_000; length > 150; length /= 2, seed += 2)
        {
            double depth = length * (length > 9000 ? 0.09 : length > 1200 ? 0.07 : 0.055);
            east += site.Noise(length, seed) * depth;
            south += site.Noise(length, seed + 1) * depth;
        }
        return (site.U + east / site.Metres, site.V + south / site.Metres);
    }

    /// <summary>Finds the site that <see cref="Warp"/> moves to this point of the map.</summary>
    public static Site Unwarp(double x, double y, int zoom = Zoom)
    {
        const int FixedPointSteps = 3, MaxSteps = 24;
        double pixel = (1 << Zoom - zoom) / 256.0;
        double tolerance = Math.Max(0.001, pixel / 16);
        double delta = Math.Max(0.1, pixel);
        var site = new Site(x, y, zoom);
        for (int step = 0; step < MaxSteps; step++)
        {
            var warped = Warp(site);
            double dx = x - warped.X, dy = y - warped.Y;
            if (Math.Abs(dx) + Math.Abs(dy) < tolerance) break;
            if (step >= FixedPointSteps)
            {
                // then use Newton's method, which converges faster, but calls Warp three times per step
                var east = Warp(new(site.U + delta, site.V, zoom));
                var south = Warp(new(site.U, site.V + delta, zoom));
                double xu = (east.X - warped.X) / delta;
                double yu = (east.Y - warped.Y) / delta;
                double xv = (south.X - warped.X) / delta;
                double yv = (south.Y - warped.Y) / delta;
                double determinant = Math.Max(0.25, xu * yv - xv * yu);
                double stepX = (dx * yv - dy * xv) / determinant;
                double stepY = (dy * xu - dx * yu) / determinant;
                dx = stepX;
                dy = stepY;
            }
            site = new(site.U + dx, site.V + dy, zoom);
        }
        return site;
    }

    public static Site SiteAt(Geo position)
    {
        var (x, y) = position.ToTile(Zoom);
        return Unwarp(x, y);
    }

    public static Geo PositionOf(in Site site)
    {
        var (x, y) = Warp(site);
        return Geo.OfTile(x, y, Zoom);
    }

    /// <summary>The index of the cell that contains a coordinate, for cells of this length.</summary>
    internal static int Cell(double coordinate, int length) => (int)Math.Floor(coordinate / length);

    /// <summary>The square cells of this length that touch a part of the grid.</summary>
    internal static IEnumerable<(int Column, int Row)> Cells(int length, double west, double north, double east,
        double south)
    {
        for (int row = Cell(north, length); row <= Cell(south, length); row++)
            for (int column = Cell(west, length); column <= Cell(east, length); column++) yield return (column, row);
    }
}
