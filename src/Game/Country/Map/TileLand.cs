using System.Numerics;

namespace Game.Country;

/// <summary>The terrain of a tile and a margin around it, sampled every few pixels and interpolated.</summary>
sealed class TileLand
{
    public const int Margin = 16;
    /// <summary>Pixels between two samples of the terrain, and between two points of the grid.</summary>
    const int Step = 4, GridStep = 16;
    /// <summary>Number of these samples and points in each direction.</summary>
    const int Count = (MapTile.Size + 2 * Margin) / Step + 1;
    const int GridCount = (MapTile.Size + 2 * Margin) / GridStep + 1;

    /// <summary>The values of one property at all samples.</summary>
    public sealed class Layer
    {
        readonly float[] values = new float[Count * Count];

        public double this[int sample] { set => values[sample] = (float)value; }

        public float At(Vector2 pixel) => Interpolate(pixel, out _);

        /// <summary>Distance in pixels to where the value is 0, which makes borders sharp at any zoom.</summary>
        public float BorderDistance(Vector2 pixel) =>
            Interpolate(pixel, out var slope) / Math.Max(slope.Length(), 1e-9f);

        /// <param name="slope">Change of the value per pixel, east and south.</param>
        public float Interpolate(Vector2 pixel, out Vector2 slope)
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

    public readonly Layer Shore = new(), River = new(), RiverNarrowing = new(), Stream = new(),
        StreamNarrowing = new();
    public readonly Layer Depth = new();
    public readonly Layer Height = new(), Warmth = new(), Humidity = new(), Wood = new(), Closeness = new(),
        Farmland = new();
    readonly Vector4[] colours = new Vector4[Count * Count];
    readonly (double U, double V)[] grid = new (double, double)[GridCount * GridCount];
    readonly (double West, double North, double East, double South) bounds;

    public TileLand(MapTile tile)
    {
        Tile = tile;
        GridUnitsPerPixel = (double)tile.GridUnits / MapTile.Size;
        for (int i = 0; i < grid.Length; i++)
        {
            var site = WarpedGrid.Unwarp((double)tile.X * tile.GridUnits
                + (i % GridCount * GridStep - Margin) * GridUnitsPerPixel,
                (double)tile.Y * tile.GridUnits + (i / GridCount * GridStep - Margin) * GridUnitsPerPixel, tile.Zoom);
            grid[i] = (site.U, site.V);
        }
        bounds = (grid.Min(static point => point.U), grid.Min(static point => point.V),
            grid.Max(static point => point.U), grid.Max(static point => point.V));
        MetresPerPixel = (float)(new Site(0, (tile.Y + 0.5) * tile.GridUnits).Metres * GridUnitsPerPixel);
        for (int i = 0; i < colours.Length; i++) Sample(i);
    }

    public MapTile Tile { get; }
    public double GridUnitsPerPixel { get; }
    public float MetresPerPixel { get; }

    public (double U, double V) GridAt(Vector2 pixel)
    {
        var (i, s, t) = Find(pixel, GridStep, GridCount);
        var a = grid[i];
        var b = grid[i + 1];
        var c = grid[i + GridCount];
        var d = grid[i + GridCount + 1];
        return (double.Lerp(double.Lerp(a.U, b.U, s), double.Lerp(c.U, d.U, s), t),
            double.Lerp(double.Lerp(a.V, b.V, s), double.Lerp(c.V, d.V, s), t));
    }

    public Vector4 GroundAt(Vector2 pixel)
    {
        var (i, s, t) = Find(pixel, Step, Count);
        return Vector4.Lerp(Vector4.Lerp(colours[i], colours[i + 1], s),
            Vector4.Lerp(colours[i + Count], colours[i + Count + 1], s), t);
    }

    /// <summary>Converts a point of the regular grid to a pixel.</summary>
    public Vector2 PixelOf(double u, double v) => PixelOfMapPoint(WarpedGrid.Warp(new(u, v, Tile.Zoom)));

    public Vector2 PixelOfMapPoint((double X, double Y) mapPoint) =>
        new((float)(mapPoint.X / GridUnitsPerPixel - (double)Tile.X * MapTile.Size),
            (float)(mapPoint.Y / GridUnitsPerPixel - (double)Tile.Y * MapTile.Size));

    /// <summary>True if a pixel is on the tile or its margin.</summary>
    public static bool Contains(Vector2 pixel) =>
        Math.Min(pixel.X, pixel.Y) >= -Margin && Math.Max(pixel.X, pixel.Y) <= MapTile.Size + Margin;

    public IEnumerable<Settlement> Settlements(SettlementRank rank) =>
        Settlement.Within(rank, bounds.West, bounds.North, bounds.East, bounds.South);

    /// <summary>The cells of this size that touch the tile, and this many more on each side.</summary>
    public IEnumerable<(int Column, int Row)> Cells(int gridUnits, int margin) =>
        WarpedGrid.Cells(gridUnits, bounds.West - margin * gridUnits, bounds.North - margin * gridUnits,
            bounds.East + margin * gridUnits, bounds.South + margin * gridUnits);

    public List<Block> Blocks()
    {
        List<Block> blocks = [];
        Block.AddWithin(bounds.West, bounds.North, bounds.East, bounds.South, blocks);
        return blocks;
    }

    void Sample(int i)
    {
        var (u, v) = GridAt(new(i % Count * Step - Margin, i / Count * Step - Margin));
        var site = new Site(u, v, Tile.Zoom);
        var land = new Terrain(site);
        // far from water the terrain's distances jump, which would look like a border
        double far = Math.Max(120, 14 * MetresPerPixel);
        double warmth = land.Warmth;
        double humidity = land.Humidity;
        double closeness = Tile.Zoom < 10 ? -2
            : Settlement.Closeness(u, v, Tile.Zoom < 13 ? SettlementRank.Town : SettlementRank.Village);
        Shore[i] = Math.Clamp(land.Shore, -far, far);
        River[i] = Math.Clamp(land.River, -far, far);
        Stream[i] = Math.Clamp(land.Stream, -far, far);
        RiverNarrowing[i] = land.RiverNarrowing;
        StreamNarrowing[i] = land.StreamNarrowing;
        Depth[i] = Terrain.SmoothStep(-land.Sea / 110_000);
        Height[i] = land.Height;
        Warmth[i] = warmth;
        Humidity[i] = humidity;
        Wood[i] = land.Wood(warmth, humidity);
        Closeness[i] = closeness;
        if (Tile.Zoom is 13 or 14) Farmland[i] = BlockPlan.Farmland(site, warmth, humidity, closeness);
        colours[i] = Palette.OpenGround(warmth, humidity)
            .Raised(land.Height * Terrain.SmoothStep((14 - Tile.Zoom) / 4.0)).ToVector();
    }

    /// <summary>
    /// Finds the sample north-west of a pixel, and where the pixel is between it and the next ones, from 0 to 1.
    /// </summary>
    static (int Sample, float East, float South) Find(Vector2 pixel, int step, int count)
    {
        var cell = (pixel + new Vector2(Margin)) / step;
        int column = Math.Clamp((int)cell.X, 0, count - 2);
        int row = Math.Clamp((int)cell.Y, 0, count - 2);
        return (row * count + column, cell.X - column, cell.Y - row);
    }
}
