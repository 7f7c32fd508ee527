using System.Numerics;
using Engine;

namespace Game.Country;

enum Side { North, West, South, East }

/// <summary>The ground at a point of a block.</summary>
/// <param name="Position">Metres east and north of the block's middle.</param>
/// <param name="WaterDistance">Distance to the water in metres; negative in the water.</param>
readonly record struct GroundPoint(Vector2 Position, float WaterDistance, Colour Colour)
{
    public static GroundPoint Lerp(in GroundPoint a, in GroundPoint b, float t) =>
        new(Vector2.Lerp(a.Position, b.Position, t), float.Lerp(a.WaterDistance, b.WaterDistance, t),
            Colour.Lerp(a.Colour, b.Colour, t));
}

/// <summary>
/// The shape of a block: its ground, sampled at 7 × 7 points, and the roads around it. Relative positions in a block
/// run from 0 to 1, east and south.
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
        MapCentre = WarpedGrid.Warp(Middle);
        for (int i = 0; i < points.Length; i++) points[i] = Sample(i % (Cells + 1), i / (Cells + 1));
        if (Block.SideAt(block.V - 1) > block.Side) AlignEdge(0);
        if (Block.SideAt(block.V + block.Side) > block.Side) AlignEdge(Cells);
        for (var side = Side.North; side <= Side.East; side++) roads[(int)side] = FindRoad(side);
        foreach (var point in points)
        {
            MinWaterDistance = Math.Min(MinWaterDistance, point.WaterDistance);
            MaxWaterDistance = Math.Max(MaxWaterDistance, point.WaterDistance);
        }
        Size = new(Vector2.Distance(this[0, Cells / 2].Position, this[Cells, Cells / 2].Position),
            Vector2.Distance(this[Cells / 2, 0].Position, this[Cells / 2, Cells].Position));
    }

    public Block Block { get; }
    public Site Middle { get; }
    /// <summary>The centre of the block on the map, in grid units.</summary>
    public (double X, double Y) MapCentre { get; }
    /// <summary>Width and depth in metres.</summary>
    public Vector2 Size { get; }
    public float MinWaterDistance { get; } = float.MaxValue;
    public float MaxWaterDistance { get; } = float.MinValue;

    public GroundPoint this[int column, int row] => points[row * (Cells + 1) + column];
    public Road this[Side side] => roads[(int)side];

    /// <summary>The point at a step, from 0 to <see cref="Cells"/>, along a side: east or south.</summary>
    public GroundPoint PointAlong(Side side, int step) =>
        side switch
        {
            Side.North => this[step, 0],
            Side.West => this[0, step],
            Side.South => this[step, Cells],
            _ => this[Cells, step],
        };

    /// <summary>Width in metres of the part of the road on this side that is in the block.</summary>
    public float RoadMargin(Side side) => this[side] == Road.None ? 0 : this[side].Width() / 2 + RoadEdge;

    public Site SiteAt(Vector2 relative) =>
        new(Block.U + (double)relative.X * Block.Side, Block.V + (double)relative.Y * Block.Side);

    /// <summary>Converts a point of the map, in grid units, to metres from the middle of the block.</summary>
    public Vector2 FromMap((double X, double Y) mapPoint) =>
        new((float)((mapPoint.X - MapCentre.X) * Middle.Metres), (float)((MapCentre.Y - mapPoint.Y) * Middle.Metres));

    public GroundPoint At(Vector2 relative)
    {
        var cell = relative * Cells;
        int column = Math.Clamp((int)cell.X, 0, Cells - 1);
        int row = Math.Clamp((int)cell.Y, 0, Cells - 1);
        return GroundPoint.Lerp(GroundPoint.Lerp(this[column, row], this[column + 1, row], cell.X - column),
            GroundPoint.Lerp(this[column, row + 1], this[column + 1, row + 1], cell.X - column), cell.Y - row);
    }

    /// <summary>Returns the direction and distance to the edge of the nearest road: negative on the road.</summary>
    public (Vector2 Direction, float Distance) FindNearestRoad(Vector2 position)
    {
        var nearest = (Direction: -Vector2.UnitY, Distance: float.MaxValue);
        for (var side = Side.North; side <= Side.East; side++)
            for (int step = 0; step < Cells && this[side] != Road.None; step += 2)
            {
                var start = PointAlong(side, step).Position;
                var end = PointAlong(side, step + 2).Position;
                var offset = Flat.NearestOnSegment(position, start, end) - position;
                float distance = offset.Length() - RoadMargin(side);
                if (distance < nearest.Distance) nearest = (offset / Math.Max(offset.Length(), 1e-3f), distance);
            }
        return nearest;
    }

    /// <summary>
    /// Returns the distance to the water in metres. Near water, the terrain's estimate is divided by its slope,
    /// otherwise beaches would vary in width.
    /// </summary>
    public static float RefineWaterDistance(in Site site, double estimate)
    {
        const double Step = 0.005;
        if (Math.Abs(estimate) > 40) return (float)estimate;
        double east = new Terrain(new(site.U + Step, site.V)).WaterDistance - estimate;
        double south = new Terrain(new(site.U, site.V + Step)).WaterDistance - estimate;
        double slope = Math.Sqrt(east * east + south * south) / (Step * site.Metres);
        return (float)(estimate / double.Lerp(Math.Clamp(slope, 0.3, 3), 1,
            Terrain.SmoothStep((Math.Abs(estimate) - 15) / 25)));
    }

    GroundPoint Sample(int column, int row)
    {
        var site = new Site(Block.U + (double)column * Block.Side / Cells, Block.V + (double)row * Block.Side / Cells);
        var land = new Terrain(site);
        double warmth = land.Warmth;
        double humidity = land.Humidity;
        double yard = Terrain.SmoothStep(Settlement.Closeness(site.U, site.V) / 0.2 + 0.5);
        var colour = Palette.OpenGround(warmth, humidity)
            .Mix(Palette.WoodFloor,
                0.6 * Terrain.SmoothStep(land.Wood(warmth, humidity) / 0.08 + 0.5)
                    * Terrain.SmoothStep(warmth / 0.1 - 1) * (1 - yard))
            .Mix(Palette.Yard, 0.14 * yard * Terrain.SmoothStep(warmth / 0.1 - 1));
        double mottle = site.Noise(34, Seeds.Mottle);
        return new(FromMap(WarpedGrid.Warp(site)), RefineWaterDistance(site, land.WaterDistance),
            mottle > 0 ? colour.Lighter(0.3 * mottle) : colour.Darker(-0.1 * mottle));
    }

    /// <summary>Aligns an edge with an adjacent block of twice the size, which has only every second point.</summary>
    void AlignEdge(int row)
    {
        for (int i = row * (Cells + 1) + 1; i < row * (Cells + 1) + Cells; i += 2)
            points[i] = GroundPoint.Lerp(points[i - 1], points[i + 1], 0.5f);
    }

    /// <summary>Returns the road on a side; none if it would reach water without a bridge.</summary>
    Road FindRoad(Side side)
    {
        int u = Block.U + (side == Side.East ? Block.Side : 0);
        int v = Block.V + (side == Side.South ? Block.Side : 0);
        bool runsSouth = side is Side.West or Side.East;
        for (int step = 0; step <= Cells && !Roads.HasBridges(u, v, runsSouth); step++)
            if (PointAlong(side, step).WaterDistance <= 9) return Road.None;
        return Roads.From(u, v, runsSouth);
    }
}

/// <summary>Geometry on the ground.</summary>
static class Flat
{
    /// <summary>Returns the point of a segment that is nearest to another point.</summary>
    public static Vector2 NearestOnSegment(Vector2 point, Vector2 start, Vector2 end)
    {
        float t = Vector2.Dot(point - start, end - start) / Math.Max(Vector2.DistanceSquared(start, end), 1e-9f);
        return Vector2.Lerp(start, end, Math.Clamp(t, 0, 1));
    }

    /// <summary>The unit vector at an angle, which is given as a fraction of a full turn.</summary>
    public static Vector2 Direction(float fraction) => new(float.CosPi(2 * fraction), float.SinPi(2 * fraction));
    /// <summary>Rotates a direction by 90° counter-clockwise, if y points north.</summary>
    public static Vector2 Left(this Vector2 direction) => new(-direction.Y, direction.X);
    /// <summary>Converts a position on the ground (east, north) to 3D, at this height.</summary>
    public static Vector3 AtHeight(this Vector2 position, float height) => new(position.X, height, position.Y);
    /// <summary>Projects a 3D position onto the ground: x and z become x and y.</summary>
    public static Vector2 ToGround(this Vector3 position) => new(position.X, position.Z);
}
