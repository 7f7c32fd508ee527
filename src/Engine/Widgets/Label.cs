using System.Numerics;

namespace Engine;

public enum Align { Center, Left, Right }
public enum VerticalAlign { Middle, Top, Bottom }

/// <summary>
/// Text that always stays inside its box: it shrinks as far as it can still be read, then wraps, and is finally cut
/// off with an ellipsis. Colour marks: [RRGGBB] or [RRGGBBAA] begins a colour, [-] ends it.
/// </summary>
public class Label : Widget
{
    public readonly record struct Glyph(int Rune, float X, float Y, Colour? Colour);

    const float MinFontSize = 26, MinNameFontSize = 20;

    /// <summary>
    /// The lines of the text that was wrapped last. All labels share this list: measuring a peer overwrites it.
    /// </summary>
    static readonly List<(int From, int To, float Width)> sharedLines = [];
    List<(int Rune, Colour? Colour)> runes = [];
    List<Label>? peers;
    string text = "";
    float fontSize = 36;
    bool wrap, autoSize, bold = true;
    Align align;
    VerticalAlign vertical;
    Vector2 laidOutSize, textSize;
    readonly List<Glyph> glyphs = [];
    bool isStale = true, isCut, hasBrokenWord;
    float largestSize, fittedSize;

    public string Text { get => text; set { if (text == value) return; text = value ?? ""; isStale = true; } }
    public float FontSize { get => fontSize; set { fontSize = value; isStale = true; } }
    public bool Bold { get => bold; set { bold = value; isStale = true; } }
    /// <summary>Wraps before it gets smaller.</summary>
    public bool Wrap { get => wrap; set { wrap = value; isStale = true; } }
    /// <summary>The box follows the text instead of the text fitting the box.</summary>
    public bool AutoSize { get => autoSize; set { autoSize = value; isStale = true; } }
    public Align Align { get => align; set { align = value; isStale = true; } }
    public VerticalAlign Vertical { get => vertical; set { vertical = value; isStale = true; } }

    /// <summary>In a row or column it takes only the space that its text needs; its size is the maximum.</summary>
    public bool Hug;
    /// <summary>
    /// For text that players write, which may be too long for its box: the layout check accepts that it shrinks or is
    /// cut off. Where there is room for only one line, it may get smaller than other text, so that most names stay
    /// whole.
    /// </summary>
    public bool MayCut;
    /// <summary>Labels with the same kind and font size in one row, column or grid shrink to the same size.</summary>
    public string Kind = "";

    /// <summary>For a label whose scale is animated: its letters are rasterised once and then stretched.</summary>
    public bool Swells;

    public Colour Outline = Colour.Clear;
    public float OutlineWidth = 3;
    public bool Gradient;
    public Colour GradientTop = Colour.White, GradientBottom = Colour.White;

    /// <summary>The characters and their positions relative to the centre; Y is the baseline.</summary>
    public List<Glyph> Glyphs { get { LayOut(); return glyphs; } }
    /// <summary>Font size after fitting.</summary>
    public float FittedSize { get { LayOut(); return fittedSize; } }
    /// <summary>Size of the text itself.</summary>
    public Vector2 TextSize { get { LayOut(); return textSize; } }
    /// <summary>The text is too long and has been cut off.</summary>
    public bool IsCut { get { LayOut(); return isCut; } }
    /// <summary>A word is wider than the box and had to be broken.</summary>
    public bool BreaksWord { get { LayOut(); return hasBrokenWord; } }

    internal override (Vector2 Middle, Vector2 Size) TakenSpace => !Hug
        ? base.TakenSpace
        : ((Size - TextSize) / 2 * new Vector2(
            align switch { Align.Left => -1, Align.Right => 1, _ => 0 },
            vertical switch { VerticalAlign.Top => 1, VerticalAlign.Bottom => -1, _ => 0 }), TextSize);

    protected override void OnEnabled()
    {
        if (Kind != "") (peers = Node.GetInParents<Layout>()?.Peers)?.Add(this);
    }

    protected override void OnDisabled() => peers?.Remove(this);

