using System.Numerics;
using Desktop.Ui;
using Engine;
using Raylib_cs;
using Model = Engine.Models.Model;

namespace Desktop;

/// <summary>
/// Draws a camera's backdrop scenery into a texture once. The projection is orthographic, so the scenery looks the
/// same wherever the camera slides or zooms, and a frame only has to show a part of the texture.
/// </summary>
sealed class Backdrop(QuadBatch quads) : IDisposable
{
    const int MaxHeight = 4096;

    /// <summary>The backdrop is drawn at each of these offsets, in pixels; the average has smooth edges.</summary>
    static readonly Vector2[] sampleOffsets = [new(-0.33f, -0.17f), new(0.33f, -0.17f), new(0, 0.33f)];

    RenderTexture2D texture;
    (Model? Scenery, float Size, float Aspect) drawnView;

    /// <summary>Redraws the texture, unless it already shows this area of this scenery sharply enough.</summary>
    public void Render(Camera backdropCamera, Model? scenery, int viewHeight, Action<Camera> draw)
    {
        // in steps, so that the texture can stay if the window gets a little higher
        int height = Math.Min(MaxHeight, (int)MathF.Round(viewHeight * backdropCamera.BackdropResolution / 128) * 128);
        int width = (int)(height * backdropCamera.Aspect);
        var view = (scenery, backdropCamera.Size, backdropCamera.Aspect);
        if (drawnView == view && texture.Texture.Height >= height) return;
        Dispose();
        texture = Render(backdropCamera, width, height, draw);
        drawnView = view;
    }

    static RenderTexture2D Render(Camera backdropCamera, int width, int height, Action<Camera> draw)
    {
        var texture = FlatTarget.Load(width, height);
        Raylib.SetTextureFilter(texture.Texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(texture.Texture, TextureWrap.MirrorRepeat);
        var sample = Raylib.LoadRenderTexture(width, height);
        var node = backdropCamera.Node;
        var position = node.Position;
        foreach (var (i, offset) in sampleOffsets.Index())
        {
            float pixelSize = 2 * backdropCamera.Size / height;
            node.Position = position + (node.Right * offset.X + node.Up * offset.Y) * pixelSize;
            Raylib.BeginTextureMode(sample);
            Raylib.ClearBackground(Color.Black);
            // keep alpha at 1: transparent parts must not make the texture transparent
            Rlgl.ColorMask(true, true, true, false);
            draw(backdropCamera);
            Raylib.EndTextureMode();
            Rlgl.ColorMask(true, true, true, true);
            Raylib.BeginTextureMode(texture);
            Raylib.DrawTextureRec(sample.Texture, new(0, 0, width, -height), default,
                Raylib.Fade(Color.White, 1f / (i + 1)));
            Raylib.EndTextureMode();
        }
        node.Position = position;
        Raylib.UnloadRenderTexture(sample);
        Memory.TrimSoon();
        return texture;
    }

    /// <summary>Fills the view with the backdrop, tinted by the camera's light.</summary>
    public void Draw(Camera camera, Camera backdropCamera)
    {
        float tileWidth = 2 * backdropCamera.Size * backdropCamera.Aspect;
        float scroll = backdropCamera.BackdropScroll / tileWidth;
        quads.SetView(camera.View * camera.Projection);
        Rlgl.DisableColorBlend();
        // an upright window shows only one tile, in which the texture scrolls
        if (!Camera.IsWide) DrawTile(camera, backdropCamera, 0, scroll % 2);
        else
        {
            float half = camera.Size * camera.Aspect / tileWidth;
            var offset = camera.Node.Position - backdropCamera.Node.Position;
            float centre = scroll + Vector3.Dot(offset, backdropCamera.Node.Right) / tileWidth;
            for (int i = (int)MathF.Round(centre - half); i <= (int)MathF.Round(centre + half); i++)
                DrawTile(camera, backdropCamera, (i - scroll) * tileWidth, backdropCamera.TilesBackdrop ? 0 : i % 2);
        }
        quads.Flush();
        Rlgl.EnableColorBlend();
    }

    /// <param name="startU">The texture coordinate at the left edge. Between 1 and 2 the texture is mirrored.</param>
    void DrawTile(Camera camera, Camera backdropCamera, float offset, float startU)
    {
        var node = backdropCamera.Node;
        Vector3 x = node.Right * (backdropCamera.Size * backdropCamera.Aspect);
        Vector3 y = node.Up * backdropCamera.Size;
        Vector3 centre = node.Position + node.Forward * 10 + node.Right * offset;
        quads.Add(texture.Texture.Id, centre, x, y, new(startU, 0), new(startU + 1, 1), World.Pack(camera.Light));
    }

    public void Dispose()
    {
        if (texture.Id != 0) Raylib.UnloadRenderTexture(texture);
        texture = default;
        drawnView = default;
    }
}
