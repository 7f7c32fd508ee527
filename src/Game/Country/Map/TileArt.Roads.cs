using System.Numerics;

namespace Game.Country;

sealed partial class TileArt
{
    /// <summary>In pixels, by the kind of road.</summary>
    static readonly float[] leastWidths = [0, 0.9f, 1.1f, 1.8f, 2.6f];

    readonly List<(Road Road, Vector2 From, Vector2 To)> strokes = [];

    /// <summary>All edges first, so that roads run into each other.</summary>
    void PaintRoads()
    {
        float Width(Road road) => Math.Max(road.Width() * metre, leastWidths[(int)road] * (zoom < 9 ? 0.6f : 1));
        var ordered = strokes.OrderBy(static stroke => stroke.Road).ToList();
        foreach (var (road, from, to) in ordered)
            if (Width(road) > 1.5f) canvas.Line(from, to, Width(road) + Math.Max(1.1f, 2 * BlockShape.RoadEdge * metre), road.Edge());
        foreach (var (road, from, to) in ordered) canvas.Line(from, to, Width(road), road.Surface());
    }

    /// <summary>From far away only the routes between cities and towns are seen, and their corners look round.</summary>
    void TraceRoutes(SettlementRank rank, Road road)
    {
        const float Apart = 3, Rounding = 13; // pixels
        Span<(int U, int V)> room = stackalloc (int, int)[Roads.LongestRoute];
        double stretch = Settlement.Apart(rank) / 8 / land.ThreadsAPixel;
        int parts = (int)Math.Ceiling(stretch / Apart);
        int reach = (int)(Rounding / stretch * parts);
        foreach (var (column, row) in land.Cells(Settlement.Apart(rank), more: 1))
            foreach (bool south in (ReadOnlySpan<bool>)[false, true])
            {
                var route = Roads.Route(rank, column, row, south, room);
                Vector2 before = default;
                for (int i = 0, last = (route.Length - 1) * parts; i <= last; i++)
                {
                    var (u, v) = MeanOf(route, parts, i, Math.Min(reach, Math.Min(i, last - i)));
                    var at = land.PixelOf(u, v);
                    if (i > 0) Trace(road, before, at, overWater: false);
                    before = at;
                }
            }
    }

    /// <summary>
    /// The mean place of a point and of so many before and behind it, on a route whose stretches are cut into parts.
    /// </summary>
    static (double U, double V) MeanOf(ReadOnlySpan<(int U, int V)> route, int parts, int point, int reach)
    {
        double u = 0, v = 0;
        for (int i = point - reach; i <= point + reach; i++)
        {
            var from = route[i / parts];
            var to = route[Math.Min(i / parts + 1, route.Length - 1)];
            var share = (double)(i % parts) / parts;
            u += double.Lerp(from.U, to.U, share);
            v += double.Lerp(from.V, to.V, share);
        }
        return (u / (2 * reach + 1), v / (2 * reach + 1));
    }

    /// <summary>Of the streets on every 16th thread, some of those that lead from a village to the next.</summary>
    void TraceVillageStreets()
    {
        foreach (var (column, row) in land.Cells(16, more: 0))
            for (int south = 0; south < 2; south++)
            {
                var from = Settlement.In(SettlementRank.Village, column, row);
                var to = Settlement.In(SettlementRank.Village, column + 1 - south, row + south);
                if (from.Radius == 0 || to.Radius == 0 || Chance.At(from.U, from.V, Seeds.Street + 10 + south) > 0.6) continue;
                Vector2 At(int step) => land.PixelOf(from.U + step * (1 - south), from.V + step * south);
                for (int step = 0; step < 16; step += 2) Trace(Road.Street, At(step), At(step + 2), overWater: false);
            }
    }

    void TraceAllThreads()
    {
        foreach (var block in land.Blocks())
            foreach (bool south in (ReadOnlySpan<bool>)[false, true])
                if (Roads.From(block.U, block.V, south) is not Road.None and var road)
                    Trace(road, land.PixelOf(block.U, block.V),
                        land.PixelOf(block.U + (south ? 0 : block.Side), block.V + (south ? block.Side : 0)),
                        Roads.HasBridges(block.U, block.V, south));
    }

    void Trace(Road road, Vector2 from, Vector2 to, bool overWater)
    {
        if (TileLand.Knows(from) && (overWater || IsLand(from) && IsLand(to))) strokes.Add((road, from, to));
    }

    bool IsLand(Vector2 pixel) => land.Shore.At(pixel) > 0
        && (zoom < 14 || Math.Abs(land.River.At(pixel)) + land.RiverGone.At(pixel) > Terrain.RiverHalfWidth);
}
