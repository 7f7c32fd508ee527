using System.Numerics;
using Engine;
using Mesh = Engine.Models.Mesh;

namespace Desktop.Toon;

/// <summary>Flat white meshes that differ only in how they fade out. They face a viewer who looks along +z.</summary>
static class FlatMeshes
{
    /// <summary>
    /// Creates a mesh that fills the view at the greatest depth. It fades out from the top to three fifths of the way
    /// down.
    /// </summary>
    public static Mesh Backdrop()
    {
        const float Far = 0.999999f;
        (float Y, float Opacity)[] rows = [(1, 1), (-0.2f, 0), (-1, 0)];
        return ConnectLines([[.. rows.Select(row => (new Vector3(-1, row.Y, Far), row.Opacity))],
            [.. rows.Select(row => (new Vector3(1, row.Y, Far), row.Opacity))]],
            static _ => true);
    }

    /// <summary>
    /// Creates a disc with a diameter of 1. It is opaque up to the core's fraction of the radius, then fades out. With
    /// rays, only every third sector exists.
    /// </summary>
    public static Mesh Disc(float core, int rays)
    {
        int sectors = rays > 0 ? rays * 3 : core > 0.9f ? 48 : 24;
        (float Fraction, float Opacity)[] rings = [(0, 1), (core, 1), ((1 + core) / 2, 0.35f), (1, 0)];
        return ConnectLines([.. Enumerable.Range(0, sectors + 1).Select(Spoke)],
            sector => rays == 0 || sector % 3 == 0);

        (Vector3, float)[] Spoke(int number)
        {
            var (y, x) = MathF.SinCos(number * MathF.Tau / sectors);
            return [.. rings.Select(ring => (new Vector3(x, y, 0) * ring.Fraction / 2, ring.Opacity))];
        }
    }

    /// <summary>Connects each selected line of points with the next line.</summary>
    static Mesh ConnectLines((Vector3 Position, float Opacity)[][] lines, Func<int, bool> isSelected)
    {
        int step = lines[0].Length;
        var points = lines.SelectMany(static line => line).ToArray();
        var triangles =
            from line in Enumerable.Range(0, lines.Length - 1).Where(isSelected)
            from point in Enumerable.Range(line * step, step - 1)
            from corner in new[] { 0, step, 1, 1, step, step + 1 }
            select (ushort)(point + corner);
        return new([.. points.Select(static point => point.Position)], [.. points.Select(static _ => -Vector3.UnitZ)],
            [.. points.Select(static point => Colour.White.MultiplyAlpha(point.Opacity))], [.. triangles]);
    }
}
