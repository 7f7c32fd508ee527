/*
 * Maps painted bitmaps to textures: RegionOf loads or refreshes one and notes the frame, and
 * BeginFrame, due once per frame, frees those whose note is too old.
 */
using Engine;
using Raylib_cs;

namespace Desktop.Ui;

/// <summary>Keeps the pictures that the game has painted on the card, for as long as they are shown.</summary>
sealed class Bitmaps : IDisposable
{
    const int FramesKept = 20;

    readonly Dictionary<Bitmap, (uint Texture, int Shown, int Version)> textures = [];
    int frame;

    public unsafe Pictures.Region RegionOf(Bitmap bitmap)
    {
        uint texture = textures.TryGetValue(bitmap, out var known) ? known.Texture : Load(bitmap);
        if (texture == known.Texture && known.Version != bitmap.Version)
        {
            // Overwrites the existing texture in place, so a bitmap must keep the size it was
            // loaded with.
            fixed (Colour* pixels = bitmap.Pixels)
                Rlgl.UpdateTexture(texture, 0, 0, bitmap.Width, bitmap.Height, PixelFormat.UncompressedR8G8B8A8, pixels);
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
        // Without clamping, the bilinear filter would blend the opposite edge into the border
        // pixels.
        Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
        return texture.Id;
    }

    /// <summary>
    /// A bitmap last shown in frame 5 survives the start of frame 25, as 5 &lt; 5 is false, and is
    /// freed at 26.
    /// </summary>
    public void BeginFrame() => DropBefore(++frame - FramesKept);

    void DropBefore(int oldest)
    {
        foreach (var (bitmap, (texture, shown, _)) in textures)
            if (shown < oldest && textures.Remove(bitmap)) Rlgl.UnloadTexture(texture);
    }

    public void Dispose() => DropBefore(int.MaxValue);
}
