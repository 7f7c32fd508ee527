namespace Game.Country;

/// <summary>A point of the regular grid and its position on the globe, where noise has no seam.</summary>
public readonly struct Site
{
    const double Radius = 6_378_137;

    /// <summary>The gradients of the noise: directions to the twelve edges of a cube, four of them twice.</summary>
    static readonly (float X, float Y, float Z)[] gradients =
    [
        (1, 1, 0), (-1, 1, 0), (1, -1, 0), (-1, -1, 0), (1, 0, 1), (-1, 0, 1), (1, 0, -1), (-1, 0, -1),
        (0, 1, 1), (0, -1, 1), (0, 1, -1), (0, -1, -1), (1, 1, 0), (-1, 1, 0), (0, -1, 1), (0, -1, -1),
    ];

    public readonly double U, V, SineOfLatitude;
    /// <summary>Metres from one grid line to the next.</summary>
    public readonly double Metres;
    /// <summary>Zoom of the map that needs the site. Low ones leave out details; the field uses the highest.</summary>
    public readonly int Zoom;
    readonly double x, y, z, minWavelength;

    public Site(double u, double v, int zoom = WarpedGrid.Zoom)
    {
        U = u;
        V = v;
        Zoom = zoom;
        double north = Math.Exp(Math.PI * (1 - 2 * v / WarpedGrid.Circumference));
        double cosine = 2 * north / (north * north + 1);
        var (east, front) = double.SinCosPi(2 * u / WarpedGrid.Circumference);
        SineOfLatitude = (north * north - 1) / (north * north + 1);
        x = Radius * cosine * front;
        y = Radius * cosine * east;
        z = Radius * SineOfLatitude;
        Metres = Math.Tau * Radius / WarpedGrid.Circumference * cosine;
        minWavelength = Metres * (1 << WarpedGrid.Zoom - zoom) / 64; // four pixels
    }

    /// <summary>
    /// Gradient noise, mostly within ±0.3 and always within ±1.1. Waves that are too short for the zoom fade to 0.
    /// </summary>
    public double Noise(double wavelength, int seed)
    {
        if (wavelength <= minWavelength) return 0;
        double px = x / wavelength + 0.37;
        double py = y / wavelength + 0.61;
        double pz = z / wavelength + 0.19;
        double cx = Math.Floor(px), cy = Math.Floor(py), cz = Math.Floor(pz);
        float fx = (float)(px - cx);
        float fy = (float)(py - cy);
        float fz = (float)(pz - cz);
        uint x0 = (uint)(int)cx * 0x9E3779B1;
        uint y0 = (uint)(int)cy * 0x85EBCA77;
        uint z0 = (uint)(int)cz * 0x27D4EB2F;
        uint salt = HashRandom.Salt(seed);
        uint x1 = x0 + 0x9E3779B1;
        uint y1 = y0 + 0x85EBCA77;
        uint z1 = z0 + 0x27D4EB2F;
        float alongX = Fade(fx), alongY = Fade(fy);
        return Lerp(Layer(z0 ^ salt, fz), Layer(z1 ^ salt, fz - 1), Fade(fz)) * 1.06
            * Math.Min(1, wavelength / minWavelength - 1);

        float Layer(uint bits, float dz) => Lerp(
            Lerp(Gradient(x0 ^ y0 ^ bits, fx, fy, dz), Gradient(x1 ^ y0 ^ bits, fx - 1, fy, dz), alongX),
            Lerp(Gradient(x0 ^ y1 ^ bits, fx, fy - 1, dz), Gradient(x1 ^ y1 ^ bits, fx - 1, fy - 1, dz), alongX),
            alongY);
    }

    static float Gradient(uint bits, float dx, float dy, float dz)
    {
        var slope = gradients[HashRandom.Mix(bits) >> 28];
        return slope.X * dx + slope.Y * dy + slope.Z * dz;
    }

    static float Fade(float t) => t * t * t * (t * (t * 6 - 15) + 10);
    static float Lerp(float a, float b, float t) => a + (b - a) * t;
}
