namespace Game.Country;

public enum SettlementRank { Village, Town, City }

/// <summary>Houses around a square at the crossing U, V. A radius of 0 threads means that nobody has settled there.</summary>
public readonly record struct Settlement(SettlementRank Rank, int U, int V, double Radius)
{
    /// <summary>
    /// For each rank: how many threads wide the cells are that hold one settlement each; by how many eighths of that it
    /// may stray from the corner of its cell, lest the map look ruled; the share of settled cells; and the radius.
    /// </summary>
    static readonly (int Apart, int Strays, double Settled, double Least, double Most)[] ranks =
        [(16, 0, 0.62, 2.4, 6.6), (128, 2, 0.9, 7, 15), (1024, 3, 1, 26, 60)];

    public static int Apart(SettlementRank rank) => ranks[(int)rank].Apart;

    public static Settlement In(SettlementRank rank, int column, int row)
    {
        var (apart, strays, settled, least, most) = ranks[(int)rank];
        int u = column * apart;
        int v = row * apart;
        int seed = Seeds.Settlement + 10 * (int)rank;
        double size = Chance.At(u, v, seed);
        double radius = Chance.At(u, v, seed + 1) < settled ? least + (most - least) * size * size : 0;
        return new(rank, u + Stray(seed + 2), v + Stray(seed + 3), radius);

        int Stray(int seed) => strays == 0 ? 0 : ((int)(Chance.At(u, v, seed) * (2 * strays + 1)) - strays) * apart / 8;
    }

    /// <summary>All of a rank in a part of the cloth, and some just outside.</summary>
    public static IEnumerable<Settlement> Within(SettlementRank rank, double west, double north, double east, double south) =>
        Cloth.Cells(Apart(rank), west, north, east + Apart(rank), south + Apart(rank))
            .Select(cell => In(rank, cell.Column, cell.Row)).Where(static settlement => settlement.Radius > 0);

    /// <summary>1 in the middle of a settlement, 0 at its edge, and down to -2 in the open country.</summary>
    public static double Near(double u, double v, SettlementRank least = SettlementRank.Village)
    {
        double near = -2;
        for (var rank = least; rank <= SettlementRank.City; rank++)
            for (int corner = 0; corner < 4; corner++)
            {
                int column = Cloth.Cell(u, Apart(rank)) + corner % 2;
                int row = Cloth.Cell(v, Apart(rank)) + corner / 2;
                near = Math.Max(near, In(rank, column, row).NearTo(u, v));
            }
        return near;
    }

    /// <summary>
    /// The same for this settlement alone. It is not round, but has grown to one side, and in three lobes.
    /// </summary>
    double NearTo(double u, double v)
    {
        double distance = Math.Sqrt((u - U) * (u - U) + (v - V) * (v - V));
        if (distance >= 4 * Radius) return -2;
        if (distance == 0) return 1;
        double cos = (u - U) / distance;
        double sin = (v - V) / distance;
        double bulge = Lean(0) * cos + Lean(1) * sin + 0.6 * (Lean(2) * cos * (4 * cos * cos - 3) + Lean(3) * sin * (3 - 4 * sin * sin));
        return 1 - distance / (Radius * (1 + 0.55 * bulge));
    }

    double Lean(int way) => Chance.At(U, V, Seeds.Settlement + 50 + way) - 0.5;
}
