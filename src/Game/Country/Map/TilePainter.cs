using System.Numerics;
using System.Runtime.InteropServices;
using Engine;

namespace Game.Country;

/// <summary>A square of the flat map; there are 2 to the power of the zoom each way.</summary>
readonly record struct MapTile(int Zoom, int X, int Y)
{
    public const int Pixels = 256;

    /// <summary>Threads of the cloth from one side to the other.</summary>
    public int Threads => 1 << Cloth.Zoom - Zoom;

    public MapTile Coarser(int steps) => new(Zoom - steps, X >> steps, Y >> steps);
}

/// <summary>
/// Paints the tiles of the flat map in the background, and keeps those that were shown last. Where nobody watches it paints none.
/// </summary>
public sealed class TilePainter : Component
{
    const int Kept = 96, Overview = 2;
    static readonly Bitmap blank = new(1, 1, [Palette.Meadow]);
    static readonly Bitmap beyond = new(1, 1, [Palette.Ice]);

    sealed record Painted(Bitmap Bitmap, List<MapName> Names)
    {
        public int Shown = Clock.Frame;
    }

    readonly Dictionary<MapTile, Painted> painted = [];
    readonly List<MapTile> wanted = [];
    readonly Backroom<MapTile, Painted> backroom = new(Paint);

    /// <summary>
    /// To be called in every frame in which a tile is seen, the most important first. Until it is painted, a coarser one stands in.
    /// </summary>
    /// <returns>There is nothing to wait for.</returns>
    public bool Show(Picture picture, int zoom, int x, int y)
    {
        bool exists = y >= 0 && y < 1 << zoom;
        picture.Bitmap = exists ? blank : beyond;
        picture.Part = new(0, 0, 1, 1);
        if (!exists || Device.Audience == Audience.None) return true;
        var tile = new MapTile(zoom, x & (1 << zoom) - 1, y);
        if (Device.Audience == Audience.Gallery && !painted.ContainsKey(tile)) Keep(tile, Paint(tile));
        for (int steps = 0; steps <= Math.Min(zoom, 2 * Overview); steps++)
        {
            if (!painted.TryGetValue(tile.Coarser(steps), out var found))
            {
                if (steps == 0) wanted.Add(tile);
                continue;
            }
            int parts = 1 << steps;
            picture.Bitmap = found.Bitmap;
            picture.Part = new Vector4(tile.X % parts, tile.Y % parts, 1, 1) / parts;
            found.Shown = Clock.Frame;
            return steps == 0;
        }
        // one coarse tile fills the gaps of sixteen
        if (zoom >= Overview && !wanted.Contains(tile.Coarser(Overview))) wanted.Insert(0, tile.Coarser(Overview));
        return false;
    }

    /// <summary>The settlements to label; none until the tile is painted.</summary>
    public IReadOnlyList<MapName> NamesOn(int zoom, int x, int y) =>
        painted.TryGetValue(new(zoom, x & (1 << zoom) - 1, y), out var tile) ? tile.Names : Array.Empty<MapName>();

    protected override void OnLateUpdate()
    {
        while (backroom.Take(wait: false) is var (tile, work))
        {
            Keep(tile, work);
            wanted.Remove(tile);
        }
        backroom.Want(CollectionsMarshal.AsSpan(wanted));
        wanted.Clear();
    }

    static Painted Paint(MapTile tile)
    {
        var land = new TileLand(tile);
        return new(TileArt.Paint(land), MapName.On(land));
    }

    void Keep(MapTile tile, Painted work)
    {
        // what is seen stays: a very wide window shows more of them at once
        while (painted.Count >= Kept)
        {
            var oldest = painted.MinBy(static one => one.Value.Shown);
            if (oldest.Value.Shown >= Clock.Frame - 1) break;
            painted.Remove(oldest.Key);
        }
        painted[tile] = work;
    }

    protected override void OnDestroy() => backroom.Dispose();
}