    /// <summary>The largest font size at which it fits, whatever its peers need.</summary>
    float LargestFontSize()
    {
        if (!isStale && laidOutSize == Size) return largestSize;
        isStale = false;
        laidOutSize = Size;
        fittedSize = 0; // makes LayOut set the glyphs again
        largestSize = fontSize;
        runes = TextMarks.Read(text);
        if (autoSize || Size.X <= 0 || Size.Y <= 0) return largestSize;
        float minimum = MayCut && !wrap && MaxLines(MinFontSize) < 2 ? MinNameFontSize : MinFontSize;
        float floor = Math.Min(minimum, fontSize);
        for (; largestSize > floor; largestSize = Math.Max(floor, largestSize - 1))
            if (WrapText(largestSize, wrap ? Size.X : float.MaxValue) && Widest() <= Size.X + 0.5f
                && sharedLines.Count <= MaxLines(largestSize)) break;
        return largestSize;
    }

    /// <summary>How many lines fit into the box. A single line may do without line spacing.</summary>
    int MaxLines(float size) => Math.Max((int)((Size.Y + 0.5f) / (size * Fonts.LineHeight)), size <= Size.Y ? 1 : 0);

    static float Widest() => sharedLines.Max(static line => line.Width);

    void LayOut()
    {
        float size = LargestFontSize();
        if (peers is not null)
            foreach (var peer in peers)
                if (peer.Kind == Kind && peer.fontSize == fontSize) size = Math.Min(size, peer.LargestFontSize());
        if (size == fittedSize) return;
        fittedSize = size;

        bool boxed = !autoSize && Size.X > 0 && Size.Y > 0;
        hasBrokenWord = !WrapText(fittedSize, boxed ? Size.X + 0.5f : float.MaxValue);
        isCut = boxed && sharedLines.Count > Math.Max(1, MaxLines(fittedSize));
        if (isCut) Cut(Math.Max(1, MaxLines(fittedSize)));
        else if (boxed && sharedLines.Count > 1 && !BreakAtSentences() && align == Align.Center
            && sharedLines.Min(static line => line.Width) < Widest() / 2) Balance();
        textSize = new(Widest(), sharedLines.Count * fittedSize * Fonts.LineHeight);
        if (autoSize) laidOutSize = Size = textSize;
        SetGlyphs();
    }

    void SetGlyphs()
    {
        glyphs.Clear();
        float step = fittedSize * Fonts.LineHeight;
        float top = vertical switch
        {
            VerticalAlign.Top => Size.Y / 2,
            VerticalAlign.Bottom => -Size.Y / 2 + textSize.Y,
            _ => textSize.Y / 2,
        };
        for (int i = 0; i < sharedLines.Count; i++)
        {
            var (from, to, width) = sharedLines[i];
            float x = align switch { Align.Left => -Size.X / 2, Align.Right => Size.X / 2 - width, _ => -width / 2 };
            float baseline = top - step * i
                - (Fonts.LineHeight - 1) / 2 * fittedSize - Fonts.Ascent * fittedSize + 0.02f * fittedSize;
            for (int index = from; index < to; index++)
            {
                var (rune, colour) = runes[index];
                if (rune > ' ') glyphs.Add(new(rune, x, baseline, colour));
                x += Fonts.Advance(rune, bold) * fittedSize;
            }
            if (isCut && i == sharedLines.Count - 1) glyphs.Add(new('…', x, baseline, null));
        }
    }

    /// <summary>Keeps this many lines, and fills the last one as far as there is room for the ellipsis.</summary>
    void Cut(int count)
    {
        int from = sharedLines[count - 1].From, to = from;
        float width = Fonts.Advance('…', bold) * fittedSize;
        for (; to < runes.Count && runes[to].Rune != '\n' && width + Advance(to) <= Size.X; to++) width += Advance(to);
        sharedLines.RemoveRange(count - 1, sharedLines.Count - count + 1);
        sharedLines.Add((from, to, width));

        float Advance(int index) => Fonts.Advance(runes[index].Rune, bold) * fittedSize;
    }

