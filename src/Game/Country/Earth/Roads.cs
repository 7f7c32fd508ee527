namespace Game.Country;

public enum Road { None, Lane, Street, Main, Highway }

/// <summary>
/// Decides which grid lines are roads. Every 16th line is at least a street. Main roads follow these lines from town
/// to town, highways follow every 128th line from city to city. Small streets end at larger ones, and lanes are only
/// in settlements.
/// </summary>
public static class Roads
{
    public const int MaxRouteLength = 24;

    /// <summary>Width of a road in metres, without its edges.</summary>
    public static float Width(this Road road) =>
        road switch { Road.None => 0, Road.Lane => 6.5f, Road.Street => 8.5f, Road.Main => 11, _ => 14 };

    /// <summary>True if the road on this grid line crosses water on bridges. Smaller roads end at the water.</summary>
    public static bool HasBridges(int u, int v, bool south) => (south ? u : v) % 16 == 0;

    /// <summary>The road that leads from a crossing to the east or south, ignoring water.</summary>
    /// <param name="south">True for the road to the south, false for the one to the east.</param>
    public static Road From(int u, int v, bool south)
    {
        int line = south ? u : v;
        int seed = Seeds.Street + (south ? 1 : 0);
        if (line % 128 == 0 && IsOnRoute(SettlementRank.City, u, v, south)) return Road.Highway;
        if (line % 16 == 0) return IsOnRoute(SettlementRank.Town, u, v, south) ? Road.Main : Road.Street;
        if (line % 4 == 0 && HashRandom.At(south ? u : u & ~15, south ? v & ~15 : v, seed) < 0.3) return Road.Street;
        return HashRandom.At(u, v, seed + 2) < 0.93
            && Settlement.Closeness(south ? u : u + 0.5, south ? v + 0.5 : v) > 0.04
                ? Road.Lane
                : Road.None;
    }

    /// <summary>
    /// Finds the route from the town or city of a cell to the next one east or south. Returns its crossings, or none
    /// if the two are not connected.
    /// </summary>
    public static Span<(int U, int V)> FindRoute(SettlementRank rank, int column, int row, bool south,
        Span<(int U, int V)> buffer)
    {
        int cellSize = Settlement.CellSize(rank);
        int step = cellSize / 8;
        int seed = Seeds.Route + 10 * (int)rank + (south ? 1 : 0);
        int count = 0;
        if (HashRandom.At(column * cellSize, row * cellSize, seed) > 0.74) return [];
        var from = Settlement.In(rank, column, row);
        var to = Settlement.In(rank, column + (south ? 0 : 1), row + (south ? 1 : 0));
        var (u, v) = buffer[count++] = (from.U, from.V);
        while (u != to.U || v != to.V)
        {
            int across = Math.Abs(to.U - u);
            int down = Math.Abs(to.V - v);
            if (HashRandom.At(u, v, seed + 2) * (across + down) < across) u += Math.Sign(to.U - u) * step;
            else v += Math.Sign(to.V - v) * step;
            buffer[count++] = (u, v);
        }
        return buffer[..count];
    }

    static bool IsOnRoute(SettlementRank rank, int u, int v, bool south)
    {
        int cellSize = Settlement.CellSize(rank);
        int step = cellSize / 8;
        int column = WarpedGrid.Cell(u + cellSize / 2, cellSize);
        int row = WarpedGrid.Cell(v + cellSize / 2, cellSize);
        var start = (U: u & -step, V: v & -step);
        var end = south ? (start.U, start.V + step) : (start.U + step, start.V);
        Span<(int U, int V)> buffer = stackalloc (int, int)[MaxRouteLength];
        foreach (var (west, north, isSouthward) in
            (ReadOnlySpan<(int, int, bool)>)[(0, 0, false), (1, 0, false), (0, 0, true), (0, 1, true)])
        {
            var route = FindRoute(rank, column - west, row - north, isSouthward, buffer);
            if (route.Contains(start) && route.Contains(end)) return true;
        }
        return false;
    }
}
