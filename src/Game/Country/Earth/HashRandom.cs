namespace Game.Country;

/// <summary>
/// Random numbers from a hash: the same arguments give the same number for everyone, at any time and on any thread.
/// </summary>
public static class HashRandom
{
    const uint WorldSeed = 26956000;

    /// <summary>Returns a number from 0 up to, but not including, 1.</summary>
    public static double Of(long a, long b, int seed) =>
        (Mix((uint)a * 0x9E3779B1 ^ (uint)b * 0x85EBCA77 ^ Salt(seed)) >> 8) / (double)(1 << 24);

    /// <summary>Returns an integer from 0 up to, but not including, count.</summary>
    public static int Pick(long a, long b, int seed, int count) => (int)(Of(a, b, seed) * count);

    /// <summary>The number for a crossing of the grid, which wraps around at the date line.</summary>
    internal static double At(int u, int v, int seed) => Of(u & WarpedGrid.Circumference - 1, v, seed);

    internal static uint Salt(int seed) => ((uint)seed + WorldSeed) * 0xC2B2AE3D;

    internal static uint Mix(uint bits)
    {
        bits = (bits ^ bits >> 15) * 0x2C1B3C6D;
        bits = (bits ^ bits >> 12) * 0x297A2D39;
        return bits ^ bits >> 15;
    }
}

/// <summary>
/// The first seed for each use of random numbers; they are at least 100 apart. The irregular ones were chosen to put
/// the start into a mild village by a river, near a coast. Any change here changes everybody's country, with the trees
/// that players have planted in it.
/// </summary>
static class Seeds
{
    public const int Warp = 54072, Sea = 31137, Warmth = 50035, River = 64256;
    public const int Stream = 90000, Humidity = 70004, Wood = 80141;
    public const int Island = 100, Lake = 200, Height = 300, Trees = 600, Mottle = 700;
    public const int Settlement = 800, Route = 900, Street = 1000, Name = 1100, Roof = 1200, Symbol = 1300,
        Tint = 1400;
    public const int Block = 2000;
}
