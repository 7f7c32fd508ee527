/*
 * Draws tiles below zoom 15, where real plans would be too small to see. PaintOverview first
 * queues the roads for the zoom, then paints symbols for sea and land, then the roads, and last
 * roofs and settlements, so that these stay on top. ForEachCell scatters the symbols: it hands a
 * point and a random number to a paint method, which reads the terrain there and decides whether
 * to draw. The numbers depend on the place on the map and the zoom, so symbols cut by a tile's
 * border continue on the next tile.
 */
using System.Numerics;
using Engine;

namespace Game.Country;

sealed partial class TileArt
{
    /// <summary>Paints a tile of a low zoom, with symbols for woods, mountains, sand, sea and settlements.</summary>
    void PaintOverview()
    {
        if (zoom == 14) TraceGridLines();
        if (zoom == 13) TraceVillageStreets();
        if (zoom is >= 10 and <= 13) TraceRoutes(SettlementRank.Town, Road.Main);
        if (zoom is >= 7 and <= 13) TraceRoutes(SettlementRank.City, Road.Highway);
        ForEachCell(32, PaintWave);
        if (zoom is >= 6 and < Terrain.IslandsFromZoom) ForEachCell(16, PaintIslet);
        if (zoom <= 11) ForEachCell(32, PaintLandmark); else ForEachCell(16, PaintWood);
        PaintRoads();
        if (zoom >= 12) ForEachCell(4, PaintRoof);
        if (zoom == 12) PaintVillages();
        // The radius grows with the zoom, from 2.5 pixels at zoom 10 to 3.5 at zoom 11. Cities
        // follow, so they cover towns.
        if (zoom is 10 or 11) PaintDots(SettlementRank.Town, zoom - 7.5f, Palette.Roofs[1]);
        if (zoom is >= 6 and <= 10) PaintDots(SettlementRank.City, Math.Max(3, zoom - 4.5f), Palette.Roofs[0]);
    }

    /// <summary>Calls paint for each cell with a random point and number. Adjacent tiles get the same ones.</summary>
    void ForEachCell(int cellSize, Action<Vector2, double> paint)
    {
        int cells = MapTile.Size / cellSize;
        // Each zoom uses three seeds, so a step of 4 keeps zooms from sharing them. Calls with the
        // same cell size get the same points, but waves need water and landmarks need land, so
        // they never meet.
        int seed = Seeds.Symbol + 4 * zoom;
        // One extra cell on each side brings in symbols that are centred off the tile but reach
        // into it.
        for (int row = -1; row <= cells; row++)
            for (int column = -1; column <= cells; column++)
            {
                // The mask wraps columns around the map's east and west edges, and needs a power
                // of two for cells. With 8 cells at zoom 3, column -1 of tile 0 becomes 63, the
                // last column of tile 7.
                long a = land.Tile.X * cells + column & (cells << zoom) - 1;
                long b = land.Tile.Y * cells + row;
                var pixel = new Vector2(column + 0.1f + 0.8f * (float)HashRandom.Of(a, b, seed),
                    row + 0.1f + 0.8f * (float)HashRandom.Of(a, b, seed + 1)) * cellSize;
                if (TileLand.Contains(pixel)) paint(pixel, HashRandom.Of(a, b, seed + 2));
            }
    }

    void PaintWave(Vector2 pixel, double random)
    {
        if (land.Shore.At(pixel) * pixelsPerMetre < -8 && random < 0.22)
            PaintCurl(pixel, Palette.Foam.MultiplyAlpha(0.55f));
    }

    /// <summary>Paints a small island, which stands for the many that are too small to be seen.</summary>
    void PaintIslet(Vector2 pixel, double random)
    {
        if (land.Shore.At(pixel) * pixelsPerMetre > -8 || random > 0.55) return;
        // At zoom 6 a random number of 0.4 gives 2.9 * 3 / 8, or about 1.1 pixels.
        float size = (1.5f + 3.5f * (float)random) * (zoom - 3) / 8;
        canvas.DrawDisc(pixel, size + 1, Palette.Shallow);
        canvas.DrawDisc(pixel, size, Palette.Sand);
        canvas.DrawDisc(pixel - new Vector2(0.2f, 0.4f), size * 0.65f, Palette.Leaf.Lighter(0.15));
    }

    void PaintLandmark(Vector2 pixel, double random)
    {
        float height = land.Height.At(pixel);
        float warmth = land.Warmth.At(pixel);
        // Below zoom 10 closeness is -2 everywhere, so there settlements keep no landmarks away.
        if (land.Shore.At(pixel) * pixelsPerMetre < 5 || land.Closeness.At(pixel) > -0.6) return;
        // Above zoom 8 the random number raises the limit, which thins out mountains on middling
        // heights. At height 0.4 and random 0.5, zoom 8 shows a mountain of size 10.8, but at zoom
        // 9 the limit is 0.45 and the point may get trees instead.
        if (height > 0.3 + (zoom > 8 ? 0.3 * random : 0))
            PaintMountain(pixel, 8 + 4 * (float)random + 2 * height, height > 0.45 || warmth < 0.3);
        else if (land.Wood.At(pixel) > 0.02 && random < 0.8)
            foreach (var offset in (ReadOnlySpan<Vector2>)[new(0, -3), new(-4.5f, 1), new(4, 2)])
                PaintTree(pixel + offset, warmth);
        else if (warmth > 0.74 && land.Humidity.At(pixel) < 0.4 && random < 0.6)
            PaintCurl(pixel, Palette.Soil.MultiplyAlpha(0.55f));
    }

