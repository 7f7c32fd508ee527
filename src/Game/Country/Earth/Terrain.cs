namespace Game.Country;

/// <summary>What the land is like at a site. Distances to water are in metres, roughly; below 0 they lie in it.</summary>
public readonly struct Terrain
{
    public const double RiverHalfWidth = 32, StreamHalfWidth = 9;
    public const int IslandsFromZoom = 12;
    const int LakesFromZoom = 10, RiversFromZoom = 7, StreamsFromZoom = 12;
    const double Far = 1e5;

    readonly Site site;
    /// <summary>To the coast of the mainland.</summary>
    public readonly double Sea;
    /// <summary>From 0 to 1. Only maps and the horizon show it.</summary>
    public readonly double Height;

    public Terrain(in Site site)
    {
        const double Lowland = 90_000, Scale = 1_400_000;
        this.site = site;
        Sea = Scale * Waves(5_200_000, 17, Seeds.Sea, 0.17, Lowland / Scale);
        Height = Sea > 0 ? Ridges() * Ramp(Sea / Lowland) : 0;
    }

    public static bool IsDry(Geo place) => new Terrain(Cloth.Under(place)).Dry > 0;

    /// <summary>To any water.</summary>
    public double Dry =>
        Math.Min(Shore,
            Math.Min(Math.Abs(River) + RiverGone - RiverHalfWidth, Math.Abs(Stream) + StreamGone - StreamHalfWidth));

    /// <summary>To standing water: sea or lake.</summary>
    public double Shore
    {
        get
        {
            double latitude = Math.Abs(site.SineOfLatitude);
            double shore = Math.Max(Sea, 6e7 * (latitude - 0.9945));
            if (site.Zoom >= IslandsFromZoom && shore < 1000) shore = Math.Max(shore, Island());
            if (site.Zoom < LakesFromZoom || Sea < -1000 || latitude > 0.91) return shore;
            double lake = 1300 * (0.6 - site.Wave(2300, Seeds.Lake) - 0.09 * site.Wave(420, Seeds.Lake + 1));
            return Math.Min(shore, lake + Math.Max(0, -Sea) + Math.Max(0, latitude - 0.9) * Far);
        }
    }

    /// <summary>To the middle of the river; the sign tells its two banks apart.</summary>
    public double River => site.Zoom < RiversFromZoom || Sea < -1000 ? Far : 240_000 / Math.Sqrt(8) * Waves(240_000, 8, Seeds.River);
    public double Stream => site.Zoom < StreamsFromZoom || Sea < -1000 ? Far : 11_000 / Math.Sqrt(6) * Waves(11_000, 6, Seeds.Stream);

    /// <summary>
    /// By how many metres they are narrower here: rivers spring below the mountains, and nothing flows over the
    /// islands.
    /// </summary>
    public double RiverGone => StreamGone + 60 * Ramp((Height - 0.42) / 0.1);
    public double StreamGone => Math.Max(0, -Sea) / 4;

    /// <summary>Ice at 0, tropics at 1.</summary>
    public double Warmth =>
        1.06 - 1.12 * site.SineOfLatitude * site.SineOfLatitude - 0.55 * Height
            + 0.16 * site.Wave(1_100_000, Seeds.Warmth);

    /// <summary>Desert at 0, jungle at 1.</summary>
    public double Wet =>
        0.56 + 0.55 * site.Wave(1_700_000, Seeds.Wet) + 0.22 * site.Wave(160_000, Seeds.Wet + 1) + 0.07 * site.Wave(4100, Seeds.Wet + 2);

    /// <summary>Above 0 in a wood.</summary>
    public double Wood(double warmth, double wet) => 1.1 * (wet - 0.62) - Ramp((0.16 - warmth) / 0.1)
        + 0.22 * site.Wave(420_000, Seeds.Wood) + 0.34 * site.Wave(60_000, Seeds.Wood + 1) + 0.5 * site.Wave(9000, Seeds.Wood + 2)
        + 0.6 * site.Wave(1500, Seeds.Wood + 3) + 0.35 * site.Wave(420, Seeds.Wood + 4) + 0.12 * site.Wave(110, Seeds.Wood + 5);

    /// <summary>Rises softly from 0 to 1.</summary>
    public static double Ramp(double t) => t <= 0 ? 0 : t >= 1 ? 1 : t * t * (3 - 2 * t);

    /// <summary>Sums ever shorter, lower waves, until the rest can bring it neither to the margin nor to 0.</summary>
    double Waves(double length, int count, int seed, double sum = 0, double margin = 0)
    {
        for (double share = 1; count-- > 0; share /= 2)
        {
            sum += site.Wave(length * share, seed++) * share;
            if (sum > 2.5 * share + margin || sum < -2.5 * share) break;
        }
        return sum;
    }

    double Ridges()
    {
        double sum = -0.12, share = 1;
        for (int k = 0; k < 9; k++, share *= 0.55)
        {
            double wave = site.Wave(1_500_000.0 / (1 << k), Seeds.Height + k);
            sum += share * (k < 2 ? wave : 0.35 - Math.Abs(wave));
        }
        return Math.Clamp(1.25 * sum, 0, 1);
    }

    /// <summary>
    /// The way to the shore of an island. One lies around every 16th crossing, so that every area has ground to own.
    /// </summary>
    double Island()
    {
        int u = Cloth.Cell(site.U + 8, 16) * 16;
        int v = Cloth.Cell(site.V + 8, 16) * 16;
        double east = Math.Abs(site.U - u);
        double south = Math.Abs(site.V - v);
        double radius = 4.4 + 2.2 * Chance.At(u, v, Seeds.Island)
            + 2.6 * site.Wave(1300, Seeds.Island + 1) + 2.2 * site.Wave(420, Seeds.Island + 2) + 0.5 * site.Wave(140, Seeds.Island + 3);
        double inland = (Math.Clamp(radius, 3.6, 7.1) - Math.Sqrt(east * east + south * south)) * site.Metres;
        return double.Lerp(inland, -60, Ramp((Math.Max(east, south) - 6.6) / 1.4));
    }
}
