using SkiaSharp;

namespace Content.Cards;

/// <summary>
/// Paints a card: its creature as a sticker on broken glass. The camera tells cards apart by corners in the image, so
/// there is no text and no emblem: several cards would share their corners.
/// </summary>
sealed class CardPainter(int number, IReadOnlyDictionary<string, string> shades, SKImage creature, bool mirrored)
{
    const float CornerRadius = 64, StickerSize = 296, BorderWidth = 7, FoilWidth = 3;

    public static readonly SKSamplingOptions SmoothSampling = new(SKFilterMode.Linear, SKMipmapMode.Linear);
    static readonly SKColor paper = 0xFFFFFDF6, ink = 0xFF1E2340, gold = 0xFFF5B83D, blank = 0xFFA08C84;

    /// <param name="withFace">False paints a silhouette, since creatures look too similar for the detector.</param>
    public SKImage Paint(int width, int height, bool withFace)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        var canvas = surface.Canvas;
        canvas.Scale(width / GlassPattern.Width, height / GlassPattern.Height);
        var whole = SKRect.Create(GlassPattern.Width, GlassPattern.Height);
        using var paint = new SKPaint { IsAntialias = true, Color = paper };
        canvas.DrawRoundRect(whole, CornerRadius, CornerRadius, paint);

        const float Edge = GlassPattern.Edge;
        using var window = new SKRoundRect(SKRect.Inflate(whole, -Edge, -Edge), CornerRadius - Edge);
        canvas.ClipRoundRect(window, antialias: true);
        paint.PathEffect = SKPathEffect.CreateCorner(2);
        foreach (var pane in new GlassPattern(number).Generate())
        {
            using var builder = new SKPathBuilder();
            builder.AddPoly([.. pane.Corners.Select(static corner => new SKPoint(corner.X, corner.Y))]);
            using var path = builder.Detach();
            paint.Color = pane.Shade is null ? ink : SKColor.Parse(shades[pane.Shade]);
            canvas.DrawPath(path, paint);
        }

        canvas.Translate(whole.MidX, whole.MidY);
        canvas.Scale(mirrored ? -1 : 1, 1);
        DrawSticker(canvas, gold, BorderWidth + FoilWidth, shadow: true);
        DrawSticker(canvas, paper, BorderWidth);
        DrawSticker(canvas, withFace ? null : blank, 0);
        return surface.Snapshot();
    }

    /// <summary>Draws the creature, or its silhouette in the given colour, widened by a margin.</summary>
    void DrawSticker(SKCanvas canvas, SKColor? colour, float margin, bool shadow = false)
    {
        const int Steps = 20;
        using var fillPaint = new SKPaint
        {
            ColorFilter = colour is { } fill ? SKColorFilter.CreateBlendMode(fill, SKBlendMode.SrcIn) : null,
        };
        using var shadowPaint = new SKPaint
        {
            ImageFilter = shadow ? SKImageFilter.CreateDropShadow(0, 4, 4, 4, ink.WithAlpha(110)) : null,
        };
        var bounds = SKRect.Create(-StickerSize / 2, -StickerSize / 2, StickerSize, StickerSize);
        int saved = canvas.SaveLayer(SKRect.Inflate(bounds, 30, 30), shadowPaint);
        canvas.SaveLayer(fillPaint);
        for (int step = 0; step < (margin > 0 ? Steps : 1); step++)
        {
            var (sin, cos) = MathF.SinCos(step * MathF.Tau / Steps);
            canvas.DrawImage(creature,
                SKRect.Create(bounds.Left + cos * margin, bounds.Top + sin * margin, StickerSize, StickerSize),
                // mipmaps take much longer, and the plain border needs none
                margin > 0 ? new(SKFilterMode.Linear) : SmoothSampling);
        }
        canvas.RestoreToCount(saved);
    }
}
