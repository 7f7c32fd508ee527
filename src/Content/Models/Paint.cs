using System.Globalization;
using System.Numerics;

namespace Content.Models;

/// <summary>Colours as the graphics card reads them: red in the lowest byte.</summary>
static class Paint
{
    public static bool TryParse(string text, out uint colour)
    {
        bool good = uint.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint rgb) && text.Length == 6;
        colour = 0xFF000000 | (rgb & 0xFF) << 16 | (rgb & 0xFF00) | rgb >> 16 & 0xFF;
        return good;
    }

    public static uint Mix(uint from, uint to, float part) => Pack(Vector3.Lerp(Unpack(from), Unpack(to), part));

    /// <summary>Shade leans to violet, so that the toys stay warm.</summary>
    public static uint Shade(uint colour, float open) =>
        Pack(Unpack(colour) * Vector3.Lerp(new(0.68f, 0.56f, 0.72f), Vector3.One, Math.Clamp(open, 0, 1)));

    static Vector3 Unpack(uint c) => new(c & 0xFF, c >> 8 & 0xFF, c >> 16 & 0xFF);

    static uint Pack(Vector3 c)
    {
        c = Vector3.Clamp(c + new Vector3(0.5f), default, new(255));
        return 0xFF000000 | (uint)c.Z << 16 | (uint)c.Y << 8 | (uint)c.X;
    }
}
