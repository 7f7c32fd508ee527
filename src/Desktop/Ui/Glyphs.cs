using Raylib_cs;
using SkiaSharp;

namespace Desktop.Ui;

/// <summary>Letters drawn when first needed, at the size they have on the screen, and kept on one texture.</summary>
public sealed unsafe class Glyphs : IDisposable
{
    public readonly record struct Place(short X, short Y, short Width, short Height, short Left, short Top);

    const int FirstSide = 1024, LargestSide = 2048;
    readonly Dictionary<(int Rune, bool Bold, int Size, int Outline, int Phase), Place> places = [];
    readonly Quads quads;
    int side, shelfX, shelfY, shelfHeight;

    public Texture2D Texture { get; private set; }
    /// <summary>One pixel as a part of the texture.</summary>
    public float Texel => 1f / side;

    public Glyphs(Quads quads)
    {
        this.quads = quads;
        Forget();
    }

    /// <summary>Drops all letters. Not to be called while some wait to be drawn.</summary>
    public void Forget()
    {
        Clear();
        SetSide(FirstSide);
        SKGraphics.PurgeFontCache();
    }

    void Clear()
    {
        places.Clear();
        shelfX = 0;
        shelfY = 0;
        shelfHeight = 0;
    }

    /// <summary>Begins an empty texture.</summary>
    void SetSide(int pixels)
    {
        if (Texture.Id != 0) Raylib.UnloadTexture(Texture);
        side = pixels;
        fixed (byte* empty = new byte[side * side * 2])
            Texture = Raylib.LoadTextureFromImage(new Image
            {
                Data = empty, Width = side, Height = side, Mipmaps = 1, Format = PixelFormat.UncompressedGrayAlpha,
            });
        Raylib.SetTextureFilter(Texture, TextureFilter.Bilinear);
    }

    /// <param name="size">Font size in pixels of the screen.</param>
    /// <param name="outline">Width of the outline in pixels; 0 is the letter itself.</param>
    /// <param name="phase">Quarters of a pixel by which it stands to the right: small letters need them for even gaps.</param>
    public Place Find(int rune, bool isBold, int size, int outline, int phase)
    {
        var key = (rune, isBold, size, outline, phase);
        if (places.TryGetValue(key, out var place)) return place;

        var face = Typefaces.Of(rune, isBold);
        using var font = new SKFont(face, size) { Edging = SKFontEdging.Antialias, Subpixel = true, Hinting = SKFontHinting.Slight };
        string text = char.ConvertFromUtf32(rune);
        font.MeasureText(text, out var box);
        float lift = rune == '.' ? Hang(font, box) : 0;
        box.Offset(0, -lift);
        int left = (int)MathF.Floor(box.Left) - outline - 1;
        int top = (int)MathF.Floor(box.Top) - outline - 1;
        int width = (int)MathF.Ceiling(box.Right) + outline + 2 - left;
        int height = (int)MathF.Ceiling(box.Bottom) + outline + 1 - top;
        if (box.IsEmpty || width >= side || height >= side) return places[key] = default;

        if (shelfX + width > side)
        {
            shelfX = 0;
            shelfY += shelfHeight + 1;
            shelfHeight = 0;
        }
        if (shelfY + height > side)
        {
            quads.Flush(); // what waits to be drawn still needs the old letters
            Clear();
            SetSide(Math.Min(side * 2, LargestSide)); // the old letters would show at the edges of the new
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
        place = new((short)shelfX, (short)shelfY, (short)width, (short)height, (short)left, (short)-top);
        shelfX += width + 1;
        shelfHeight = Math.Max(shelfHeight, height);
        return places[key] = place;
    }

    /// <summary>
    /// How far a full stop hangs below the letters. The font lowers it by less than a pixel, which small sizes round to a whole one:
    /// "2.6 s." would read as "2,6 s,".
    /// </summary>
    static float Hang(SKFont font, SKRect stop)
    {
        font.MeasureText("x", out var letter);
        return Math.Max(0, stop.Bottom - letter.Bottom);
    }

    public void Dispose() => Raylib.UnloadTexture(Texture);
}
