using System.Numerics;
using Engine.Models;

namespace Tests;

/// <summary>A model turned 28° aside and drawn in black, filling 60 x 60 pixels: one number a row, one bit a pixel.</summary>
sealed class Outline
{
    const int Pixels = 60, Shift = 3;

    readonly ulong[] rows = new ulong[Pixels];
    readonly int area;

    public Outline(Model model)
    {
        var places = model.PartTransforms();
        var aside = Matrix4x4.CreateRotationY(float.DegreesToRadians(-28));
        var meshes = model.Parts.Index().Where(p => p.Item.Mesh is not null).Select(p =>
        {
            var place = places[p.Index] * aside;
            return (p.Item.Mesh!.Triangles, Points: Array.ConvertAll(p.Item.Mesh.Positions, v => Vector3.Transform(v, place)));
        }).ToList();
        var box = meshes.SelectMany(m => m.Points).Aggregate(Bounds.None, (around, point) => around.With(point));
        float scale = (Pixels - 1) / MathF.Max(box.Size.X, box.Size.Y);
        foreach (var (triangles, points) in meshes)
        {
            for (int i = 0; i < points.Length; i++) points[i] = (points[i] - box.Centre) * scale + new Vector3((Pixels - 1) / 2f);
            for (int i = 0; i < triangles.Length; i += 3) Fill(points[triangles[i]], points[triangles[i + 1]], points[triangles[i + 2]]);
        }
        area = rows.Sum(BitOperations.PopCount);
    }

    /// <summary>Fills a triangle that faces the viewer.</summary>
    void Fill(Vector3 a, Vector3 b, Vector3 c)
    {
        static bool Left(Vector3 from, Vector3 to, float x, float y) => (to.X - from.X) * (y - from.Y) >= (to.Y - from.Y) * (x - from.X);
        if (!Left(a, b, c.X, c.Y)) return;
        Vector3 low = Vector3.Min(a, Vector3.Min(b, c));
        Vector3 high = Vector3.Max(a, Vector3.Max(b, c));
        for (int y = (int)MathF.Ceiling(low.Y); y <= high.Y; y++)
            for (int x = (int)MathF.Ceiling(low.X); x <= high.X; x++)
                if (Left(a, b, x, y) && Left(b, c, x, y) && Left(c, a, x, y)) rows[y] |= 1ul << x;
    }

    /// <summary>Whether, shifted by a few pixels, both have more than that share of their joint area in common.</summary>
    public bool IsLike(Outline other, float share)
    {
        if (Math.Min(area, other.area) <= share * Math.Max(area, other.area)) return false;
        for (int up = -Shift; up <= Shift; up++)
            for (int right = -Shift; right <= Shift; right++)
            {
                int common = 0;
                for (int y = Math.Max(0, -up); y < Math.Min(Pixels, Pixels - up); y++)
                    common += BitOperations.PopCount(rows[y] & (right < 0 ? other.rows[y + up] >> -right : other.rows[y + up] << right));
                if (common > share * (area + other.area - common)) return true;
            }
        return false;
    }
}
