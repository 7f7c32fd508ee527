/*
 * Turns the sampled terrain of a TileLand into a finished bitmap. Paint first sets every pixel of
 * the canvas from GroundColour and WithWater, then PaintBlocks or PaintOverview blends shapes over
 * it, so the ground must be complete before any shape is drawn. Layers hold distances or strengths
 * whose zero marks a border. Dividing by their slope gives distances in pixels, which
 * Canvas.Coverage turns into smooth edges.
 */
using System.Numerics;
using Engine;

namespace Game.Country;

/// <summary>
/// Paints one tile: ground, beds, roads, then houses and trees or the symbols that stand for them. The zoom decides
/// what is shown.
/// </summary>
sealed partial class TileArt
{
    /// <summary>
    /// From this zoom on, tiles show real block plans. Trees and crop rows need a higher zoom
    /// still.
    /// </summary>
    const int PlansFromZoom = 15;

    readonly TileLand land;
    readonly Canvas canvas = new();
    readonly int zoom;
    /// <summary>
    /// Measured at the tile's middle row and used for the whole tile.
    /// </summary>
    readonly float pixelsPerMetre;

    TileArt(TileLand land)
    {
        this.land = land;
        zoom = land.Tile.Zoom;
        pixelsPerMetre = 1 / land.MetresPerPixel;
    }

    public static Bitmap Paint(TileLand land)
    {
        var art = new TileArt(land);
        for (int i = 0; i < art.canvas.Pixels.Length; i++)
        {
            Vector2 pixel = new(i % MapTile.Size + 0.5f, i / MapTile.Size + 0.5f);
            // The light can raise a channel above 1, which would not fit into a byte, so the
            // colour is capped first.
            var colour = Vector4.Min(art.WithWater(art.GroundColour(pixel), pixel), Vector4.One) * 255;
            art.canvas.Pixels[i] = new((byte)colour.X, (byte)colour.Y, (byte)colour.Z);
        }
        if (art.zoom >= PlansFromZoom) art.PaintBlocks(); else art.PaintOverview();
        return new(MapTile.Size, MapTile.Size, art.canvas.Pixels);
    }

    static Vector4 BlendOver(Vector4 below, Colour colour, float opacity) =>
        opacity <= 0 ? below : Vector4.Lerp(below, colour.ToVector(), opacity);

    Vector4 GroundColour(Vector2 pixel)
    {
        var colour = land.GroundAt(pixel);
        float wood = Canvas.Coverage(land.Wood.BorderDistance(pixel));
        float town = Canvas.Coverage(land.Closeness.BorderDistance(pixel));
        // Town ground replaces wood, and wood fades out as height rises from 1/3 to 2/3.
        colour = BlendOver(colour, Palette.WoodFloor,
            wood * (1 - town) * (zoom < 10 ? 0.4f : 0.55f)
                * (1 - (float)Terrain.SmoothStep(land.Height.At(pixel) * 3 - 1)));
        // Farmland is only sampled at these two zooms. Pixels fully covered by wood and town are
        // skipped.
        if (zoom is 13 or 14 && wood + town < 1 && land.Farmland.At(pixel) > 0) colour = WithFields(colour, pixel);
        colour = BlendOver(colour, Palette.Town, town * (zoom >= PlansFromZoom ? 0.38f : 0.75f));
        if (zoom > 12) return colour;
        // the light comes from the north-west
        land.Height.Interpolate(pixel, out var slope);
        // A positive sum means that the ground rises to the south-east and so faces the light. The
        // slope per pixel shrinks as the zoom grows, and the power makes up for part of that.
        return colour * (1 + Math.Clamp((slope.X + slope.Y) * MathF.Pow(1.32f, zoom), -0.1f, 0.06f));
    }

    Vector4 WithFields(Vector4 colour, Vector2 pixel)
    {
        var (u, v) = land.GridAt(pixel);
        int gridUnits = (zoom == 13 ? 2 : 1) * Block.SideAt((int)v);
        // Hashes the corner of the field, so all its pixels get one crop, on adjacent tiles too.
        // With fields of 16 units, u = 37 gives corner 32.
        double random = HashRandom.At(WarpedGrid.Cell(u, gridUnits) * gridUnits,
            WarpedGrid.Cell(v, gridUnits) * gridUnits, Seeds.Tint + 1);
        return BlendOver(colour, Palette.Crops[(int)(random * Palette.Crops.Length)].Mix(Palette.Hay, 0.35),
            zoom == 13 ? 0.2f : 0.36f);
    }

    Vector4 WithWater(Vector4 colour, Vector2 pixel)
    {
        // all distances are in pixels, and negative in the water
        float riverDistance = BankDistance(land.River, land.RiverNarrowing, Terrain.RiverHalfWidth,
            minHalfWidth: zoom >= 10 ? 1.1f : 0.7f, pixel);
        float streamDistance = BankDistance(land.Stream, land.StreamNarrowing, Terrain.StreamHalfWidth,
            minHalfWidth: 0.5f, pixel);
        float flowingDistance = Math.Min(riverDistance, streamDistance);
        float shoreDistance = land.Shore.BorderDistance(pixel);
        float waterDistance = Math.Min(shoreDistance, flowingDistance);
        // Rivers and streams get sandy banks only from zoom 15 on. Below it, only the shore does.
        float beachDistance = zoom >= PlansFromZoom ? waterDistance : shoreDistance;
        colour = BlendOver(colour, Palette.Sand, Canvas.Coverage(Math.Max(6 * pixelsPerMetre, 1.3f) - beachDistance));
        // Beyond half a pixel from the water its coverage is 0, so the rest would change nothing.
        if (waterDistance > 0.5f) return colour;
        // Reaches 1 at 16 metres from the bank, or at 5 pixels if that is more. Below zoom 14
        // rivers start at 0.7, as they are too narrow to get darker towards the middle.
        float depth = Math.Max(-waterDistance, -land.Shore.At(pixel) * pixelsPerMetre)
            / Math.Max(16 * pixelsPerMetre, 5);
        var water = BlendOver(Palette.Shallow.ToVector(), Palette.Sea,
            Math.Clamp(depth, zoom < 14 && flowingDistance < shoreDistance ? 0.7f : 0, 1));
        water = BlendOver(water, Palette.Ocean, land.Depth.At(pixel));
        if (zoom >= PlansFromZoom)
            water = BlendOver(water, Palette.Foam, Canvas.Coverage(waterDistance + 1.1f * pixelsPerMetre));
        return Vector4.Lerp(colour, water, Canvas.Coverage(-waterDistance));
    }

    /// <param name="minHalfWidth">Minimum half width in pixels, for low zooms.</param>
    float BankDistance(TileLand.Layer middle, TileLand.Layer narrowing, double halfWidth, float minHalfWidth,
        Vector2 pixel)
    {
        float across = middle.Interpolate(pixel, out var rise);
        float slope = Math.Max(rise.Length(), 1e-6f); // a value divided by it is a distance in pixels
        float remaining = 1 - narrowing.At(pixel) / (float)halfWidth;
        // The river has narrowed to nothing here. The huge distance lets the other waters win in
        // Math.Min.
        if (remaining <= 0) return float.MaxValue;
        // The minimum shrinks with the river, so it still tapers off at low zooms. With half width
        // 10, slope 20 and half of it remaining, the true 0.25 pixels give way to 0.55 for a
        // minimum of 1.1.
        return Math.Abs(across) / slope - Math.Max(remaining * (float)halfWidth / slope, minHalfWidth * remaining);
    }
}
