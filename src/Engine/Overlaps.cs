using System.Numerics;

namespace Engine;

/// <summary>
/// Collision detection: notifies each pair of shapes once when they begin to overlap. It tests the whole path of a
/// sensor since the last step, and reports the contacts in the order in which they happened.
/// </summary>
static class Overlaps
{
    const float Tolerance = 1e-3f;

    static readonly List<Shape> shapes = [];
    static readonly List<(Shape A, Shape B)> overlapping = [];
    static readonly List<(float Time, Shape A, Shape B)> contacts = [];

    public static IReadOnlyList<Shape> Shapes => shapes;

    public static void Add(Shape shape)
    {
        shapes.Add(shape);
        shape.Jump();
    }

    public static void Remove(Shape shape)
    {
        shapes.Remove(shape);
        for (int i = overlapping.Count - 1; i >= 0; i--)
            if (ReferenceEquals(overlapping[i].A, shape) || ReferenceEquals(overlapping[i].B, shape))
                overlapping.RemoveAt(i);
    }

    public static void Step()
    {
        if (!shapes.Exists(static shape => shape.Sensor)) return;
        foreach (var shape in shapes) shape.Follow();
        for (int i = 0; i < shapes.Count; i++)
            for (int k = i + 1; k < shapes.Count; k++)
                Test(shapes[i], shapes[k]);
        foreach (var (time, a, b) in contacts)
        {
            // an earlier contact may have disabled one of them
            if (!a.IsActiveAndEnabled || !b.IsActiveAndEnabled) continue;
            Notify(a, b, time);
            Notify(b, a, time);
        }
        contacts.Clear();
    }

    static void Test(Shape a, Shape b)
    {
        if (!(a.Sensor || b.Sensor) || ReferenceEquals(a.Node, b.Node)) return;
        int overlapIndex = overlapping.IndexOf((a, b));
        bool now = Gap(a, b, 1) <= Tolerance;
        if (overlapIndex >= 0)
        {
            if (!now) overlapping.RemoveAt(overlapIndex);
            return;
        }
        float time = TimeOfImpact(a, b);
        if (time > 1 && !now) return;
        if (now) overlapping.Add((a, b));
        int index = contacts.Count;
        while (index > 0 && contacts[index - 1].Time > time) index--;
        contacts.Insert(index, (Math.Min(time, 1), a, b));
    }

    /// <summary>
    /// The time of impact as a fraction of the step, above 1 if they do not touch. It steps ahead by the distance
    /// between them (conservative advancement), so it cannot skip a contact.
    /// </summary>
    static float TimeOfImpact(Shape a, Shape b)
    {
        float travel = (a.To - a.From - (b.To - b.From)).Length(), time = 0;
        for (int rounds = 0; rounds < 32 && time <= 1; rounds++)
        {
            float gap = Gap(a, b, time);
            if (gap <= Tolerance) return time;
            time += gap / travel;
        }
        return float.PositiveInfinity;
    }

    static float Gap(Shape a, Shape b, float time)
    {
        var offset = Vector3.Abs(Vector3.Lerp(a.From - b.From, a.To - b.To, time));
        return Vector3.Max(offset - a.Half - b.Half, Vector3.Zero).Length() - a.Round - b.Round;
    }

    static void Notify(Shape own, Shape other, float time)
    {
        var contact = new Contact(own, other, own.Node.Position - (own.To - own.From) * (1 - time));
        var components = own.Node.ComponentList;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not IOverlapListener listener || !components[i].IsActiveAndEnabled) continue;
            try { listener.OnTriggerEnter(contact); }
            catch (Exception error) { Stage.Fail(components[i], error); }
        }
    }

    /// <summary>Drops contacts left behind by a listener that threw. Shapes remove themselves.</summary>
    public static void Clear() => contacts.Clear();
}
