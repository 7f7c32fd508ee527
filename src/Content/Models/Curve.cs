/*
 * Models a tube of varying radius along a smooth curve. The constructor samples a cubic spline
 * through the points, treating the radius as a fourth coordinate, and then gives each sample a
 * direction in which the tube is flattened. SelectSamples thins these samples out: once at scale 1
 * for Distance and the bounds, and again in CreateRows for the scale of the mesh. CreateRows puts
 * a ring of vertices around each selected sample and closes both ends with rounded caps.
 */
using System.Numerics;
using Engine.Models;

namespace Content.Models;

/// <summary>A horn, tail, leaf or wing: a spline through points (X, Y, Z) with radii (W), round or flat.</summary>
sealed class Curve : Form
{
    /// <summary>The number of samples between two points.</summary>
    const int Steps = 12;
    /// <summary>
    /// MinRadius keeps a tip that tapers to 0 from collapsing. The other two limits apply to
    /// lengths already multiplied by the mesh's scale, so a larger scale keeps more samples.
    /// </summary>
    const float MinRadius = 0.008f, Tolerance = 0.005f, MaxSegmentLength = 0.3f;

    /// <summary>
    /// Tangent and FlatDirection are unit vectors at right angles to each other once the
    /// constructor is done.
    /// </summary>
    readonly record struct Sample(Vector3 Position, float Radius, Vector3 Tangent, Vector3 FlatDirection, int Band);

    readonly Sample[] samples, coarse;
    readonly float flat;

    /// <param name="bands">For each point, the band of the segment that ends there.</param>
    /// <param name="flatDirection">The direction in which the thickness is multiplied by "flat".</param>
    public Curve(IReadOnlyList<Vector4> points, IReadOnlyList<int> bands, Vector3 flatDirection, float flat)
    {
        this.flat = flat;
        var slopes = ComputeSlopes(points);
        // Neighbouring segments share a sample: three points give 2 * 12 + 1 = 25.
        samples = new Sample[(points.Count - 1) * Steps + 1];
        for (int i = 0; i < samples.Length; i++)
        {
            // A sample on a point belongs to the segment that ends there: 12 gives segment 0 with
            // t = 1, and 13 gives segment 1 with t = 1/12. This also keeps from + 1 inside the
            // list for the last sample.
            int from = Math.Max(i - 1, 0) / Steps;
            float t = (float)i / Steps - from;
            float length = SegmentLength(points, from);
            Vector4 a = points[from];
            Vector4 b = points[from + 1];
            // Slopes are per unit of length, but t runs from 0 to 1 over a segment, hence the
            // factor.
            Vector4 startTangent = slopes[from] * length;
            Vector4 endTangent = slopes[from + 1] * length;
            // With these coefficients the cubic starts at a and ends at b with the given tangents,
            // so neighbouring segments join smoothly.
            Vector4 quadratic = 3 * (b - a) - 2 * startTangent - endTangent;
            Vector4 cubic = 2 * (a - b) + startTangent + endTangent;
            Vector4 position = a + t * (startTangent + t * (quadratic + t * cubic));
            Vector4 tangent = startTangent + t * (2 * quadratic + 3 * t * cubic);
            samples[i] = new(position.AsVector3(), MathF.Max(position.W, MinRadius),
                Vector3.Normalize(tangent.AsVector3()), default, bands[from + 1]);
        }
        // the flattened direction is carried from the middle to both ends, so that the mesh does not twist
        int middle = samples.Length / 2;
        // A direction almost parallel to the curve would leave next to nothing after the
        // projection in SetFlatDirection. Its coordinates are rotated instead: (0, 1, 0) becomes
        // (0, 0, 1).
        SetFlatDirection(middle, MathF.Abs(Vector3.Dot(flatDirection, samples[middle].Tangent)) > 0.98f
            ? new(flatDirection.Z, flatDirection.X, flatDirection.Y)
            : flatDirection);
        for (int i = middle + 1; i < samples.Length; i++) SetFlatDirection(i, samples[i - 1].FlatDirection);
        for (int i = middle - 1; i >= 0; i--) SetFlatDirection(i, samples[i + 1].FlatDirection);

        // Must follow the loops above, because samples are copied by value with their flat
        // direction.
        coarse = [.. SelectSamples(1).Select(i => samples[i])];
        Bounds = coarse.Aggregate(Bounds.None, (box, s) =>
            box.With(s.Position - new Vector3(s.Radius)).With(s.Position + new Vector3(s.Radius)));
        Thickness = points.Max(p => p.W) * flat * 0.7f;

        // Removes the part of the direction that runs along the curve, and makes the rest a unit
        // vector.
        void SetFlatDirection(int i, Vector3 direction) =>
            samples[i] = samples[i] with
            {
                FlatDirection = Vector3.Normalize(
                    direction - samples[i].Tangent * Vector3.Dot(direction, samples[i].Tangent)),
            };
    }

