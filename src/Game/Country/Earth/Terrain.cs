namespace Game.Country;

/// <summary>The terrain at a site. Distances to water are approximate, in metres, and negative in the water.</summary>
public readonly struct Terrain
{
    public const double RiverHalfWidth = 32, StreamHalfWidth = 9;
    public const int IslandsFromZoom = 12;
    const int LakesFromZoom = 10, RiversFromZoom = 7, StreamsFromZoom = 12;
    const double Far = 1e5;

    readonly Site site;
    /// <summary>Distance to the coast of the mainland.</summary>
    public readonly double Sea;
    /// <summary>Height of the land from 0 to 1. It is visible only on maps and at the horizon.</summary>
    public readonly double Height;

    public Terrain(in Site site)
    {
        const double Lowland = 90_000, Scale = 1_400_000;
        this.site = site;
        Sea = Scale * FractalNoise(5_200_000, 17, Seeds.Sea, 0.17, Lowland / Scale);
        Height = Sea > 0 ? Ridges() * SmoothStep(Sea / Lowland) : 0;
    }

    public static bool IsDry(Geo position) => new Terrain(WarpedGrid.SiteAt(position)).WaterDistance > 0;

    /// <summary>Distance to any water.</summary>
    public double WaterDistance =>
        Math.Min(Shore,
            Math.Min(Math.Abs(River) + RiverNarrowing - RiverHalfWidth,
                Math.Abs(Stream) + StreamNarrowing - StreamHalfWidth));

    /// <summary>Distance to the sea or a lake.</summary>
    public double Shore
    {
        get
        {
            double latitude = Math.Abs(site.SineOfLatitude);
            double shore = Math.Max(Sea, 6e7 * (latitude - 0.9945)); // there is no sea beyond 84° north and south
            if (site.Zoom >= IslandsFromZoom && shore < 1000) shore = Math.Max(shore, Island());
            if (site.Zoom < LakesFromZoom || Sea < -1000 || latitude > 0.91) return shore;
            double lake = 1300 * (0.6 - site.Noise(2300, Seeds.Lake) - 0.09 * site.Noise(420, Seeds.Lake + 1));
            return Math.Min(shore, lake + Math.Max(0, -Sea) + Math.Max(0, latitude - 0.9) * Far);
        }
    }

    /// <summary>Distance to the middle of a river. The sign differs between its two banks.</summary>
    public double River =>
        site.Zoom < RiversFromZoom || Sea < -1000
            ? Far
            : 240_000 / Math.Sqrt(8) * FractalNoise(240_000, 8, Seeds.River);
    public double Stream =>
        site.Zoom < StreamsFromZoom || Sea < -1000
            ? Far
            : 11_000 / Math.Sqrt(6) * FractalNoise(11_000, 6, Seeds.Stream);

    /// <summary>Metres taken off half the width: rivers begin below mountains, and islands have none.</summary>
    public double RiverNarrowing => StreamNarrowing + 60 * SmoothStep((Height - 0.42) / 0.1);
    public double StreamNarrowing => Math.Max(0, -Sea) / 4;

    /// <summary>Temperature: 0 for ice, 1 for the tropics.</summary>
    public double Warmth =>
        1.06 - 1.12 * site.SineOfLatitude * site.SineOfLatitude - 0.55 * Height
            + 0.16 * site.Noise(1_100_000, Seeds.Warmth);

    /// <summary>Humidity: 0 for desert, 1 for jungle.</summary>
    public double Humidity =>
        0.56 + 0.55 * site.Noise(1_700_000, Seeds.Humidity) + 0.22 * site.Noise(160_000, Seeds.Humidity + 1)
            + 0.07 * site.Noise(4100, Seeds.Humidity + 2);

    /// <summary>Positive in a wood.</summary>
    public double Wood(double warmth, double humidity) => 1.1 * (humidity - 0.62) - SmoothStep((0.16 - warmth) / 0.1)
        + 0.22 * site.Noise(420_000, Seeds.Wood) + 0.34 * site.Noise(60_000, Seeds.Wood + 1)
        + 0.5 * site.Noise(9000, Seeds.Wood + 2)
        + 0.6 * site.Noise(1500, Seeds.Wood + 3) + 0.35 * site.Noise(420, Seeds.Wood + 4)
        + 0.12 * site.Noise(110, Seeds.Wood + 5);

    /// <summary>Smoothstep: rises from 0 to 1, slowly at both ends.</summary>
    public static double SmoothStep(double t) => t <= 0 ? 0 : t >= 1 ? 1 : t * t * (3 - 2 * t);

    /// <summary>
    /// Adds up octaves of noise, each with half the length and height of the last, until the remaining ones cannot
    /// bring the sum between 0 and the margin any more.
    /// </summary>
    double FractalNoise(double wavelength, int count, int seed, double sum = 0, double margin = 0)
    {
        for (double amplitude = 1; count-- > 0; amplitude /= 2)
        {
            sum += site.Noise(wavelength * amplitude, seed++) * amplitude;
            if (sum > 2.5 * amplitude + margin || sum < -2.5 * amplitude) break;
        }
        return sum;
    }

    double Ridges()
    {
        double sum = -0.12, amplitude = 1;
        for (int k = 0; k < 9; k++, amplitude *= 0.55)
        {
            double wave = site.Noise(1_500_000.0 / (1 << k), Seeds.Height + k);
            sum += amplitude * (k < 2 ? wave : 0.35 - Math.Abs(wave));
        }
        return Math.Clamp(1.25 * sum, 0, 1);
    }

    /// <summary>
    /// Distance to the shore of the nearest island. There is one at every 16th crossing, so that each area has land.
    /// </summary>
    double Island()
    {
        int u = WarpedGrid.Cell(site.U + 8, 16) * 16;
        int v = WarpedGrid.Cell(site.V + 8, 16) * 16;
        double east = Math.Abs(site.U - u);
        double south = Math.Abs(site.V - v);
        double radius = 4.4 + 2.2 * HashRandom.At(u, v, Seeds.Island)
            + 2.6 * site.Noise(1300, Seeds.Island + 1) + 2.2 * site.Noise(420, Seeds.Island + 2)
            + 0.5 * site.Noise(140, Seeds.Island + 3);
        double inland = (Math.Clamp(radius, 3.6, 7.1) - Math.Sqrt(east * east + south * south)) * site.Metres;
        return double.Lerp(inland, -60, SmoothStep((Math.Max(east, south) - 6.6) / 1.4));
    }
}
