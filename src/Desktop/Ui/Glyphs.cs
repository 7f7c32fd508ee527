using Engine;
using Raylib_cs;
using SkiaSharp;

namespace Desktop.Ui;

/// <summary>
/// Letters drawn when first needed, at the size they have on the screen, and kept on one texture.
/// NanumSquare first, then whatever font of the system has the letter.
/// </summary>
public sealed unsafe class Glyphs : IDisposable
{
    public readonly record struct Place(short X, short Y, short Width, short Height, short Left, short Top);

    const int LargestSide = 2048;
    static readonly string[] fontFolders =
        ["/usr/share/fonts", "/usr/local/share/fonts", Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".fonts"),
         "/System/Library/Fonts", "/Library/Fonts", Environment.GetFolderPath(Environment.SpecialFolder.Fonts)];

    readonly Dictionary<(int Rune, bool Bold, int Size, int Outline, int Phase), Place> places = [];
    readonly Dictionary<(int Rune, bool Bold), (SKTypeface Face, float Advance)> faces = [];
    readonly List<SKTypeface> regular = [], bold = [];
    readonly Quads quads;
    Queue<string>? others;
    int side, shelfX, shelfY, shelfHeight;

    public Texture2D Texture { get; private set; }
    /// <summary>One pixel as a part of the texture.</summary>
    public float Texel => 1f / side;

    public Glyphs(Quads quads)
    {
        this.quads = quads;
        foreach (var file in FontFiles())
        {
            string name = Path.GetFileNameWithoutExtension(file);
            if (name is "NanumSquareR" or "NanumSquareB" or "NanumSquareEB" or "NanumBarunGothic" or "NanumBarunGothicBold"
                && SKTypeface.FromFile(file) is { } face)
                (name.EndsWith('B') || name.EndsWith("Bold") ? bold : regular).Add(face);
        }
        regular.Sort(Preferred);
        bold.Sort(Preferred);

        SetSide(1024);
        Fonts.Advance = Advance;
    }

    /// <summary>Begins an empty texture.</summary>
    void SetSide(int pixels)
    {
        if (Texture.Id != 0) Raylib.UnloadTexture(Texture);
        side = pixels;
        fixed (byte* empty = new byte[side * side * 2])
            Texture = Raylib.LoadTextureFromImage(new Image { Data = empty, Width = side, Height = side, Mipmaps = 1, Format = PixelFormat.UncompressedGrayAlpha });
        Raylib.SetTextureFilter(Texture, TextureFilter.Bilinear);
    }

    static int Preferred(SKTypeface a, SKTypeface b) =>
        (a.FamilyName.StartsWith("NanumSquare") ? 0 : 1).CompareTo(b.FamilyName.StartsWith("NanumSquare") ? 0 : 1);

    static IEnumerable<string> FontFiles() => fontFolders.Where(Directory.Exists)
        .SelectMany(f => Directory.EnumerateFiles(f, "*.?t?", new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true }))
        .Order(StringComparer.Ordinal);

    float Advance(int rune, bool isBold) => Face(rune, isBold).Advance;

    (SKTypeface Face, float Advance) Face(int rune, bool isBold)
    {
        if (faces.TryGetValue((rune, isBold), out var known)) return known;
        var face = (isBold ? bold : regular).Concat(regular).Concat(bold).FirstOrDefault(f => Has(f, rune)) ?? Search(rune);
        using var font = new SKFont(face, 100);
        return faces[(rune, isBold)] = (face, font.MeasureText(char.ConvertFromUtf32(rune)) / 100);
    }

    static bool Has(SKTypeface face, int rune)
    {
        using var font = new SKFont(face);
        return font.ContainsGlyph(rune);
    }

    /// <summary>Opens the system's other fonts one by one until one has the letter.</summary>
    SKTypeface Search(int rune)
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

    /// <param name="size">Font size in pixels of the screen.</param>
    /// <param name="outline">Width of the outline in pixels; 0 is the letter itself.</param>
    /// <param name="phase">Quarters of a pixel by which it stands to the right: small letters need them for even gaps.</param>
    public Place Find(int rune, bool isBold, int size, int outline, int phase)
    {
        var key = (rune, isBold, size, outline, phase);
        if (places.TryGetValue(key, out var place)) return place;

        var (face, _) = Face(rune, isBold);
        using var font = new SKFont(face, size) { Edging = SKFontEdging.Antialias, Subpixel = true, Hinting = SKFontHinting.Slight };
        string text = char.ConvertFromUtf32(rune);
        font.MeasureText(text, out var box);
        int left = (int)MathF.Floor(box.Left) - outline - 1, top = (int)MathF.Floor(box.Top) - outline - 1;
        int width = (int)MathF.Ceiling(box.Right) + outline + 2 - left, height = (int)MathF.Ceiling(box.Bottom) + outline + 1 - top;
        if (box.IsEmpty || width >= side || height >= side) return places[key] = default;

        if (shelfX + width > side) (shelfX, shelfY, shelfHeight) = (0, shelfY + shelfHeight + 1, 0);
        if (shelfY + height > side)
        {
            quads.Flush(); // what waits to be drawn still needs the old letters
            places.Clear();
            (shelfX, shelfY, shelfHeight) = (0, 0, 0);
            if (side < LargestSide) SetSide(side * 2);
        }
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        using (var paint = new SKPaint { IsAntialias = true, Color = SKColors.White, StrokeJoin = SKStrokeJoin.Round, StrokeWidth = outline * 2 })
        {
            paint.Style = outline > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
            canvas.Clear();
            canvas.DrawText(text, -left + phase / 4f, -top, SKTextAlign.Left, font, paint);
        }
        var pixels = new byte[width * height * 2];
        var source = bitmap.GetPixelSpan();
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++)
            {
                pixels[(y * width + x) * 2] = 255;
                pixels[(y * width + x) * 2 + 1] = source[y * bitmap.RowBytes + x];
            }
        fixed (byte* data = pixels) Raylib.UpdateTextureRec(Texture, new(shelfX, shelfY, width, height), data);
        place = new((short)shelfX, (short)shelfY, (short)width, (short)height, (short)left, (short)-top);
        shelfX += width + 1;
        shelfHeight = Math.Max(shelfHeight, height);
        return places[key] = place;
    }

    public void Dispose() => Raylib.UnloadTexture(Texture);
}
