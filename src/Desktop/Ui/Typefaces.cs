using SkiaSharp;

namespace Desktop.Ui;

/// <summary>
/// Finds a font that has a letter, and the letter's width in it. Prefers NanumSquare, then the usual fonts of each
/// system, then any other installed font. Needs no window.
/// </summary>
public static class Typefaces
{
    static readonly string[] fontFolders =
        [Path.Combine(Play.ContentFolder, "fonts"), "/usr/share/fonts", "/usr/local/share/fonts",
            Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".fonts"),
         "/System/Library/Fonts", "/Library/Fonts", Environment.GetFolderPath(Environment.SpecialFolder.Fonts)];

    static readonly Dictionary<(int Rune, bool Bold), (SKTypeface Face, float Advance)> faces = [];
    // the usual fonts of Windows, macOS and Linux, with Latin and Korean letters
    static readonly List<SKTypeface> regular = Open(SKFontStyle.Normal, "NanumSquareR", "NanumBarunGothic",
        "malgun", "AppleSDGothicNeo", "NotoSansCJK-Regular", "NotoSansKR-Regular", "NanumGothic",
        "segoeui", "DejaVuSans");
    static readonly List<SKTypeface> bold = Open(SKFontStyle.Bold,
        "NanumSquareB", "NanumSquareEB", "NanumBarunGothicBold",
        "malgunbd", "AppleSDGothicNeo", "NotoSansCJK-Bold", "NotoSansKR-Bold", "NanumGothicBold",
        "segoeuib", "DejaVuSans-Bold");
    static Queue<string>? untriedFiles;

    public static SKTypeface Of(int rune, bool isBold) => Find(rune, isBold).Face;

    /// <summary>The width of a letter, relative to the font size.</summary>
    public static float Advance(int rune, bool isBold) => Find(rune, isBold).Advance;

    static List<SKTypeface> Open(SKFontStyle style, params string[] names)
    {
        var files = FontFiles().ToLookup(Path.GetFileNameWithoutExtension, StringComparer.OrdinalIgnoreCase);
        return [.. names
            .SelectMany(name => files[name].Take(1))
            .Select(file => Open(file, style))
            .OfType<SKTypeface>()];
    }

    /// <summary>
    /// Opens a font file. A collection contains all weights of a font: on a Mac only the first can be opened, but the
    /// system knows the others.
    /// </summary>
    static SKTypeface? Open(string file, SKFontStyle style)
    {
        if (!file.EndsWith(".ttc", StringComparison.OrdinalIgnoreCase)) return SKTypeface.FromFile(file);
        if (OperatingSystem.IsMacOS() && SKTypeface.FromFile(file) is { } first)
            return SKFontManager.Default.MatchFamily(first.FamilyName, style) ?? first;
        return Enumerable.Range(0, 32)
            .Select(number => SKTypeface.FromFile(file, number))
            .TakeWhile(static face => face is not null)
            .MinBy(face => Math.Abs(face.FontWeight - style.Weight));
    }

    static IEnumerable<string> FontFiles()
    {
        var everywhere = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        return fontFolders
            .Where(Directory.Exists)
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*.?t?", everywhere).Order(StringComparer.Ordinal));
    }

    static (SKTypeface Face, float Advance) Find(int rune, bool isBold) =>
        faces.TryGetValue((rune, isBold), out var known) ? known : faces[(rune, isBold)] = Measure(rune, isBold);

    static (SKTypeface Face, float Advance) Measure(int rune, bool isBold)
    {
        var face = (isBold ? bold : regular).Concat(regular).Concat(bold).FirstOrDefault(f => Has(f, rune))
            ?? Search(rune);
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
        untriedFiles ??= new(FontFiles());
        while (untriedFiles.TryDequeue(out var file))
        {
            if (SKTypeface.FromFile(file) is not { } face) continue;
            regular.Add(face);
            if (Has(face, rune)) return face;
        }
        return regular.Concat(bold).FirstOrDefault() ?? SKTypeface.Default;
    }
}
