using System.Numerics;
using Engine;

namespace Game.Country;

/// <summary>The ground from the walker and companion towards the camera, where tall things would hide them.</summary>
/// <param name="Stride">How far they move in the time that a thing needs to shrink.</param>
readonly record struct Sightline(Vector2 Walker, Vector2 Companion, Vector2 End, Vector2 Stride)
{
    const float Margin = 1.2f, ShrinkSeconds = 0.3f, MaxLength = 20;
    /// <summary>How far towards the camera things are checked, as a fraction of the distance to it.</summary>
    const float CheckedFraction = 0.87f;

    /// <param name="velocity">The walker's, in metres per second.</param>
    public static Sightline Between(Vector3 walker, Vector3 companion, Vector3 eye, Vector3 velocity)
    {
        var offset = (eye - walker).ToGround() * CheckedFraction;
        var end = walker.ToGround() + offset * Math.Min(1, MaxLength / Math.Max(offset.Length(), 0.01f));
        return new(walker.ToGround(), companion.ToGround(), end, velocity.ToGround() * ShrinkSeconds);
    }

    /// <summary>True if a thing hides the walker or the companion, or will before it has shrunk.</summary>
    public bool IsBlockedBy(Vector2 position, float radius) =>
        Math.Min(DistanceTo(position), DistanceTo(position - Stride)) < radius + Margin;

    /// <summary>True if one of them is inside a thing of this radius, or will be before it has shrunk.</summary>
    public bool Touches(Vector2 position, float radius) =>
        Math.Min(DistanceToFeet(position), DistanceToFeet(position - Stride / 2)) < radius + 0.5f;

    float DistanceToFeet(Vector2 point) =>
        Math.Min(Vector2.Distance(point, Walker), Vector2.Distance(point, Companion));

    float DistanceTo(Vector2 point) => Math.Min(DistanceTo(point, Walker), DistanceTo(point, Companion));
    float DistanceTo(Vector2 point, Vector2 from) => Vector2.Distance(point, Flat.NearestOnSegment(point, from, End));

    /// <summary>Returns how far a thing has shrunk after some more seconds, from 0 (full size) to 1.</summary>
    public static float Shrink(float shrunk, bool inTheWay, float seconds) =>
        Math.Clamp(shrunk + (inTheWay ? seconds : -seconds) / ShrinkSeconds, 0, 1);
}

/// <summary>While this is active, the country's trees and houses around its node shrink to nothing.</summary>
public sealed class Clearing : Component
{
    static readonly List<Clearing> all = [];

    public float Radius = 6;

    internal static bool Covers(Vector2 position, float radius)
    {
        foreach (var clearing in all) if (clearing.Reaches(position, radius)) return true;
        return false;
    }

    internal bool Reaches(Vector2 position, float radius) =>
        Vector2.Distance(Node.Position.ToGround(), position) < Radius + radius;

    protected override void OnEnabled() => all.Add(this);
    protected override void OnDisabled() => all.Remove(this);
}

/// <summary>Shrinks its node while it would hide the walker. It stays visible, to be found and tapped.</summary>
public sealed class ShrinkingOccluder : Component
{
    const float MinScale = 0.13f;
    static readonly List<ShrinkingOccluder> all = [];

    public float Radius = 3;

    float shrunk;

    internal static void StepAll(in Sightline sight, float seconds)
    {
        foreach (var one in all)
            one.SetShrunk(Sightline.Shrink(one.shrunk, sight.IsBlockedBy(one.Node.Position.ToGround(), one.Radius),
                seconds));
    }

    void SetShrunk(float value)
    {
        if (value == shrunk) return;
        shrunk = value;
        Node.LocalScale = new(float.Lerp(MinScale, 1, BlockView.EaseOutBack(1 - value)));
    }

    protected override void OnEnabled() => all.Add(this);

    protected override void OnDisabled()
    {
        all.Remove(this);
        SetShrunk(0);
    }
}
