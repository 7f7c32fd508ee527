using System.Numerics;

namespace Engine;

/// <summary>A shape that has begun to overlap another. <paramref name="At"/> is where the node of the own one was at that moment.</summary>
public readonly record struct Touch(Shape Own, Shape Other, Vector3 At);

/// <summary>Hears what the shapes on its node run into.</summary>
public interface IOverlapListener { void OnTriggerEnter(in Touch touch); }

/// <summary>
/// Room that a node takes, switched by <see cref="Component.Enabled"/>. A sensor finds the shapes of other nodes;
/// two shapes that are no sensors never meet. Every shape is a box along the world's axes, rounded by a radius.
/// </summary>
public abstract class Shape : Component
{
    /// <summary>In the node's own space.</summary>
    public Vector3 Centre;
    public bool Sensor;

    /// <summary>The middle at the last step and now; the half size without the rounding, and the rounding.</summary>
    internal Vector3 From, To, Half;
    internal float Round;

    public Vector3 WorldCentre => Node.ToWorld(Centre);

    /// <summary>Half the size of the box around it, which turns with its node.</summary>
    internal Vector3 HalfBounds =>
        Measure(Matrix4x4.CreateScale(Node.WorldScale)) is var (half, round) ? half + new Vector3(round) : default;

    protected abstract (Vector3 Half, float Round) Measure(in Matrix4x4 world);

    /// <summary>
    /// After its node was put elsewhere: it meets nothing that lies on the way between the two places.
    /// </summary>
    public void Jump() => To = WorldCentre;

    internal void Follow()
    {
        var world = Node.World;
        var now = Vector3.Transform(Centre, world);
        From = Sensor ? To : now;
        To = now;
        (Half, Round) = Measure(world);
    }

    protected override void OnEnabled() => Overlaps.Add(this);
    protected override void OnDisabled() => Overlaps.Remove(this);

    protected static float ScaleOf(in Matrix4x4 world) => Vector3.TransformNormal(Vector3.UnitY, world).Length();
}

public sealed class SphereShape : Shape
{
    public float Radius = 0.5f;

    protected override (Vector3, float) Measure(in Matrix4x4 world) => (default, Radius * ScaleOf(world));
}

/// <summary>Stands upright; the height includes both caps.</summary>
public sealed class CapsuleShape : Shape
{
    public float Radius = 0.5f, Height = 2;

    protected override (Vector3, float) Measure(in Matrix4x4 world) =>
        (new(0, Math.Max(0, Height / 2 - Radius) * ScaleOf(world), 0), Radius * ScaleOf(world));
}

/// <summary>Exact while its node is turned by quarters; in between it meets others as its bounds do.</summary>
public sealed class BoxShape : Shape
{
    public Vector3 Size = Vector3.One;

    protected override (Vector3, float) Measure(in Matrix4x4 world) => ((
        Vector3.Abs(new(world.M11, world.M12, world.M13)) * Size.X +
        Vector3.Abs(new(world.M21, world.M22, world.M23)) * Size.Y +
        Vector3.Abs(new(world.M31, world.M32, world.M33)) * Size.Z) / 2, 0);
}
