namespace Server;

/// <summary>The home tiles of all players. Near them, rivals own less land, and with weaker guards.</summary>
sealed class Homes
{
    /// <summary>The side of a block, in tiles, for fast searches. Homes farther away have no effect anyway.</summary>
    const int BlockSize = 16;

    readonly Dictionary<(int X, int Y), HashSet<AreaTile>> blocks = [];

    static (int X, int Y) BlockOf(AreaTile tile, int east = 0, int south = 0) =>
        ((tile.X + east * BlockSize & AreaTile.TilesPerSide - 1) / BlockSize, tile.Y / BlockSize + south);

    public void Add(AreaTile home)
    {
        if (!blocks.TryGetValue(BlockOf(home), out var block)) blocks[BlockOf(home)] = block = [];
        block.Add(home);
    }

    /// <summary>Returns the distance to the nearest home in tiles, or int.MaxValue if none is near.</summary>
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
