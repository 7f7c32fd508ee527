/*
 * Collects pieces of road as strokes in pixels and draws them together. The Trace methods choose
 * roads by zoom: routes between settlements, village streets or the lines of the block grid. They
 * pass short pieces to Trace, which drops those off the tile or in water. PaintRoads must run
 * after all strokes are added, because it sorts them and paints every edge before any surface.
 */
using System.Numerics;

namespace Game.Country;

sealed partial class TileArt
{
    /// <summary>Minimum widths in pixels, by type of road.</summary>
    static readonly float[] minWidths = [0, 0.9f, 1.1f, 1.8f, 2.6f];

    /// <summary>
    /// PaintRoads reads this list without clearing it, which works because Paint makes a new
    /// TileArt for each tile.
    /// </summary>
    readonly List<(Road Road, Vector2 From, Vector2 To)> strokes = [];

    /// <summary>Paints all edges first, so that roads run into each other.</summary>
    void PaintRoads()
    {
        float Width(Road road) =>
            Math.Max(road.Width() * pixelsPerMetre, minWidths[(int)road] * (zoom < 9 ? 0.6f : 1));
        // Higher values of Road are painted later and so lie on top where roads cross.
        var ordered = strokes.OrderBy(static stroke => stroke.Road).ToList();
        foreach (var (road, from, to) in ordered)
            if (Width(road) > 1.5f)
                canvas.DrawLine(from, to, Width(road) + Math.Max(1.1f, 2 * BlockShape.RoadEdge * pixelsPerMetre),
                    road.Edge());
        foreach (var (road, from, to) in ordered) canvas.DrawLine(from, to, Width(road), road.Surface());
    }

    /// <summary>Adds the routes between towns or cities with round corners: the only roads below zoom 13.</summary>
    void TraceRoutes(SettlementRank rank, Road road)
    {
        const float PointSpacing = 3, Rounding = 13; // pixels
        // Allocated once outside the loops, since stack memory is released only when the method
        // returns.
        Span<(int U, int V)> buffer = stackalloc (int, int)[Roads.MaxRouteLength];
        // The length in pixels of one route segment, taken as an eighth of a cell. For 32 pixels,
        // parts is 11, so points are just under 3 pixels apart, and reach is 4, the whole points
        // within 13 pixels.
        double segment = Settlement.CellSize(rank) / 8 / land.GridUnitsPerPixel;
        int parts = (int)Math.Ceiling(segment / PointSpacing);
        int reach = (int)(Rounding / segment * parts);
        foreach (var (column, row) in land.Cells(Settlement.CellSize(rank), margin: 1))
            foreach (bool south in (ReadOnlySpan<bool>)[false, true])
            {
                var route = Roads.FindRoute(rank, column, row, south, buffer);
                Vector2 previous = default;
                for (int i = 0, last = (route.Length - 1) * parts; i <= last; i++)
                {
                    // The reach shrinks to 0 towards both ends, so the route starts and ends
                    // exactly at its end points and the average never reads beyond them.
                    var (u, v) = AveragePosition(route, parts, i, Math.Min(reach, Math.Min(i, last - i)));
                    var pixel = land.PixelOf(u, v);
                    if (i > 0) Trace(road, previous, pixel, overWater: false);
                    previous = pixel;
                }
            }
    }

    /// <summary>
    /// Averages the positions of a point and of the <paramref name="reach"/> points on each side. Each segment of the
    /// route has several points.
    /// </summary>
    static (double U, double V) AveragePosition(ReadOnlySpan<(int U, int V)> route, int parts, int point, int reach)
    {
        double u = 0, v = 0;
        for (int i = point - reach; i <= point + reach; i++)
        {
            var from = route[i / parts];
            // The last point has no next position. It uses its own, with t at 0.
            var to = route[Math.Min(i / parts + 1, route.Length - 1)];
            var t = (double)(i % parts) / parts;
            u += double.Lerp(from.U, to.U, t);
            v += double.Lerp(from.V, to.V, t);
        }
        return (u / (2 * reach + 1), v / (2 * reach + 1));
    }

    /// <summary>Adds some of the streets that lead from one village to the next on every 16th grid line.</summary>
    void TraceVillageStreets()
    {
        foreach (var (column, row) in land.Cells(16, margin: 0))
            for (int south = 0; south < 2; south++)
            {
                var from = Settlement.In(SettlementRank.Village, column, row);
                var to = Settlement.In(SettlementRank.Village, column + 1 - south, row + south);
                if (from.Radius == 0 || to.Radius == 0) continue;
                // The hash depends on the village and the direction, not on the tile, so adjacent
                // tiles agree on which streets exist.
                if (HashRandom.At(from.U, from.V, Seeds.Street + 10 + south) > 0.6) continue;
                Vector2 At(int step) => land.PixelOf(from.U + step * (1 - south), from.V + step * south);
                // Short pieces let the street follow the curves of the warped grid and stop at
                // water.
                for (int step = 0; step < 16; step += 2) Trace(Road.Street, At(step), At(step + 2), overWater: false);
            }
    }

    void TraceGridLines()
    {
        // Each block adds only its north and west lines. Its other two come from the blocks beyond
        // them.
        foreach (var block in land.Blocks())
            foreach (bool south in (ReadOnlySpan<bool>)[false, true])
                if (Roads.From(block.U, block.V, south) is not Road.None and var road)
                    Trace(road, land.PixelOf(block.U, block.V),
                        land.PixelOf(block.U + (south ? 0 : block.Side), block.V + (south ? block.Side : 0)),
                        Roads.HasBridges(block.U, block.V, south));
    }

    void Trace(Road road, Vector2 from, Vector2 to, bool overWater)
    {
        if (TileLand.Contains(from) && (overWater || IsLand(from) && IsLand(to))) strokes.Add((road, from, to));
    }

    /// <summary>
    /// Below zoom 14 rivers are ignored, so roads run across them. From zoom 14 on, a point must
    /// lie outside the narrowed half width of the river.
    /// </summary>
    bool IsLand(Vector2 pixel) => land.Shore.At(pixel) > 0
        && (zoom < 14 || Math.Abs(land.River.At(pixel)) + land.RiverNarrowing.At(pixel) > Terrain.RiverHalfWidth);
}
