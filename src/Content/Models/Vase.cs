using System.Numerics;

namespace Content.Models;

/// <summary>A pot, bottle or roof: an outline of points (radius, height) turned about the upright axis, closed at both ends.</summary>
sealed class Vase : Form
{
    const float Bevel = 0.016f;

    /// <summary>The upper half of a ball of radius 1.</summary>
    public static readonly Vase Dome = new(
        [.. Enumerable.Range(0, 6)
            .Select(i => new Vector2(MathF.Sin((5 - i) * MathF.PI / 10), MathF.Sin(i * MathF.PI / 10)))],
        new int[6], 0);

    readonly List<(Vector2 At, int Band)> outline;
    readonly int sides;

    /// <param name="points">From below, up the outside; from there they may go down an inside.</param>
    /// <param name="bands">For each point, the band of the stretch that ends there.</param>
    /// <param name="sides">0 makes it round.</param>
    public Vase(IReadOnlyList<Vector2> points, IReadOnlyList<int> bands, int sides)
    {
        this.sides = sides;
        outline = [.. points.Zip(bands)];
        if (points[0].X > 0) outline.Insert(0, (new(0, points[0].Y), bands[0]));
        if (points[^1].X > 0) outline.Add((new(0, points[^1].Y), bands[^1]));
        Round();
        float radius = points.Max(p => p.X);
        Bounds = new(new(-radius, points.Min(p => p.Y), -radius), new(radius, points.Max(p => p.Y), radius));
        Thickness = MathF.Min(radius, Bounds.Size.Y / 2);
    }

    /// <summary>A long stretch between two gentle bends gets a point in its middle, on the arc through both.</summary>
    void Round()
    {
        var corners = outline.ConvertAll(point => point.At);
        for (int i = corners.Count - 3; i >= 1; i--)
        {
            Vector2 stretch = corners[i + 1] - corners[i];
            Vector2 before = corners[i] - corners[i - 1];
            Vector2 after = corners[i + 2] - corners[i + 1];
            if (!Gentle(before, stretch) || !Gentle(stretch, after)) continue;
            float bulge = Vector2.Dot(Outwards(after) - Outwards(before), stretch) / 16;
            if (MathF.Abs(bulge) > 0.007f)
                outline.Insert(i + 1, (corners[i] + stretch / 2 + Outwards(stretch) * bulge, outline[i + 1].Band));
        }
    }

    public override float Distance(Vector3 point)
    {
        var p = new Vector2(new Vector2(point.X, point.Z).Length(), point.Y);
        float nearest = float.MaxValue;
        bool inside = false;
        for (int i = 1; i < outline.Count; i++)
        {
            Vector2 a = outline[i - 1].At;
            Vector2 b = outline[i].At;
            Vector2 stretch = b - a;
            nearest = MathF.Min(nearest,
                Vector2.Distance(p,
                    a + stretch * Math.Clamp(Vector2.Dot(p - a, stretch) / stretch.LengthSquared(), 0, 1)));
            if (a.Y > p.Y != b.Y > p.Y && p.X < a.X + stretch.X * (p.Y - a.Y) / stretch.Y) inside = !inside;
        }
        return inside ? -nearest : nearest;
    }

    public override List<Row> Rows(float size)
    {
        int corners = sides > 0 ? sides : Corners(Bounds.High.X * size);
        var rows = new List<Row>();
        Add(outline[0].At, new(0, Outwards(outline[1].At - outline[0].At).Y), outline[0].Band);
        for (int i = 1; i < outline.Count - 1; i++)
        {
            var (at, band) = outline[i];
            Vector2 before = at - outline[i - 1].At;
            Vector2 after = outline[i + 1].At - at;
            // a gentle bend is shaded as one surface, a sharp one gets a narrow bevel
            if (Gentle(before, after)) Add(at, Outwards(before) + Outwards(after), band);
            else
            {
                Add(at - before * MathF.Min(0.3f, Bevel / size / before.Length()), Outwards(before), band);
                Add(at + after * MathF.Min(0.3f, Bevel / size / after.Length()), Outwards(after), band);
            }
        }
        Add(outline[^1].At, new(0, Outwards(outline[^1].At - outline[^2].At).Y), outline[^1].Band);
        return rows;

        void Add(Vector2 at, Vector2 normal, int band)
        {
            var points = new (Vector3, Vector3)[at.X == 0 ? 1 : corners];
            for (int c = 0; c < points.Length; c++)
            {
                var (z, x) = MathF.SinCos((c + 0.5f) * MathF.Tau / corners);
                points[c] = (new(x * at.X, at.Y, z * at.X), Vector3.Normalize(new(x * normal.X, normal.Y, z * normal.X)));
            }
            rows.Add(new(points, band));
        }
    }

    static bool Gentle(Vector2 before, Vector2 after) => Vector2.Dot(Outwards(before), Outwards(after)) > 0.6f;

    static Vector2 Outwards(Vector2 stretch) => Vector2.Normalize(new(stretch.Y, -stretch.X));
}
