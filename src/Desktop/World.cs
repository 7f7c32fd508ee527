using System.Numerics;
using Desktop.Toon;
using Desktop.Ui;
using Engine;
using Engine.Models;
using Raylib_cs;

namespace Desktop;

/// <summary>Draws what a camera sees of the 3D world: sky, scenery, models with outlines, particles.</summary>
sealed class World(ToonRenderer toon, QuadBatch quads, TextureCache textures) : IDisposable
{
    /// <summary>
    /// The distance up to which a perspective camera shows outlines. An outline costs as much as its model, so a slow
    /// renderer gets a lower value.
    /// </summary>
    public float OutlineDistance = 1000;

    readonly Dictionary<RenderTarget, RenderTexture2D> targets = [];
    RenderTarget? halfTarget;
    float pixelsPerUnit = 1; // of the window, per interface unit
    readonly List<Particles> sortedParticles = [];
    readonly Backdrop backdrop = new(quads);
    readonly SceneryRenderer scenery = new();
    Action<Camera>? drawCallback;

    /// <summary>Redraws the camera's backdrop if necessary. Call it before the frame begins.</summary>
    public void Prepare(Camera camera, int height)
    {
        if (camera.BackdropCamera is { } backdropCamera)
            backdrop.Render(backdropCamera, FindScenery(backdropCamera), height, drawCallback ??= Draw);
    }

    public void Draw(Camera camera)
    {
        if (camera.BackdropCamera is { } backdropCamera) backdrop.Draw(camera, backdropCamera);
        Matrix4x4 view = camera.View;
        Matrix4x4 projection = camera.Projection;
        toon.Begin(view, projection);
        // roughly from near to far, so that hidden pixels cost next to nothing
        DrawOpaque(camera, matte: false);
        DrawOpaque(camera, matte: true);
        if (scenery.Draw(camera, view, projection)) toon.Begin(view, projection);
        DrawOutlines(camera);
        if (camera.SkyTop is { } top) toon.DrawSky(FindScenery(camera)?.Sky ?? new(top, camera.SkyBottom ?? top));
        for (int i = 0; i < GlowDisc.All.Count; i++)
            if (GlowDisc.All[i] is { Colour.A: > 0 } disc && IsVisible(disc, camera)) toon.DrawGlow(disc);
        DrawShadows(camera);
        DrawTransparent(camera);
        toon.End();
        DrawParticles(camera, view, view * projection);
    }

    /// <summary>Draws at half the width and height, for slow machines. The camera must fill its view.</summary>
    public void DrawAtHalfResolution(Camera camera)
    {
        halfTarget ??= new((int)Camera.ScreenWidth / 2, (int)Camera.ScreenHeight / 2) { FitsWindow = true };
        var texture = TextureOf(halfTarget);
        Raylib.BeginTextureMode(texture);
        Raylib.ClearBackground(Color.Black);
        Draw(camera);
        Raylib.EndTextureMode();
        quads.SetView(Matrix4x4.Identity);
        Rlgl.DisableDepthTest();
        Rlgl.DisableColorBlend(); // transparent parts have lowered the alpha of the texture
        quads.Add(texture.Texture.Id, default, Vector3.UnitX, Vector3.UnitY, Vector2.Zero, Vector2.One, uint.MaxValue);
        quads.Flush();
        Rlgl.EnableColorBlend();
    }

    void DrawOpaque(Camera camera, bool matte)
    {
        var shapes = MeshShape.All;
        for (int i = 0; i < shapes.Count; i++)
        {
            var shape = shapes[i];
            if (shape.Mesh?.Matte != matte || !IsVisible(shape, camera) || shape.Tint.A < 255) continue;
            if (shape.Flash.A > 0) toon.Flash(shape.Flash);
            DrawLit(shape, camera);
            if (shape.Flash.A > 0) toon.Flash(Colour.Clear);
        }
    }

    void DrawOutlines(Camera camera)
    {
        var eye = camera.Node.Position;
        var shapes = MeshShape.All;
        for (int i = 0; i < shapes.Count; i++)
        {
            var shape = shapes[i];
            if (shape.Mesh is null || !shape.Outline || !IsVisible(shape, camera) || shape.Tint.A < 255) continue;
            if (camera.Orthographic || Vector3.Distance(eye, shape.Node.Position) < OutlineDistance)
                toon.DrawOutline(shape.Mesh, shape.Node.WorldMatrix, camera.Outline);
        }
    }

    void DrawShadows(Camera camera)
    {
        var figures = Figure.All;
        for (int i = 0; i < figures.Count; i++)
        {
            var figure = figures[i];
            if (figure.Shadow <= 0 || !IsVisible(figure, camera) || figure.Model is not { Sky: null } model) continue;
            float radius = Math.Max(model.Bounds.Size.X, model.Bounds.Size.Z) * 0.42f * figure.Shadow
                * Math.Abs(figure.Node.WorldScale.X);
            var caster = figure.ShadowCaster != null ? figure.ShadowCaster : figure.Node;
            toon.DrawShadow(caster.Position with { Y = 0.02f }, radius);
        }
    }

    /// <summary>Draws the transparent models.</summary>
    void DrawTransparent(Camera camera)
    {
        var shapes = MeshShape.All;
        for (int i = 0; i < shapes.Count; i++)
        {
            var shape = shapes[i];
            if (shape.Mesh is not null && shape.Tint.A is > 0 and < 255 && IsVisible(shape, camera))
                DrawLit(shape, camera);
        }
    }

