using Raylib_cs;

namespace Desktop.Ui;

static class FlatTarget
{
    /// <summary>Creates a render texture without a depth buffer, which halves its size in memory.</summary>
    public static unsafe RenderTexture2D Load(int width, int height)
    {
        const PixelFormat format = PixelFormat.UncompressedR8G8B8A8;
        var texture = new Texture2D
        {
            Id = Rlgl.LoadTexture(null, width, height, format, 1), Width = width, Height = height, Mipmaps = 1,
            Format = format,
        };
        uint frame = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(frame, texture.Id, FramebufferAttachType.ColorChannel0,
            FramebufferAttachTextureType.Texture2D, 0);
        return new() { Id = frame, Texture = texture };
    }
}