    /// <summary>
    /// Measures the position only, without the radius. Neighbouring points must not coincide, since
    /// Chord divides by this length.
    /// </summary>
    static float SegmentLength(IReadOnlyList<Vector4> points, int from) =>
        (points[from + 1] - points[from]).AsVector3().Length();

    /// <summary>Returns the slope at each point: that of the parabola through the point and its neighbours.</summary>
    static Vector4[] ComputeSlopes(IReadOnlyList<Vector4> points)
    {
        Vector4 Chord(int from) => (points[from + 1] - points[from]) / SegmentLength(points, from);
        if (points.Count == 2) return [Chord(0), Chord(0)];
        var slopes = new Vector4[points.Count];
        for (int i = 1; i < points.Count - 1; i++)
        {
            float before = SegmentLength(points, i - 1);
            float after = SegmentLength(points, i);
            // The shorter segment has more influence: with lengths 1 before and 3 after, the slope
            // is three quarters of the chord before and one quarter of the chord after.
            slopes[i] = Vector4.Lerp(Chord(i - 1), Chord(i), before / (before + after));
        }
        // A parabola's chord has the mean of the slopes at its ends, so the end slope follows from
        // the chord and the inner slope.
        slopes[0] = 2 * Chord(0) - slopes[1];
        slopes[^1] = 2 * Chord(points.Count - 2) - slopes[^2];
        return slopes;
    }

    /// <summary>Selects the samples that the mesh needs to follow the curve, and those where a band ends.</summary>
    List<int> SelectSamples(float scale)
    {
        List<int> kept = [0];
        for (int i = 1; i < samples.Length; i++)
        {
            bool endsBand = i == samples.Length - 1 || samples[i].Band != samples[i + 1].Band;
            // Looks one sample ahead: i is kept when a straight segment from the last kept sample
            // to i + 1 would be too long or too far off. The last sample ends a band, so i + 1
            // stays in range.
            if (endsBand || !IsShortAndStraight(kept[^1], i + 1)) kept.Add(i);
        }
        return kept;

        bool IsShortAndStraight(int from, int to)
        {
            var segment = samples[to].Position - samples[from].Position;
            for (int i = from + 1; i < to; i++)
            {
                float t = Vector3.Dot(samples[i].Position - samples[from].Position, segment) / segment.LengthSquared();
                float deviation = Vector3.Distance(samples[i].Position, samples[from].Position + segment * t);
                float radiusDifference =
                    MathF.Abs(samples[i].Radius - float.Lerp(samples[from].Radius, samples[to].Radius, t));
                // Errors in position and radius add up. A total of 0.003 passes at scale 1, but at
                // scale 2 it becomes 0.006 and exceeds the tolerance.
                if ((deviation + radiusDifference) * scale > Tolerance) return false;
            }
            return segment.Length() * scale < MaxSegmentLength;
        }
    }

