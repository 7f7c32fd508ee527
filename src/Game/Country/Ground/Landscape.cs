using System.Numerics;
using Engine;

namespace Game.Country;

/// <summary>
/// The country in 3D around a node that walks through it. The landscape's own node must stay at the world's origin. If
/// nothing is drawn, it builds nothing, but can still tell where there is free space.
/// </summary>
public sealed class Landscape : Component
{
    const int MaxCachedPlans = 96;

    /// <summary>The walker's node, around which the country is built.</summary>
    public Node? Walker;
    /// <summary>A second node, for example a creature beside the walker, for which obstacles shrink too.</summary>
    public Node? Companion;
    /// <summary>The camera, whose sky colours are set. Tall things between it and the walker shrink.</summary>
    public Camera? Camera;

    readonly Dictionary<Block, BlockPlan> plans = [];
    WorldOrigin origin = new(Geo.Start);
    bool hasOrigin;
    Vector3 lastWalker;
    BlockStreamer blocks = null!;
    Horizon horizon = null!;

    /// <summary>False after a new origin or a jump, until everything around the walker is built.</summary>
    public bool IsReady => hasOrigin && (Device.RenderMode == RenderMode.None || blocks.IsReady && horizon.IsReady);

    /// <summary>Sets the position on the earth of the world's origin. Nothing is built before that.</summary>
    public void SetOrigin(Geo position)
    {
        origin = new(position);
        hasOrigin = true;
        blocks.SetOrigin(origin);
    }

    public bool IsDry(Vector3 position) => Terrain.IsDry(origin.ToGeo(position));

    /// <summary>True on water without a bridge.</summary>
    public bool IsOpenWater(Vector3 position) =>
        new Terrain(WarpedGrid.SiteAt(origin.ToGeo(position))).WaterDistance <= 0 && !IsOnRoad(position);

    public bool IsOnRoad(Vector3 position)
    {
        var geo = origin.ToGeo(position);
        var site = WarpedGrid.SiteAt(geo);
        var shape = PlanOf(Block.At(site.U, site.V)).Shape;
        return shape.FindNearestRoad(shape.FromMap(geo.ToTile(WarpedGrid.Zoom))).Distance <= 0;
    }

    /// <summary>
    /// Volumes of the ambient sounds at a position, from 0 to 1: water, a fountain, birds in the green, and wind
    /// in the mountains.
    /// </summary>
    public (float Water, float Fountain, float Birds, float Wind) AmbientVolumes(Vector3 position)
    {
        const double MaxWaterDistance = 70, MaxFountainDistance = 34; // as far as they can be heard, in metres
        const double Foothills = 0.3, Peaks = 0.6; // heights at which the wind begins and is loudest
        var geo = origin.ToGeo(position);
        var site = WarpedGrid.SiteAt(geo);
        var land = new Terrain(site);
        double waterDistance = land.WaterDistance;
        double fountainDistance = MaxFountainDistance;
        double warmth = land.Warmth;
        double height = Terrain.SmoothStep((land.Height - Foothills) / (Peaks - Foothills));
        foreach (int east in (ReadOnlySpan<int>)[-1, 1])
            foreach (int south in (ReadOnlySpan<int>)[-1, 1])
            {
                var plan = PlanOf(Block.At(site.U + east * MaxFountainDistance / site.Metres,
                    site.V + south * MaxFountainDistance / site.Metres));
                var here = plan.Shape.FromMap(geo.ToTile(WarpedGrid.Zoom));
                foreach (var thing in plan.Things)
                    if (thing.Prop == Prop.Fountain)
                        fountainDistance = Math.Min(fountainDistance, Vector2.Distance(thing.Position, here));
            }
        double green = waterDistance < 0 ? 0.2
            : Terrain.SmoothStep(warmth * 4)
                * (0.35 + 0.65 * Terrain.SmoothStep(0.5 + land.Wood(warmth, land.Humidity)));
        return ((float)Terrain.SmoothStep(1 - waterDistance / MaxWaterDistance),
            (float)Terrain.SmoothStep(1 - fountainDistance / MaxFountainDistance),
            (float)(green * (1 - height)), (float)height);
    }

