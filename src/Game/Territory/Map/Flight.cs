namespace Game;

/// <summary>
/// The way from one view of the map to another on which the ground seems to pass at an even speed: an arc in the plane of
/// place and height, as long as a hyperbolic straight line.
/// </summary>
sealed class Flight
{
    /// <summary>How readily it rises instead of sliding.</summary>
    const double Rise = 2;
    const double ScreenCells = 1080 / MapView.CellSide, SecondsPerLength = 0.2, Shortest = 0.35, Longest = 2.5;

    readonly (double X, double Y) start, way;
    readonly double startZoom, endZoom, distance, first, last, seconds;
    double flown;

    public Flight((double X, double Y) from, double fromZoom, (double X, double Y) to, double toZoom, Action? arrived)
    {
        start = from;
        startZoom = fromZoom;
        endZoom = toZoom;
        Arrived = arrived;
        way = (Math.IEEERemainder(to.X - from.X, 1), to.Y - from.Y);
        distance = double.Hypot(way.X, way.Y);
        double before = Seen(fromZoom);
        double after = Seen(toZoom);
        double widening = after * after - before * before;
        double reach = Rise * distance;
        (first, last) = IsStraight ? (0, Math.Log(before / after))
            : (-Math.Asinh((widening + reach * reach) / (2 * before * reach)),
                -Math.Asinh((widening - reach * reach) / (2 * after * reach)));
        seconds = Math.Clamp(Math.Abs(last - first) * SecondsPerLength, Shortest, Longest);
    }

    public Action? Arrived { get; }
    public bool IsOver => flown >= seconds;

    /// <summary>Straight up or down, as far as the eye can tell.</summary>
    bool IsStraight => distance < Seen(Math.Max(startZoom, endZoom)) / 100;

    /// <summary>The share of the world's width that is on the screen at a zoom.</summary>
    static double Seen(double zoom) => ScreenCells / Math.Pow(2, zoom);

    public (double X, double Y, double Zoom) Advance(float delta)
    {
        flown += delta;
        double t = (1 - Math.Cos(Math.PI * Math.Min(1, flown / seconds))) / 2;
        double share = t;
        double zoom = double.Lerp(startZoom, endZoom, t);
        if (!IsStraight && !IsOver)
        {
            double now = double.Lerp(first, last, t);
            share = Seen(startZoom) * Math.Sinh(now - first) / (Math.Cosh(now) * Rise * distance);
            zoom = startZoom + Math.Log2(Math.Cosh(now) / Math.Cosh(first));
        }
        return (start.X + way.X * share, start.Y + way.Y * share, zoom);
    }
}
