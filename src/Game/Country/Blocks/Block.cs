namespace Game.Country;

/// <summary>The ground between four crossings of the grid, identified by the north-western one.</summary>
public readonly record struct Block(int U, int V)
{
    /// <summary>
    /// Distance from the equator, in grid rows, from which blocks are 2, 4 and 8 grid units wide, as grid lines
    /// converge towards the poles: at latitudes 56.7°, 74.1° and 82.1°.
    /// </summary>
    const int Twice = 100_736, FourTimes = 164_352, EightTimes = 223_104;

    /// <summary>The length of its sides in grid units.</summary>
    public int Side => SideAt(V);

    /// <summary>The block with U wrapped around at the date line.</summary>
    public Block Wrapped => new(U & WarpedGrid.Circumference - 1, V);

    public static int SideAt(int v) =>
        Math.Abs(v + 0.5 - WarpedGrid.Circumference / 2) switch
        {
            < Twice => 1,
            < FourTimes => 2,
            < EightTimes => 4,
            _ => 8,
        };

    public static Block At(double u, double v)
    {
        int side = SideAt(WarpedGrid.Cell(v, 1));
        return new(WarpedGrid.Cell(u, side) * side, WarpedGrid.Cell(v, side) * side);
    }

    /// <summary>Adds all blocks that touch a part of the grid, from north to south.</summary>
    public static void AddWithin(double west, double north, double east, double south, List<Block> blocks)
    {
        for (int v = At(west, north).V; v <= south; v += SideAt(v))
            for (int u = At(west, v).U; u <= east; u += SideAt(v)) blocks.Add(new(u, v));
    }
}
