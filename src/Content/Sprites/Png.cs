/*
 * Writes a bitmap to a PNG file, first creating the folders above it and replacing an older file.
 */
using SkiaSharp;

namespace Content;

static class Png
{
    public static void Save(SKBitmap pixels, string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var file = File.Create(path);
        using var map = pixels.PeekPixels();
        map.Encode(file, new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 4));
    }
}
