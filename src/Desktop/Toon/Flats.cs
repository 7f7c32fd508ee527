using System.Numerics;
using Engine;
using Mesh = Engine.Models.Mesh;

namespace Desktop.Toon;

/// <summary>Flat white meshes that only differ in how they fade. They face a viewer who looks along +z.</summary>
static class Flats
{
    /// <summary>The whole view, as far away as can be; it has faded out three fifths of the way down.</summary>
    public static Mesh Backdrop()
    {
        const float Far = 0.999999f;
        (float Y, float Opacity)[] rows = [(1, 1), (-0.2f, 0), (-1, 0)];
        return Join([[.. rows.Select(row => (new Vector3(-1, row.Y, Far), row.Opacity))],
            [.. rows.Select(row => (new Vector3(1, row.Y, Far), row.Opacity))]],
            static _ => true);
    }

    /// <summary>One unit across, whole up to the core's share of its radius. With rays only every third sector is there.</summary>
    public static Mesh Disc(float core, int rays)
    {
        int sectors = rays > 0 ? rays * 3 : core > 0.9f ? 48 : 24;
        (float Share, float Opacity)[] rings = [(0, 1), (core, 1), ((1 + core) / 2, 0.35f), (1, 0)];
        return Join([.. Enumerable.Range(0, sectors + 1).Select(Spoke)], sector => rays == 0 || sector % 3 == 0);

        (Vector3, float)[] Spoke(int number)
        {
            var (y, x) = MathF.SinCos(number * MathF.Tau / sectors);
            return [.. rings.Select(ring => (new Vector3(x, y, 0) * ring.Share / 2, ring.Opacity))];
        }
    }

    /// <summary>Fills the room between each wanted line of points and the next one.</summary>
    static Mesh Join((Vector3 Place, float Opacity)[][] lines, Func<int, bool> wanted)
    {
        int step = lines[0].Length;
        var points = lines.SelectMany(static line => line).ToArray();
        var triangles =
            from line in Enumerable.Range(0, lines.Length - 1).Where(wanted)
            from point in Enumerable.Range(line * step, step - 1)
            from corner in new[] { 0, step, 1, 1, step, step + 1 }
            select (ushort)(point + corner);
        return new([.. points.Select(static point => point.Place)], [.. points.Select(static _ => -Vector3.UnitZ)],
            [.. points.Select(static point => Colour.White.Fade(point.Opacity))], [.. triangles]);
    }
}
