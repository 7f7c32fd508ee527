using System.Numerics;
using Engine;

namespace Game.Country;

enum Side { North, West, South, East }

/// <param name="At">Metres east and north of the block's middle.</param>
/// <param name="Dry">Metres to the water.</param>
readonly record struct GroundPoint(Vector2 At, float Dry, Colour Colour)
{
    public static GroundPoint Between(in GroundPoint a, in GroundPoint b, float share) =>
        new(Vector2.Lerp(a.At, b.At, share), float.Lerp(a.Dry, b.Dry, share), Colour.Lerp(a.Colour, b.Colour, share));
}

/// <summary>
/// How a block lies: its ground at seven by seven points, and the roads around it. A share runs from 0 to 1, east and
/// south.
/// </summary>
sealed class BlockShape
{
    public const int Cells = 6;
    public const float RoadEdge = 0.7f;

    readonly GroundPoint[] points = new GroundPoint[(Cells + 1) * (Cells + 1)];
    readonly Road[] roads = new Road[4];

    public BlockShape(Block block)
    {
        Block = block;
        Middle = SiteAt(new(0.5f));
        Anchor = Cloth.Crumple(Middle);
        for (int i = 0; i < points.Length; i++) points[i] = Survey(i % (Cells + 1), i / (Cells + 1));
        if (Block.SideAt(block.V - 1) > block.Side) Straighten(0);
        if (Block.SideAt(block.V + block.Side) > block.Side) Straighten(Cells);
        for (var side = Side.North; side <= Side.East; side++) roads[(int)side] = FindRoad(side);
        foreach (var point in points)
        {
            Wettest = Math.Min(Wettest, point.Dry);
            Driest = Math.Max(Driest, point.Dry);
        }
        Size = new(Vector2.Distance(this[0, Cells / 2].At, this[Cells, Cells / 2].At),
            Vector2.Distance(this[Cells / 2, 0].At, this[Cells / 2, Cells].At));
    }

    public Block Block { get; }
    public Site Middle { get; }
    /// <summary>Its middle on the map.</summary>
    public (double X, double Y) Anchor { get; }
    /// <summary>Width and depth in metres.</summary>
    public Vector2 Size { get; }
    public float Wettest { get; } = float.MaxValue;
    public float Driest { get; } = float.MinValue;

    public GroundPoint this[int column, int row] => points[row * (Cells + 1) + column];
    public Road this[Side side] => roads[(int)side];

    public GroundPoint Along(Side side, int step) =>
        side switch { Side.North => this[step, 0], Side.West => this[0, step], Side.South => this[step, Cells], _ => this[Cells, step] };

    /// <summary>How many metres of the road on that side lie in this block.</summary>
    public float Verge(Side side) => this[side] == Road.None ? 0 : this[side].Width() / 2 + RoadEdge;

    public Site SiteAt(Vector2 share) => new(Block.U + (double)share.X * Block.Side, Block.V + (double)share.Y * Block.Side);
    public Vector2 FromMap((double X, double Y) at) =>
        new((float)((at.X - Anchor.X) * Middle.Metres), (float)((Anchor.Y - at.Y) * Middle.Metres));

    public GroundPoint At(Vector2 share)
    {
        var at = share * Cells;
        int column = Math.Clamp((int)at.X, 0, Cells - 1);
        int row = Math.Clamp((int)at.Y, 0, Cells - 1);
        return GroundPoint.Between(GroundPoint.Between(this[column, row], this[column + 1, row], at.X - column),
            GroundPoint.Between(this[column, row + 1], this[column + 1, row + 1], at.X - column), at.Y - row);
    }

    /// <summary>The way from a place to the nearest edge of a road, and its length: below 0 on the road.</summary>
    public (Vector2 Way, float Distance) ToRoad(Vector2 at)
    {
        var nearest = (Way: -Vector2.UnitY, Distance: float.MaxValue);
        for (var side = Side.North; side <= Side.East; side++)
            for (int step = 0; step < Cells && this[side] != Road.None; step += 2)
            {
                var way = Flat.Nearest(at, Along(side, step).At, Along(side, step + 2).At) - at;
                float distance = way.Length() - Verge(side);
                if (distance < nearest.Distance) nearest = (way / Math.Max(way.Length(), 1e-3f), distance);
            }
        return nearest;
    }

    /// <summary>Close to the water the terrain's rough distance is divided by its slope, or beaches would be of any width.</summary>
    public static float ToWater(in Site site, double dry)
    {
        const double Step = 0.005;
        if (Math.Abs(dry) > 40) return (float)dry;
        double east = new Terrain(new(site.U + Step, site.V)).Dry - dry;
        double south = new Terrain(new(site.U, site.V + Step)).Dry - dry;
        double slope = Math.Sqrt(east * east + south * south) / (Step * site.Metres);
        return (float)(dry / double.Lerp(Math.Clamp(slope, 0.3, 3), 1, Terrain.Ramp((Math.Abs(dry) - 15) / 25)));
    }

    GroundPoint Survey(int column, int row)
    {
        var site = new Site(Block.U + (double)column * Block.Side / Cells, Block.V + (double)row * Block.Side / Cells);
        var land = new Terrain(site);
        double warmth = land.Warmth;
        double wet = land.Wet;
        double yard = Terrain.Ramp(Settlement.Near(site.U, site.V) / 0.2 + 0.5);
        var colour = Palette.OpenGround(warmth, wet)
            .Mix(Palette.WoodFloor, 0.6 * Terrain.Ramp(land.Wood(warmth, wet) / 0.08 + 0.5) * Terrain.Ramp(warmth / 0.1 - 1) * (1 - yard))
            .Mix(Palette.Yard, 0.14 * yard * Terrain.Ramp(warmth / 0.1 - 1));
        double mottle = site.Wave(34, Seeds.Mottle);
        return new(FromMap(Cloth.Crumple(site)), ToWater(site, land.Dry),
            mottle > 0 ? colour.Lighter(0.3 * mottle) : colour.Darker(-0.1 * mottle));
    }

    /// <summary>A neighbour of twice the size knows only every second point of the side that they share.</summary>
    void Straighten(int row)
    {
        for (int i = row * (Cells + 1) + 1; i < row * (Cells + 1) + Cells; i += 2)
            points[i] = GroundPoint.Between(points[i - 1], points[i + 1], 0.5f);
    }

    Road FindRoad(Side side)
    {
        int u = Block.U + (side == Side.East ? Block.Side : 0);
        int v = Block.V + (side == Side.South ? Block.Side : 0);
        bool south = side is Side.West or Side.East;
        for (int step = 0; step <= Cells && !Roads.HasBridges(u, v, south); step++)
            if (Along(side, step).Dry <= 9) return Road.None;
        return Roads.From(u, v, south);
    }
}

/// <summary>Geometry on the ground.</summary>
static class Flat
{
    public static Vector2 Nearest(Vector2 to, Vector2 from, Vector2 until)
    {
        float share = Vector2.Dot(to - from, until - from) / Math.Max(Vector2.DistanceSquared(from, until), 1e-9f);
        return Vector2.Lerp(from, until, Math.Clamp(share, 0, 1));
    }

    /// <summary>The direction at a share of a whole turn.</summary>
    public static Vector2 Way(float turn) => new(float.CosPi(2 * turn), float.SinPi(2 * turn));
    public static Vector2 Left(this Vector2 way) => new(-way.Y, way.X);
    public static Vector3 Up(this Vector2 at, float height) => new(at.X, height, at.Y);
    public static Vector2 Down(this Vector3 at) => new(at.X, at.Z);
}
