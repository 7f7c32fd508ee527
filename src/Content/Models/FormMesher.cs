using System.Numerics;

namespace Content.Models;

/// <summary>Builds the mesh of a curve, vase or dome: joins its rows with triangles, band by band.</summary>
static class FormMesher
{
    public static void Add(MeshBuilder mesh, Shape shape, IEnumerable<Shape> paints, float detail)
    {
        var rows = shape.Form!.CreateRows(detail * (MathF.Abs(shape.B.X) + shape.B.Z) / 2);
        var points = rows.SelectMany(r => r.Points).ToArray();
        var positions = Array.ConvertAll(points, p => shape.A + Vector3.Transform(p.Position * shape.B, shape.Turn));
        var normals = Array.ConvertAll(points,
            p => Vector3.Normalize(Vector3.Transform(p.Normal / shape.B, shape.Turn)));
        var surfaces = Array.ConvertAll(shape.Bands, colour =>
            new Surface(mesh, new([shape with { Colour = colour }, .. paints]), positions, isShaded: false, normals));

        int first = 0; // the index of the first vertex in the lower row
        for (int r = 1; r < rows.Count; r++)
        {
            int lower = rows[r - 1].Points.Length;
            int upper = rows[r].Points.Length;
            var surface = surfaces[rows[r].Band];
            for (int i = 0; i < Math.Max(lower, upper); i++)
            {
                int a = first + i % lower;
                int b = first + (i + 1) % lower;
                int c = first + lower + (i + 1) % upper;
                int d = first + lower + i % upper;
                if (lower > 1) AddTriangle(surface, a, b, c);
                if (upper > 1) AddTriangle(surface, a, c, d);
            }
            first += lower;
        }

        void AddTriangle(Surface surface, int a, int b, int c)
        {
            // a mirrored shape needs the opposite order, so that its triangles face outwards too
            if (shape.B.X < 0) surface.AddTriangle(a, b, c); else surface.AddTriangle(a, c, b);
        }
    }
}
