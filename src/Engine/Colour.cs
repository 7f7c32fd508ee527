/*
 * Parses, scales and mixes 8-bit RGBA colours whose RGB is not premultiplied by alpha. TryParse
 * looks a text up in Names, falls back to TryHex, then applies the opacity suffix through
 * MultiplyAlpha. Lerp rounds its channels in Mix, and Over reuses Lerp with a weight taken from
 * both alphas.
 */
using System.Globalization;
using System.Numerics;

namespace Engine;

public readonly record struct Colour(byte R, byte G, byte B, byte A = 255)
{
    public static readonly Colour White = new(255, 255, 255);
    public static readonly Colour Black = new(0, 0, 0);
    public static readonly Colour Clear = new(255, 255, 255, 0);

    /// <summary>Named colours of the theme.</summary>
    public static readonly Dictionary<string, Colour> Names =
        new() { ["white"] = White, ["black"] = Black, ["clear"] = Clear };

    /// <summary>A theme name, RRGGBB or RRGGBBAA, with or without "#". An opacity may follow: "ink*0.6".</summary>
    public static bool TryParse(string text, out Colour colour)
    {
        colour = White;
        float opacity = 1;
        int star = text.IndexOf('*');
        if (star > 0)
        {
            if (!float.TryParse(text.AsSpan(star + 1), CultureInfo.InvariantCulture, out opacity)) return false;
            text = text[..star];
        }
        if (!Names.TryGetValue(text, out colour) && !TryHex(text.AsSpan().TrimStart('#'), out colour)) return false;
        colour = colour.MultiplyAlpha(opacity);
        return true;
    }

    public static bool TryHex(ReadOnlySpan<char> hex, out Colour colour)
    {
        // A failed lookup in Names has left the default value here, so this restores white for a
        // failed parse.
        colour = White;
        if (hex.Length is not (6 or 8)
            || !uint.TryParse(hex, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint value))
        {
            return false;
        }
        // Six digits get an opaque alpha as lowest byte: FF8000 becomes FF8000FF.
        if (hex.Length == 6) value = value << 8 | 255;
        colour = new((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
        return true;
    }

    /// <summary>
    /// Can only lower alpha: an opacity from 1 up changes nothing, one below 0 counts as 0.
    /// </summary>
    public Colour MultiplyAlpha(float opacity) =>
        opacity >= 1 ? this : this with { A = (byte)(A * Math.Max(0, opacity) + 0.5f) };

    /// <summary>
    /// 255 is neutral; the division rounds down, so 128 * 128 gives 64.
    /// </summary>
    public static Colour operator *(Colour a, Colour b) =>
        new((byte)(a.R * b.R / 255), (byte)(a.G * b.G / 255), (byte)(a.B * b.B / 255), (byte)(a.A * b.A / 255));

    public static Colour Lerp(Colour a, Colour b, float t) => new(
        Mix(a.R, b.R, t), Mix(a.G, b.G, t), Mix(a.B, b.B, t), Mix(a.A, b.A, t));

    static byte Mix(byte a, byte b, float t) => (byte)Math.Clamp(a + (b - a) * t + 0.5f, 0, 255);

    /// <summary>Alpha blending: the colour that results from drawing this one over another.</summary>
    public Colour Over(Colour below)
    {
        // The share of the lower colour that stays visible: about 0.498 for A 128 over an opaque
        // colour. Opacity is 0 only if both are fully transparent, and must not become a divisor
        // then.
        float through = (1 - A / 255f) * below.A / 255;
        float opacity = A / 255f + through;
        return opacity == 0 ? this : Lerp(this, below, through / opacity) with { A = (byte)(opacity * 255 + 0.5f) };
    }

    public Vector4 ToVector() => new Vector4(R, G, B, A) / 255;
}
