using SkiaSharp;

namespace Desktop.Ui;

/// <summary>Which font has a letter, and how wide it is there: NanumSquare first, then any of the system. Needs no window.</summary>
public static class Typefaces
{
    static readonly string[] fontFolders =
        ["/usr/share/fonts", "/usr/local/share/fonts", Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".fonts"),
         "/System/Library/Fonts", "/Library/Fonts", Environment.GetFolderPath(Environment.SpecialFolder.Fonts)];

    static readonly Dictionary<(int Rune, bool Bold), (SKTypeface Face, float Advance)> faces = [];
    static readonly List<SKTypeface> regular = Open("NanumSquareR", "NanumBarunGothic");
    static readonly List<SKTypeface> bold = Open("NanumSquareB", "NanumSquareEB", "NanumBarunGothicBold");
    static Queue<string>? others;

    public static SKTypeface Of(int rune, bool isBold) => Find(rune, isBold).Face;

    /// <summary>In parts of the font size.</summary>
    public static float Advance(int rune, bool isBold) => Find(rune, isBold).Advance;

    static List<SKTypeface> Open(params string[] names)
    {
        var files = FontFiles().ToLookup(Path.GetFileNameWithoutExtension);
        return [.. names.SelectMany(name => files[name].Take(1)).Select(static file => SKTypeface.FromFile(file)).OfType<SKTypeface>()];
    }

    static IEnumerable<string> FontFiles() => fontFolders.Where(Directory.Exists)
        .SelectMany(f => Directory.EnumerateFiles(f, "*.?t?", new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true }))
        .Order(StringComparer.Ordinal);

    static (SKTypeface Face, float Advance) Find(int rune, bool isBold) =>
        faces.TryGetValue((rune, isBold), out var known) ? known : faces[(rune, isBold)] = Measure(rune, isBold);

    static (SKTypeface Face, float Advance) Measure(int rune, bool isBold)
    {
        var face = (isBold ? bold : regular).Concat(regular).Concat(bold).FirstOrDefault(f => Has(f, rune)) ?? Search(rune);
        using var font = new SKFont(face, 100);
        return (face, font.MeasureText(char.ConvertFromUtf32(rune)) / 100);
    }

    static bool Has(SKTypeface face, int rune)
    {
        using var font = new SKFont(face);
        return font.ContainsGlyph(rune);
    }

    /// <summary>Opens the system's other fonts one by one until one has the letter.</summary>
    static SKTypeface Search(int rune)
    {
        others ??= new(FontFiles());
        while (others.TryDequeue(out var file))
        {
            if (SKTypeface.FromFile(file) is not { } face) continue;
            regular.Add(face);
            if (Has(face, rune)) return face;
        }
        return regular.Concat(bold).FirstOrDefault() ?? SKTypeface.Default;
    }
}
