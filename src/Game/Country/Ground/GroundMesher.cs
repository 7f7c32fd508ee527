/*
 * Adds the flat parts of a block to a mesh builder, which the caller then turns into a mesh. Cells
 * far from any shore become one polygon each. Cells near a shore are sampled more finely and split
 * into triangles, which Cut slices along lines of equal water distance, from the deepest band to
 * dry land. Paint colours each slice by its band. Beds, spots and roads follow, each at a level of
 * its own.
 */
using System.Numerics;
using Engine;

namespace Game.Country;

/// <summary>
/// Builds everything flat in a block: land and water, beds and spots, and the roads on its north and west sides with
/// their bridges.
/// </summary>
static class GroundMesher
{
    /// <summary>Distances to the water, in metres, at which deep water, shallow water and the beach end.</summary>
    const float Deep = -15, Foam = -1.1f, Beach = 6;
    /// <summary>Cells near the water are divided into this many parts in each direction, for round shores.</summary>
    const int Subdivisions = 3;

    public static void Add(PropMeshBuilder builder, BlockPlan plan)
    {
        var shape = plan.Shape;
        for (int row = 0; row < BlockShape.Cells; row++)
            for (int column = 0; column < BlockShape.Cells; column++) AddCell(builder, shape, column, row);
        foreach (var bed in plan.Beds) AddBed(builder, shape, bed);
        foreach (var spot in plan.Spots) builder.Disc(spot.Position.AtHeight(spot.Level), spot.Radius, spot.Colour);
        RoadMesher.Add(builder, shape, Side.North);
        RoadMesher.Add(builder, shape, Side.West);
    }

    static void AddCell(PropMeshBuilder builder, BlockShape shape, int column, int row)
    {
        GroundPoint a = shape[column, row];
        GroundPoint b = shape[column + 1, row];
        GroundPoint c = shape[column + 1, row + 1];
        GroundPoint d = shape[column, row + 1];
        float min = Math.Min(Math.Min(a.WaterDistance, b.WaterDistance), Math.Min(c.WaterDistance, d.WaterDistance));
        float max = Math.Max(Math.Max(a.WaterDistance, b.WaterDistance), Math.Max(c.WaterDistance, d.WaterDistance));
        // The margins of 4 and 3 m leave room for a shore that comes closer between the corners
        // than at them. Beyond them the whole cell lies in one band, so its smallest distance can
        // stand for all corners.
        if (min > Beach + 4 || max < Deep - 3)
        {
            Paint(builder, [a, b, c, d], min);
            return;
        }
        Span<GroundPoint> points = stackalloc GroundPoint[(Subdivisions + 1) * (Subdivisions + 1)];
        for (int i = 0; i < points.Length; i++)
        {
            // Neighbouring cells get the same points on their common edge: the last column of cell
            // 2 is 2 * 3 + 3 = 9, and the first of cell 3 is 3 * 3 + 0 = 9.
            var relative = new Vector2(column * Subdivisions + i % (Subdivisions + 1),
                row * Subdivisions + i / (Subdivisions + 1)) / (BlockShape.Cells * Subdivisions);
            var site = shape.SiteAt(relative);
            points[i] = shape.At(relative) with
            {
                WaterDistance = BlockShape.RefineWaterDistance(site, new Terrain(site).WaterDistance),
            };
        }
        // The 4 by 4 points enclose 3 by 3 squares, so the last row and the last column start
        // none. Each square becomes two triangles with the same winding.
        for (int i = 0; i < points.Length - Subdivisions - 1; i++)
        {
            if (i % (Subdivisions + 1) == Subdivisions) continue;
            Cut(builder, [points[i], points[i + 1], points[i + Subdivisions + 2]], [Deep, Foam, 0, Beach]);
            Cut(builder, [points[i], points[i + Subdivisions + 2], points[i + Subdivisions + 1]],
                [Deep, Foam, 0, Beach]);
        }
    }

