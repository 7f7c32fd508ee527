using Engine;

namespace Game;

/// <summary>Colours a piece of a text with a colour of the theme.</summary>
public static class TextTint
{
    public static string Of(string text, string colour)
    {
        var tint = Colour.Names[colour];
        return $"[{tint.R:X2}{tint.G:X2}{tint.B:X2}]{text}[-]";
    }

    /// <summary>Colours a text red if something is lacking, on a navy background in a lighter red.</summary>
    public static string Lacking(string text, bool lacking, bool onNavy = false) =>
        lacking ? Of(text, onNavy ? "lack" : "warning") : text;

    /// <summary>Green for a gain, red for a loss.</summary>
    public static string ByChange(string text, long change) =>
        change == 0 ? text : Of(text, change > 0 ? "good" : "warning");
}
