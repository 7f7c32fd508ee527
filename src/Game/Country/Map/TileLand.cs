using System.Numerics;

namespace Game.Country;

/// <summary>The land under a tile and a margin around it: sampled every few pixels, and blended in between.</summary>
sealed class TileLand
{
    public const int Margin = 16;
    const int Step = 4, ClothStep = 16;
    const int Count = (MapTile.Pixels + 2 * Margin) / Step + 1;
    const int ClothCount = (MapTile.Pixels + 2 * Margin) / ClothStep + 1;

    /// <summary>One measure at every sample.</summary>
    public sealed class Layer
    {
        readonly float[] values = new float[Count * Count];

        public double this[int sample] { set => values[sample] = (float)value; }

        public float At(Vector2 pixel) => Blend(pixel, out _);

        /// <summary>Pixels to where it is 0, which makes borders sharp at any zoom.</summary>
        public float Border(Vector2 pixel) => Blend(pixel, out var slope) / Math.Max(slope.Length(), 1e-9f);

        /// <param name="slope">For each pixel east and south.</param>
        public float Blend(Vector2 pixel, out Vector2 slope)
        {
            var (i, s, t) = Find(pixel, Step, Count);
            float a = values[i];
            float b = values[i + 1];
            float c = values[i + Count];
            float d = values[i + Count + 1];
            float north = a + (b - a) * s;
            float south = c + (d - c) * s;
            slope = new Vector2(b - a + (d - c - b + a) * t, south - north) / Step;
            return north + (south - north) * t;
        }
    }

    public readonly Layer Shore = new(), River = new(), RiverGone = new(), Stream = new(), StreamGone = new();
    public readonly Layer Depth = new();
    public readonly Layer Height = new(), Warmth = new(), Wet = new(), Wood = new(), Near = new(), Farmland = new();
    readonly Vector4[] colours = new Vector4[Count * Count];
    readonly (double U, double V)[] cloth = new (double, double)[ClothCount * ClothCount];
    readonly (double West, double North, double East, double South) bounds;

    public TileLand(MapTile tile)
    {
        Tile = tile;
        ThreadsAPixel = (double)tile.Threads / MapTile.Pixels;
        for (int i = 0; i < cloth.Length; i++)
        {
            var site = Cloth.Smooth((double)tile.X * tile.Threads + (i % ClothCount * ClothStep - Margin) * ThreadsAPixel,
                (double)tile.Y * tile.Threads + (i / ClothCount * ClothStep - Margin) * ThreadsAPixel, tile.Zoom);
            cloth[i] = (site.U, site.V);
        }
        bounds = (cloth.Min(static at => at.U), cloth.Min(static at => at.V), cloth.Max(static at => at.U), cloth.Max(static at => at.V));
        MetresAPixel = (float)(new Site(0, (tile.Y + 0.5) * tile.Threads).Metres * ThreadsAPixel);
        for (int i = 0; i < colours.Length; i++) Sample(i);
    }

    public MapTile Tile { get; }
    public double ThreadsAPixel { get; }
    public float MetresAPixel { get; }

    public (double U, double V) ClothAt(Vector2 pixel)
    {
        var (i, s, t) = Find(pixel, ClothStep, ClothCount);
        var a = cloth[i];
        var b = cloth[i + 1];
        var c = cloth[i + ClothCount];
        var d = cloth[i + ClothCount + 1];
        return (double.Lerp(double.Lerp(a.U, b.U, s), double.Lerp(c.U, d.U, s), t),
            double.Lerp(double.Lerp(a.V, b.V, s), double.Lerp(c.V, d.V, s), t));
    }

    public Vector4 GroundAt(Vector2 pixel)
    {
        var (i, s, t) = Find(pixel, Step, Count);
        return Vector4.Lerp(Vector4.Lerp(colours[i], colours[i + 1], s), Vector4.Lerp(colours[i + Count], colours[i + Count + 1], s), t);
    }

    public Vector2 PixelOf(double u, double v) => PixelOf(Cloth.Crumple(new(u, v, Tile.Zoom)));

    public Vector2 PixelOf((double X, double Y) at) =>
        new((float)(at.X / ThreadsAPixel - (double)Tile.X * MapTile.Pixels),
            (float)(at.Y / ThreadsAPixel - (double)Tile.Y * MapTile.Pixels));

    /// <summary>It lies on the tile or on its margin.</summary>
    public static bool Knows(Vector2 pixel) =>
        Math.Min(pixel.X, pixel.Y) >= -Margin && Math.Max(pixel.X, pixel.Y) <= MapTile.Pixels + Margin;

    public IEnumerable<Settlement> Settlements(SettlementRank rank) =>
        Settlement.Within(rank, bounds.West, bounds.North, bounds.East, bounds.South);

    /// <summary>The cells of so many threads that touch it, and some more around them.</summary>
    public IEnumerable<(int Column, int Row)> Cells(int threads, int more) =>
        Cloth.Cells(threads, bounds.West - more * threads, bounds.North - more * threads, bounds.East + more * threads,
            bounds.South + more * threads);

    public List<Block> Blocks()
    {
        List<Block> blocks = [];
        Block.Within(bounds.West, bounds.North, bounds.East, bounds.South, blocks);
        return blocks;
    }

    void Sample(int i)
    {
        var (u, v) = ClothAt(new(i % Count * Step - Margin, i / Count * Step - Margin));
        var site = new Site(u, v, Tile.Zoom);
        var land = new Terrain(site);
        // far from water the terrain's distances jump, and a jump would look like a border
        double far = Math.Max(120, 14 * MetresAPixel);
        double warmth = land.Warmth;
        double wet = land.Wet;
        double near = Tile.Zoom < 10 ? -2 : Settlement.Near(u, v, Tile.Zoom < 13 ? SettlementRank.Town : SettlementRank.Village);
        Shore[i] = Math.Clamp(land.Shore, -far, far);
        River[i] = Math.Clamp(land.River, -far, far);
        Stream[i] = Math.Clamp(land.Stream, -far, far);
        RiverGone[i] = land.RiverGone;
        StreamGone[i] = land.StreamGone;
        Depth[i] = Terrain.Ramp(-land.Sea / 110_000);
        Height[i] = land.Height;
        Warmth[i] = warmth;
        Wet[i] = wet;
        Wood[i] = land.Wood(warmth, wet);
        Near[i] = near;
        if (Tile.Zoom is 13 or 14) Farmland[i] = BlockPlan.Farmland(site, warmth, wet, near);
        colours[i] = Palette.OpenGround(warmth, wet).Raised(land.Height * Terrain.Ramp((14 - Tile.Zoom) / 4.0)).ToVector();
    }

    static (int Sample, float East, float South) Find(Vector2 pixel, int step, int count)
    {
        var at = (pixel + new Vector2(Margin)) / step;
        int column = Math.Clamp((int)at.X, 0, count - 2);
        int row = Math.Clamp((int)at.Y, 0, count - 2);
        return (row * count + column, at.X - column, at.Y - row);
    }
}
