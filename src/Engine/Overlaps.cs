using System.Numerics;

namespace Engine;

/// <summary>
/// Tells pairs of shapes, once, that they have met. The whole way of a sensor since the last step counts,
/// and what lies first on it is told first.
/// </summary>
static class Overlaps
{
    const float Close = 1e-3f;

    static readonly List<Shape> shapes = [];
    static readonly List<(Shape A, Shape B)> inside = [];
    static readonly List<(float When, Shape A, Shape B)> met = [];

    public static IReadOnlyList<Shape> Shapes => shapes;

    public static void Add(Shape shape)
    {
        shapes.Add(shape);
        shape.Jump();
    }

    public static void Remove(Shape shape)
    {
        shapes.Remove(shape);
        for (int i = inside.Count - 1; i >= 0; i--)
            if (ReferenceEquals(inside[i].A, shape) || ReferenceEquals(inside[i].B, shape)) inside.RemoveAt(i);
    }

    public static void Step()
    {
        if (!shapes.Exists(static shape => shape.Sensor)) return;
        foreach (var shape in shapes) shape.Follow();
        for (int i = 0; i < shapes.Count; i++)
            for (int k = i + 1; k < shapes.Count; k++)
                Test(shapes[i], shapes[k]);
        foreach (var (when, a, b) in met)
        {
            // an earlier meeting may have ended one of them
            if (!a.IsActiveAndEnabled || !b.IsActiveAndEnabled) continue;
            Tell(a, b, when);
            Tell(b, a, when);
        }
        met.Clear();
    }

    static void Test(Shape a, Shape b)
    {
        if (!(a.Sensor || b.Sensor) || ReferenceEquals(a.Node, b.Node)) return;
        int known = inside.IndexOf((a, b));
        bool now = Gap(a, b, 1) <= Close;
        if (known >= 0)
        {
            if (!now) inside.RemoveAt(known);
            return;
        }
        float when = FirstContact(a, b);
        if (when > 1 && !now) return;
        if (now) inside.Add((a, b));
        int at = met.Count;
        while (at > 0 && met[at - 1].When > when) at--;
        met.Insert(at, (Math.Min(when, 1), a, b));
    }

    /// <summary>
    /// The share of the step at which they touch, above 1 when they do not. Goes on by the gap, which cannot jump over
    /// anything.
    /// </summary>
    static float FirstContact(Shape a, Shape b)
    {
        float way = (a.To - a.From - (b.To - b.From)).Length(), when = 0;
        for (int rounds = 0; rounds < 32 && when <= 1; rounds++)
        {
            float gap = Gap(a, b, when);
            if (gap <= Close) return when;
            when += gap / way;
        }
        return float.PositiveInfinity;
    }

    static float Gap(Shape a, Shape b, float when)
    {
        var apart = Vector3.Abs(Vector3.Lerp(a.From - b.From, a.To - b.To, when));
        return Vector3.Max(apart - a.Half - b.Half, Vector3.Zero).Length() - a.Round - b.Round;
    }

    static void Tell(Shape own, Shape other, float when)
    {
        var touch = new Touch(own, other, own.Node.Position - (own.To - own.From) * (1 - when));
        var components = own.Node.ComponentList;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not IOverlapListener listener || !components[i].IsActiveAndEnabled) continue;
            try { listener.OnTriggerEnter(touch); }
            catch (Exception error) { Stage.Fail(components[i], error); }
        }
    }

    public static void Clear() => met.Clear();
}
