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

    /// <summary>It is painted so many times, each a part of a pixel aside, which smooths its edges.</summary>
    static readonly Vector2[] shifts = [new(-0.33f, -0.17f), new(0.33f, -0.17f), new(0, 0.33f)];

    RenderTexture2D picture;
    (Model? Scenery, float Size) subject;

    /// <summary>Paints anew, unless the picture shows as much of that scenery already and is fine enough.</summary>
    public void Paint(Camera painter, Model? scenery, int viewHeight, Action<Camera> draw)
    {
        int height = Math.Min(Tallest, (int)MathF.Round(viewHeight * painter.Finer / 128) * 128), width = height * 9 / 16;
        if (subject == (scenery, painter.Size) && picture.Texture.Height >= height) return;
        Dispose();
        (picture, subject) = (FlatTarget.Load(width, height), (scenery, painter.Size));
        Raylib.SetTextureFilter(picture.Texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(picture.Texture, TextureWrap.MirrorRepeat);
        var (layer, eye) = (Raylib.LoadRenderTexture(width, height), painter.Node);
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
    }

    /// <summary>Fills the view, in the camera's light.</summary>
    public void Draw(Camera camera, Camera painter)
    {
        var eye = painter.Node;
        Vector3 middle = eye.Position + eye.Forward * 10, x = eye.Right * (painter.Size * painter.Aspect), y = eye.Up * painter.Size;
        uint light = World.Pack(camera.Light);
        float left = painter.Passed / (2 * painter.Size * painter.Aspect) % 2, right = left + 1;
        quads.Look(camera.View * camera.Projection);
        var corners = quads.Add(picture.Texture.Id);
        corners[0] = new() { Place = middle - x - y, Picture = new(left, 0), Colour = light };
        corners[1] = new() { Place = middle + x - y, Picture = new(right, 0), Colour = light };
        corners[2] = new() { Place = middle + x + y, Picture = new(right, 1), Colour = light };
        corners[3] = new() { Place = middle - x + y, Picture = new(left, 1), Colour = light };
        Rlgl.DisableColorBlend();
        quads.Flush();
        Rlgl.EnableColorBlend();
    }

    public void Dispose()
    {
        if (picture.Id != 0) Raylib.UnloadRenderTexture(picture);
        (picture, subject) = (default, default);
    }
}
