using System.Numerics;

namespace Engine;

public enum Align { Center, Left, Right }
public enum VerticalAlign { Middle, Top, Bottom }

/// <summary>
/// Text that never leaves its box: it gets smaller down to a size that can still be read, then wraps, and at last is cut.
/// Colour marks: [RRGGBB] or [RRGGBBAA] begins, [-] ends.
/// </summary>
public class Label : Widget
{
    public readonly record struct Glyph(int Rune, float X, float Y, Colour? Colour);

    const float Smallest = 26, SmallestName = 20;

    static readonly List<(int From, int To, float Width)> lines = [];
    List<(int Rune, Colour? Colour)> runes = [];
    List<Label>? peers;
    string text = "";
    float fontSize = 36;
    bool wrap, free, bold = true;
    Align align;
    VerticalAlign vertical;
    Vector2 laidOut, textSize;
    readonly List<Glyph> glyphs = [];
    bool stale = true, cut, broken;
    float largest, fitted;

    public string Text { get => text; set { if (text == value) return; text = value ?? ""; stale = true; } }
    public float FontSize { get => fontSize; set { fontSize = value; stale = true; } }
    public bool Bold { get => bold; set { bold = value; stale = true; } }
    /// <summary>Wraps before it gets smaller.</summary>
    public bool Wrap { get => wrap; set { wrap = value; stale = true; } }
    /// <summary>The box follows the text instead of the text fitting the box.</summary>
    public bool Free { get => free; set { free = value; stale = true; } }
    public Align Align { get => align; set { align = value; stale = true; } }
    public VerticalAlign Vertical { get => vertical; set { vertical = value; stale = true; } }

    /// <summary>In a row or column it takes only the room of its text; its size is the most that it may take.</summary>
    public bool Hug;
    /// <summary>
    /// Shows what a player wrote, in a place that cannot hold the longest: shrinking and cutting it is no fault. Where
    /// there is room for only one line, it gets smaller than other text, so that most names stay whole.
    /// </summary>
    public bool MayCut;
    /// <summary>Labels of one such kind and font size in one row, column or grid are all as small as the smallest.</summary>
    public string Kind = "";

    /// <summary>Its node keeps changing its scale: the letters are drawn once and stretched, not anew for every size.</summary>
    public bool Swells;

    public Colour Outline = Colour.Clear;
    public float OutlineWidth = 3;
    public bool Gradient;
    public Colour GradientTop = Colour.White, GradientBottom = Colour.White;

    /// <summary>Characters with their place relative to the centre; Y is the baseline.</summary>
    public List<Glyph> Glyphs { get { LayOut(); return glyphs; } }
    /// <summary>Font size after fitting.</summary>
    public float FittedSize { get { LayOut(); return fitted; } }
    /// <summary>Size of the text itself.</summary>
    public Vector2 TextSize { get { LayOut(); return textSize; } }
    /// <summary>The end of the text found no room.</summary>
    public bool IsCut { get { LayOut(); return cut; } }
    /// <summary>A word is wider than the box and goes on in the next line.</summary>
    public bool BreaksWord { get { LayOut(); return broken; } }

    /// <summary>Changes whenever the glyphs do, so that drawings of them can be kept.</summary>
    public int Version { get; private set; }

    internal override (Vector2 Middle, Vector2 Size) Taken => !Hug ? base.Taken : ((Size - TextSize) / 2 * new Vector2(
        align switch { Align.Left => -1, Align.Right => 1, _ => 0 },
        vertical switch { VerticalAlign.Top => 1, VerticalAlign.Bottom => -1, _ => 0 }), TextSize);

    protected override void OnEnabled()
    {
        if (Kind != "") (peers = Node.GetInParents<Layout>()?.Peers)?.Add(this);
    }

    protected override void OnDisabled() => peers?.Remove(this);

    /// <summary>The largest font size at which it fits, whatever its peers need.</summary>
    float Largest()
    {
        if (!stale && laidOut == Size) return largest;
        stale = false;
        laidOut = Size;
        fitted = 0;
        largest = fontSize;
        runes = TextMarks.Read(text);
        if (free || Size.X <= 0 || Size.Y <= 0) return largest;
        float least = MayCut && !wrap && Room(Smallest) < 2 ? SmallestName : Smallest;
        for (float floor = Math.Min(least, fontSize); largest > floor; largest = Math.Max(floor, largest - 1))
            if (Break(largest, wrap ? Size.X : float.MaxValue) && Widest() <= Size.X + 0.5f && lines.Count <= Room(largest)) break;
        return largest;
    }

    /// <summary>How many lines the box holds. A single one needs no air above and below.</summary>
    int Room(float size) => Math.Max((int)((Size.Y + 0.5f) / (size * Fonts.LineHeight)), size <= Size.Y ? 1 : 0);

    static float Widest() => lines.Max(static line => line.Width);

