using System.Numerics;

namespace Content.Models;

/// <summary>
/// A pot, bottle or roof: a profile of points (radius, height) rotated about the vertical axis, closed at both ends.
/// </summary>
sealed class Lathe : Form
{
    const float Bevel = 0.016f;

    /// <summary>The upper half of a ball of radius 1.</summary>
    public static readonly Lathe Dome = new(
        // a cosine would not be exactly 0 at the top
        [.. Enumerable.Range(0, 6)
            .Select(i => new Vector2(MathF.Sin((5 - i) * MathF.PI / 10), MathF.Sin(i * MathF.PI / 10)))],
        new int[6], 0);

    readonly List<(Vector2 Position, int Band)> profile;
    readonly int sides;

    /// <param name="points">From the bottom up the outside; they may continue down the inside.</param>
    /// <param name="bands">For each point, the band of the segment that ends there.</param>
    /// <param name="sides">The number of flat sides; 0 for a round shape.</param>
    public Lathe(IReadOnlyList<Vector2> points, IReadOnlyList<int> bands, int sides)
    {
        this.sides = sides;
        profile = [.. points.Zip(bands)];
        if (points[0].X > 0) profile.Insert(0, (new(0, points[0].Y), bands[0]));
        if (points[^1].X > 0) profile.Add((new(0, points[^1].Y), bands[^1]));
        AddArcPoints();
        float radius = points.Max(p => p.X);
        Bounds = new(new(-radius, points.Min(p => p.Y), -radius), new(radius, points.Max(p => p.Y), radius));
        Thickness = MathF.Min(radius, Bounds.Size.Y / 2);
    }

    /// <summary>Adds a point on the arc in the middle of each long segment between two gentle bends.</summary>
    void AddArcPoints()
    {
        var corners = profile.ConvertAll(point => point.Position);
        for (int i = corners.Count - 3; i >= 1; i--)
        {
            Vector2 segment = corners[i + 1] - corners[i];
            Vector2 before = corners[i] - corners[i - 1];
            Vector2 after = corners[i + 2] - corners[i + 1];
            if (!IsGentle(before, segment) || !IsGentle(segment, after)) continue;
            float bulge = Vector2.Dot(OutwardNormal(after) - OutwardNormal(before), segment) / 16;
            if (MathF.Abs(bulge) > 0.007f)
                profile.Insert(i + 1,
                    (corners[i] + segment / 2 + OutwardNormal(segment) * bulge, profile[i + 1].Band));
        }
    }

    public override float Distance(Vector3 point)
    {
        var p = new Vector2(new Vector2(point.X, point.Z).Length(), point.Y);
        float nearest = float.MaxValue;
        bool inside = false;
        for (int i = 1; i < profile.Count; i++)
        {
            Vector2 a = profile[i - 1].Position;
            Vector2 b = profile[i].Position;
            Vector2 segment = b - a;
            nearest = MathF.Min(nearest,
                Vector2.Distance(p,
                    a + segment * Math.Clamp(Vector2.Dot(p - a, segment) / segment.LengthSquared(), 0, 1)));
            if ((a.Y > p.Y) != (b.Y > p.Y) && p.X < a.X + segment.X * (p.Y - a.Y) / segment.Y) inside = !inside;
        }
        return inside ? -nearest : nearest;
    }

    public override List<Row> CreateRows(float scale)
    {
        int vertexCount = sides > 0 ? sides : CountVertices(Bounds.High.X * scale);
        var rows = new List<Row>();
        Add(profile[0].Position, new(0, OutwardNormal(profile[1].Position - profile[0].Position).Y), profile[0].Band);
        for (int i = 1; i < profile.Count - 1; i++)
        {
            var (position, band) = profile[i];
            Vector2 before = position - profile[i - 1].Position;
            Vector2 after = profile[i + 1].Position - position;
            // a gentle bend is shaded as one surface, a sharp one gets a narrow bevel
            if (IsGentle(before, after)) Add(position, OutwardNormal(before) + OutwardNormal(after), band);
            else
            {
                Add(position - before * MathF.Min(0.3f, Bevel / scale / before.Length()), OutwardNormal(before), band);
                Add(position + after * MathF.Min(0.3f, Bevel / scale / after.Length()), OutwardNormal(after), band);
            }
        }
        var (end, endBand) = profile[^1];
        Add(end, new(0, OutwardNormal(end - profile[^2].Position).Y), endBand);
        return rows;

        void Add(Vector2 position, Vector2 normal, int band)
        {
            var points = new (Vector3, Vector3)[position.X == 0 ? 1 : vertexCount];
            for (int c = 0; c < points.Length; c++)
            {
                var (z, x) = MathF.SinCos((c + 0.5f) * MathF.Tau / vertexCount);
                points[c] = (
                    new(x * position.X, position.Y, z * position.X),
                    Vector3.Normalize(new(x * normal.X, normal.Y, z * normal.X)));
            }
            rows.Add(new(points, band));
        }
    }

    static bool IsGentle(Vector2 before, Vector2 after) =>
        Vector2.Dot(OutwardNormal(before), OutwardNormal(after)) > 0.6f;

    static Vector2 OutwardNormal(Vector2 segment) => Vector2.Normalize(new(segment.Y, -segment.X));
}
