using System.Numerics;
using Desktop.Ui;
using Engine;
using Raylib_cs;
using Model = Engine.Models.Model;

namespace Desktop;

/// <summary>
/// Scenery that is painted once. Without perspective it looks the same wherever a camera slides and however it zooms,
/// so that a frame only has to show a part of the picture.
/// </summary>
sealed class Backdrop(Quads quads) : IDisposable
{
    const int Tallest = 4096;

    /// <summary>
    /// The picture is painted once for each of these shifts, in parts of a pixel, which smooths its edges.
    /// </summary>
    static readonly Vector2[] shifts = [new(-0.33f, -0.17f), new(0.33f, -0.17f), new(0, 0.33f)];

    RenderTexture2D picture;
    (Model? Scenery, float Size, float Aspect) subject;

    /// <summary>Paints anew, unless the picture shows as much of that scenery already and is fine enough.</summary>
    public void Paint(Camera painter, Model? scenery, int viewHeight, Action<Camera> draw)
    {
        int height = Math.Min(Tallest, (int)MathF.Round(viewHeight * painter.Finer / 128) * 128);
        int width = (int)(height * painter.Aspect);
        if (subject == (scenery, painter.Size, painter.Aspect) && picture.Texture.Height >= height) return;
        Dispose();
        picture = Paint(painter, width, height, draw);
        subject = (scenery, painter.Size, painter.Aspect);
    }

    static RenderTexture2D Paint(Camera painter, int width, int height, Action<Camera> draw)
    {
        var picture = FlatTarget.Load(width, height);
        Raylib.SetTextureFilter(picture.Texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(picture.Texture, TextureWrap.MirrorRepeat);
        var layer = Raylib.LoadRenderTexture(width, height);
        var eye = painter.Node;
        var place = eye.Position;
        foreach (var (i, shift) in shifts.Index())
        {
            eye.Position = place + (eye.Right * shift.X + eye.Up * shift.Y) * (2 * painter.Size / height);
            Raylib.BeginTextureMode(layer);
            Raylib.ClearBackground(Color.Black);
            Rlgl.ColorMask(true, true, true, false); // what shines through must not leave the picture thin
            draw(painter);
            Raylib.EndTextureMode();
            Rlgl.ColorMask(true, true, true, true);
            Raylib.BeginTextureMode(picture);
            Raylib.DrawTextureRec(layer.Texture, new(0, 0, width, -height), default, Raylib.Fade(Color.White, 1f / (i + 1)));
            Raylib.EndTextureMode();
        }
        eye.Position = place;
        Raylib.UnloadRenderTexture(layer);
        Memory.TrimSoon();
        return picture;
    }

    /// <summary>Fills the view, in the camera's light.</summary>
    public void Draw(Camera camera, Camera painter)
    {
        float tile = 2 * painter.Size * painter.Aspect;
        float passed = painter.Passed / tile;
        quads.Look(camera.View * camera.Projection);
        Rlgl.DisableColorBlend();
        if (!Camera.IsWide) Tile(camera, painter, 0, passed % 2);
        else
        {
            float half = camera.Size * camera.Aspect / tile;
            float middle = passed + Vector3.Dot(camera.Node.Position - painter.Node.Position, painter.Node.Right) / tile;
            for (int i = (int)MathF.Round(middle - half); i <= (int)MathF.Round(middle + half); i++)
                Tile(camera, painter, (i - passed) * tile, painter.Repeats ? 0 : i % 2);
        }
        quads.Flush();
        Rlgl.EnableColorBlend();
    }

    /// <param name="left">Where the picture begins; from 1 to 2 it is its own mirror image.</param>
    void Tile(Camera camera, Camera painter, float shift, float left)
    {
        var eye = painter.Node;
        Vector3 x = eye.Right * (painter.Size * painter.Aspect);
        Vector3 y = eye.Up * painter.Size;
        Vector3 middle = eye.Position + eye.Forward * 10 + eye.Right * shift;
        quads.Add(picture.Texture.Id, middle, x, y, new(left, 0), new(left + 1, 1), World.Pack(camera.Light));
    }

    public void Dispose()
    {
        if (picture.Id != 0) Raylib.UnloadRenderTexture(picture);
        picture = default;
        subject = default;
    }
}
