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
    static readonly List<(float When, Shape A, Shape B)> contacts = [];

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
        foreach (var (when, a, b) in contacts)
        {
            // an earlier contact may have disabled one of them
            if (!a.IsActiveAndEnabled || !b.IsActiveAndEnabled) continue;
            Notify(a, b, when);
            Notify(b, a, when);
        }
        contacts.Clear();
    }

    static void Test(Shape a, Shape b)
    {
        if (!(a.Sensor || b.Sensor) || ReferenceEquals(a.Node, b.Node)) return;
        int known = overlapping.IndexOf((a, b));
        bool now = Gap(a, b, 1) <= Tolerance;
        if (known >= 0)
        {
            if (!now) overlapping.RemoveAt(known);
            return;
        }
        float when = TimeOfImpact(a, b);
        if (when > 1 && !now) return;
        if (now) overlapping.Add((a, b));
        int at = contacts.Count;
        while (at > 0 && contacts[at - 1].When > when) at--;
        contacts.Insert(at, (Math.Min(when, 1), a, b));
    }

    /// <summary>
    /// The time of impact as a fraction of the step, above 1 if they do not touch. It steps ahead by the distance
    /// between them (conservative advancement), so it cannot skip a contact.
    /// </summary>
    static float TimeOfImpact(Shape a, Shape b)
    {
        float distance = (a.To - a.From - (b.To - b.From)).Length(), when = 0;
        for (int rounds = 0; rounds < 32 && when <= 1; rounds++)
        {
            float gap = Gap(a, b, when);
            if (gap <= Tolerance) return when;
            when += gap / distance;
        }
        return float.PositiveInfinity;
    }

    static float Gap(Shape a, Shape b, float when)
    {
        var offset = Vector3.Abs(Vector3.Lerp(a.From - b.From, a.To - b.To, when));
        return Vector3.Max(offset - a.Half - b.Half, Vector3.Zero).Length() - a.Round - b.Round;
    }

    static void Notify(Shape own, Shape other, float when)
    {
        var contact = new Contact(own, other, own.Node.Position - (own.To - own.From) * (1 - when));
        var components = own.Node.ComponentList;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not IOverlapListener listener || !components[i].IsActiveAndEnabled) continue;
            try { listener.OnTriggerEnter(contact); }
            catch (Exception error) { Stage.Fail(components[i], error); }
        }
    }

    public static void Clear() => contacts.Clear();
}