    /// <summary>True if no water, tree, house or the like is within a radius. Roads and beds count as free.</summary>
    public bool IsFree(Vector3 position, float radius)
    {
        var geo = origin.ToGeo(position);
        var site = WarpedGrid.SiteAt(geo);
        if (BlockShape.RefineWaterDistance(site, new Terrain(site).WaterDistance) < radius) return false;
        double reach = (radius + 3) / site.Metres; // things near an edge extend into the next block
        // a town square lies around a crossing of every 16th grid line, and covers parts of all four blocks there; the
        // factor allows for the warped grid
        double squareReach = (radius + BlockPlan.SquareRadius) * 1.5 / site.Metres;
        var crossing = new Block(WarpedGrid.Cell(site.U + 8, 16) * 16, WarpedGrid.Cell(site.V + 8, 16) * 16);
        if (Math.Abs(crossing.U - site.U) < squareReach
            && Math.Abs(crossing.V - site.V) < squareReach
            && IsTaken(crossing))
        {
            return false;
        }
        for (int corner = 0; corner < 4; corner++)
            if (IsTaken(Block.At(site.U + (corner % 2 * 2 - 1) * reach, site.V + (corner / 2 * 2 - 1) * reach)))
                return false;
        return true;

        bool IsTaken(Block block)
        {
            var plan = PlanOf(block);
            return plan.IsTaken(plan.Shape.FromMap(geo.ToTile(WarpedGrid.Zoom)), radius);
        }
    }

    /// <summary>Returns the nearest free position found within about 400 m, otherwise the same position.</summary>
    public Vector3 NearestFree(Vector3 position, float radius, Predicate<Vector3>? isAllowed = null)
    {
        const float GoldenAngle = 0.381966f; // as a fraction of a turn: it spreads the candidates evenly
        for (int i = 0; i < 500; i++)
        {
            var candidate =
                position + (Flat.Direction(i * GoldenAngle) * (2 * MathF.Sqrt(i) + i * i / 700f)).AtHeight(0);
            if (IsFree(candidate, radius) && isAllowed?.Invoke(candidate) != false) return candidate;
        }
        return position;
    }

    BlockPlan PlanOf(Block block)
    {
        if (plans.TryGetValue(block, out var plan)) return plan;
        if (plans.Count == MaxCachedPlans) plans.Clear();
        return plans[block] = new(block);
    }

    protected override void OnCreate()
    {
        blocks = new(Node);
        horizon = new(Node);
    }

    protected override void OnLateUpdate()
    {
        if (!hasOrigin || Device.RenderMode == RenderMode.None) return;
        var walker = Walker != null ? Walker.Position with { Y = 0 } : default;
        var companion = Companion != null && Companion.ActiveInTree ? Companion.Position : walker;
        var eye = Camera != null ? Camera.Node.Position : walker;
        var speed = (walker - lastWalker) / Math.Max(Clock.RealDelta, 0.001f);
        lastWalker = walker;
        var sight = Sightline.Between(walker, companion, eye, speed);
        if (Camera != null)
        {
            Camera.SkyTop = Palette.Sky;
            Camera.SkyBottom = Palette.Haze;
        }
        bool waitUntilBuilt = Device.RenderMode == RenderMode.Capture;
        if (blocks.IsJump(walker)) horizon.SkipBlend();
        horizon.Step(walker, origin, Clock.RealDelta, waitUntilBuilt);
        blocks.Step(sight, eye.Y, origin, Clock.RealDelta, waitUntilBuilt);
        ShrinkingOccluder.StepAll(sight, Clock.RealDelta);
    }

    protected override void OnDestroy()
    {
        blocks.Dispose();
        horizon.Dispose();
    }
}
