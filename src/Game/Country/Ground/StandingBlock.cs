/*
 * Shows one finished block as a ground, a shade and a mesh of things, and animates them in Step.
 * Distance to the walker chooses between the far mesh and a detailed one made on demand. MakeWay
 * keeps one shrink value for each thing of the plan, and the same index addresses that thing in
 * all the meshes. The things have a node of their own, so that rising stretches them but not the
 * ground.
 */
using System.Numerics;
using Engine;
using Engine.Models;

namespace Game.Country;

/// <summary>A block on the stage. Its things rise when it comes, show their details when near, and shrink out of the way.</summary>
sealed class StandingBlock
{
    /// <summary>
    /// Details come at 90 and go at 110, so a walker near one limit does not make them flicker.
    /// </summary>
    const float RiseSeconds = 0.45f, FineWithin = 90, FineUntil = 110, ShadeWithin = 150;

    readonly BlockMeshes meshes;
    readonly Node node, things;
    readonly SceneryPiece far, shade;
    /// <summary>From 0 for a thing that stands to 1 for one that is gone.</summary>
    readonly float[] shrunk;
    /// <summary>
    /// Radius around the middle that takes in things beyond the block's edge, for one cheap test
    /// before each thing is tested.
    /// </summary>
    readonly float reach;
    (ThingsMesh Things, SceneryPiece Piece)? near;
    float risen;
    /// <summary>
    /// Keeps MakeWay running after the walker has left, until everything has grown back.
    /// </summary>
    bool anyShrunk;

    public StandingBlock(BlockMeshes meshes, Node parent, WorldOrigin origin, bool rises)
    {
        this.meshes = meshes;
        node = new("Block", parent) { Layer = parent.Layer };
        things = new("Things", node) { Layer = parent.Layer };
        SceneryPiece.On(node, meshes.Ground, SceneryKind.Ground);
        shade = SceneryPiece.On(node, meshes.Shade.Mesh, SceneryKind.Shade);
        far = SceneryPiece.On(things, meshes.Far.Mesh, SceneryKind.Things);
        shrunk = new float[Plan.Things.Count];
        risen = rises ? 0 : 1;
        reach = Plan.Shape.Size.Length() / 2 + BlockPlan.SquareRadius + 8;
        Place(origin);
    }

    public BlockPlan Plan => meshes.Plan;
    public Vector2 Middle => node.LocalPosition.Down();

    /// <summary>It is stretched to the lengths that degrees have at the origin, or gaps would open.</summary>
    public void Place(WorldOrigin origin) => (node.LocalPosition, node.LocalScale) = Placement(Plan.Shape, origin);

    public static (Vector3 Position, Vector3 Scale) Placement(BlockShape shape, WorldOrigin origin)
    {
        var (x, y) = shape.Anchor;
        // The span of one tile unit around the anchor, measured from the origin. If it is 102 m
        // where the block was built with 100, the scale is 1.02.
        var span = origin.Span(Geo.OfTile(x - 0.5, y + 0.5, Cloth.Zoom), Geo.OfTile(x + 0.5, y - 0.5, Cloth.Zoom));
        return (origin.ToWorld(Geo.OfTile(x, y, Cloth.Zoom)), (span / (float)shape.Middle.Metres) with { Y = 1 });
    }

    public void Step(in Sightline sight, Mould mould, float seconds)
    {
        float distance = Vector2.Distance(Middle, sight.Walker);
        if (near is null && distance < FineWithin) ShowDetails(mould);
        if (near is var (_, piece) && distance > FineUntil)
        {
            piece.Destroy();
            near = null;
        }
        far.Enabled = near is null;
        shade.Enabled = distance < ShadeWithin;
        risen = Math.Min(1, risen + seconds / RiseSeconds);
        // Spring goes from 0 to 1 and passes about 1.05 on the way.
        things.LocalScale = new(1, Spring(risen), 1);
        if (anyShrunk || sight.Comes(Middle, reach) || Clearing.Covers(Middle, reach)) MakeWay(sight, seconds);
    }

    void ShowDetails(Mould mould)
    {
        var mesh = meshes.MakeNear(mould);
        // A new mesh has everything at full size, so what has already shrunk must be scaled before
        // it is shown.
        for (int i = 0; i < shrunk.Length; i++) if (shrunk[i] > 0) mesh.Scale(i, Spring(1 - shrunk[i]));
        near = (mesh, SceneryPiece.On(things, mesh.Mesh, SceneryKind.Things));
    }

    /// <summary>From 0 to 1, a little beyond and back.</summary>
    public static float Spring(float t) => Math.Max(0, 1 + (t - 1) * (t - 1) * (2.2f * (t - 1) + 1.2f));

    void MakeWay(in Sightline sight, float seconds)
    {
        anyShrunk = false;
        for (int i = 0; i < shrunk.Length; i++)
        {
            var thing = Plan.Things[i];
            var at = Middle + thing.At * node.LocalScale.Down();
            // A clearing shrinks anything. Otherwise tall things give way when they block the
            // view, and low solid ones only when stepped into.
            bool inTheWay = Clearing.Covers(at, thing.Radius)
                || (thing.IsTall ? sight.Comes(at, thing.Radius) : thing.IsSolid && sight.Treads(at, thing.Radius));
            float now = Sightline.Duck(shrunk[i], inTheWay, seconds);
            // Comes before the early continue, as a thing that stays fully shrunk does not change
            // but must still be followed.
            anyShrunk |= now > 0;
            if (now == shrunk[i]) continue;
            shrunk[i] = now;
            foreach (var mesh in (ReadOnlySpan<ThingsMesh?>)[near?.Things, meshes.Far, meshes.Shade]) mesh?.Scale(i, Spring(1 - now));
        }
    }

    public void Remove() => node.Destroy();
}
