/*
 * Turns one side of a block into flat strips, with discs at both ends. Add first samples the side
 * at each cell border, then lays edge, surface and markings cell by cell, or planks and rails
 * where water is near. Neighbouring cells share a sample, so their strips meet without gaps.
 * AddRail borrows the builder's transform and must give it back as identity.
 */
using System.Numerics;
using Engine;

namespace Game.Country;

/// <summary>
/// Builds the road along one side of a block. Larger roads are a little above smaller ones, and all roads above all
/// edges.
/// </summary>
static class RoadMesher
{
    /// <summary>How far an edge extends under its road: otherwise grass would show between their heights.</summary>
    const float Overlap = 0.5f;

    public static void Add(PropMeshBuilder builder, BlockShape shape, Side side)
    {
        var road = shape[side];
        if (road == Road.None) return;
        float halfWidth = road.Width() / 2;
        float margin = shape.RoadMargin(side);
        // Grows with the road's enum value, so the order of the Road values decides which road
        // lies on top where two meet.
        float lift = (int)road * Levels.Step * 0.8f;
        Span<(Vector2 Position, Vector2 Left, float WaterDistance)> line =
            stackalloc (Vector2, Vector2, float)[BlockShape.Cells + 1];
        for (int i = 0; i < line.Length; i++)
        {
            // Taken from the points before and after, which gives a bend one direction for both
            // its cells. At the ends the point itself stands in for the missing neighbour.
            var direction = shape.PointAlong(side, Math.Min(i + 1, BlockShape.Cells)).Position
                - shape.PointAlong(side, Math.Max(i - 1, 0)).Position;
            line[i] = (shape.PointAlong(side, i).Position, Vector2.Normalize(direction).Left(),
                shape.PointAlong(side, i).WaterDistance);
        }
        foreach (var end in (ReadOnlySpan<Vector2>)[line[0].Position, line[^1].Position])
        {
            builder.Disc(end.AtHeight(Levels.RoadEdge + lift), margin, road.Edge());
            builder.Disc(end.AtHeight(Levels.Road + lift), halfWidth, road.Surface());
        }
        for (int i = 0; i < BlockShape.Cells; i++)
        {
            var a = line[i];
            var b = line[i + 1];
            // Lateral distances count to the left, so negative ones lie on the right. With a half
            // width of 3 and a margin of 4, this edge runs from -4 to -2.5.
            AddStrip(0, 1, -margin, -halfWidth + Overlap, Levels.RoadEdge + lift, road.Edge());
            AddStrip(0, 1, halfWidth - Overlap, margin, Levels.RoadEdge + lift, road.Edge());
            AddStrip(0, 1, -halfWidth, halfWidth, Levels.Road + lift, road.Surface());
            // One end less than 1 from water is enough, so a bridge begins before the shore.
            if (Math.Min(a.WaterDistance, b.WaterDistance) < 1) AddBridge();
            else if (road >= Road.Main) AddStrip(0.3f, 0.7f, -0.25f, 0.25f, Levels.Dash, Colour.White);

            Vector2 At(float along, float lateral) =>
                Vector2.Lerp(a.Position + a.Left * lateral, b.Position + b.Left * lateral, along);

            void AddStrip(float start, float end, float right, float left, float level, Colour colour) =>
                builder.Face(Vector3.UnitY, colour, At(start, right).AtHeight(level), At(end, right).AtHeight(level),
                    At(end, left).AtHeight(level), At(start, left).AtHeight(level));

            void AddBridge()
            {
                const int Planks = 7;
                for (int plank = 0; plank < Planks; plank++)
                    AddStrip((float)plank / Planks, (plank + 1f) / Planks, -margin, margin, Levels.Dash,
                        Palette.Plank.Lighter(0.3 + 0.13 * ((plank + i) % 2)));
                AddRail(builder, At(0, margin), At(1, margin));
                AddRail(builder, At(0, -margin), At(1, -margin));
            }
        }
    }

    static void AddRail(PropMeshBuilder builder, Vector2 from, Vector2 to)
    {
        float length = Vector2.Distance(from, to);
        // Turns the Z axis, along which the rail is built, towards the other end.
        builder.Transform = Matrix4x4.CreateRotationY(MathF.Atan2(to.X - from.X, to.Y - from.Y))
            * Matrix4x4.CreateTranslation(((from + to) / 2).AtHeight(Levels.Ground));
        builder.Box(new(0, 1.1f, 0), new(0.35f, 0.3f, length), Palette.Plank);
        // Posts a third of the length apart leave a sixth at each end, so the spacing carries on
        // into an equally long next cell.
        for (int post = -1; post <= 1; post++)
            builder.Box(new(0, 0, post * length / 3), new(0.55f, 1.8f, 0.55f), Palette.Bark);
        // The strips of the next cell go through the same builder and would otherwise be moved
        // too.
        builder.Transform = Matrix4x4.Identity;
    }
}
