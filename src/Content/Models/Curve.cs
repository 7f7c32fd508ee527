using System.Numerics;
using Engine.Models;

namespace Content.Models;

/// <summary>A horn, tail, leaf or wing: a smooth line through points (X, Y, Z) with a radius (W) at each, round or pressed flat.</summary>
sealed class Curve : Form
{
    const int Steps = 12;
    const float Thinnest = 0.008f, Tolerance = 0.005f, LongestStretch = 0.3f;

    readonly record struct Sample(Vector3 At, float Radius, Vector3 Along, Vector3 Thin, int Band);

    readonly Sample[] samples, coarse;
    readonly float flat;

    /// <param name="bands">For each point, the band of the stretch that ends there.</param>
    /// <param name="pressed">The direction in which only the share "flat" of its thickness is left.</param>
    public Curve(IReadOnlyList<Vector4> points, IReadOnlyList<int> bands, Vector3 pressed, float flat)
    {
        this.flat = flat;
        var slopes = Slopes(points);
        samples = new Sample[(points.Count - 1) * Steps + 1];
        for (int i = 0; i < samples.Length; i++)
        {
            int from = Math.Max(i - 1, 0) / Steps;
            float t = (float)i / Steps - from;
            float length = Length(points, from);
            Vector4 a = points[from];
            Vector4 b = points[from + 1];
            Vector4 leave = slopes[from] * length;
            Vector4 reach = slopes[from + 1] * length;
            Vector4 square = 3 * (b - a) - 2 * leave - reach;
            Vector4 cube = 2 * (a - b) + leave + reach;
            Vector4 at = a + t * (leave + t * (square + t * cube));
            Vector4 along = leave + t * (2 * square + 3 * t * cube);
            samples[i] = new(at.AsVector3(), MathF.Max(at.W, Thinnest), Vector3.Normalize(along.AsVector3()), default, bands[from + 1]);
        }
        // the thin direction is carried from the middle to both ends, so that the skin never twists
        int middle = samples.Length / 2;
        Carry(middle, MathF.Abs(Vector3.Dot(pressed, samples[middle].Along)) > 0.98f ? new(pressed.Z, pressed.X, pressed.Y) : pressed);
        for (int i = middle + 1; i < samples.Length; i++) Carry(i, samples[i - 1].Thin);
        for (int i = middle - 1; i >= 0; i--) Carry(i, samples[i + 1].Thin);

        coarse = [.. Needed(1).Select(i => samples[i])];
        Bounds = coarse.Aggregate(Bounds.None, (box, s) => box.With(s.At - new Vector3(s.Radius)).With(s.At + new Vector3(s.Radius)));
        Thickness = points.Max(p => p.W) * flat * 0.7f;

        void Carry(int i, Vector3 thin) =>
            samples[i] = samples[i] with { Thin = Vector3.Normalize(thin - samples[i].Along * Vector3.Dot(thin, samples[i].Along)) };
    }

    static float Length(IReadOnlyList<Vector4> points, int from) => (points[from + 1] - points[from]).AsVector3().Length();

    /// <summary>At each point, the slope of the parabola through it and its neighbours.</summary>
    static Vector4[] Slopes(IReadOnlyList<Vector4> points)
    {
        Vector4 Chord(int from) => (points[from + 1] - points[from]) / Length(points, from);
        if (points.Count == 2) return [Chord(0), Chord(0)];
        var slopes = new Vector4[points.Count];
        for (int i = 1; i < points.Count - 1; i++)
            slopes[i] = Vector4.Lerp(Chord(i - 1), Chord(i), Length(points, i - 1) / (Length(points, i - 1) + Length(points, i)));
        slopes[0] = 2 * Chord(0) - slopes[1];
        slopes[^1] = 2 * Chord(points.Count - 2) - slopes[^2];
        return slopes;
    }

    /// <summary>The samples without which the skin would stray from the curve, and those where a band ends.</summary>
    List<int> Needed(float size)
    {
        List<int> kept = [0];
        for (int i = 1; i < samples.Length; i++)
            if (i == samples.Length - 1 || samples[i].Band != samples[i + 1].Band || !Fits(kept[^1], i + 1)) kept.Add(i);
        return kept;

        bool Fits(int from, int to)
        {
            var stretch = samples[to].At - samples[from].At;
            for (int i = from + 1; i < to; i++)
            {
                float t = Vector3.Dot(samples[i].At - samples[from].At, stretch) / stretch.LengthSquared();
                float aside = Vector3.Distance(samples[i].At, samples[from].At + stretch * t);
                float thicker = MathF.Abs(samples[i].Radius - float.Lerp(samples[from].Radius, samples[to].Radius, t));
                if ((aside + thicker) * size > Tolerance) return false;
            }
            return stretch.Length() * size < LongestStretch;
        }
    }

    public override float Distance(Vector3 point)
    {
        float nearest = float.MaxValue;
        for (int i = 1; i < coarse.Length; i++)
        {
            Vector3 stretch = coarse[i].At - coarse[i - 1].At;
            Vector3 from = point - coarse[i - 1].At;
            float t = Math.Clamp(Vector3.Dot(from, stretch) / stretch.LengthSquared(), 0, 1);
            Vector3 away = from - stretch * t;
            Vector3 across = coarse[i].Thin * Vector3.Dot(away, coarse[i].Thin);
            float round = (away + across * (1 / flat - 1)).Length();
            float distance = round - float.Lerp(coarse[i - 1].Radius, coarse[i].Radius, t);
            nearest = MathF.Min(nearest, round < 1e-6f ? distance : distance * away.Length() / round);
        }
        return nearest;
    }

    public override List<Row> Rows(float size)
    {
        int corners = Corners(samples.Max(s => s.Radius) * size * flat);
        var rows = new List<Row>();
        foreach (float angle in Cap(samples[0])) Add(0, -angle);
        foreach (int i in Needed(size)) Add(i, 0);
        foreach (float angle in Cap(samples[^1]).Reverse()) Add(samples.Length - 1, angle);
        return rows;

        float[] Cap(Sample end) => (end.Radius * size * flat) switch { > 0.11f => [90, 60, 30], > 0.035f => [90, 45], _ => [90] };

        // a row around the sample, or so many degrees up its round end
        void Add(int i, float degrees)
        {
            var s = samples[i];
            var before = samples[Math.Max(i - 1, 0)];
            var after = samples[Math.Min(i + 1, samples.Length - 1)];
            var (rise, width) = MathF.SinCos(float.DegreesToRadians(degrees));
            float narrowing = degrees == 0 ? (before.Radius - after.Radius) / Vector3.Distance(before.At, after.At) : 0;
            var wide = Vector3.Cross(s.Along, s.Thin);
            var points = new (Vector3, Vector3)[MathF.Abs(degrees) == 90 ? 1 : corners];
            for (int c = 0; c < points.Length; c++)
            {
                var (sin, cos) = MathF.SinCos(c * MathF.Tau / corners);
                points[c] = (s.At + ((wide * cos + s.Thin * sin * flat) * width + s.Along * rise) * s.Radius,
                    Vector3.Normalize((wide * cos + s.Thin * sin / MathF.Sqrt(flat)) * width + s.Along * (rise + narrowing)));
            }
            rows.Add(new(points, s.Band));
        }
    }
}
