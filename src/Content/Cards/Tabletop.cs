using SkiaSharp;

namespace Content.Cards;

/// <summary>Paints a card on a table as a camera would see it, for players without camera or cards.</summary>
static class Tabletop
{
    const int Width = 720, Height = 1280, Plank = 170;
    const float CardWidth = 310;

    public static SKImage Paint(SKImage card, int number)
    {
        var random = new Random(number);
        float RandomBetween(float min, float max) => float.Lerp(min, max, random.NextSingle());

        using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
        var canvas = surface.Canvas;
        canvas.Translate(Width / 2, Height * 0.53f);
        canvas.Concat(new SKMatrix(1, 0, 0, 0, 0.8f, 0, 0, -0.00042f, 1)); // perspective: the far side is smaller
        using var paint = new SKPaint { IsAntialias = true };
        for (float top = -1500 + RandomBetween(0, Plank); top < 800; top += Plank)
        {
            paint.Color = SKColor.FromHsl(RandomBetween(30, 33), 48, RandomBetween(57, 62));
            canvas.DrawRect(-700, top, 1400, Plank + 2, paint);
            paint.Color = 0x147E4E26;
            for (int grain = 0; grain < 9; grain++)
                canvas.DrawOval(RandomBetween(-600, 600), top + RandomBetween(10, Plank - 10),
                    RandomBetween(120, 380), RandomBetween(1.5f, 5), paint);
            paint.Color = 0xFFA97A48;
            canvas.DrawRect(-700, top, 1400, 5, paint);
        }

        // away from the image's edges, which the game stretches over the sides of a wide window
        var cup = new SKPoint(number % 2 == 0 ? 264 : -264, RandomBetween(-640, -560));
        // a cup of coffee: the shadow, the saucer and its shaded middle, the rim, the inside and the coffee
        foreach (var (radius, offset, colour) in (ReadOnlySpan<(float, float, uint)>)
            [(172, 14, 0x30402000), (166, 0, 0xFFFFF6E5), (118, -4, 0xFFE6D6B6), (114, -34, 0xFFFFFDF6),
                (96, -34, 0xFFDCC79C), (86, -24, 0xFF7E4E26)])
        {
            paint.Color = colour;
            canvas.DrawCircle(cup.X, cup.Y + offset, radius, paint);
        }

        canvas.RotateDegrees(RandomBetween(5, 16) * (random.Next(2) * 2 - 1));
        var bounds = SKRect.Inflate(default, CardWidth / 2, CardWidth / 2 * card.Height / card.Width);
        paint.Color = 0x70301800;
        paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 6);
        canvas.DrawRoundRect(bounds.Left + 4, bounds.Top + 8, bounds.Width, bounds.Height, 40, 40, paint);
        canvas.DrawImage(card, bounds, CardPainter.SmoothSampling);
        return surface.Snapshot();
    }
}
