using System.Numerics;
using Desktop.Toon;
using Desktop.Ui;
using Engine;
using Engine.Models;
using Raylib_cs;

namespace Desktop;

/// <summary>Draws what the solid cameras see: sky, toys with their shadows and outlines, particles.</summary>
sealed class World(ToonRenderer toon, Quads quads, Pictures pictures) : IDisposable
{
    /// <summary>Outlines cost as much as the toys; a slow renderer shows them only on what is near.</summary>
    public float OutlineReach = 1000;

    readonly Dictionary<RenderTarget, RenderTexture2D> targets = [];
    RenderTarget? half;
    float pixels = 1; // of the window, for one interface unit
    readonly List<Particles> layers = [];
    readonly Backdrop backdrop = new(quads);
    readonly SceneryRenderer scenery = new();
    Action<Camera>? paint;

    /// <summary>Paints the camera's backdrop if that is due; to be called before the frame is begun.</summary>
    public void Prepare(Camera camera, int height)
    {
        if (camera.Painter is { } painter) backdrop.Paint(painter, SceneryOf(painter), height, paint ??= Draw);
    }

    public void Draw(Camera camera)
    {
        if (camera.Painter is { } painter) backdrop.Draw(camera, painter);
        Matrix4x4 view = camera.View;
        Matrix4x4 projection = camera.Projection;
        toon.Begin(view, projection);
        // from near to far, as a rule: what is hidden then costs next to nothing
        DrawSolids(camera, matte: false);
        DrawSolids(camera, matte: true);
        if (scenery.Draw(camera, view, projection)) toon.Begin(view, projection);
        DrawOutlines(camera);
        if (camera.SkyTop is { } top) toon.DrawSky(SceneryOf(camera)?.Sky ?? new(top, camera.SkyBottom ?? top));
        for (int i = 0; i < Shine.All.Count; i++)
            if (Shine.All[i] is { Colour.A: > 0 } shine && Seen(shine, camera)) toon.DrawShine(shine);
        DrawShadows(camera);
        DrawSheer(camera);
        toon.End();
        DrawParticles(camera, view, view * projection);
    }

    /// <summary>
    /// Draws with half the window's pixels each way, for slow machines. The camera has to fill its view.
    /// </summary>
    public void DrawHalved(Camera camera)
    {
        half ??= new((int)Camera.ScreenWidth / 2, (int)Camera.ScreenHeight / 2) { FitsWindow = true };
        var texture = TextureOf(half);
        Raylib.BeginTextureMode(texture);
        Raylib.ClearBackground(Color.Black);
        Draw(camera);
        Raylib.EndTextureMode();
        quads.Look(Matrix4x4.Identity);
        Rlgl.DisableDepthTest();
        Rlgl.DisableColorBlend(); // what shone through has left the picture thin
        quads.Add(texture.Texture.Id, default, Vector3.UnitX, Vector3.UnitY, Vector2.Zero, Vector2.One, uint.MaxValue);
        quads.Flush();
        Rlgl.EnableColorBlend();
    }

    void DrawSolids(Camera camera, bool matte)
    {
        var shapes = MeshShape.All;
        for (int i = 0; i < shapes.Count; i++)
        {
            var shape = shapes[i];
            if (shape.Mesh?.Matte != matte || !Seen(shape, camera) || shape.Tint.A < 255) continue;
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
            if (shape.Mesh is null || !shape.Outline || !Seen(shape, camera) || shape.Tint.A < 255) continue;
            if (camera.Orthographic || Vector3.Distance(eye, shape.Node.Position) < OutlineReach)
                toon.DrawOutline(shape.Mesh, shape.Node.World, camera.Outline);
        }
    }

    void DrawShadows(Camera camera)
    {
        var figures = Figure.All;
        for (int i = 0; i < figures.Count; i++)
        {
            var figure = figures[i];
            if (figure.Shadow <= 0 || !Seen(figure, camera) || figure.Model is not { Sky: null } model) continue;
            float radius = Math.Max(model.Bounds.Size.X, model.Bounds.Size.Z) * 0.42f * figure.Shadow * Math.Abs(figure.Node.WorldScale.X);
            toon.DrawShadow((figure.Caster != null ? figure.Caster : figure.Node).Position with { Y = 0.02f }, radius);
        }
    }

    /// <summary>Toys that one sees through.</summary>
    void DrawSheer(Camera camera)
    {
        var shapes = MeshShape.All;
        for (int i = 0; i < shapes.Count; i++)
        {
            var shape = shapes[i];
            if (shape.Mesh is not null && shape.Tint.A is > 0 and < 255 && Seen(shape, camera)) DrawLit(shape, camera);
        }
    }

    void DrawLit(MeshShape shape, Camera camera)
    {
        var light = Colour.Lerp(camera.Light, Colour.White, shape.Figure != null ? shape.Figure.Glow : 0);
        toon.DrawPart(shape.Mesh!, shape.Node.World, shape.Tint * light);
    }

