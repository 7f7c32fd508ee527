namespace Game.Country;

public enum Road { None, Lane, Street, Main, Highway }

/// <summary>
/// Which threads are roads. Every 16th is a street at least. Main roads wind along these from town to town, highways along every 128th
/// from city to city. Small streets end at greater ones, and lanes lie within settlements.
/// </summary>
public static class Roads
{
    public const int LongestRoute = 24;

    /// <summary>In metres, without the edges.</summary>
    public static float Width(this Road road) =>
        road switch { Road.None => 0, Road.Lane => 6.5f, Road.Street => 8.5f, Road.Main => 11, _ => 14 };

    /// <summary>Whether a road crosses water there: lesser ones stop short of it.</summary>
    public static bool HasBridges(int u, int v, bool south) => (south ? u : v) % 16 == 0;

    /// <summary>The road that leaves a crossing to the east or to the south, were all the land dry.</summary>
    public static Road From(int u, int v, bool south)
    {
        int thread = south ? u : v;
        int seed = Seeds.Street + (south ? 1 : 0);
        if (thread % 128 == 0 && IsOnRoute(SettlementRank.City, u, v, south)) return Road.Highway;
        if (thread % 16 == 0) return IsOnRoute(SettlementRank.Town, u, v, south) ? Road.Main : Road.Street;
        if (thread % 4 == 0 && Chance.At(south ? u : u & ~15, south ? v & ~15 : v, seed) < 0.3) return Road.Street;
        return Chance.At(u, v, seed + 2) < 0.93 && Settlement.Near(south ? u : u + 0.5, south ? v + 0.5 : v) > 0.04 ? Road.Lane : Road.None;
    }

    /// <summary>
    /// The crossings on the way from the town or city of a cell to the next one east or south; none where they are not
    /// linked.
    /// </summary>
    public static Span<(int U, int V)> Route(SettlementRank rank, int column, int row, bool south, Span<(int U, int V)> room)
    {
        int apart = Settlement.Apart(rank);
        int step = apart / 8;
        int seed = Seeds.Route + 10 * (int)rank + (south ? 1 : 0);
        int count = 0;
        if (Chance.At(column * apart, row * apart, seed) > 0.74) return [];
        var from = Settlement.In(rank, column, row);
        var to = Settlement.In(rank, column + (south ? 0 : 1), row + (south ? 1 : 0));
        var (u, v) = room[count++] = (from.U, from.V);
        while (u != to.U || v != to.V)
        {
            int across = Math.Abs(to.U - u);
            int down = Math.Abs(to.V - v);
            if (Chance.At(u, v, seed + 2) * (across + down) < across) u += Math.Sign(to.U - u) * step;
            else v += Math.Sign(to.V - v) * step;
            room[count++] = (u, v);
        }
        return room[..count];
    }

    static bool IsOnRoute(SettlementRank rank, int u, int v, bool south)
    {
        int apart = Settlement.Apart(rank);
        int step = apart / 8;
        int column = Cloth.Cell(u + apart / 2, apart);
        int row = Cloth.Cell(v + apart / 2, apart);
        var start = (U: u & -step, V: v & -step);
        var end = south ? (start.U, start.V + step) : (start.U + step, start.V);
        Span<(int U, int V)> room = stackalloc (int, int)[LongestRoute];
        foreach (var (west, north, down) in (ReadOnlySpan<(int, int, bool)>)[(0, 0, false), (1, 0, false), (0, 0, true), (0, 1, true)])
        {
            var route = Route(rank, column - west, row - north, down, room);
            if (route.Contains(start) && route.Contains(end)) return true;
        }
        return false;
    }
}
