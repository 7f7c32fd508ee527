using System.Numerics;
using Desktop.Ui;
using Engine;
using Raylib_cs;

namespace Desktop;

/// <summary>
/// The blurred image of the world that a wide window shows beside a page that covers the world. It is drawn when
/// the page opens, and again only if the camera or the window's shape changes.
/// </summary>
sealed class BlurredBackdrop(QuadBatch quads, TextureCache textures) : IDisposable
{
    const int SourceHeight = 240, BlurredHeight = 60, SamplesPerSide = 4, SampleSpacing = 4;
    const float FadeSeconds = 0.2f, ShadowWidth = 56, ShadowStrength = 0.35f;

    RenderTexture2D blurred;
    Camera? drawnCamera;
    float aspect, opacity;
    bool wasHidden;
    /// <summary>The horizontal centre of the page, which may have been moved aside.</summary>
    float pageCentre;

    /// <summary>True if the world is completely hidden, even beside the column.</summary>
    public bool HidesWorld => opacity >= 1;

    /// <summary>Advances the fade by a frame, and draws the blurred image when a page opens over the world.</summary>
    /// <param name="isHidden">
    /// True if the page fills the whole window, like a loading screen. The blur behind it was never visible, so it
    /// does not fade out.
    /// </param>
    public void Prepare(bool isCovered, bool isHidden, List<Camera> worldCameras, Action<Camera> draw)
    {
        if (!Camera.IsWide || !isCovered && wasHidden) opacity = 0;
        wasHidden = isHidden;
        if (!Camera.IsWide)
        {
            // the window may become wide while the map is open, which has no world to draw
            if (isCovered && worldCameras.Count > 0 && blurred.Id == 0) Render(worldCameras, draw);
            return;
        }
        if (isCovered) pageCentre = Cover.Middle;
        bool isCurrent = opacity > 0 && worldCameras.Count > 0 && ReferenceEquals(drawnCamera, worldCameras[0])
            && aspect == Camera.ScreenAspect;
        opacity = Math.Clamp(opacity + Clock.RealDelta / (isCovered ? FadeSeconds : -FadeSeconds), 0, 1);
        // keep the old image behind a loading screen: the new world may still consist of nothing but a sky, and the
        // map, which has no world, would keep showing that
        if (!isCovered || worldCameras.Count == 0 || isCurrent || isHidden && blurred.Id != 0) return;
        drawnCamera = worldCameras[0];
        Render(worldCameras, draw);
    }

    void Render(List<Camera> worldCameras, Action<Camera> draw)
    {
        Dispose();
        aspect = Camera.ScreenAspect;
        var source = Raylib.LoadRenderTexture((int)(SourceHeight * aspect), SourceHeight);
        Raylib.SetTextureFilter(source.Texture, TextureFilter.Bilinear);
        // otherwise the sky would show at the lower edge of the ground
        Raylib.SetTextureWrap(source.Texture, TextureWrap.Clamp);
        Raylib.BeginTextureMode(source);
        Raylib.ClearBackground(Color.Black);
        Rlgl.ColorMask(true, true, true, false); // keep alpha at 1: the texture must not become transparent
        foreach (var camera in worldCameras) draw(camera);
        Raylib.EndTextureMode();
        Rlgl.ColorMask(true, true, true, true);

        var small = Blur(source.Texture, SampleSpacing);
        // blurred again, as single pixels would show as squares when enlarged this much
        blurred = Blur(small.Texture, 1);
        Raylib.SetTextureWrap(blurred.Texture, TextureWrap.MirrorRepeat);
        Raylib.UnloadRenderTexture(small);
        Raylib.UnloadRenderTexture(source);
    }

    /// <summary>Returns a small copy in which each pixel is the average of 16 samples around it.</summary>
    /// <param name="spacing">Distance between two samples, in pixels of the original.</param>
    RenderTexture2D Blur(Texture2D source, float spacing)
    {
        var copy = FlatTarget.Load((int)(BlurredHeight * aspect), BlurredHeight);
        Raylib.SetTextureFilter(copy.Texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(copy.Texture, TextureWrap.Clamp);
        Raylib.BeginTextureMode(copy);
        Raylib.ClearBackground(Color.Black);
        Rlgl.ColorMask(true, true, true, false);
        var all = new Rectangle(0, 0, copy.Texture.Width, copy.Texture.Height);
        for (int i = 0; i < SamplesPerSide * SamplesPerSide; i++)
        {
            const float middle = (SamplesPerSide - 1) / 2f;
            var offset = new Vector2(i % SamplesPerSide - middle, i / SamplesPerSide - middle) * spacing;
            // this opacity gives all samples the same weight
            Raylib.DrawTexturePro(source, new(offset.X, offset.Y, source.Width, -source.Height), all,
                default, 0, Raylib.Fade(Color.White, 1f / (i + 1)));
        }
        Raylib.EndTextureMode();
        Rlgl.ColorMask(true, true, true, true);
        return copy;
    }

    /// <summary>Draws the blurred image over the world. Call it before drawing the pages.</summary>
    public void Draw(Camera pages)
    {
        if (opacity <= 0 || blurred.Id == 0) return;
        float easedOpacity = opacity * opacity * (3 - 2 * opacity);
        float half = Camera.ScreenWidth / 2;
        float top = Camera.ScreenHeight / 2;
        float column = Camera.ColumnWidth / 2;
        Rlgl.DisableDepthTest();
        quads.SetView(pages.View * pages.Projection);
        uint tint = Pack(Color.White, easedOpacity);
        uint dark = Pack(Color.Black, easedOpacity * ShadowStrength);
        uint none = Pack(Color.Black, 0);
        // if the window has become wider since, the image continues mirrored at its edges
        var overhang = new Vector2((Camera.ScreenAspect / aspect - 1) / 2, 0);
        quads.Add(blurred.Texture.Id, default, new(half, 0, 0), new(0, top, 0),
            -overhang, Vector2.One + overhang, tint);
        DrawShadow(pageCentre - column - ShadowWidth, pageCentre - column, none, dark);
        DrawShadow(pageCentre + column, pageCentre + column + ShadowWidth, dark, none);
        quads.Flush();

        void DrawShadow(float left, float right, uint from, uint to)
        {
            var white = textures.Find("white");
            var texCoord = new Vector2(white.U, white.V);
            var vertices = quads.Add(white.Texture);
            vertices[0] = new() { Position = new(left, -top, 0), TexCoord = texCoord, Colour = from };
            vertices[1] = new() { Position = new(right, -top, 0), TexCoord = texCoord, Colour = to };
            vertices[2] = new() { Position = new(right, top, 0), TexCoord = texCoord, Colour = to };
            vertices[3] = new() { Position = new(left, top, 0), TexCoord = texCoord, Colour = from };
        }
    }

    static uint Pack(Color colour, float alpha) =>
        (uint)(colour.R | colour.G << 8 | colour.B << 16 | (int)(255 * alpha) << 24);

    public void Dispose()
    {
        if (blurred.Id != 0) Raylib.UnloadRenderTexture(blurred);
        blurred = default;
    }
}
