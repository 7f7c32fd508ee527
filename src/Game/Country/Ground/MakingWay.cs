using System.Numerics;
using Engine;

namespace Game.Country;

/// <summary>The ground from the walker and their companion towards the camera, on which anything tall would hide them.</summary>
/// <param name="Stride">How far they get until a thing that begins to duck now is out of the way.</param>
readonly record struct Sightline(Vector2 Walker, Vector2 Companion, Vector2 End, Vector2 Stride)
{
    const float Margin = 1.2f, DuckSeconds = 0.3f, Longest = 20;

    /// <param name="speed">The walker's, in metres a second.</param>
    public static Sightline Between(Vector3 walker, Vector3 companion, Vector3 eye, Vector3 speed)
    {
        var way = (eye - walker).Down() * 0.87f;
        var end = walker.Down() + way * Math.Min(1, Longest / Math.Max(way.Length(), 0.01f));
        return new(walker.Down(), companion.Down(), end, speed.Down() * DuckSeconds);
    }

    public bool Comes(Vector2 near, float radius) => Math.Min(Off(near), Off(near - Stride)) < radius + Margin;

    /// <summary>Whether one of the two stands in something of that radius, or will before it has ducked.</summary>
    public bool Treads(Vector2 at, float radius) => Math.Min(ToFeet(at), ToFeet(at - Stride / 2)) < radius + 0.5f;

    float ToFeet(Vector2 point) => Math.Min(Vector2.Distance(point, Walker), Vector2.Distance(point, Companion));

    float Off(Vector2 point) => Math.Min(Off(point, Walker), Off(point, Companion));
    float Off(Vector2 point, Vector2 from) => Vector2.Distance(point, Flat.Nearest(point, from, End));

    /// <summary>How far a thing has ducked after so many more seconds, from 0 to 1.</summary>
    public static float Duck(float ducked, bool inTheWay, float seconds) =>
        Math.Clamp(ducked + (inTheWay ? seconds : -seconds) / DuckSeconds, 0, 1);
}

/// <summary>The country's trees and houses shrink away around this node for as long as it is active.</summary>
public sealed class Clearing : Component
{
    static readonly List<Clearing> all = [];

    public float Radius = 6;

    internal static bool Covers(Vector2 at, float radius)
    {
        foreach (var clearing in all) if (clearing.Reaches(at, radius)) return true;
        return false;
    }

    internal bool Reaches(Vector2 at, float radius) => Vector2.Distance(Node.Position.Down(), at) < Radius + radius;

    protected override void OnEnabled() => all.Add(this);
    protected override void OnDisabled() => all.Remove(this);
}

/// <summary>Its node shrinks while it would hide the walker. It stays in sight, small, so that it can still be found and tapped.</summary>
public sealed class GivesWay : Component
{
    const float Smallest = 0.3f;
    static readonly List<GivesWay> all = [];

    public float Radius = 3;

    float ducked;

    internal static void StepAll(in Sightline sight, float seconds)
    {
        foreach (var one in all) one.Duck(Sightline.Duck(one.ducked, sight.Comes(one.Node.Position.Down(), one.Radius), seconds));
    }

    void Duck(float share)
    {
        if (share == ducked) return;
        ducked = share;
        Node.LocalScale = new(float.Lerp(Smallest, 1, StandingBlock.Spring(1 - share)));
    }

    protected override void OnEnabled() => all.Add(this);

    protected override void OnDisabled()
    {
        all.Remove(this);
        Duck(0);
    }
}