    public override float Distance(Vector3 point)
    {
        float nearest = float.MaxValue;
        // Each pair of coarse samples acts as a straight, tapering piece with round ends, and the
        // nearest piece counts. The result is negative inside.
        for (int i = 1; i < coarse.Length; i++)
        {
            Vector3 segment = coarse[i].Position - coarse[i - 1].Position;
            Vector3 from = point - coarse[i - 1].Position;
            float t = Math.Clamp(Vector3.Dot(from, segment) / segment.LengthSquared(), 0, 1);
            Vector3 offset = from - segment * t;
            Vector3 flattened = coarse[i].FlatDirection * Vector3.Dot(offset, coarse[i].FlatDirection);
            // Stretches the offset along the flat direction, so that the flattened cross-section
            // becomes a circle. With flat = 0.5, an offset of 0.1 in that direction counts as 0.2.
            float unflattenedDistance = (offset + flattened * (1 / flat - 1)).Length();
            float distance = unflattenedDistance - float.Lerp(coarse[i - 1].Radius, coarse[i].Radius, t);
            // Undoes the stretching: for a radius of 0.15, the 0.05 left over becomes 0.05 * 0.1 /
            // 0.2 = 0.025. On the axis the ratio would be 0 / 0, so the distance is used as it is.
            nearest = MathF.Min(nearest,
                unflattenedDistance < 1e-6f ? distance : distance * offset.Length() / unflattenedDistance);
        }
        return nearest;
    }

    public override List<Row> CreateRows(float scale)
    {
        // The widest sample decides for the whole curve, so that all rings have equally many
        // vertices.
        int vertexCount = CountVertices(samples.Max(s => s.Radius) * scale * flat);
        var rows = new List<Row>();
        // Rows run from the tip of the first cap to the tip of the last. Negative angles point
        // back along the curve, and the last cap is reversed to go from its rim to its tip.
        foreach (float angle in Cap(samples[0])) Add(0, -angle);
        foreach (int i in SelectSamples(scale)) Add(i, 0);
        foreach (float angle in Cap(samples[^1]).Reverse()) Add(samples.Length - 1, angle);
        return rows;

        // the rows of a rounded end, in degrees
        float[] Cap(Sample end) =>
            (end.Radius * scale * flat) switch { > 0.11f => [90, 60, 30], > 0.035f => [90, 45], _ => [90] };

        // adds a row around the sample, or the given number of degrees up its rounded end
        void Add(int i, float degrees)
        {
            var s = samples[i];
            var previous = samples[Math.Max(i - 1, 0)];
            var next = samples[Math.Min(i + 1, samples.Length - 1)];
            var (rise, width) = MathF.SinCos(float.DegreesToRadians(degrees));
            // Tilts the normals towards the end where the curve gets thinner: a radius falling
            // from 0.2 to 0.1 over a distance of 0.5 gives 0.2. Caps get their tilt from the angle
            // alone.
            float narrowing = degrees == 0
                ? (previous.Radius - next.Radius) / Vector3.Distance(previous.Position, next.Position)
                : 0;
            var side = Vector3.Cross(s.Tangent, s.FlatDirection);
            // At 90 degrees the ring shrinks to the tip, so a single vertex is enough.
            var points = new (Vector3, Vector3)[MathF.Abs(degrees) == 90 ? 1 : vertexCount];
            for (int c = 0; c < points.Length; c++)
            {
                var (sin, cos) = MathF.SinCos(c * MathF.Tau / vertexCount);
                var position = s.Position
                    + ((side * cos + s.FlatDirection * sin * flat) * width + s.Tangent * rise) * s.Radius;
                // the exact normal (sin / flat) would change abruptly at the edges
                var normal = (side * cos + s.FlatDirection * sin / MathF.Sqrt(flat)) * width
                    + s.Tangent * (rise + narrowing);
                points[c] = (position, Vector3.Normalize(normal));
            }
            rows.Add(new(points, s.Band));
        }
    }
}