    void LayOut()
    {
        float size = Largest();
        if (peers is not null)
            foreach (var peer in peers)
                if (peer.Kind == Kind && peer.fontSize == fontSize) size = Math.Min(size, peer.Largest());
        if (size == fitted) return;
        fitted = size;

        bool boxed = !free && Size.X > 0 && Size.Y > 0;
        broken = !Break(fitted, boxed ? Size.X + 0.5f : float.MaxValue);
        cut = boxed && lines.Count > Math.Max(1, Room(fitted));
        if (cut) Cut(Math.Max(1, Room(fitted)));
        else if (boxed && lines.Count > 1 && !PartSentences() && align == Align.Center
            && lines.Min(static line => line.Width) < Widest() / 2) Balance();
        textSize = new(Widest(), lines.Count * fitted * Fonts.LineHeight);
        if (free) laidOut = Size = textSize;
        Version++;
        SetGlyphs();
    }

    void SetGlyphs()
    {
        glyphs.Clear();
        float step = fitted * Fonts.LineHeight;
        float top = vertical switch
        {
            VerticalAlign.Top => Size.Y / 2,
            VerticalAlign.Bottom => -Size.Y / 2 + textSize.Y,
            _ => textSize.Y / 2,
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
            if (cut && i == lines.Count - 1) glyphs.Add(new('…', x, baseline, null));
        }
    }

    /// <summary>Keeps so many lines, and fills the last one up to where three dots still have room.</summary>
    void Cut(int count)
    {
        int from = lines[count - 1].From, to = from;
        float width = Fonts.Advance('…', bold) * fitted;
        for (; to < runes.Count && runes[to].Rune != '\n' && width + Advance(to) <= Size.X; to++) width += Advance(to);
        lines.RemoveRange(count - 1, lines.Count - count + 1);
        lines.Add((from, to, width));

        float Advance(int at) => Fonts.Advance(runes[at].Rune, bold) * fitted;
    }

    /// <summary>Parts paragraphs of two lines between sentences. True when one of them has such a place.</summary>
    bool PartSentences()
    {
        bool parted = false;
        for (int i = 1; i < lines.Count; i++)
            if (Ends(i) && !Ends(i - 1) && (i == 1 || Ends(i - 2))) parted |= PartSentence(i - 1);
        return parted;

        bool Ends(int line) => lines[line].To == runes.Count || runes[lines[line].To].Rune == '\n';
    }

    /// <summary>Begins the next line with a sentence, if that has room there and leaves enough on this one.</summary>
    bool PartSentence(int line)
    {
        const float least = 0.3f;
        var (from, end, first) = lines[line];
        var (_, last, second) = lines[line + 1];
        if (runes[end].Rune != ' ') return false;
        for (int i = end; i > from; i--)
        {
            if (runes[i].Rune == ' ' && runes[i - 1].Rune is '.' or '!' or '?' or '…')
            {
                if (first < second * least) return false;
                lines[line] = (from, i, first);
                lines[line + 1] = (i + 1, last, second);
                return true;
            }
            second += Fonts.Advance(runes[i].Rune, bold) * fitted;
            first -= Fonts.Advance(runes[i - 1].Rune, bold) * fitted;
            if (second > Size.X + 0.5f) return false;
        }
        return false;
    }

    /// <summary>Makes centred lines about equally long, so that no word is left alone on the last one.</summary>
    void Balance()
    {
        int count = lines.Count;
        float narrow = 0, wide = Size.X + 0.5f;
        while (wide - narrow > fitted / 2)
        {
            float middle = (narrow + wide) / 2;
            if (Break(fitted, middle) && lines.Count == count) wide = middle; else narrow = middle;
        }
        Break(fitted, wide);
    }

    /// <summary>Finds the lines at a font size. False when a word had to be broken.</summary>
    bool Break(float size, float limit)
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
                start = i + 1;
                space = -1;
                width = 0;
                continue;
            }
            if (rune == ' ' && !Holds(i) && !(space > start && LeadsOn(i)))
            {
                space = i;
                widthAtSpace = width;
            }
            float advance = Fonts.Advance(rune, bold) * size;
            if (width + advance > limit && i > start && rune != ' ')
            {
                if (space > start)
                {
                    lines.Add((start, space, widthAtSpace));
                    width -= widthAtSpace + Fonts.Advance(' ', bold) * size;
                    start = space + 1;
                }
                else
                {
                    lines.Add((start, i, width));
                    start = i;
                    width = 0;
                    whole = whole && rune is >= 0x3000 and <= 0x9FFF; // Japanese and Chinese break anywhere
                }
                space = -1;
            }
            width += advance;
        }
        lines.Add((start, runes.Count, width));
        return whole;
    }

    /// <summary>
    /// Before it stands one of the short Korean words that belong to the next: "한" of "한 시간" ends no line.
    /// </summary>
    bool LeadsOn(int space) =>
        space > 1 && runes[space - 2].Rune == ' ' && "한두세네첫이그저내제안못더덜꼭잘새온각몇".Contains((char)runes[space - 1].Rune);

    /// <summary>A number keeps its unit, and an entry the dot behind it: the "s" of "5 s" and the dot begin no line.</summary>
    bool Holds(int space)
    {
        const int longest = 3;
        if (space + 1 < runes.Count && runes[space + 1].Rune == '·') return true;
        if (space == 0 || runes[space - 1].Rune is < '0' or > '9') return false;
        int end = space + 1;
        while (end < runes.Count && char.IsLetter((char)runes[end].Rune)) end++;
        return end - space - 1 is > 0 and <= longest;
    }
}
