namespace Game;

/// <summary>
/// An animated move from one view of the map to another. It zooms out, pans and zooms in along the path of van Wijk
/// and Nuij ("Smooth and efficient zooming and panning"), with easing at both ends.
/// </summary>
sealed class Flight
{
    /// <summary>How much it prefers zooming to panning: the square of the paper's rho.</summary>
    const double RhoSquared = 2;
    /// <summary>Width of a portrait window, in cells of the zoom at which it shows the map.</summary>
    const double ScreenCells = 1080 / MapView.CellSide;
    /// <summary>Duration for a path of length 1, as the paper measures it.</summary>
    const double SecondsPerLength = 0.2;
    const double MinSeconds = 0.35, MaxSeconds = 2.5;

    readonly (double X, double Y) start, offset;
    readonly double startZoom, endZoom, distance, startParameter, endParameter, seconds;
    double elapsed;

    public Flight((double X, double Y) from, double fromZoom, (double X, double Y) to, double toZoom, Action? arrived)
    {
        start = from;
        startZoom = fromZoom;
        endZoom = toZoom;
        Arrived = arrived;
        offset = (Math.IEEERemainder(to.X - from.X, 1), to.Y - from.Y);
        distance = double.Hypot(offset.X, offset.Y);
        double startWidth = VisibleFraction(fromZoom);
        double endWidth = VisibleFraction(toZoom);
        double widthTerm = endWidth * endWidth - startWidth * startWidth;
        double scaledDistance = RhoSquared * distance;
        (startParameter, endParameter) = IsStraight ? (0, Math.Log(startWidth / endWidth))
            : (-Math.Asinh((widthTerm + scaledDistance * scaledDistance) / (2 * startWidth * scaledDistance)),
                -Math.Asinh((widthTerm - scaledDistance * scaledDistance) / (2 * endWidth * scaledDistance)));
        seconds = Math.Clamp(Math.Abs(endParameter - startParameter) * SecondsPerLength, MinSeconds, MaxSeconds);
    }

    public Action? Arrived { get; }
    public bool IsOver => elapsed >= seconds;

    /// <summary>True if the distance is too short to be noticed, so that only the zoom changes.</summary>
    bool IsStraight => distance < VisibleFraction(Math.Max(startZoom, endZoom)) / 100;

    /// <summary>The fraction of the world's width that is visible at a zoom.</summary>
    static double VisibleFraction(double zoom) => ScreenCells / Math.Pow(2, zoom);

    public (double X, double Y, double Zoom) Advance(float delta)
    {
        elapsed += delta;
        double t = (1 - Math.Cos(Math.PI * Math.Min(1, elapsed / seconds))) / 2;
        double fraction = t;
        double zoom = double.Lerp(startZoom, endZoom, t);
        if (!IsStraight && !IsOver)
        {
            double parameter = double.Lerp(startParameter, endParameter, t);
            fraction = VisibleFraction(startZoom)
                * Math.Sinh(parameter - startParameter) / (Math.Cosh(parameter) * RhoSquared * distance);
            zoom = startZoom + Math.Log2(Math.Cosh(parameter) / Math.Cosh(startParameter));
        }
        return (start.X + offset.X * fraction, start.Y + offset.Y * fraction, zoom);
    }
}