    /// <summary>Breaks paragraphs of two lines between sentences, if possible. Returns whether it did.</summary>
    bool BreakAtSentences()
    {
        bool changed = false;
        for (int i = 1; i < sharedLines.Count; i++)
            if (Ends(i) && !Ends(i - 1) && (i == 1 || Ends(i - 2))) changed |= BreakAtSentence(i - 1);
        return changed;

        bool Ends(int line) => sharedLines[line].To == runes.Count || runes[sharedLines[line].To].Rune == '\n';
    }

    /// <summary>Moves a line break to the end of a sentence, unless a line then gets too long or too short.</summary>
    bool BreakAtSentence(int line)
    {
        const float minRatio = 0.3f;
        var (from, end, firstWidth) = sharedLines[line];
        var (_, last, secondWidth) = sharedLines[line + 1];
        if (runes[end].Rune != ' ') return false;
        for (int i = end; i > from; i--)
        {
            if (runes[i].Rune == ' ' && runes[i - 1].Rune is '.' or '!' or '?' or '…')
            {
                if (firstWidth < secondWidth * minRatio) return false;
                sharedLines[line] = (from, i, firstWidth);
                sharedLines[line + 1] = (i + 1, last, secondWidth);
                return true;
            }
            secondWidth += Fonts.Advance(runes[i].Rune, bold) * fittedSize;
            firstWidth -= Fonts.Advance(runes[i - 1].Rune, bold) * fittedSize;
            if (secondWidth > Size.X + 0.5f) return false;
        }
        return false;
    }

    /// <summary>Makes centred lines about equally long, so that no word is left alone on the last one.</summary>
    void Balance()
    {
        int count = sharedLines.Count;
        float narrow = 0, wide = Size.X + 0.5f;
        while (wide - narrow > fittedSize / 2)
        {
            float middle = (narrow + wide) / 2;
            if (WrapText(fittedSize, middle) && sharedLines.Count == count) wide = middle; else narrow = middle;
        }
        WrapText(fittedSize, wide);
    }

    /// <summary>Wraps the text at a font size. Returns false if a word had to be broken.</summary>
    bool WrapText(float size, float limit)
    {
        bool whole = true;
        sharedLines.Clear();
        int start = 0, space = -1;
        float width = 0, widthAtSpace = 0;
        for (int i = 0; i < runes.Count; i++)
        {
            int rune = runes[i].Rune;
            if (rune == '\n')
            {
                sharedLines.Add((start, i, width));
                start = i + 1;
                space = -1;
                width = 0;
                continue;
            }
            if (rune == ' ' && !IsNonBreaking(i) && !(space > start && FollowsShortWord(i)))
            {
                space = i;
                widthAtSpace = width;
            }
            float advance = Fonts.Advance(rune, bold) * size;
            if (width + advance > limit && i > start && rune != ' ')
            {
                if (space > start)
                {
                    sharedLines.Add((start, space, widthAtSpace));
                    width -= widthAtSpace + Fonts.Advance(' ', bold) * size;
                    start = space + 1;
                }
                else
                {
                    sharedLines.Add((start, i, width));
                    start = i;
                    width = 0;
                    whole = whole && rune is >= 0x3000 and <= 0x9FFF; // Japanese and Chinese break anywhere
                }
                space = -1;
            }
            width += advance;
        }
        sharedLines.Add((start, runes.Count, width));
        return whole;
    }

    /// <summary>
    /// True after a short Korean word that belongs to the next one: "한" of "한 시간" must not end a line.
    /// </summary>
    bool FollowsShortWord(int space) =>
        space > 1 && runes[space - 2].Rune == ' ' && "한두세네첫이그저내제안못더덜꼭잘새온각몇".Contains((char)runes[space - 1].Rune);

    /// <summary>A non-breaking space: the unit of "5 s" and the dot between entries may not begin a line.</summary>
    bool IsNonBreaking(int space)
    {
        const int maxUnitLength = 3;
        if (space + 1 < runes.Count && runes[space + 1].Rune == '·') return true;
        if (space == 0 || runes[space - 1].Rune is < '0' or > '9') return false;
        int end = space + 1;
        while (end < runes.Count && char.IsLetter((char)runes[end].Rune)) end++;
        return end - space - 1 is > 0 and <= maxUnitLength;
    }
}
