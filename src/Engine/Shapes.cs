using System.Numerics;

namespace Engine;

/// <summary>
/// A contact that began during the last step. It may be over already, if a fast sensor passed right through.
/// <paramref name="Position"/> is where the own node was at that moment.
/// </summary>
public readonly record struct Contact(Shape Own, Shape Other, Vector3 Position);

/// <summary>Is notified when a shape on its node begins to overlap another.</summary>
public interface IOverlapListener { void OnTriggerEnter(in Contact contact); }

/// <summary>
/// A collider, switched by <see cref="Component.Enabled"/>. Overlaps are only detected if at least one of the two
/// shapes is a sensor. Every shape is treated as a box along the world's axes, rounded by a radius.
/// </summary>
public abstract class Shape : Component
{
    /// <summary>In the node's own space.</summary>
    public Vector3 Centre;
    public bool Sensor;

    /// <summary>Where the centre was before and after the last step. Only a sensor moves between the two.</summary>
    internal Vector3 From, To;
    /// <summary>Half the size without the rounding, and the radius of the rounding.</summary>
    internal Vector3 Half;
    internal float Round;

    public Vector3 WorldCentre => Node.ToWorld(Centre);

    /// <summary>Half the size of its bounding box, which rotates with the node.</summary>
    internal Vector3 HalfBounds
    {
        get
        {
            var (half, round) = Measure(Matrix4x4.CreateScale(Node.WorldScale));
            return half + new Vector3(round);
        }
    }

    protected abstract (Vector3 Half, float Round) Measure(in Matrix4x4 world);

    /// <summary>
    /// Call this after teleporting the node, so that the shape does not collide with anything on the way.
    /// </summary>
    public void Jump() => To = WorldCentre;

    internal void Follow()
    {
        var world = Node.WorldMatrix;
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

/// <summary>Exact while rotated by multiples of 90 degrees; otherwise overlaps are tested with its bounds.</summary>
public sealed class BoxShape : Shape
{
    public Vector3 Size = Vector3.One;

    protected override (Vector3, float) Measure(in Matrix4x4 world) => ((
        Vector3.Abs(new(world.M11, world.M12, world.M13)) * Size.X +
        Vector3.Abs(new(world.M21, world.M22, world.M23)) * Size.Y +
        Vector3.Abs(new(world.M31, world.M32, world.M33)) * Size.Z) / 2, 0);
}
