using System.Numerics;
using Engine.Models;

namespace Tests;

/// <summary>
/// The silhouette of a model that is turned by 28° and fills 60 x 60 pixels. Each row is a number with a bit for each
/// pixel.
/// </summary>
sealed class Outline
{
    const int Pixels = 60, MaxShift = 3;

    readonly ulong[] rows = new ulong[Pixels];
    readonly int area;

    public Outline(Model model)
    {
        var transforms = model.PartTransforms();
        var rotation = Matrix4x4.CreateRotationY(float.DegreesToRadians(-28));
        var meshes = model.Parts.Index().Where(p => p.Item.Mesh is not null).Select(p =>
        {
            var transform = transforms[p.Index] * rotation;
            var points = Array.ConvertAll(p.Item.Mesh!.Positions, vertex => Vector3.Transform(vertex, transform));
            return (p.Item.Mesh.Triangles, Points: points);
        }).ToList();
        var box = meshes.SelectMany(m => m.Points).Aggregate(Bounds.None, (around, point) => around.With(point));
        float scale = (Pixels - 1) / MathF.Max(box.Size.X, box.Size.Y);
        foreach (var (triangles, points) in meshes)
        {
            for (int i = 0; i < points.Length; i++)
                points[i] = (points[i] - box.Centre) * scale + new Vector3((Pixels - 1) / 2f);
            for (int i = 0; i < triangles.Length; i += 3)
                Fill(points[triangles[i]], points[triangles[i + 1]], points[triangles[i + 2]]);
        }
        area = rows.Sum(BitOperations.PopCount);
    }

    /// <summary>Fills a triangle that faces the viewer.</summary>
    void Fill(Vector3 a, Vector3 b, Vector3 c)
    {
        static bool IsLeftOf(Vector3 from, Vector3 to, float x, float y) =>
            (to.X - from.X) * (y - from.Y) >= (to.Y - from.Y) * (x - from.X);
        if (!IsLeftOf(a, b, c.X, c.Y)) return;
        Vector3 low = Vector3.Min(a, Vector3.Min(b, c));
        Vector3 high = Vector3.Max(a, Vector3.Max(b, c));
        for (int y = (int)MathF.Ceiling(low.Y); y <= high.Y; y++)
            for (int x = (int)MathF.Ceiling(low.X); x <= high.X; x++)
                if (IsLeftOf(a, b, x, y) && IsLeftOf(b, c, x, y) && IsLeftOf(c, a, x, y)) rows[y] |= 1ul << x;
    }

    /// <summary>
    /// True if both, when shifted by a few pixels, have more than the given fraction of their combined area in common.
    /// </summary>
    public bool IsSimilar(Outline other, float fraction)
    {
        if (Math.Min(area, other.area) <= fraction * Math.Max(area, other.area)) return false;
        for (int dy = -MaxShift; dy <= MaxShift; dy++)
            for (int dx = -MaxShift; dx <= MaxShift; dx++)
            {
                int common = 0;
                for (int y = Math.Max(0, -dy); y < Math.Min(Pixels, Pixels - dy); y++)
                {
                    ulong shifted = dx < 0 ? other.rows[y + dy] >> -dx : other.rows[y + dy] << dx;
                    common += BitOperations.PopCount(rows[y] & shifted);
                }
                if (common > fraction * (area + other.area - common)) return true;
            }
        return false;
    }
}
