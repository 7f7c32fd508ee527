using System.Numerics;
using Desktop.Ui;
using Engine;
using Raylib_cs;
using MeshShape = Engine.Models.MeshShape;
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

    /// <summary>What a scenery has only once, its clearing and its sun or moon: beside that a wide window shows the same land without them.</summary>
    static readonly string[] unique = ["arena", "inlay", "orb"];

    RenderTexture2D picture, beside;
    (Model? Scenery, float Size, float Aspect) subject;
    readonly List<Node> hidden = [];
    int here; // the tile in which the clearing lies

    /// <summary>Paints anew, unless the picture shows as much of that scenery already and is fine enough.</summary>
    public void Paint(Camera painter, Model? scenery, int viewHeight, Action<Camera> draw)
    {
        int height = Math.Min(Tallest, (int)MathF.Round(viewHeight * painter.Finer / 128) * 128), width = (int)(height * painter.Aspect);
        bool isNew = subject != (scenery, painter.Size, painter.Aspect) || picture.Texture.Height < height;
        if (isNew)
        {
            Dispose();
            (picture, subject) = (Paint(painter, width, height, draw), (scenery, painter.Size, painter.Aspect));
        }
        if (!Camera.IsWide || beside.Id != 0) return;
        HideUnique(painter);
        beside = Paint(painter, width, height, draw);
        foreach (var part in hidden) part.SetActive(true);
        hidden.Clear();
    }

    void HideUnique(Camera painter)
    {
        foreach (var part in MeshShape.All.Concat<Component>(Shine.All))
            if (World.Seen(part, painter) && Array.IndexOf(unique, part.Node.Name) >= 0) hidden.Add(part.Node);
        foreach (var part in hidden) part.SetActive(false);
    }

    static RenderTexture2D Paint(Camera painter, int width, int height, Action<Camera> draw)
    {
        var picture = FlatTarget.Load(width, height);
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
        return picture;
    }

    /// <summary>Fills the view, in the camera's light.</summary>
    public void Draw(Camera camera, Camera painter)
    {
        float tile = 2 * painter.Size * painter.Aspect, passed = painter.Passed / tile;
        quads.Look(camera.View * camera.Projection);
        Rlgl.DisableColorBlend();
        if (!Camera.IsWide) Tile(camera, painter, picture, 0, passed % 2);
        else
        {
            // from clearing to clearing it is two tiles, so that only one is ever seen
            if (passed == MathF.Round(passed)) here = (int)passed;
            float half = camera.Size * camera.Aspect / tile, middle = passed + Vector3.Dot(camera.Node.Position - painter.Node.Position, painter.Node.Right) / tile;
            for (int i = (int)MathF.Round(middle - half); i <= (int)MathF.Round(middle + half); i++)
                Tile(camera, painter, (i - here) % 2 == 0 ? picture : beside, (i - passed) * tile, i % 2);
        }
        quads.Flush();
        Rlgl.EnableColorBlend();
    }

    /// <param name="left">Where the picture begins; from 1 to 2 it is its own mirror image.</param>
    void Tile(Camera camera, Camera painter, in RenderTexture2D picture, float shift, float left)
    {
        var eye = painter.Node;
        Vector3 x = eye.Right * (painter.Size * painter.Aspect), y = eye.Up * painter.Size, middle = eye.Position + eye.Forward * 10 + eye.Right * shift;
        quads.Add(picture.Texture.Id, middle, x, y, new(left, 0), new(left + 1, 1), World.Pack(camera.Light));
    }

    public void Dispose()
    {
        if (picture.Id != 0) Raylib.UnloadRenderTexture(picture);
        if (beside.Id != 0) Raylib.UnloadRenderTexture(beside);
        (picture, beside, subject) = (default, default, default);
    }
}
