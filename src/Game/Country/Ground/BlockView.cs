/*
 * Puts the meshes of one block under a node on the stage and animates them. The constructor adds
 * the ground, the shadows and the coarse things. Step then swaps the coarse things for a detailed
 * mesh near the walker, stretches things upwards while they rise, and shrinks those in the way.
 * Shrinking writes to mesh vertices, so the progress of each thing is also kept by its index in
 * Plan.Things, for a detailed mesh made later. Place must be called again when the world origin
 * changes.
 */
using System.Numerics;
using Engine;
using Engine.Models;

namespace Game.Country;

/// <summary>A block on the stage. Its things rise, show details when near, and shrink when in the way.</summary>
sealed class BlockView
{
    /// <summary>
    /// The gap between 90 and 110 m keeps a walker near the limit from making and destroying the
    /// detailed mesh again and again.
    /// </summary>
    const float RiseSeconds = 0.45f, ShowDetailsWithin = 90, HideDetailsBeyond = 110, ShowShadeWithin = 150;

    readonly BlockMeshes meshes;
    readonly Node node, things;
    readonly SceneryPiece far, shade;
    /// <summary>How far each thing has shrunk, from 0 (full size) to 1 (invisible).</summary>
    readonly float[] shrunk;
    readonly float radius;
    (ThingsMesh Things, SceneryPiece Piece)? near;
    float riseProgress;
    bool anyShrunk;

    public BlockView(BlockMeshes meshes, Node parent, WorldOrigin origin, bool rises)
    {
        this.meshes = meshes;
        node = new("Block", parent) { Layer = parent.Layer };
        things = new("Things", node) { Layer = parent.Layer };
        SceneryPiece.On(node, meshes.Ground, SceneryKind.Ground);
        shade = SceneryPiece.On(node, meshes.Shade.Mesh, SceneryKind.Shade);
        far = SceneryPiece.On(things, meshes.Far.Mesh, SceneryKind.Things);
        shrunk = new float[Plan.Things.Count];
        riseProgress = rises ? 0 : 1;
        radius = Plan.Shape.Size.Length() / 2 + BlockPlan.SquareRadius + 8; // a square extends beyond its block
        Place(origin);
    }

    public BlockPlan Plan => meshes.Plan;
    public Vector2 Middle => node.LocalPosition.ToGround();

    /// <summary>
    /// Positions the block, and scales it to the length of a degree at the origin: otherwise gaps would open between
    /// blocks.
    /// </summary>
    public void Place(WorldOrigin origin) => (node.LocalPosition, node.LocalScale) = Placement(Plan.Shape, origin);

    public static (Vector3 Position, Vector3 Scale) Placement(BlockShape shape, WorldOrigin origin)
    {
        var (x, y) = shape.MapCentre;
        // Measures one map tile diagonally at the block's middle. Divided by the metres per grid
        // unit there, this gives the scale of both horizontal axes, while heights stay unscaled.
        var span = origin.Offset(Geo.OfTile(x - 0.5, y + 0.5, WarpedGrid.Zoom),
            Geo.OfTile(x + 0.5, y - 0.5, WarpedGrid.Zoom));
        return (origin.ToWorld(Geo.OfTile(x, y, WarpedGrid.Zoom)), (span / (float)shape.Middle.Metres) with { Y = 1 });
    }

    public void Step(in Sightline sight, PropMeshBuilder builder, float seconds)
    {
        float distance = Vector2.Distance(Middle, sight.Walker);
        if (near is null && distance < ShowDetailsWithin) ShowDetails(builder);
        if (near is var (_, piece) && distance > HideDetailsBeyond)
        {
            piece.Destroy();
            near = null;
        }
        // Both meshes contain the solid things, so only one may be visible.
        far.Enabled = near is null;
        shade.Enabled = distance < ShowShadeWithin;
        riseProgress = Math.Min(1, riseProgress + seconds / RiseSeconds);
        things.LocalScale = new(1, EaseOutBack(riseProgress), 1);
        // Once the view is clear, anyShrunk keeps this running until everything has grown back.
        if (anyShrunk || sight.IsBlockedBy(Middle, radius) || Clearing.Covers(Middle, radius))
            ShrinkObstacles(sight, seconds);
    }

    void ShowDetails(PropMeshBuilder builder)
    {
        var mesh = meshes.MakeNear(builder);
        // A new mesh has all things at full size, so earlier shrinking is applied before it is
        // shown.
        for (int i = 0; i < shrunk.Length; i++) if (shrunk[i] > 0) mesh.Scale(i, EaseOutBack(1 - shrunk[i]));
        near = (mesh, SceneryPiece.On(things, mesh.Mesh, SceneryKind.Things));
    }

    /// <summary>Eases from 0 to 1 and overshoots a little.</summary>
    public static float EaseOutBack(float t) => Math.Max(0, 1 + (t - 1) * (t - 1) * (2.2f * (t - 1) + 1.2f));

    void ShrinkObstacles(in Sightline sight, float seconds)
    {
        anyShrunk = false;
        for (int i = 0; i < shrunk.Length; i++)
        {
            var thing = Plan.Things[i];
            var position = Middle + thing.Position * node.LocalScale.ToGround();
            bool inTheWay = Clearing.Covers(position, thing.Radius)
                || (thing.IsTall
                    ? sight.IsBlockedBy(position, thing.Radius)
                    : thing.IsSolid && sight.Touches(position, thing.Radius));
            float progress = Sightline.Shrink(shrunk[i], inTheWay, seconds);
            anyShrunk |= progress > 0;
            if (progress == shrunk[i]) continue;
            shrunk[i] = progress;
            // The hidden coarse mesh is scaled too, so that things keep their size when the meshes
            // are swapped.
            foreach (var mesh in (ReadOnlySpan<ThingsMesh?>)[near?.Things, meshes.Far, meshes.Shade])
                mesh?.Scale(i, EaseOutBack(1 - progress));
        }
    }

    public void Remove() => node.Destroy();
}
