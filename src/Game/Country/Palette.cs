/*
 * Holds the named colours and derives others from them, so that props and map tiles draw on one
 * set of tints. OpenGround turns a climate into a ground colour, and Raised lays rock and then
 * snow over such a colour by height. Both chain calls of Mix with weights from SmoothStep, so that
 * neighbouring zones blend into each other. Lighter and Darker go through Mix as well and give
 * props their highlights and darker parts.
 */
using Engine;
using static Game.Country.Terrain;

namespace Game.Country;

/// <summary>The colours of the country, the same in the field and on the map.</summary>
static class Palette
{
    public static readonly Colour Sky = Hex(0x7FBDF2);
    public static readonly Colour Haze = Hex(0xE3F2EE);
    /// <summary>
    /// Has the same red, green and blue as the colour that Darker mixes in: 0x303860 is 48, 56, 96.
    /// </summary>
    public static readonly Colour Shade = Hex(0x303860) with { A = 60 };
    public static readonly Colour Ocean = Hex(0x489FE6);
    public static readonly Colour Sea = Hex(0x57B4EE);
    public static readonly Colour Shallow = Hex(0x7CCBF4);
    public static readonly Colour Foam = Hex(0xDDF4FB);
    public static readonly Colour Sand = Hex(0xF7E3B0);
    public static readonly Colour Lane = Hex(0xFBEBC6);
    public static readonly Colour LaneEdge = Hex(0xE3CB98);
    public static readonly Colour Highway = Hex(0xFFDF9A);
    public static readonly Colour HighwayEdge = Hex(0xE0B56A);
    public static readonly Colour Town = Hex(0xF4E4C2);
    public static readonly Colour Paving = Hex(0xF3D9B0);
    public static readonly Colour Soil = Hex(0xC9A06C);
    public static readonly Colour Plank = Hex(0xC98F5C);
    public static readonly Colour Bark = Hex(0x9A6846);
    /// <summary>
    /// TilePainter also shows it for rows above the first or below the last one of the map.
    /// </summary>
    public static readonly Colour Ice = Hex(0xEFF6F8);
    public static readonly Colour Moss = Hex(0xB9D39A);
    /// <summary>
    /// Also stands in for a map tile while neither it nor a coarser one is painted.
    /// </summary>
    public static readonly Colour Meadow = Hex(0x9AD47C);
    public static readonly Colour Jungle = Hex(0x7DC873);
    public static readonly Colour Steppe = Hex(0xD3DD86);
    public static readonly Colour Desert = Hex(0xF2D79C);
    public static readonly Colour WoodFloor = Hex(0x62B85C);
    public static readonly Colour Yard = Hex(0xFFF6B8);
    public static readonly Colour Rock = Hex(0xBDB2B8);
    public static readonly Colour Peak = Hex(0xFBFCFF);
    public static readonly Colour Stone = Hex(0xE9E4EA);
    public static readonly Colour Leaf = Hex(0x57B868);
    public static readonly Colour Fern = Hex(0x84C95C);
    public static readonly Colour Needles = Hex(0x45A074);
    public static readonly Colour Blossom = Hex(0xFFACC4);
    public static readonly Colour Autumn = Hex(0xF59A48);
    public static readonly Colour Cactus = Hex(0x62B380);
    public static readonly Colour Glass = Hex(0x8FD3F7);
    public static readonly Colour Glow = Hex(0xFFE9A0);
    public static readonly Colour Iron = Hex(0x4A4F7A);
    public static readonly Colour Hay = Hex(0xF2CB62);
    public static readonly Colour Gold = Hex(0xF5B83D);

    /// <summary>
    /// Barn and Mushroom take the first entry by its index, so reordering these recolours them.
    /// </summary>
    public static readonly Colour[] Roofs =
    [
        Hex(0xEE6C55), Hex(0xF39A45), Hex(0x4F8FE6), Hex(0x4FB58A), Hex(0xF0B93F), Hex(0x9272D6), Hex(0xE87F9E),
    ];
    public static readonly Colour[] Walls = [Hex(0xFFF2DC), Hex(0xFDE6CF), Hex(0xEAF3F7), Hex(0xFFF8EC)];
    public static readonly Colour[] Crops =
        [Hex(0x7CC45E), Hex(0xF2CB52), Hex(0xB79BE8), Hex(0x9BD06A), Hex(0xF59D4C)];
    public static readonly Colour[] Petals =
    [
        Hex(0xFFFFFF), Hex(0xFF8FB0), Hex(0xFFD84E), Hex(0xB79BE8), Hex(0xFF7B66),
    ];

    /// <summary>
    /// Later mixes cover earlier ones where their weight reaches 1, so their order matters. Warmth
    /// 0.5 and humidity 0.5 give plain Meadow: its weight is full, and those of Jungle and hot are
    /// still 0.
    /// </summary>
    public static Colour OpenGround(double warmth, double humidity)
    {
        // Each weight starts at the number subtracted and is full one divisor later: Meadow from
        // 0.16 to 0.36, Jungle from 0.66 to 0.91.
        var mild = Steppe.Mix(Meadow, SmoothStep((humidity - 0.16) / 0.2))
            .Mix(Jungle, SmoothStep((humidity - 0.66) / 0.25));
        var hot = Desert.Mix(Steppe, SmoothStep((humidity - 0.34) / 0.16))
            .Mix(Jungle, SmoothStep((humidity - 0.5) / 0.2));
        // Moss is complete at warmth 0.2, just before mild sets in at 0.22.
        return Ice.Mix(Moss, SmoothStep((warmth - 0.1) / 0.1)).Mix(mild, SmoothStep((warmth - 0.22) / 0.16))
            .Mix(hot, SmoothStep((warmth - 0.66) / 0.16));
    }

    /// <summary>Adds rock and snow to a ground colour, for high land on the map.</summary>
    public static Colour Raised(this Colour ground, double height) =>
        ground.Mix(Rock, 0.85 * SmoothStep((height - 0.32) / 0.25)).Mix(Peak, SmoothStep((height - 0.62) / 0.16));

    public static Colour Surface(this Road road) => road == Road.Highway ? Highway : Lane;
    public static Colour Edge(this Road road) => road == Road.Highway ? HighwayEdge : LaneEdge;

    public static Colour Mix(this Colour colour, Colour other, double t) => Colour.Lerp(colour, other, (float)t);
    public static Colour Lighter(this Colour colour, double t = 0.22) => colour.Mix(new(255, 253, 214), t);
    public static Colour Darker(this Colour colour, double t = 0.15) => colour.Mix(new(48, 56, 96), t);

    /// <summary>
    /// The casts keep the lowest byte: 0xF7E3B0 shifted by 8 is 0xF7E3, which leaves 0xE3 for
    /// green.
    /// </summary>
    static Colour Hex(int rgb) => new((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb);
}
