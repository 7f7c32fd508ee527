using System.Numerics;
using System.Text;

namespace Engine;

public enum Align { Center, Left, Right }
public enum VerticalAlign { Middle, Top, Bottom }

/// <summary>
/// Text that never leaves its box: it wraps when allowed and gets smaller until it fits.
/// Colour marks: [RRGGBB] or [RRGGBBAA] begins, [-] ends.
/// </summary>
public class Label : Widget
{
    public readonly record struct Glyph(int Rune, float X, float Y, Colour? Colour);

    string text = "";
    float fontSize = 36;
    bool wrap, free, bold = true;
    Align align;
    VerticalAlign vertical;
    Vector2 laidOut;
    readonly List<Glyph> glyphs = [];
    bool stale = true;
    float fitted;

    public string Text { get => text; set { if (text == value) return; text = value ?? ""; stale = true; } }
    public float FontSize { get => fontSize; set { fontSize = value; stale = true; } }
    public bool Bold { get => bold; set { bold = value; stale = true; } }
    public bool Wrap { get => wrap; set { wrap = value; stale = true; } }
    /// <summary>The box follows the text instead of the text fitting the box.</summary>
    public bool Free { get => free; set { free = value; stale = true; } }
    public Align Align { get => align; set { align = value; stale = true; } }
    public VerticalAlign Vertical { get => vertical; set { vertical = value; stale = true; } }

    public Colour Outline = Colour.Clear;
    public float OutlineWidth = 3;
    public bool Gradient;
    public Colour GradientTop = Colour.White, GradientBottom = Colour.White;

    /// <summary>Characters with their place relative to the centre; Y is the baseline.</summary>
    public List<Glyph> Glyphs { get { LayOut(); return glyphs; } }
    /// <summary>Font size after fitting.</summary>
    public float FittedSize { get { LayOut(); return fitted; } }
    /// <summary>Size of the text itself.</summary>
    public Vector2 TextSize { get; private set; }

    /// <summary>Changes whenever the glyphs do, so that drawings of them can be kept.</summary>
    public int Version { get; private set; }

    void LayOut()
    {
        if (!stale && laidOut == Size) return;
        stale = false;
        var runes = TextMarks.Read(text);
        var lines = new List<(int From, int To, float Width)>();
        fitted = fontSize;
        while (true)
        {
            Break(runes, lines, wrap && !free ? Size.X : float.MaxValue);
            float widest = 0;
            foreach (var line in lines) widest = Math.Max(widest, line.Width);
            TextSize = new(widest, lines.Count * fitted * Fonts.LineHeight);
            if (free) { Size = TextSize; break; }
            bool fits = TextSize.X <= Size.X + 0.5f && (TextSize.Y <= Size.Y + 0.5f || lines.Count == 1 && fitted <= Size.Y);
            if (fits || fitted <= 8 || Size.X <= 0 || Size.Y <= 0) break;
            // one line shrinks straight to its width; several lines are tried in small steps
            fitted = wrap || lines.Count > 1 ? fitted * 0.94f : Math.Min(fitted * 0.99f, fitted * Math.Min(Size.X / Math.Max(TextSize.X, 1), Size.Y / fitted));
        }
        if (wrap && align == Align.Center && lines.Exists(line => line.Width < TextSize.X / 2)) Balance(runes, lines);
        laidOut = Size;
        Version++;

        glyphs.Clear();
        float step = fitted * Fonts.LineHeight;
        float top = vertical switch
        {
            VerticalAlign.Top => Size.Y / 2,
            VerticalAlign.Bottom => -Size.Y / 2 + TextSize.Y,
            _ => TextSize.Y / 2,
        };
        for (int i = 0; i < lines.Count; i++)
        {
            var (from, to, width) = lines[i];
            float x = align switch { Align.Left => -Size.X / 2, Align.Right => Size.X / 2 - width, _ => -width / 2 };
            float baseline = top - step * i - (Fonts.LineHeight - 1) / 2 * fitted - Fonts.Ascent * fitted + 0.02f * fitted;
            for (int at = from; at < to; at++)
            {
                var (rune, colour) = runes[at];
                if (rune > ' ') glyphs.Add(new(rune, x, baseline, colour));
                x += Fonts.Advance(rune, bold) * fitted;
            }
        }
    }

    /// <summary>Makes centred lines about equally long, so that no word is left alone on the last one.</summary>
    void Balance(List<(int Rune, Colour? Colour)> runes, List<(int From, int To, float Width)> lines)
    {
        int count = lines.Count;
        float narrow = 0, wide = Size.X;
        while (wide - narrow > fitted / 2)
        {
            float middle = (narrow + wide) / 2;
            if (Break(runes, lines, middle) && lines.Count == count) wide = middle; else narrow = middle;
        }
        Break(runes, lines, wide);
        TextSize = TextSize with { X = lines.Max(static line => line.Width) };
    }

    /// <summary>False when a word had to be cut.</summary>
    bool Break(List<(int Rune, Colour? Colour)> runes, List<(int, int, float)> lines, float limit)
    {
        bool whole = true;
        lines.Clear();
        int start = 0, space = -1;
        float width = 0, widthAtSpace = 0;
        for (int i = 0; i < runes.Count; i++)
        {
            int rune = runes[i].Rune;
            if (rune == '\n')
            {
                lines.Add((start, i, width));
                (start, space, width) = (i + 1, -1, 0);
                continue;
            }
            if (rune == ' ') (space, widthAtSpace) = (i, width);
            float advance = Fonts.Advance(rune, bold) * fitted;
            if (width + advance > limit && i > start && rune != ' ')
            {
                if (space > start)
                {
                    lines.Add((start, space, widthAtSpace));
                    width -= widthAtSpace + Fonts.Advance(' ', bold) * fitted;
                    start = space + 1;
                }
                else
                {
                    lines.Add((start, i, width));
                    (start, width, whole) = (i, 0, false);
                }
                space = -1;
            }
            width += advance;
        }
        lines.Add((start, runes.Count, width));
        return whole;
    }
}

static class TextMarks
{
    public static List<(int Rune, Colour? Colour)> Read(string text)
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
