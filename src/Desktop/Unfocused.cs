using System.Numerics;
using Desktop.Ui;
using Engine;
using Raylib_cs;

namespace Desktop;

/// <summary>
/// What a wide window shows beside a page that covers the world: that world, far out of focus. It is painted once, when the page comes.
/// </summary>
sealed class Unfocused(Quads quads, Pictures pictures) : IDisposable
{
    const int SharpLines = 240, SoftLines = 60, Samples = 4, Apart = 4;
    const float FadeSeconds = 0.2f, ShadowWidth = 56, ShadowStrength = 0.35f;

    RenderTexture2D soft;
    Camera? seenBy;
    float aspect, shown;
    bool wasHidden;
    /// <summary>The middle of the page, which may have moved aside.</summary>
    float middle;

    /// <summary>The world cannot be seen, not even beside the column.</summary>
    public bool HidesAll => shown >= 1;

    /// <summary>Moves on by a frame, and paints the world when a page begins to cover it.</summary>
    /// <param name="isHidden">
    /// The page fills the whole window, as a loading picture does: when it goes, nobody has seen a blur that could fade.
    /// </param>
    public void Prepare(bool isCovered, bool isHidden, List<Camera> worlds, Action<Camera> draw)
    {
        if (!Camera.IsWide || !isCovered && wasHidden) shown = 0;
        wasHidden = isHidden;
        if (!Camera.IsWide)
        {
            // it may become wide over the map, which has no world to paint
            if (isCovered && worlds.Count > 0 && soft.Id == 0) Paint(worlds, draw);
            return;
        }
        if (isCovered) middle = Cover.Middle;
        bool isPainted = shown > 0 && worlds.Count > 0 && ReferenceEquals(seenBy, worlds[0]) && aspect == Camera.ScreenAspect;
        shown = Math.Clamp(shown + Clock.RealDelta / (isCovered ? FadeSeconds : -FadeSeconds), 0, 1);
        // a world that is still being built has only its sky, and the map, which has no world, would keep that
        if (!isCovered || worlds.Count == 0 || isPainted || isHidden && soft.Id != 0) return;
        seenBy = worlds[0];
        Paint(worlds, draw);
    }

    void Paint(List<Camera> worlds, Action<Camera> draw)
    {
        Dispose();
        aspect = Camera.ScreenAspect;
        var sharp = Raylib.LoadRenderTexture((int)(SharpLines * aspect), SharpLines);
        Raylib.SetTextureFilter(sharp.Texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(sharp.Texture, TextureWrap.Clamp); // or the sky shines at the foot of the ground
        Raylib.BeginTextureMode(sharp);
        Raylib.ClearBackground(Color.Black);
        Rlgl.ColorMask(true, true, true, false); // neither picture may become thin
        foreach (var camera in worlds) draw(camera);
        Raylib.EndTextureMode();
        Rlgl.ColorMask(true, true, true, true);

        var small = Soften(sharp.Texture, Apart);
        soft = Soften(small.Texture, 1); // enlarged so much, its dots would show as squares
        Raylib.SetTextureWrap(soft.Texture, TextureWrap.MirrorRepeat);
        Raylib.UnloadRenderTexture(small);
        Raylib.UnloadRenderTexture(sharp);
    }

    /// <summary>A small copy in which each dot mixes those around it.</summary>
    /// <param name="apart">The dots of the picture between two samples.</param>
    RenderTexture2D Soften(Texture2D picture, float apart)
    {
        var copy = FlatTarget.Load((int)(SoftLines * aspect), SoftLines);
        Raylib.SetTextureFilter(copy.Texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(copy.Texture, TextureWrap.Clamp);
        Raylib.BeginTextureMode(copy);
        Raylib.ClearBackground(Color.Black);
        Rlgl.ColorMask(true, true, true, false);
        var all = new Rectangle(0, 0, copy.Texture.Width, copy.Texture.Height);
        for (int i = 0; i < Samples * Samples; i++)
        {
            var off = new Vector2(i % Samples - (Samples - 1) / 2f, i / Samples - (Samples - 1) / 2f) * apart;
            // each lies over those before it so thinly that all count alike
            Raylib.DrawTexturePro(picture, new(off.X, off.Y, picture.Width, -picture.Height), all,
                default, 0, Raylib.Fade(Color.White, 1f / (i + 1)));
        }
        Raylib.EndTextureMode();
        Rlgl.ColorMask(true, true, true, true);
        return copy;
    }

    /// <summary>Lies over the world and below all pages.</summary>
    public void Draw(Camera pages)
    {
        if (shown <= 0 || soft.Id == 0) return;
        float smooth = shown * shown * (3 - 2 * shown);
        float half = Camera.ScreenWidth / 2;
        float top = Camera.ScreenHeight / 2;
        float column = Camera.ColumnWidth / 2;
        Rlgl.DisableDepthTest();
        quads.Look(pages.View * pages.Projection);
        uint tint = Pack(Color.White, smooth);
        uint dark = Pack(Color.Black, smooth * ShadowStrength);
        uint none = Pack(Color.Black, 0);
        // in a window that has become wider since, it goes on as its own mirror image
        var beside = new Vector2((Camera.ScreenAspect / aspect - 1) / 2, 0);
        quads.Add(soft.Texture.Id, default, new(half, 0, 0), new(0, top, 0), -beside, Vector2.One + beside, tint);
        Shade(middle - column - ShadowWidth, middle - column, none, dark);
        Shade(middle + column, middle + column + ShadowWidth, dark, none);
        quads.Flush();

        void Shade(float left, float right, uint from, uint to)
        {
            var white = pictures.Find("white");
            var at = new Vector2(white.U, white.V);
            var corners = quads.Add(white.Texture);
            corners[0] = new() { Place = new(left, -top, 0), Picture = at, Colour = from };
            corners[1] = new() { Place = new(right, -top, 0), Picture = at, Colour = to };
            corners[2] = new() { Place = new(right, top, 0), Picture = at, Colour = to };
            corners[3] = new() { Place = new(left, top, 0), Picture = at, Colour = from };
        }
    }

    static uint Pack(Color colour, float alpha) => (uint)(colour.R | colour.G << 8 | colour.B << 16 | (int)(255 * alpha) << 24);

    public void Dispose()
    {
        if (soft.Id != 0) Raylib.UnloadRenderTexture(soft);
        soft = default;
    }
}
