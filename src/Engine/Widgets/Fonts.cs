namespace Engine;

/// <summary>Character widths relative to the font size. The program replaces these estimates with real ones.</summary>
public static class Fonts
{
    /// <summary>Returns the width of a character (a code point), in regular or bold type (true).</summary>
    public static Func<int, bool, float> Advance = static (rune, bold) => rune switch
    {
        ' ' => 0.3f,
        >= 0x1100 => 0.92f,
        'i' or 'l' or 'I' or '.' or ',' or '\'' or '!' or '|' or ':' => 0.3f,
        'm' or 'w' or 'M' or 'W' => 0.85f,
        _ => 0.58f,
    } + (bold ? 0.02f : 0);

    public const float Ascent = 0.9f, LineHeight = 1.25f;
}
