namespace Game.Country;

public enum SettlementRank { Village, Town, City }

/// <summary>Houses around a square at the crossing U, V. A radius of 0 grid units means that there is none.</summary>
public readonly record struct Settlement(SettlementRank Rank, int U, int V, double Radius)
{
    /// <summary>
    /// For each rank: the width in grid units of the cells, which have room for one settlement each; how many eighths
    /// of that a settlement may be away from its cell's corner, so that the map looks less regular; the fraction of
    /// cells that have a settlement; and the smallest and largest radius.
    /// </summary>
    static readonly (int CellSize, int MaxOffset, double Probability, double MinRadius, double MaxRadius)[] ranks =
        [(16, 0, 0.62, 2.4, 6.6), (128, 2, 0.9, 7, 15), (1024, 3, 1, 26, 60)];

    public static int CellSize(SettlementRank rank) => ranks[(int)rank].CellSize;

    /// <summary>Returns the settlement of a rank in a cell. Its radius is 0 if the cell has none.</summary>
    public static Settlement In(SettlementRank rank, int column, int row)
    {
        var (cellSize, maxOffset, probability, minRadius, maxRadius) = ranks[(int)rank];
        int u = column * cellSize;
        int v = row * cellSize;
        int seed = Seeds.Settlement + 10 * (int)rank;
        double size = HashRandom.At(u, v, seed);
        double radius = HashRandom.At(u, v, seed + 1) < probability
            ? minRadius + (maxRadius - minRadius) * size * size
            : 0;
        return new(rank, u + Offset(seed + 2), v + Offset(seed + 3), radius);

        int Offset(int seed) =>
            maxOffset == 0 ? 0 : ((int)(HashRandom.At(u, v, seed) * (2 * maxOffset + 1)) - maxOffset) * cellSize / 8;
    }

    /// <summary>Returns the settlements of a rank in a part of the grid, and some just outside it.</summary>
    public static IEnumerable<Settlement> Within(SettlementRank rank, double west, double north, double east,
        double south) =>
        WarpedGrid.Cells(CellSize(rank), west, north, east + CellSize(rank), south + CellSize(rank))
            .Select(cell => In(rank, cell.Column, cell.Row)).Where(static settlement => settlement.Radius > 0);

    /// <summary>How far a point is inside a settlement: 1 in the middle, 0 at the edge, down to -2 outside.</summary>
    public static double Closeness(double u, double v, SettlementRank minRank = SettlementRank.Village)
    {
        double closeness = -2;
        for (var rank = minRank; rank <= SettlementRank.City; rank++)
            for (int corner = 0; corner < 4; corner++)
            {
                int column = WarpedGrid.Cell(u, CellSize(rank)) + corner % 2;
                int row = WarpedGrid.Cell(v, CellSize(rank)) + corner / 2;
                closeness = Math.Max(closeness, In(rank, column, row).OwnCloseness(u, v));
            }
        return closeness;
    }

    /// <summary>
    /// Like <see cref="Closeness"/>, for this settlement only. It leans to one side and has three lobes.
    /// </summary>
    double OwnCloseness(double u, double v)
    {
        double distance = Math.Sqrt((u - U) * (u - U) + (v - V) * (v - V));
        if (distance >= 4 * Radius) return -2;
        if (distance == 0) return 1;
        double cos = (u - U) / distance;
        double sin = (v - V) / distance;
        // the second line makes the lobes: cosine and sine of three times the angle
        double bulge = Lean(0) * cos + Lean(1) * sin
            + 0.6 * (Lean(2) * cos * (4 * cos * cos - 3) + Lean(3) * sin * (3 - 4 * sin * sin));
        return 1 - distance / (Radius * (1 + 0.55 * bulge));
    }

    double Lean(int index) => HashRandom.At(U, V, Seeds.Settlement + 50 + index) - 0.5;
}
