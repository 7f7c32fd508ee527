using System.Numerics;
using Engine;

namespace Game.Country;

/// <summary>
/// The country in three dimensions, around a node that walks through it. Its own node stays at the world's zero.
/// Where nobody watches it builds nothing, but still tells where there is room.
/// </summary>
public sealed class Landscape : Component
{
    const int PlansKept = 96;

    public Node? Follows;
    /// <summary>Who walks beside the followed node, and is given room too.</summary>
    public Node? Companion;
    /// <summary>The camera, which gets the sky. Nothing tall stands between it and the walker.</summary>
    public Camera? Viewer;

    readonly Dictionary<Block, BlockPlan> plans = [];
    WorldOrigin origin = new(Geo.Start);
    bool hasOrigin;
    Vector3 lastWalker;
    Surroundings blocks = null!;
    Horizon horizon = null!;

    /// <summary>False from a new origin or a jump until everything around stands.</summary>
    public bool IsReady => hasOrigin && (Device.Audience == Audience.None || blocks.IsReady && horizon.IsReady);

    /// <summary>Which place on the earth the world's zero is. Nothing is built before that is known.</summary>
    public void SetOrigin(Geo place)
    {
        origin = new(place);
        hasOrigin = true;
        blocks.Move(origin);
    }

    public bool IsDry(Vector3 at) => Terrain.IsDry(origin.ToGeo(at));

    /// <summary>Water that no bridge crosses there.</summary>
    public bool IsOpenWater(Vector3 at) => new Terrain(Cloth.Under(origin.ToGeo(at))).Dry <= 0 && !IsOnRoad(at);

    public bool IsOnRoad(Vector3 at)
    {
        var place = origin.ToGeo(at);
        var site = Cloth.Under(place);
        var shape = PlanOf(Block.At(site.U, site.V)).Shape;
        return shape.ToRoad(shape.FromMap(place.ToTile(Cloth.Zoom))).Distance <= 0;
    }

    /// <summary>
    /// How near, from 0 to 1, are water, a fountain, green and the heights: what they sound like is the listener's
    /// matter.
    /// </summary>
    public (float Water, float Fountain, float Green, float Height) SoundsAt(Vector3 at)
    {
        const double WaterCarries = 70, FountainCarries = 34, Foothills = 0.3, Peaks = 0.6;
        var place = origin.ToGeo(at);
        var site = Cloth.Under(place);
        var land = new Terrain(site);
        double dry = land.Dry;
        double fountain = FountainCarries;
        double warmth = land.Warmth;
        double height = Terrain.Ramp((land.Height - Foothills) / (Peaks - Foothills));
        foreach (int east in (ReadOnlySpan<int>)[-1, 1])
            foreach (int south in (ReadOnlySpan<int>)[-1, 1])
            {
                var plan = PlanOf(Block.At(site.U + east * FountainCarries / site.Metres, site.V + south * FountainCarries / site.Metres));
                var here = plan.Shape.FromMap(place.ToTile(Cloth.Zoom));
                foreach (var thing in plan.Things)
                    if (thing.Toy == Toy.Fountain) fountain = Math.Min(fountain, Vector2.Distance(thing.At, here));
            }
        double green = dry < 0 ? 0.2 : Terrain.Ramp(warmth * 4) * (0.35 + 0.65 * Terrain.Ramp(0.5 + land.Wood(warmth, land.Wet)));
        return ((float)Terrain.Ramp(1 - dry / WaterCarries), (float)Terrain.Ramp(1 - fountain / FountainCarries),
            (float)(green * (1 - height)), (float)height);
    }

    /// <summary>Dry so far around, and without trees, houses and the like. Roads and beds are free.</summary>
    public bool IsFree(Vector3 at, float radius)
    {
        var place = origin.ToGeo(at);
        var site = Cloth.Under(place);
        if (BlockShape.ToWater(site, new Terrain(site).Dry) < radius) return false;
        double reach = (radius + 3) / site.Metres;
        double square = (radius + BlockPlan.SquareRadius) * 1.5 / site.Metres;
        // a square reaches beyond the block that it belongs to
        var crossing = new Block(Cloth.Cell(site.U + 8, 16) * 16, Cloth.Cell(site.V + 8, 16) * 16);
        if (Math.Abs(crossing.U - site.U) < square && Math.Abs(crossing.V - site.V) < square && IsTaken(crossing)) return false;
        for (int corner = 0; corner < 4; corner++)
            if (IsTaken(Block.At(site.U + (corner % 2 * 2 - 1) * reach, site.V + (corner / 2 * 2 - 1) * reach))) return false;
        return true;

        bool IsTaken(Block block)
        {
            var plan = PlanOf(block);
            return plan.IsTaken(plan.Shape.FromMap(place.ToTile(Cloth.Zoom)), radius);
        }
    }

    /// <summary>A free place as close as can be found; the same one when there is none within some 400 m.</summary>
    public Vector3 NearestFree(Vector3 at, float radius, Predicate<Vector3>? isAllowed = null)
    {
        const float GoldenTurn = 0.381966f;
        for (int i = 0; i < 500; i++)
        {
            var tried = at + (Flat.Way(i * GoldenTurn) * (2 * MathF.Sqrt(i) + i * i / 700f)).Up(0);
            if (IsFree(tried, radius) && isAllowed?.Invoke(tried) != false) return tried;
        }
        return at;
    }

    BlockPlan PlanOf(Block block)
    {
        if (plans.TryGetValue(block, out var plan)) return plan;
        if (plans.Count == PlansKept) plans.Clear();
        return plans[block] = new(block);
    }

    protected override void OnCreate()
    {
        blocks = new(Node);
        horizon = new(Node);
    }

    protected override void OnLateUpdate()
    {
        if (!hasOrigin || Device.Audience == Audience.None) return;
        var walker = Follows != null ? Follows.Position with { Y = 0 } : default;
        var companion = Companion != null && Companion.ActiveInTree ? Companion.Position : walker;
        var eye = Viewer != null ? Viewer.Node.Position : walker;
        var speed = (walker - lastWalker) / Math.Max(Clock.RealDelta, 0.001f);
        lastWalker = walker;
        var sight = Sightline.Between(walker, companion, eye, speed);
        if (Viewer != null)
        {
            Viewer.SkyTop = Palette.Sky;
            Viewer.SkyBottom = Palette.Haze;
        }
        bool wait = Device.Audience == Audience.Gallery;
        if (blocks.IsJump(walker)) horizon.Forget();
        horizon.Step(walker, origin, Clock.RealDelta, wait);
        blocks.Step(sight, eye.Y, origin, Clock.RealDelta, wait);
        GivesWay.StepAll(sight, Clock.RealDelta);
    }

    protected override void OnDestroy()
    {
        blocks.Dispose();
        horizon.Dispose();
    }
}
