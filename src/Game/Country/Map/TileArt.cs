using System.Numerics;
using Engine;

namespace Game.Country;

/// <summary>
/// Paints one tile: ground, beds, roads, then houses and trees or the symbols that stand for them. The zoom decides what is shown.
/// </summary>
sealed partial class TileArt
{
    const int PlansFromZoom = 15;

    readonly TileLand land;
    readonly Canvas canvas = new();
    readonly int zoom;
    /// <summary>Pixels in a metre.</summary>
    readonly float metre;

    TileArt(TileLand land)
    {
        this.land = land;
        zoom = land.Tile.Zoom;
        metre = 1 / land.MetresAPixel;
    }

    public static Bitmap Paint(TileLand land)
    {
        var art = new TileArt(land);
        for (int i = 0; i < art.canvas.Pixels.Length; i++)
        {
            Vector2 pixel = new(i % MapTile.Pixels + 0.5f, i / MapTile.Pixels + 0.5f);
            var colour = Vector4.Min(art.WithWater(art.Ground(pixel), pixel), Vector4.One) * 255;
            art.canvas.Pixels[i] = new((byte)colour.X, (byte)colour.Y, (byte)colour.Z);
        }
        if (art.zoom >= PlansFromZoom) art.PaintBlocks(); else art.PaintOverview();
        return new(MapTile.Pixels, MapTile.Pixels, art.canvas.Pixels);
    }

    static Vector4 Over(Vector4 below, Colour colour, float share) => share <= 0 ? below : Vector4.Lerp(below, colour.ToVector(), share);

    Vector4 Ground(Vector2 pixel)
    {
        var colour = land.GroundAt(pixel);
        float wood = Canvas.Cover(land.Wood.Border(pixel));
        float town = Canvas.Cover(land.Near.Border(pixel));
        colour = Over(colour, Palette.WoodFloor,
            wood * (1 - town) * (zoom < 10 ? 0.4f : 0.55f) * (1 - (float)Terrain.Ramp(land.Height.At(pixel) * 3 - 1)));
        if (zoom is 13 or 14 && wood + town < 1 && land.Farmland.At(pixel) > 0) colour = Tilled(colour, pixel);
        colour = Over(colour, Palette.Town, town * (zoom >= PlansFromZoom ? 0.38f : 0.75f));
        if (zoom > 12) return colour;
        // the light comes from the north-west
        land.Height.Blend(pixel, out var slope);
        return colour * (1 + Math.Clamp((slope.X + slope.Y) * MathF.Pow(1.32f, zoom), -0.1f, 0.06f));
    }

    Vector4 Tilled(Vector4 colour, Vector2 pixel)
    {
        var (u, v) = land.ClothAt(pixel);
        int threads = (zoom == 13 ? 2 : 1) * Block.SideAt((int)v);
        double luck = Chance.At(Cloth.Cell(u, threads) * threads, Cloth.Cell(v, threads) * threads, Seeds.Tint + 1);
        return Over(colour, Palette.Crops[(int)(luck * Palette.Crops.Length)].Mix(Palette.Hay, 0.35), zoom == 13 ? 0.2f : 0.36f);
    }

    Vector4 WithWater(Vector4 colour, Vector2 pixel)
    {
        // pixels to the water
        float river = Bank(land.River, land.RiverGone, Terrain.RiverHalfWidth, zoom >= 10 ? 1.1f : 0.7f, pixel);
        float flowing = Math.Min(river, Bank(land.Stream, land.StreamGone, Terrain.StreamHalfWidth, 0.5f, pixel));
        float shore = land.Shore.Border(pixel);
        float dry = Math.Min(shore, flowing);
        float beach = zoom >= PlansFromZoom ? dry : shore;
        colour = Over(colour, Palette.Sand, Canvas.Cover(Math.Max(6 * metre, 1.3f) - beach));
        if (dry > 0.5f) return colour;
        float deep = Math.Max(-dry, -land.Shore.At(pixel) * metre) / Math.Max(16 * metre, 5);
        var water = Over(Palette.Shallow.ToVector(), Palette.Sea, Math.Clamp(deep, zoom < 14 && flowing < shore ? 0.7f : 0, 1));
        water = Over(water, Palette.Ocean, land.Depth.At(pixel));
        if (zoom >= PlansFromZoom) water = Over(water, Palette.Foam, Canvas.Cover(dry + 1.1f * metre));
        return Vector4.Lerp(colour, water, Canvas.Cover(-dry));
    }

    /// <param name="least">Half width in pixels that it keeps however far away.</param>
    float Bank(TileLand.Layer middle, TileLand.Layer gone, double halfWidth, float least, Vector2 pixel)
    {
        float across = middle.Blend(pixel, out var rise);
        float slope = Math.Max(rise.Length(), 1e-6f);
        float left = 1 - gone.At(pixel) / (float)halfWidth;
        if (left <= 0) return float.MaxValue;
        return Math.Abs(across) / slope - Math.Max(left * (float)halfWidth / slope, least * left);
    }
}
