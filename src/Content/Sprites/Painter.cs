using SkiaSharp;
using Svg.Skia;

namespace Content;

/// <summary>Renders a drawing to pixels that can be filtered without dark edges or colours of neighbours.</summary>
static class Painter
{
    /// <summary>Width in pixels of the border around a sprite, which repeats its edge.</summary>
    public const int Padding = 2;

    /// <summary>Width in pixels of the transparent border that gets the colour of the drawing beside it.</summary>
    const int BleedSteps = 3;

    /// <param name="scale">Pixels per unit of the drawing.</param>
    public static SKBitmap Paint(Sprite sprite, float scale, int padding)
    {
        var (width, height) = Size(sprite, scale);
        using var svg = new SKSvg();
        using var painted = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(painted))
        {
            if (svg.FromSvg(sprite.Svg) is not { } picture || picture.CullRect.IsEmpty)
                throw new ContentException($"{sprite.File}: '{sprite.Name}' draws nothing");
            canvas.Clear();
            canvas.Scale((float)width / sprite.Width, (float)height / sprite.Height);
            canvas.DrawPicture(picture);
        }
        var result = new SKBitmap(new SKImageInfo(
            width + 2 * padding, height + 2 * padding, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        using var unpremultiplied = new SKBitmap(painted.Info.WithAlphaType(SKAlphaType.Unpremul));
        painted.PeekPixels().ReadPixels(unpremultiplied.PeekPixels());
        var source = unpremultiplied.GetPixelSpan<uint>();
        var target = result.GetPixelSpan<uint>();
        for (var y = 0; y < result.Height; y++)
            for (var x = 0; x < result.Width; x++)
            {
                var sourceX = Math.Clamp(x - padding, 0, width - 1);
                var sourceY = Math.Clamp(y - padding, 0, height - 1);
                target[y * result.Width + x] = source[sourceY * width + sourceX];
            }
        for (var i = 0; i < BleedSteps; i++)
            Bleed(target, result.Width, result.Height);
        return result;
    }

    /// <summary>Returns the size in pixels, without padding.</summary>
    public static (int Width, int Height) Size(Sprite sprite, float scale) =>
        ((int)MathF.Ceiling(sprite.Width * scale), (int)MathF.Ceiling(sprite.Height * scale));

    // Gives transparent pixels the colour of a neighbour. They remain transparent.
    static void Bleed(Span<uint> pixels, int width, int height)
    {
        var original = pixels.ToArray();
        for (var i = 0; i < original.Length; i++)
        {
            if (original[i] != 0)
                continue;
            var x = i % width;
            var neighbour = x > 0 ? original[i - 1] : 0;
            neighbour = neighbour == 0 && x < width - 1 ? original[i + 1] : neighbour;
            neighbour = neighbour == 0 && i >= width ? original[i - width] : neighbour;
            neighbour = neighbour == 0 && i < original.Length - width ? original[i + width] : neighbour;
            pixels[i] = neighbour & 0x00FFFFFF;
        }
    }

    static Span<T> GetPixelSpan<T>(this SKBitmap bitmap) where T : unmanaged =>
        System.Runtime.InteropServices.MemoryMarshal.Cast<byte, T>(bitmap.GetPixelSpan());
}
