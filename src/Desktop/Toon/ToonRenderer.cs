using System.Numerics;
using Engine;
using Engine.Models;
using Raylib_cs;
using Mesh = Engine.Models.Mesh;

namespace Desktop.Toon;

/// <summary>
/// Draws meshes as vinyl toys: two-tone light, soft edge light, a dark outline. One view at a time, between Begin and End.
/// Draw solid parts first, then the sky, shadows and what shines through.
/// </summary>
public sealed unsafe class ToonRenderer : IDisposable
{
    enum Style { Vinyl, Matte, Outline, Plain, Sky }

    const int Float = 0, Vec3 = 2, Vec4 = 3, Int = 4; // kinds of shader values

    readonly uint program;
    readonly int world, seen, grow, tint, eye, light, flash, style;
    readonly Dictionary<(float Core, int Rays), Mesh> discs = [];
    readonly Mesh backdrop = Flats.Backdrop();
    readonly List<(WeakReference<Mesh> Of, MeshBuffers Buffers)> made = [];
    Style current;
    bool mirrored;
    Matrix4x4 through;

    /// <summary>Needs an open window.</summary>
    public ToonRenderer()
    {
        program = LoadShader("toon").Id;
        int At(string name)
        {
            fixed (byte* bytes = System.Text.Encoding.ASCII.GetBytes(name + '\0')) return Rlgl.GetLocationUniform(program, (sbyte*)bytes);
        }
        world = At("world");
        seen = At("seen");
        grow = At("grow");
        tint = At("tint");
        eye = At("eye");
        light = At("light");
        flash = At("flash");
        style = At("style");
    }

    internal static Shader LoadShader(string name) => Raylib.LoadShaderFromMemory(Text(name + ".vert"), Text(name + ".frag"));

    static string Text(string file)
    {
        using var stream = typeof(ToonRenderer).Assembly.GetManifestResourceStream("Desktop.Toon." + file)!;
        return new StreamReader(stream).ReadToEnd();
    }

    /// <param name="view">From the world to the eye, which looks along +z.</param>
    public void Begin(in Matrix4x4 view, in Matrix4x4 projection)
    {
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.EnableBackfaceCulling();
        Rlgl.EnableShader(program);
        Matrix4x4.Invert(view, out var place);
        Set(eye, place.Translation);
        Set(light, ToLight(view));
        Set(flash, Vector4.Zero);
        Rlgl.SetUniformMatrix(seen, through = Matrix4x4.Transpose(view * projection));
        Switch(Style.Vinyl, true);
    }

    /// <summary>The light comes over the viewer's left shoulder, so that every picture is lit alike.</summary>
    internal static Vector3 ToLight(in Matrix4x4 view) =>
        Vector3.Normalize(Vector3.TransformNormal(new(-0.42f, 0.62f, -0.66f), Matrix4x4.Transpose(view)) + Vector3.UnitY * 0.35f);

    public void End()
    {
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.SetCullFace(1);
        Rlgl.DisableDepthTest();
        Rlgl.EnableDepthMask();
    }

    /// <summary>Lays a colour over everything drawn after it; alpha 0 ends it.</summary>
    public void Flash(Colour colour) => Set(flash, colour.ToVector());

    public void DrawPart(Mesh mesh, in Matrix4x4 world) => DrawPart(mesh, world, Colour.White);

    public void DrawPart(Mesh mesh, in Matrix4x4 world, Colour tint)
    {
        Switch(mesh.Matte ? Style.Matte : Style.Vinyl);
        Draw(BuffersOf(mesh), world, tint);
    }

    /// <summary>Worth it only for what is near: it costs as much as the part itself.</summary>
    public void DrawOutline(Mesh mesh, in Matrix4x4 world, float width = 0.014f)
    {
        Switch(Style.Outline);
        Set(grow, width);
        Draw(BuffersOf(mesh), world, Colour.White);
    }

