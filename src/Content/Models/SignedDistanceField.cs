/*
 * Blends solid shapes into one distance function and answers questions about its surface: colour,
 * normal and nearest or frontmost point. Distance folds the bodies together in list order with
 * SmoothUnion, and the other queries build on it. Paint only affects ColourAt. Distance and
 * ColourAt need at least one body, so check IsEmpty first.
 */
using System.Numerics;
using Engine;
using Engine.Models;

namespace Content.Models;

/// <summary>The signed distance field of blended shapes, negative inside, with the colours of their surface.</summary>
sealed class SignedDistanceField(IReadOnlyList<Shape> shapes)
{
    /// <summary>
    /// Bodies, paints and bounds are taken once, so later changes to the list passed in do not
    /// reach them.
    /// </summary>
    readonly Shape[] bodies = [.. shapes.Where(s => !s.Paint)];
    readonly Shape[] paints = [.. shapes.Where(s => s.Paint)];
    readonly Bounds bounds = shapes
        .Where(s => !s.Paint)
        .Aggregate(Bounds.None, (box, s) => box.With(s.Low).With(s.High));

    public IReadOnlyList<Shape> Shapes => shapes;
    public Bounds Bounds => bounds;
    public bool IsEmpty => bodies.Length == 0;
    public IEnumerable<Shape> Bodies => bodies;

    /// <summary>
    /// Measures to the bounding box, not to the surface, which makes it a cheap first test.
    /// </summary>
    public bool IsNear(Vector3 point, float distance) =>
        Vector3.Distance(point, Vector3.Clamp(point, bounds.Low, bounds.High)) < distance;

    public float Distance(Vector3 point)
    {
        float distance = bodies[0].Distance(point);
        for (int i = 1; i < bodies.Length; i++) SmoothUnion(ref distance, bodies[i], point);
        return distance;
    }

    public Colour ColourAt(Vector3 point)
    {
        // With a single body nothing is merged, so its distance is not needed.
        float distance = bodies.Length > 1 ? bodies[0].Distance(point) : 0;
        var colour = bodies[0].Colour;
        for (int i = 1; i < bodies.Length; i++)
            if (SmoothUnion(ref distance, bodies[i], point) > 0.5f) colour = bodies[i].Colour;
        foreach (var paint in paints)
            if (paint.Distance(point) < 0) colour = paint.Colour;
        return colour;
    }

    /// <summary>Merges a shape into the distance. Returns how much the point belongs to it, from 0 to 1.</summary>
    static float SmoothUnion(ref float distance, in Shape shape, Vector3 point)
    {
        float next = shape.Distance(point);
        // The lower limit avoids a division by zero for shapes that do not blend.
        float blendRadius = MathF.Max(shape.BlendRadius, 1e-4f);
        float mix = Math.Clamp(0.5f + 0.5f * (distance - next) / blendRadius, 0, 1);
        // Shapes further apart than the radius give the plain minimum. At equal distances the
        // result drops by a quarter of the radius: 0.1 and 0.1 with radius 0.2 give 0.05.
        distance += (next - distance) * mix - blendRadius * mix * (1 - mix);
        return mix;
    }

    public Vector3 Normal(Vector3 p)
    {
        const float h = 0.004f; // the step of the numerical derivative
        var slope = new Vector3(
            Distance(p + new Vector3(h, 0, 0)) - Distance(p - new Vector3(h, 0, 0)),
            Distance(p + new Vector3(0, h, 0)) - Distance(p - new Vector3(0, h, 0)),
            Distance(p + new Vector3(0, 0, h)) - Distance(p - new Vector3(0, 0, h)));
        // Where the slopes cancel out, as in the centre of a ball, normalizing would give NaN.
        return slope.LengthSquared() < 1e-12f ? Vector3.UnitY : Vector3.Normalize(slope);
    }

    public Vector3 ProjectToSurface(Vector3 point)
    {
        // Repeated because distances to ellipsoids and blends are estimates, so one step may miss
        // the surface.
        for (int i = 0; i < 3; i++) point -= Normal(point) * Distance(point);
        return point;
    }

    /// <summary>Returns the frontmost point of the surface at (x, y), or null if there is none.</summary>
    public Vector3? ProjectFromFront(float x, float y)
    {
        float z = bounds.High.Z + 0.01f;
        float end = bounds.Low.Z;
        while (z > end)
        {
            float distance = Distance(new(x, y, z));
            if (distance < 0.0005f) return new(x, y, z);
            // Goes only 60% of the way, since an estimate may be too long; the minimum keeps the
            // march moving.
            z -= MathF.Max(distance * 0.6f, 0.0005f);
        }
        return null;
    }
}
