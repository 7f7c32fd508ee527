using SkiaSharp;

namespace Content.Cards;

/// <summary>
/// A card: its creature as a sticker on broken glass. What two cards share has no corners, so there is no text and no
/// emblem.
/// </summary>
sealed class CardPainter(int number, IReadOnlyDictionary<string, string> shades, SKImage creature, bool mirrored)
{
    const float Round = 64, Sticker = 296, Border = 7, Foil = 3;

    public static readonly SKSamplingOptions Smoothly = new(SKFilterMode.Linear, SKMipmapMode.Linear);
    static readonly SKColor paper = 0xFFFFFDF6, ink = 0xFF1E2340, gold = 0xFFF5B83D, blank = 0xFFA08C84;

    /// <param name="withFace">Faces are too much alike to compare them.</param>
    public SKImage Paint(int width, int height, bool withFace)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        var canvas = surface.Canvas;
        canvas.Scale(width / Glass.Width, height / Glass.Height);
        var whole = SKRect.Create(Glass.Width, Glass.Height);
        using var paint = new SKPaint { IsAntialias = true, Color = paper };
        canvas.DrawRoundRect(whole, Round, Round, paint);

        using var window = new SKRoundRect(SKRect.Inflate(whole, -Glass.Edge, -Glass.Edge), Round - Glass.Edge);
        canvas.ClipRoundRect(window, antialias: true);
        paint.PathEffect = SKPathEffect.CreateCorner(2);
        foreach (var pane in new Glass(number).Break())
        {
            using var builder = new SKPathBuilder();
            builder.AddPoly([.. pane.Corners.Select(static corner => new SKPoint(corner.X, corner.Y))]);
            using var path = builder.Detach();
            paint.Color = pane.Shade is null ? ink : SKColor.Parse(shades[pane.Shade]);
            canvas.DrawPath(path, paint);
        }

        canvas.Translate(whole.MidX, whole.MidY);
        canvas.Scale(mirrored ? -1 : 1, 1);
        Stamp(canvas, gold, Border + Foil, shadow: true);
        Stamp(canvas, paper, Border);
        Stamp(canvas, withFace ? null : blank, 0);
        return surface.Snapshot();
    }

    /// <summary>The creature, or its shape in one colour and wider by a margin.</summary>
    void Stamp(SKCanvas canvas, SKColor? colour, float margin, bool shadow = false)
    {
        const int Around = 20;
        using var layer = new SKPaint
        {
            ColorFilter = colour is { } flat ? SKColorFilter.CreateBlendMode(flat, SKBlendMode.SrcIn) : null,
        };
        using var shade = new SKPaint { ImageFilter = shadow ? SKImageFilter.CreateDropShadow(0, 4, 4, 4, ink.WithAlpha(110)) : null };
        var place = SKRect.Create(-Sticker / 2, -Sticker / 2, Sticker, Sticker);
        int saved = canvas.SaveLayer(SKRect.Inflate(place, 30, 30), shade);
        canvas.SaveLayer(layer);
        for (int step = 0; step < (margin > 0 ? Around : 1); step++)
        {
            var (sin, cos) = MathF.SinCos(step * MathF.Tau / Around);
            canvas.DrawImage(creature, SKRect.Create(place.Left + cos * margin, place.Top + sin * margin, Sticker, Sticker),
                margin > 0 ? new(SKFilterMode.Linear) : Smoothly);
        }
        canvas.RestoreToCount(saved);
    }
}
