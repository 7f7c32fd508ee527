using Raylib_cs;
using SkiaSharp;

namespace Desktop.Ui;

/// <summary>A glyph cache: renders letters when first needed, at their size on the screen, into one texture.</summary>
public sealed unsafe class Glyphs : IDisposable
{
    public readonly record struct Region(short X, short Y, short Width, short Height, short Left, short Top);

    const int InitialSize = 1024, MaxSize = 2048;
    readonly Dictionary<(int Rune, bool Bold, int Size, int Outline, int Phase), Region> regions = [];
    readonly QuadBatch quads;
    int textureSize, shelfX, shelfY, shelfHeight;

    public Texture2D Texture { get; private set; }
    /// <summary>The size of a pixel in texture coordinates.</summary>
    public float TexelSize => 1f / textureSize;

    public Glyphs(QuadBatch quads)
    {
        this.quads = quads;
        Reset();
    }

    /// <summary>Clears the cache. Must not be called while letters are waiting to be drawn.</summary>
    public void Reset()
    {
        Clear();
        ResetTexture(InitialSize);
        SKGraphics.PurgeFontCache();
    }

    void Clear()
    {
        regions.Clear();
        shelfX = 0;
        shelfY = 0;
        shelfHeight = 0;
    }

    /// <summary>Replaces the texture with an empty one of this size.</summary>
    void ResetTexture(int pixels)
    {
        if (Texture.Id != 0) Raylib.UnloadTexture(Texture);
        textureSize = pixels;
        fixed (byte* empty = new byte[textureSize * textureSize * 2])
            Texture = Raylib.LoadTextureFromImage(new Image
            {
                Data = empty, Width = textureSize, Height = textureSize, Mipmaps = 1,
                Format = PixelFormat.UncompressedGrayAlpha,
            });
        Raylib.SetTextureFilter(Texture, TextureFilter.Bilinear);
    }

    /// <param name="size">Font size in pixels on the screen.</param>
    /// <param name="outline">Width of the outline in pixels; 0 for the letter itself.</param>
    /// <param name="phase">Offset to the right in quarters of a pixel. It gives small letters even gaps.</param>
    public Region Find(int rune, bool isBold, int size, int outline, int phase)
    {
        var key = (rune, isBold, size, outline, phase);
        if (regions.TryGetValue(key, out var region)) return region;

        var face = Typefaces.Of(rune, isBold);
        using var font = new SKFont(face, size)
        {
            Edging = SKFontEdging.Antialias, Subpixel = true, Hinting = SKFontHinting.Slight,
        };
        string text = char.ConvertFromUtf32(rune);
        font.MeasureText(text, out var box);
        float lift = rune == '.' ? Overhang(font, box) : 0;
        box.Offset(0, -lift);
        int left = (int)MathF.Floor(box.Left) - outline - 1;
        int top = (int)MathF.Floor(box.Top) - outline - 1;
        int width = (int)MathF.Ceiling(box.Right) + outline + 2 - left; // the second pixel is for the phase
        int height = (int)MathF.Ceiling(box.Bottom) + outline + 1 - top;
        if (box.IsEmpty || width >= textureSize || height >= textureSize) return regions[key] = default;

        if (shelfX + width > textureSize)
        {
            shelfX = 0;
            shelfY += shelfHeight + 1;
            shelfHeight = 0;
        }
        if (shelfY + height > textureSize)
        {
            quads.Flush(); // waiting quads still need the old letters
            Clear();
            // an empty texture, as the old letters would show at the edges of the new ones
            ResetTexture(Math.Min(textureSize * 2, MaxSize));
        }
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        using (var paint = new SKPaint
        {
            IsAntialias = true, Color = SKColors.White, StrokeJoin = SKStrokeJoin.Round, StrokeWidth = outline * 2,
        })
        {
            paint.Style = outline > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
            canvas.Clear();
            canvas.DrawText(text, -left + phase / 4f, -top - lift, SKTextAlign.Left, font, paint);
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
        region = new((short)shelfX, (short)shelfY, (short)width, (short)height, (short)left, (short)-top);
        shelfX += width + 1;
        shelfHeight = Math.Max(shelfHeight, height);
        return regions[key] = region;
    }

    /// <summary>
    /// How far a full stop extends below the other letters, in pixels. The font lowers it by less than a pixel, which
    /// is rounded up at small sizes: "2.6 s." would look like "2,6 s,".
    /// </summary>
    static float Overhang(SKFont font, SKRect fullStop)
    {
        font.MeasureText("x", out var letter);
        return Math.Max(0, fullStop.Bottom - letter.Bottom);
    }

    public void Dispose() => Raylib.UnloadTexture(Texture);
}
