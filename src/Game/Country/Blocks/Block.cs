namespace Game.Country;

/// <summary>The ground between four crossings, known by its north-western one.</summary>
public readonly record struct Block(int U, int V)
{
    /// <summary>
    /// Rows from the equator at which blocks double, since threads draw together towards the poles: 56.7°, 74.1° and
    /// 82.1°.
    /// </summary>
    const int Twice = 100_736, FourTimes = 164_352, EightTimes = 223_104;

    /// <summary>The length of its sides in threads.</summary>
    public int Side => SideAt(V);

    /// <summary>The same block, counted from the date line.</summary>
    public Block Wrapped => new(U & Cloth.Around - 1, V);

    public static int SideAt(int v) =>
        Math.Abs(v + 0.5 - Cloth.Around / 2) switch { < Twice => 1, < FourTimes => 2, < EightTimes => 4, _ => 8 };

    public static Block At(double u, double v)
    {
        int side = SideAt(Cloth.Cell(v, 1));
        return new(Cloth.Cell(u, side) * side, Cloth.Cell(v, side) * side);
    }

    /// <summary>Adds all that touch a part of the cloth, from north to south.</summary>
    public static void Within(double west, double north, double east, double south, List<Block> blocks)
    {
        for (int v = At(west, north).V; v <= south; v += SideAt(v))
            for (int u = At(west, v).U; u <= east; u += SideAt(v)) blocks.Add(new(u, v));
    }
}
