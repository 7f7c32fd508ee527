using System.Numerics;
using Engine;

namespace Game.Country;

/// <summary>
/// Shapes all that lies flat in a block: land and water, beds and spots, and the roads to its north and west with their bridges.
/// </summary>
static class GroundMesher
{
    const float Deep = -15, Foam = -1.1f, Beach = 6;
    /// <summary>Cells by the water are cut into so many parts each way, for round shores.</summary>
    const int Finer = 3;

    public static void Add(Mould mould, BlockPlan plan)
    {
        var shape = plan.Shape;
        for (int row = 0; row < BlockShape.Cells; row++)
            for (int column = 0; column < BlockShape.Cells; column++) Cell(mould, shape, column, row);
        foreach (var bed in plan.Beds) Bed(mould, shape, bed);
        foreach (var spot in plan.Spots) mould.Disc(spot.At.Up(spot.Level), spot.Radius, spot.Colour);
        RoadMesher.Add(mould, shape, Side.North);
        RoadMesher.Add(mould, shape, Side.West);
    }

    static void Cell(Mould mould, BlockShape shape, int column, int row)
    {
        GroundPoint a = shape[column, row];
        GroundPoint b = shape[column + 1, row];
        GroundPoint c = shape[column + 1, row + 1];
        GroundPoint d = shape[column, row + 1];
        float least = Math.Min(Math.Min(a.Dry, b.Dry), Math.Min(c.Dry, d.Dry));
        float most = Math.Max(Math.Max(a.Dry, b.Dry), Math.Max(c.Dry, d.Dry));
        if (least > Beach + 4 || most < Deep - 3)
        {
            Paint(mould, [a, b, c, d], least);
            return;
        }
        Span<GroundPoint> points = stackalloc GroundPoint[(Finer + 1) * (Finer + 1)];
        for (int i = 0; i < points.Length; i++)
        {
            var share = new Vector2(column * Finer + i % (Finer + 1), row * Finer + i / (Finer + 1)) / (BlockShape.Cells * Finer);
            var site = shape.SiteAt(share);
            points[i] = shape.At(share) with { Dry = BlockShape.ToWater(site, new Terrain(site).Dry) };
        }
        for (int i = 0; i < points.Length - Finer - 1; i++)
        {
            if (i % (Finer + 1) == Finer) continue;
            Cut(mould, [points[i], points[i + 1], points[i + Finer + 2]], [Deep, Foam, 0, Beach]);
            Cut(mould, [points[i], points[i + Finer + 2], points[i + Finer + 1]], [Deep, Foam, 0, Beach]);
        }
    }

    /// <summary>Cuts off and paints what is wetter than the first line, and goes on with the rest.</summary>
    static void Cut(Mould mould, ReadOnlySpan<GroundPoint> outline, ReadOnlySpan<float> lines)
    {
        if (lines.IsEmpty)
        {
            Paint(mould, outline, float.MaxValue);
            return;
        }
        Span<GroundPoint> wet = stackalloc GroundPoint[8];
        Span<GroundPoint> dry = stackalloc GroundPoint[8];
        int wets = 0, drys = 0;
        float line = lines[0];
        for (int i = 0; i < outline.Length; i++)
        {
            GroundPoint a = outline[i];
            GroundPoint b = outline[(i + 1) % outline.Length];
            if (a.Dry < line) wet[wets++] = a; else dry[drys++] = a;
            if (a.Dry < line != b.Dry < line) wet[wets++] = dry[drys++] = GroundPoint.Between(a, b, (line - a.Dry) / (b.Dry - a.Dry));
        }
        if (wets > 2) Paint(mould, wet[..wets], line - 0.01f);
        if (drys > 2) Cut(mould, dry[..drys], lines[1..]);
    }

    /// <param name="band">Any distance to the water that lies in the same band as the outline.</param>
    static void Paint(Mould mould, ReadOnlySpan<GroundPoint> outline, float band)
    {
        int first = mould.Count;
        foreach (var point in outline)
            mould.Corner(point.At.Up(Levels.Ground), Vector3.UnitY, band switch
            {
                < Deep => Palette.Sea,
                < Foam => Palette.Shallow.Lighter(0.15).Mix(Palette.Sea, point.Dry / Deep * 0.85),
                < 0 => Palette.Foam,
                < Beach => Palette.Sand.Mix(Palette.LaneEdge, 0.5 - point.Dry / Beach / 2),
                _ => point.Colour,
            });
        mould.Fan(first);
    }

    static void Bed(Mould mould, BlockShape shape, Bed bed)
    {
        const float Corner = 0.05f;
        Patch(Palette.Soil, Levels.Bed, 0, 1, 0, 1, Corner);
        for (int row = 0; row < Country.Bed.Rows; row++)
            Patch(Palette.Soil.Mix(bed.Crop, 0.6), Levels.Row, Corner, 1 - Corner, (row + 0.2f) / Country.Bed.Rows,
                (row + 0.8f) / Country.Bed.Rows, 0.03f);

        void Patch(Colour colour, float level, float start, float end, float near, float far, float cut)
        {
            Vector3 At(float along, float over) => shape.At(bed.Share(along, over)).At.Up(level);
            int middle = mould.Corner(At(0.5f, (near + far) / 2), Vector3.UnitY, colour);
            ReadOnlySpan<Vector3> outline =
            [
                At(start + cut, near), At(0.5f, near), At(end - cut, near), At(end, near + cut), At(end, far - cut), At(end - cut, far),
                At(0.5f, far), At(start + cut, far), At(start, far - cut), At(start, near + cut), At(start + cut, near),
            ];
            foreach (var at in outline) mould.Corner(at, Vector3.UnitY, colour);
            mould.Fan(middle);
        }
    }
}
