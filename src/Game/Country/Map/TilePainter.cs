using System.Numerics;
using System.Runtime.InteropServices;
using Engine;

namespace Game.Country;

/// <summary>A tile of the flat map, which has 2^zoom of them in each direction.</summary>
readonly record struct MapTile(int Zoom, int X, int Y)
{
    /// <summary>Width and height in pixels.</summary>
    public const int Size = 256;

    /// <summary>Its width and height on the map, in grid units.</summary>
    public int GridUnits => 1 << WarpedGrid.Zoom - Zoom;

    public MapTile Coarser(int steps) => new(Zoom - steps, X >> steps, Y >> steps);
}

/// <summary>
/// Paints the tiles of the flat map in the background, and caches those that were shown last. If nothing is drawn, it
/// paints none.
/// </summary>
public sealed class TilePainter : Component
{
    const int MaxCached = 96;
    /// <summary>How many zoom levels coarser the tile is that is painted before a missing one.</summary>
    const int CoarseSteps = 2;
    static readonly Bitmap blank = new(1, 1, [Palette.Meadow]);
    static readonly Bitmap outside = new(1, 1, [Palette.Ice]);

    sealed record Painted(Bitmap Bitmap, List<MapName> Names)
    {
        public int LastShown = Clock.Frame;
    }

    readonly Dictionary<MapTile, Painted> painted = [];
    readonly List<MapTile> requested = [];
    readonly WorkerThread<MapTile, Painted> worker = new(Paint);

    /// <summary>
    /// Shows a tile. Call this in every frame in which the tile is visible, for the most important tiles first. Until
    /// it is painted, part of a coarser tile is shown instead.
    /// </summary>
    /// <returns>False if the tile is still to be painted.</returns>
    public bool Show(Picture picture, int zoom, int x, int y)
    {
        bool exists = y >= 0 && y < 1 << zoom;
        picture.Bitmap = exists ? blank : outside;
        picture.Part = new(0, 0, 1, 1);
        if (!exists || Device.RenderMode == RenderMode.None) return true;
        var tile = new MapTile(zoom, x & (1 << zoom) - 1, y);
        if (Device.RenderMode == RenderMode.Capture && !painted.ContainsKey(tile)) Cache(tile, Paint(tile));
        for (int steps = 0; steps <= Math.Min(zoom, 2 * CoarseSteps); steps++)
        {
            if (!painted.TryGetValue(tile.Coarser(steps), out var found))
            {
                if (steps == 0) requested.Add(tile);
                continue;
            }
            int parts = 1 << steps;
            picture.Bitmap = found.Bitmap;
            picture.Part = new Vector4(tile.X % parts, tile.Y % parts, 1, 1) / parts;
            found.LastShown = Clock.Frame;
            return steps == 0;
        }
        // first request a coarse tile, which fills the gaps of sixteen tiles
        if (zoom >= CoarseSteps && !requested.Contains(tile.Coarser(CoarseSteps)))
            requested.Insert(0, tile.Coarser(CoarseSteps));
        return false;
    }

    /// <summary>The settlements to label; empty until the tile is painted.</summary>
    public IReadOnlyList<MapName> NamesOn(int zoom, int x, int y) =>
        painted.TryGetValue(new(zoom, x & (1 << zoom) - 1, y), out var tile) ? tile.Names : Array.Empty<MapName>();

    protected override void OnLateUpdate()
    {
        while (worker.TryTake(wait: false) is var (tile, result))
        {
            Cache(tile, result);
            requested.Remove(tile);
        }
        worker.Request(CollectionsMarshal.AsSpan(requested));
        requested.Clear();
    }

    static Painted Paint(MapTile tile)
    {
        var land = new TileLand(tile);
        return new(TileArt.Paint(land), MapName.FindOn(land));
    }

    void Cache(MapTile tile, Painted result)
    {
        // visible tiles are never removed: a very wide window shows more than the cache is meant for
        while (painted.Count >= MaxCached)
        {
            var oldest = painted.MinBy(static one => one.Value.LastShown);
            if (oldest.Value.LastShown >= Clock.Frame - 1) break;
            painted.Remove(oldest.Key);
        }
        painted[tile] = result;
    }

    protected override void OnDestroy() => worker.Dispose();
}
