namespace Server;

/// <summary>Where players first stood. The computer's players are weakest near them.</summary>
sealed class Homes
{
    /// <summary>Homes are sought in blocks of so many tiles a side. None matters from farther away.</summary>
    const int Side = 16;

    readonly Dictionary<(int X, int Y), HashSet<AreaTile>> blocks = [];

    static (int X, int Y) BlockOf(AreaTile tile, int east = 0, int south = 0) =>
        ((tile.X + east * Side & AreaTile.Across - 1) / Side, tile.Y / Side + south);

    public void Add(AreaTile home)
    {
        if (!blocks.TryGetValue(BlockOf(home), out var block)) blocks[BlockOf(home)] = block = [];
        block.Add(home);
    }

    /// <summary>To the nearest home, or the largest number if none is near.</summary>
    public int DistanceTo(AreaTile tile)
    {
        int nearest = int.MaxValue;
        for (int east = -1; east <= 1; east++)
            for (int south = -1; south <= 1; south++)
                if (blocks.TryGetValue(BlockOf(tile, east, south), out var block))
                    foreach (var home in block) nearest = Math.Min(nearest, tile.DistanceTo(home));
        return nearest;
    }
}
