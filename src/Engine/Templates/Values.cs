/*
 * Turns attribute text into a boxed value of a requested type. Convert tests the type case by case
 * and passes the work to helpers, and List calls Convert again for each element. Numbers are read
 * in the invariant culture, so "0.5" means the same under any system locale, and a malformed one
 * throws.
 */
using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>Reads the values of template attributes.</summary>
static class Values
{
    public static float Number(ReadOnlySpan<char> text) =>
        float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);

    public static Vector3 Vector(string text)
    {
        // Missing parts become 0, so "5" gives (5, 0, 0), and parts after the third are ignored. A
        // double space makes an empty part, which float.Parse rejects.
        var parts = text.Split(' ');
        return new(Number(parts[0]), parts.Length > 1 ? Number(parts[1]) : 0, parts.Length > 2 ? Number(parts[2]) : 0);
    }

    public static object Convert(string text, Type type)
    {
        if (type == typeof(string)) return Text(text);
        if (type == typeof(float)) return Number(text);
        if (type == typeof(int)) return int.Parse(text, CultureInfo.InvariantCulture);
        if (type == typeof(bool)) return bool.Parse(text);
        if (type == typeof(Colour) || type == typeof(Colour?))
            return Colour.TryParse(text, out var colour)
                ? colour
                : throw new FormatException($"\"{text}\" is not a colour");
        // One number fills both axes, unlike in Vector: "2" gives (2, 2), "2 3" gives (2, 3).
        if (type == typeof(Vector2)) { var v = Vector(text); return new Vector2(v.X, text.Contains(' ') ? v.Y : v.X); }
        if (type == typeof(Vector3)) return Vector(text);
        if (type == typeof(Vector4))
        {
            var p = text.Split(' ');
            return new Vector4(Number(p[0]), Number(p[1]), Number(p[2]), Number(p[3]));
        }
        if (type.IsEnum) return Enum.Parse(type, text, ignoreCase: true);
        if (type == typeof(ulong)) return Layers.Mask(text.Split(' '));
        if (type.IsArray) return List(text, type.GetElementType()!);
        return System.Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
    }

    static Array List(string text, Type type)
    {
        // As float[], "1 2 3" gives three elements; empty text gives an empty array.
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var list = Array.CreateInstance(type, parts.Length);
        for (int i = 0; i < parts.Length; i++) list.SetValue(Convert(parts[i], type), i);
        return list;
    }

    /// <summary>"#128" is text 128 of the string table, "@확인|OK" Korean and English; the rest is literal.</summary>
    static string Text(string text)
    {
        // A lone "#" or "#abc" fails this test and stays literal.
        if (text.Length > 1 && text[0] == '#' && int.TryParse(text.AsSpan(1), out int key))
            return Templates.TextOf(key);
        text = text.Replace("\\n", "\n");
        if (!text.StartsWith('@')) return text;
        // Exactly one '|' is accepted, so neither half can contain that character.
        if (text.Split('|') is not [var korean, var english])
            throw new FormatException("a text needs a Korean and an English half");
        return Device.Language == Language.Korean ? korean[1..] : english;
    }
}