    /// <summary>A scenery brings its own sky.</summary>
    static Engine.Models.Model? SceneryOf(Camera camera)
    {
        var figures = Figure.All;
        for (int i = 0; i < figures.Count; i++)
            if (figures[i].Model is { Sky: not null } model && Seen(figures[i], camera)) return model;
        return null;
    }

    internal static bool Seen(Component component, Camera camera) =>
        component.IsActiveAndEnabled && (camera.Mask >> component.Node.Layer & 1) != 0;

    internal static uint Pack(Colour c) => (uint)(c.R | c.G << 8 | c.B << 16 | c.A << 24);

    void DrawParticles(Camera camera, in Matrix4x4 view, in Matrix4x4 through)
    {
        quads.Look(through);
        Rlgl.EnableDepthTest();
        Rlgl.DisableDepthMask();
        layers.Clear();
        for (int i = 0; i < Particles.All.Count; i++)
        {
            if (Particles.All[i] is not { InInterface: false, Grains.Length: > 0 } particles || !Seen(particles, camera)) continue;
            int place = layers.Count;
            while (place > 0 && IsBelow(particles, layers[place - 1])) place--;
            layers.Insert(place, particles);
        }
        foreach (var particles in layers) Draw(particles, view);
        quads.Flush();
        Rlgl.EnableDepthMask();
        Rlgl.DisableDepthTest();
    }

    /// <summary>What lies on the ground is drawn first, and last what is meant to be in front of all.</summary>
    static bool IsBelow(Particles one, Particles other) => one.Flat == other.Flat ? one.Near < other.Near : one.Flat;

    void Draw(Particles particles, in Matrix4x4 view)
    {
        // sideways, up and near as the camera sees them
        Vector3 right = new(view.M11, view.M21, view.M31);
        Vector3 up = new(view.M12, view.M22, view.M32);
        Vector3 near = -new Vector3(view.M13, view.M23, view.M33);
        var region = pictures.Find(particles.Sprite);
        var place = particles.Node.World;
        var scale = particles.Node.WorldScale;
        var (across, along) = particles.Flat ? (Vector3.UnitX, Vector3.UnitZ) : (right, up);
        var wide = across * scale.X;
        var high = along * scale.Y; // a node that is mirrored mirrors its pictures
        var clear = particles.Flat ? new(0, 0.03f, 0) : near * particles.Near;
        foreach (ref readonly var grain in particles.Grains)
        {
            var (half, tint) = particles.Look(grain);
            float turn = grain.Turn * Turns.ToRadians;
            if (particles.Points) turn -= MathF.Atan2(Vector3.Dot(grain.Speed, across), Vector3.Dot(grain.Speed, along));
            var (sin, cos) = MathF.SinCos(turn);
            Vector3 x = (wide * cos + high * sin) * half.X;
            Vector3 y = (high * cos - wide * sin) * half.Y;
            var centre = (particles.Free ? grain.Position : Vector3.Transform(grain.Position, place)) + clear
                + (particles.Stands ? y : default);
            quads.Add(region.Texture, centre, x, y, new(region.U, region.V2), new(region.U2, region.V), Pack(tint));
        }
    }

    /// <summary>Draws for a window of that height from now on.</summary>
    public void Suit(int height)
    {
        pixels = height / Camera.ScreenHeight;
        half = null; // the window may have another width too
        foreach (var (target, texture) in targets)
            if (target.FitsWindow && targets.Remove(target)) Raylib.UnloadRenderTexture(texture);
    }

    /// <summary>The texture behind a target, made when first needed.</summary>
    public RenderTexture2D TextureOf(RenderTarget target)
    {
        if (targets.TryGetValue(target, out var texture)) return texture;
        float finer = target.FitsWindow ? pixels : 1;
        texture = Raylib.LoadRenderTexture((int)(target.Width * finer), (int)(target.Height * finer));
        Raylib.SetTextureFilter(texture.Texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(texture.Texture, TextureWrap.Clamp); // or an edge shows a line of the opposite one
        return targets[target] = texture;
    }

    public Pictures.Region RegionOf(RenderTarget target) =>
        new(TextureOf(target).Texture.Id, 0, 1, 1, 0, target.Width, target.Height, default, 0, 0); // drawn upside down

    /// <summary>Frees all targets' textures. Those that are still in use come back by themselves.</summary>
    public void DropTargets()
    {
        foreach (var texture in targets.Values) Raylib.UnloadRenderTexture(texture);
        targets.Clear();
        if (!Camera.All.Any(static camera => camera.Painter != null)) backdrop.Dispose();
    }

    public void Dispose()
    {
        DropTargets();
        backdrop.Dispose();
        scenery.Dispose();
        toon.Dispose();
    }
}