    void DrawLit(MeshShape shape, Camera camera)
    {
        var light = Colour.Lerp(camera.Light, Colour.White, shape.Figure != null ? shape.Figure.Glow : 0);
        toon.DrawPart(shape.Mesh!, shape.Node.WorldMatrix, shape.Tint * light);
    }

    /// <summary>Returns the visible model that has its own sky, or null.</summary>
    static Engine.Models.Model? FindScenery(Camera camera)
    {
        var figures = Figure.All;
        for (int i = 0; i < figures.Count; i++)
            if (figures[i].Model is { Sky: not null } model && IsVisible(figures[i], camera)) return model;
        return null;
    }

    internal static bool IsVisible(Component component, Camera camera) =>
        component.IsActiveAndEnabled && (camera.Mask >> component.Node.Layer & 1) != 0;

    internal static uint Pack(Colour c) => (uint)(c.R | c.G << 8 | c.B << 16 | c.A << 24);

    void DrawParticles(Camera camera, in Matrix4x4 view, in Matrix4x4 viewProjection)
    {
        quads.SetView(viewProjection);
        Rlgl.EnableDepthTest();
        Rlgl.DisableDepthMask();
        sortedParticles.Clear();
        for (int i = 0; i < Particles.All.Count; i++)
        {
            if (Particles.All[i] is not { InInterface: false, LiveParticles.Length: > 0 } particles
                || !IsVisible(particles, camera)) continue;
            int index = sortedParticles.Count;
            while (index > 0 && IsDrawnBefore(particles, sortedParticles[index - 1])) index--;
            sortedParticles.Insert(index, particles);
        }
        foreach (var particles in sortedParticles) Draw(particles, view);
        quads.Flush();
        Rlgl.EnableDepthMask();
        Rlgl.DisableDepthTest();
    }

    /// <summary>True if one emitter is drawn before the other: flat ones first, then those with less Near.</summary>
    static bool IsDrawnBefore(Particles one, Particles other) =>
        one.Flat == other.Flat ? one.Near < other.Near : one.Flat;

    void Draw(Particles particles, in Matrix4x4 view)
    {
        // the camera's axes in the world: right, up, and towards the viewer
        Vector3 right = new(view.M11, view.M21, view.M31);
        Vector3 up = new(view.M12, view.M22, view.M32);
        Vector3 near = -new Vector3(view.M13, view.M23, view.M33);
        var region = textures.Find(particles.Sprite);
        var transform = particles.Node.WorldMatrix;
        var scale = particles.Node.WorldScale;
        var (across, along) = particles.Flat ? (Vector3.UnitX, Vector3.UnitZ) : (right, up);
        var scaledAcross = across * scale.X;
        var scaledAlong = along * scale.Y; // a mirrored node also mirrors its particles
        var offset = particles.Flat ? new(0, 0.03f, 0) : near * particles.Near;
        foreach (ref readonly var particle in particles.LiveParticles)
        {
            var (half, tint) = particles.AppearanceOf(particle);
            float angle = particle.Angle * Rotations.ToRadians;
            if (particles.Points)
                angle -= MathF.Atan2(Vector3.Dot(particle.Velocity, across), Vector3.Dot(particle.Velocity, along));
            var (sin, cos) = MathF.SinCos(angle);
            Vector3 x = (scaledAcross * cos + scaledAlong * sin) * half.X;
            Vector3 y = (scaledAlong * cos - scaledAcross * sin) * half.Y;
            var centre = (particles.WorldSpace ? particle.Position : Vector3.Transform(particle.Position, transform))
                + offset
                + (particles.Stands ? y : default);
            quads.Add(region.Texture, centre, x, y, new(region.U, region.V2), new(region.U2, region.V), Pack(tint));
        }
    }

    /// <summary>Adapts the render textures to a window of this height, in pixels.</summary>
    public void SetWindowHeight(int height)
    {
        pixelsPerUnit = height / Camera.ScreenHeight;
        halfTarget = null; // the window's width may have changed too
        foreach (var (target, texture) in targets)
            if (target.FitsWindow && targets.Remove(target)) Raylib.UnloadRenderTexture(texture);
    }

    /// <summary>Returns the texture of a render target, and creates it when first needed.</summary>
    public RenderTexture2D TextureOf(RenderTarget target)
    {
        if (targets.TryGetValue(target, out var texture)) return texture;
        float scale = target.FitsWindow ? pixelsPerUnit : 1;
        texture = Raylib.LoadRenderTexture((int)(target.Width * scale), (int)(target.Height * scale));
        Raylib.SetTextureFilter(texture.Texture, TextureFilter.Bilinear);
        // otherwise an edge would show a line of the opposite one
        Raylib.SetTextureWrap(texture.Texture, TextureWrap.Clamp);
        return targets[target] = texture;
    }

    public TextureCache.Region RegionOf(RenderTarget target) =>
        // render textures are upside down
        new(TextureOf(target).Texture.Id, 0, 1, 1, 0, target.Width, target.Height, default, 0, 0);

    /// <summary>
    /// Frees the textures of all render targets, and the backdrop if no camera uses it. Textures that are still in use
    /// are created again.
    /// </summary>
    public void DropTargets()
    {
        foreach (var texture in targets.Values) Raylib.UnloadRenderTexture(texture);
        targets.Clear();
        if (!Camera.All.Any(static camera => camera.BackdropCamera != null)) backdrop.Dispose();
    }

    public void Dispose()
    {
        DropTargets();
        backdrop.Dispose();
        scenery.Dispose();
        toon.Dispose();
    }
}