    /// <summary>A soft round shadow on the ground.</summary>
    public void DrawShadow(Vector3 at, float radius)
    {
        const float darkness = 0.32f;
        Switch(Style.Plain);
        var place = Matrix4x4.CreateScale(radius * 2, radius * 1.8f, 1) * Matrix4x4.CreateRotationX(MathF.PI / 2);
        place.Translation = at;
        Draw(Disc(0.72f, 0), place, new Colour(36, 42, 74).Fade(darkness));
    }

    public void DrawShine(Shine shine)
    {
        Switch(Style.Plain);
        Draw(Disc(shine.Core, shine.Rays), shine.Node.World, shine.Colour);
    }

    /// <summary>Fills what the solid parts have left free.</summary>
    public void DrawSky(Sky sky)
    {
        Switch(Style.Sky);
        Rlgl.SetUniformMatrix(seen, Matrix4x4.Identity);
        Flash(sky.Horizon);
        Draw(BuffersOf(backdrop), Matrix4x4.Identity, sky.Top);
        Flash(Colour.Clear);
        Rlgl.SetUniformMatrix(seen, through);
    }

    void Switch(Style next, bool force = false)
    {
        if (next == current && !force) return;
        current = next;
        Cull();
        if (next >= Style.Plain) Rlgl.DisableDepthMask(); else Rlgl.EnableDepthMask();
        int number = (int)next;
        Rlgl.SetUniform(style, &number, Int, 1);
        if (next != Style.Outline) Set(grow, 0f);
    }

    /// <summary>
    /// The world is left-handed, so outer faces turn the other way round than the card expects; in a mirror they turn
    /// back.
    /// </summary>
    void Cull() => Rlgl.SetCullFace(current == Style.Outline != mirrored ? 1 : 0);

    void Draw(MeshBuffers buffers, in Matrix4x4 place, Colour colour)
    {
        if (place.GetDeterminant() < 0 != mirrored)
        {
            mirrored = !mirrored;
            Cull();
        }
        Rlgl.SetUniformMatrix(world, Matrix4x4.Transpose(place));
        Set(tint, colour.ToVector());
        buffers.Draw();
    }

    static void Set(int place, float value) => Rlgl.SetUniform(place, &value, Float, 1);
    static void Set(int place, Vector3 value) => Rlgl.SetUniform(place, &value, Vec3, 1);
    static void Set(int place, Vector4 value) => Rlgl.SetUniform(place, &value, Vec4, 1);

    // ---- buffers

    MeshBuffers BuffersOf(Mesh mesh) => (MeshBuffers)(mesh.Drawn ??= Load(mesh));

    MeshBuffers Disc(float core, int rays) =>
        BuffersOf(discs.TryGetValue((core, rays), out var disc) ? disc : discs[(core, rays)] = Flats.Disc(core, rays));

    MeshBuffers Load(Mesh mesh)
    {
        var corners = new MeshCorner[mesh.Positions.Length];
        for (int i = 0; i < corners.Length; i++) corners[i] = new(mesh.Positions[i], mesh.Normals[i], mesh.Colours[i]);
        var buffers = new MeshBuffers(program, corners, mesh.Triangles);
        DropForgotten();
        made.Add((new(mesh), buffers));
        return buffers;
    }

    /// <summary>Frees those whose creatures and things are gone for good.</summary>
    void DropForgotten() => made.RemoveAll(static one =>
    {
        if (one.Of.TryGetTarget(out _)) return false;
        one.Buffers.Dispose();
        return true;
    });

    /// <summary>
    /// Frees all meshes on the graphics card. Those that are still in use come back when they are drawn next.
    /// </summary>
    public void DropMeshes()
    {
        foreach (var (of, buffers) in made)
        {
            buffers.Dispose();
            if (of.TryGetTarget(out var mesh)) mesh.Drawn = null;
        }
        made.Clear();
    }

    public void Dispose()
    {
        DropMeshes();
        Rlgl.UnloadShaderProgram(program);
    }
}
