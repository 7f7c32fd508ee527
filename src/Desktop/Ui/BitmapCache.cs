/*
 * Gives bitmaps a texture on the graphics card and uploads the pixels again when a bitmap's
 * version changes. RegionOf stamps the entry with the current frame number, which BeginFrame
 * advances before it frees the entries that are too old. All of this needs the window's graphics
 * context, so Dispose must run before the window closes.
 */
using Engine;
using Raylib_cs;

namespace Desktop.Ui;

/// <summary>Caches textures for bitmaps that the game has made. One not shown for 20 frames is freed.</summary>
sealed class BitmapCache : IDisposable
{
    const int MaxUnusedFrames = 20;

    readonly Dictionary<Bitmap, (uint Texture, int Shown, int Version)> textures = [];
    int frame;

    public unsafe TextureCache.Region RegionOf(Bitmap bitmap)
    {
        uint texture = textures.TryGetValue(bitmap, out var known) ? known.Texture : Load(bitmap);
        // After a miss, known is all zeros, so the id of a new texture differs and its pixels are
        // not uploaded twice.
        if (texture == known.Texture && known.Version != bitmap.Version)
        {
            fixed (Colour* pixels = bitmap.Pixels)
                Rlgl.UpdateTexture(texture, 0, 0, bitmap.Width, bitmap.Height,
                    PixelFormat.UncompressedR8G8B8A8, pixels);
        }
        textures[bitmap] = (texture, frame, bitmap.Version);
        return new(texture, 0, 0, 1, 1, bitmap.Width, bitmap.Height, default, 0, 0);
    }

    static unsafe uint Load(Bitmap bitmap)
    {
        var texture = new Texture2D { Mipmaps = 1 };
        fixed (Colour* pixels = bitmap.Pixels)
            texture.Id = Rlgl.LoadTexture(pixels, bitmap.Width, bitmap.Height, PixelFormat.UncompressedR8G8B8A8, 1);
        Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
        return texture.Id;
    }

    public void BeginFrame() => DropBefore(++frame - MaxUnusedFrames);

    void DropBefore(int minFrame)
    {
        // Removing entries inside the loop is allowed, as Dictionary.Remove leaves the enumerator
        // valid.
        foreach (var (bitmap, (texture, shown, _)) in textures)
            if (shown < minFrame && textures.Remove(bitmap)) Rlgl.UnloadTexture(texture);
    }

    public void Dispose() => DropBefore(int.MaxValue);
}
