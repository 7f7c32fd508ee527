using System.Text;

namespace Engine;

/// <summary>The colour marks in the text of a label.</summary>
public static class TextMarks
{
    /// <summary>An escaped bracket: the empty colour mark after it prevents it from being read as a mark.</summary>
    const string Bracket = "[[FFFFFF][-]";

    /// <summary>Escapes brackets in text that players write, so that a label shows them.</summary>
    public static string Escape(string text) => text.Replace("[", Bracket);

    public static string Unescape(string text) => text.Replace(Bracket, "[");

    internal static List<(int Rune, Colour? Colour)> Read(string text)
    {
        var runes = new List<(int, Colour?)>(text.Length);
        var colours = new Stack<Colour>();
        for (int i = 0; i < text.Length;)
        {
            if (text[i] == '[')
            {
                int end = text.IndexOf(']', i);
                var mark = end < 0 ? default : text.AsSpan(i + 1, end - i - 1);
                if (mark is "-") { colours.TryPop(out _); i = end + 1; continue; }
                if (Colour.TryHex(mark, out var colour)) { colours.Push(colour); i = end + 1; continue; }
            }
            Rune.DecodeFromUtf16(text.AsSpan(i), out var rune, out int length);
            i += Math.Max(length, 1);
            if (rune.Value != '\r') runes.Add((rune.Value, colours.TryPeek(out var now) ? now : null));
        }
        return runes;
    }
}