    /// <summary>Paints the part of a polygon that is wetter than the first limit, then cuts the rest.</summary>
    static void Cut(PropMeshBuilder builder, ReadOnlySpan<GroundPoint> outline, ReadOnlySpan<float> limits)
    {
        if (limits.IsEmpty)
        {
            Paint(builder, outline, float.MaxValue);
            return;
        }
        // A cut adds at most one point to a convex outline, so a triangle has at most seven after
        // four cuts.
        Span<GroundPoint> wet = stackalloc GroundPoint[8];
        Span<GroundPoint> dry = stackalloc GroundPoint[8];
        int wetCount = 0, dryCount = 0;
        float limit = limits[0];
        for (int i = 0; i < outline.Length; i++)
        {
            GroundPoint a = outline[i];
            GroundPoint b = outline[(i + 1) % outline.Length];
            if (a.WaterDistance < limit) wet[wetCount++] = a; else dry[dryCount++] = a;
            // An edge that crosses the limit gives both outlines the same new point, which leaves
            // no gap. From -2 to 1 with a limit of -1.1, it lies at 0.9 / 3 = 0.3 of the edge. The
            // divisor cannot be 0, as the ends are on different sides.
            if ((a.WaterDistance < limit) != (b.WaterDistance < limit))
                wet[wetCount++] = dry[dryCount++] =
                    GroundPoint.Lerp(a, b, (limit - a.WaterDistance) / (b.WaterDistance - a.WaterDistance));
        }
        // Just below the limit, because the limit itself belongs to the next band: 0 would be
        // painted as beach, but -0.01 is foam.
        if (wetCount > 2) Paint(builder, wet[..wetCount], limit - 0.01f);
        if (dryCount > 2) Cut(builder, dry[..dryCount], limits[1..]);
    }

    /// <param name="band">Any distance to the water within the band that contains the outline.</param>
    static void Paint(PropMeshBuilder builder, ReadOnlySpan<GroundPoint> outline, float band)
    {
        // The band is chosen once per outline, not per point, so that colours change sharply where
        // two bands meet. Within the beach, the mix still falls from 0.5 at the water to 0 at 6 m.
        int first = builder.Count;
        foreach (var point in outline)
            builder.AddVertex(point.Position.AtHeight(Levels.Ground), Vector3.UnitY, band switch
            {
                < Deep => Palette.Sea,
                < Foam => Palette.Shallow.Lighter(0.15).Mix(Palette.Sea, point.WaterDistance / Deep * 0.85),
                < 0 => Palette.Foam,
                < Beach => Palette.Sand.Mix(Palette.LaneEdge, 0.5 - point.WaterDistance / Beach / 2),
                _ => point.Colour,
            });
        builder.Fan(first);
    }

    static void AddBed(PropMeshBuilder builder, BlockShape shape, Bed bed)
    {
        const float Corner = 0.05f;
        Patch(Palette.Soil, Levels.Bed, 0, 1, 0, 1, Corner);
        // Each row fills the middle 60% of its strip, so soil shows between the crops.
        for (int row = 0; row < Bed.Rows; row++)
            Patch(Palette.Soil.Mix(bed.Crop, 0.6), Levels.Row, Corner, 1 - Corner,
                (row + 0.2f) / Bed.Rows, (row + 0.8f) / Bed.Rows, 0.03f);

        // Adds an octagon-like patch in bed coordinates from 0 to 1. The cut must be less than
        // half of either side, or the outline would cross itself.
        void Patch(Colour colour, float level, float start, float end, float near, float far, float cut)
        {
            Vector3 At(float along, float across) => shape.At(bed.ToBlock(along, across)).Position.AtHeight(level);
            int middle = builder.AddVertex(At(0.5f, (near + far) / 2), Vector3.UnitY, colour);
            // The fan needs its middle first and the starting point again at the end to close. The
            // extra points at 0.5 let long sides bend with the warped block.
            ReadOnlySpan<Vector3> outline =
            [
                At(start + cut, near), At(0.5f, near), At(end - cut, near),
                At(end, near + cut), At(end, far - cut), At(end - cut, far),
                At(0.5f, far), At(start + cut, far),
                At(start, far - cut), At(start, near + cut), At(start + cut, near),
            ];
            foreach (var position in outline) builder.AddVertex(position, Vector3.UnitY, colour);
            builder.Fan(middle);
        }
    }
}
