using SkiaSharp;

namespace Content.Cards;

/// <summary>What a camera sees that is held over a table with a card on it: for those who have neither.</summary>
static class Tabletop
{
    const int Width = 720, Height = 1280, Plank = 170;
    const float CardWidth = 310;

    public static SKImage Paint(SKImage card, int number)
    {
        var random = new Random(number);
        float Any(float least, float most) => float.Lerp(least, most, random.NextSingle());

        using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
        var canvas = surface.Canvas;
        canvas.Translate(Width / 2, Height * 0.53f);
        canvas.Concat(new SKMatrix(1, 0, 0, 0, 0.8f, 0, 0, -0.00042f, 1)); // the far side is smaller
        using var paint = new SKPaint { IsAntialias = true };
        for (float top = -1500 + Any(0, Plank); top < 800; top += Plank)
        {
            paint.Color = SKColor.FromHsl(Any(30, 33), 48, Any(57, 62));
            canvas.DrawRect(-700, top, 1400, Plank + 2, paint);
            paint.Color = 0x147E4E26;
            for (int grain = 0; grain < 9; grain++)
                canvas.DrawOval(Any(-600, 600), top + Any(10, Plank - 10), Any(120, 380), Any(1.5f, 5), paint);
            paint.Color = 0xFFA97A48;
            canvas.DrawRect(-700, top, 1400, 5, paint);
        }

        // clear of the picture's edge, which runs on to the sides of a wide window
        var cup = new SKPoint(number % 2 == 0 ? 264 : -264, Any(-640, -560));
        foreach (var (radius, down, colour) in (ReadOnlySpan<(float, float, uint)>)
            [(172, 14, 0x30402000), (166, 0, 0xFFFFF6E5), (118, -4, 0xFFE6D6B6), (114, -34, 0xFFFFFDF6),
                (96, -34, 0xFFDCC79C), (86, -24, 0xFF7E4E26)])
        {
            paint.Color = colour;
            canvas.DrawCircle(cup.X, cup.Y + down, radius, paint);
        }

        canvas.RotateDegrees(Any(5, 16) * (random.Next(2) * 2 - 1));
        var place = SKRect.Inflate(default, CardWidth / 2, CardWidth / 2 * card.Height / card.Width);
        paint.Color = 0x70301800;
        paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 6);
        canvas.DrawRoundRect(place.Left + 4, place.Top + 8, place.Width, place.Height, 40, 40, paint);
        canvas.DrawImage(card, place, CardPainter.Smoothly);
        return surface.Snapshot();
    }
}