    void PaintWood(Vector2 pixel, double random)
    {
        // The margins in pixels keep the symbol, not just its centre, off the water.
        bool inLand = land.Shore.At(pixel) * pixelsPerMetre > 4
            && Math.Abs(land.River.At(pixel)) > Terrain.RiverHalfWidth + 5 / pixelsPerMetre
            && Math.Abs(land.Stream.At(pixel)) * pixelsPerMetre > 3;
        if (inLand && land.Closeness.At(pixel) < -0.3 && land.Wood.At(pixel) > 0.03 && random < 0.8)
            PaintTree(pixel, land.Warmth.At(pixel));
    }

    void PaintRoof(Vector2 pixel, double random)
    {
        if (land.Closeness.At(pixel) < 0.08 || !IsLand(pixel) || random > 0.5) return;
        // at the zoom that shows lanes, put the roof between them
        if (zoom == 14 && land.GridAt(pixel) is var (u, v) && Block.At(u, v) is var block)
            pixel = land.PixelOf(block.U + block.Side / 2.0, block.V + block.Side / 2.0);
        canvas.DrawDisc(pixel, zoom == 14 ? 1.8f : 1.2f,
            Palette.Roofs[(int)(random * 2 * (Palette.Roofs.Length - 1))].Lighter(0.15));
    }

    void PaintTree(Vector2 pixel, float warmth)
    {
        canvas.DrawLine(pixel, pixel + new Vector2(0, 4.5f), 1.3f, Palette.Bark);
        if (warmth < 0.36)
            canvas.FillPolygon(Palette.Needles, pixel + new Vector2(-3.6f, 3), pixel + new Vector2(0, -6),
                pixel + new Vector2(3.6f, 3));
        else
        {
            canvas.DrawDisc(pixel, 3.5f, Palette.Needles.Mix(Palette.Leaf, 0.4));
            canvas.DrawDisc(pixel - new Vector2(0.7f, 0.9f), 2.2f, Palette.Leaf.Lighter(0.18));
        }
    }

    void PaintMountain(Vector2 pixel, float size, bool snowy)
    {
        Vector2 top = pixel - new Vector2(0, 0.75f * size);
        Vector2 west = pixel + new Vector2(-size, size / 2);
        Vector2 east = pixel + new Vector2(size, size / 2);
        Vector2 foot = pixel + new Vector2(0.2f, 0.62f) * size;
        Vector2 Cap(Vector2 towards) => Vector2.Lerp(top, towards, 0.4f);
        // The whole mountain is painted in the shaded colour first, then the west face is painted
        // lighter over it, to suit light from the north-west.
        canvas.FillPolygon(Palette.Rock.Darker(0.22), top, east, foot, west);
        canvas.FillPolygon(Palette.Rock.Lighter(0.15), top, foot, west);
        // The snow reaches 40% down the outer edges but 48% down the middle ridge, which gives it
        // a pointed lower border.
        if (snowy) canvas.FillPolygon(Palette.Peak, top, Cap(east), Vector2.Lerp(top, foot, 0.48f), Cap(west));
    }

    /// <summary>Paints a wave or a dune.</summary>
    void PaintCurl(Vector2 pixel, Colour colour) => canvas.DrawPath(1.2f, colour,
        pixel + new Vector2(-6, 1), pixel + new Vector2(-3, -1), pixel + new Vector2(0, 1),
        pixel + new Vector2(3, -1), pixel + new Vector2(6, 1));

    /// <summary>Paints the ground of the villages outside towns.</summary>
    void PaintVillages()
    {
        foreach (var village in land.Settlements(SettlementRank.Village))
        {
            var pixel = land.PixelOf(village.U, village.V);
            // At zoom 12 closeness is measured to towns, so this leaves out villages on a town's
            // ground.
            if (TileLand.Contains(pixel) && IsLand(pixel) && land.Closeness.At(pixel) <= 0)
                canvas.DrawDisc(pixel, (float)village.Radius * 0.8f, Palette.Town.MultiplyAlpha(0.7f));
        }
    }

    void PaintDots(SettlementRank rank, float radius, Colour colour)
    {
        foreach (var settlement in land.Settlements(rank))
        {
            var pixel = land.PixelOf(settlement.U, settlement.V);
            if (!TileLand.Contains(pixel) || !IsLand(pixel)) continue;
            // Uses the same test as the labels, so that at zoom 6 cities without room for a name
            // get no dot either.
            if (zoom == 6 && !MapName.HasRoom(settlement, land.GridUnitsPerPixel)) continue;
            canvas.DrawDisc(pixel, radius, Colour.White);
            canvas.DrawDisc(pixel, radius * 0.62f, colour);
        }
    }
}
