using System.Numerics;
using Engine;
using Engine.Models;
using Raylib_cs;
using Mesh = Engine.Models.Mesh;

namespace Desktop.Toon;

/// <summary>
/// Draws meshes as vinyl toys, with two-tone light, a soft rim light and a dark outline. Call Begin and End for each
/// view. Draw opaque parts first, then the sky, the shadows and transparent parts.
/// </summary>
public sealed unsafe class ToonRenderer : IDisposable
{
    enum Style { Vinyl, Matte, Outline, Plain, Sky }

    const int Float = 0, Vec3 = 2, Vec4 = 3, Int = 4; // types of shader uniforms
    internal const int FrontFaces = 0, BackFaces = 1; // which faces to hide

    readonly uint program;
    readonly int world, viewProjectionLocation, grow, tint, eye, light, flash, style;
    readonly Dictionary<(float Core, int Rays), Mesh> discs = [];
    readonly Mesh backdrop = FlatMeshes.Backdrop();
    readonly List<(WeakReference<Mesh> Of, MeshBuffers Buffers)> allBuffers = [];
    Style currentStyle;
    bool isMirrored;
    Matrix4x4 viewProjection;

    /// <summary>Needs an open window.</summary>
    public ToonRenderer()
    {
        program = LoadShader("toon").Id;
        int LocationOf(string name)
        {
            fixed (byte* bytes = System.Text.Encoding.ASCII.GetBytes(name + '\0'))
                return Rlgl.GetLocationUniform(program, (sbyte*)bytes);
        }
        world = LocationOf("world");
        viewProjectionLocation = LocationOf("viewProjection");
        grow = LocationOf("grow");
        tint = LocationOf("tint");
        eye = LocationOf("eye");
        light = LocationOf("light");
        flash = LocationOf("flash");
        style = LocationOf("style");
    }

    internal static Shader LoadShader(string name) =>
        Raylib.LoadShaderFromMemory(Text(name + ".vert"), Text(name + ".frag"));

    static string Text(string file)
    {
        using var stream = typeof(ToonRenderer).Assembly.GetManifestResourceStream("Desktop.Toon." + file)!;
        return new StreamReader(stream).ReadToEnd();
    }

    /// <param name="view">The matrix from the world to a camera that looks along +z.</param>
    public void Begin(in Matrix4x4 view, in Matrix4x4 projection)
    {
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.EnableBackfaceCulling();
        Rlgl.EnableShader(program);
        Matrix4x4.Invert(view, out var inverse);
        Set(eye, inverse.Translation);
        Set(light, ToLight(view));
        Set(flash, Vector4.Zero);
        Rlgl.SetUniformMatrix(viewProjectionLocation, viewProjection = Matrix4x4.Transpose(view * projection));
        SetStyle(Style.Vinyl, force: true);
    }

    /// <summary>
    /// Returns the direction to the light. It comes over the viewer's left shoulder, so that every view is lit in the
    /// same way.
    /// </summary>
    internal static Vector3 ToLight(in Matrix4x4 view) =>
        Vector3.Normalize(Vector3.TransformNormal(new(-0.42f, 0.62f, -0.66f), Matrix4x4.Transpose(view))
            + Vector3.UnitY * 0.35f);

    public void End()
    {
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.SetCullFace(BackFaces);
        Rlgl.DisableDepthTest();
        Rlgl.EnableDepthMask();
    }

    /// <summary>Blends a colour over everything drawn after it; alpha 0 ends it.</summary>
    public void Flash(Colour colour) => Set(flash, colour.ToVector());

    public void DrawPart(Mesh mesh, in Matrix4x4 world) => DrawPart(mesh, world, Colour.White);

    public void DrawPart(Mesh mesh, in Matrix4x4 world, Colour tint)
    {
        SetStyle(mesh.Matte ? Style.Matte : Style.Vinyl);
        Draw(BuffersOf(mesh), world, tint);
    }

    /// <summary>Draws the outline of a part, which costs as much as the part itself.</summary>
    public void DrawOutline(Mesh mesh, in Matrix4x4 world, float width = 0.014f)
    {
        SetStyle(Style.Outline);
        Set(grow, width);
        Draw(BuffersOf(mesh), world, Colour.White);
    }

    /// <summary>Draws a soft round shadow on the ground.</summary>
    public void DrawShadow(Vector3 position, float radius)
    {
        const float darkness = 0.32f;
        SetStyle(Style.Plain);
        var transform = Matrix4x4.CreateScale(radius * 2, radius * 1.8f, 1) * Matrix4x4.CreateRotationX(MathF.PI / 2);
        transform.Translation = position;
        Draw(Disc(0.72f, 0), transform, new Colour(36, 42, 74).MultiplyAlpha(darkness));
    }

    public void DrawGlow(GlowDisc disc)
    {
        SetStyle(Style.Plain);
        Draw(Disc(disc.Core, disc.Rays), disc.Node.WorldMatrix, disc.Colour);
    }

    /// <summary>Fills the area that the opaque parts have left free.</summary>
    public void DrawSky(Sky sky)
    {
        SetStyle(Style.Sky);
        Rlgl.SetUniformMatrix(viewProjectionLocation, Matrix4x4.Identity);
        Flash(sky.Horizon); // for this style, the colour at the horizon
        Draw(BuffersOf(backdrop), Matrix4x4.Identity, sky.Top);
        Flash(Colour.Clear);
        Rlgl.SetUniformMatrix(viewProjectionLocation, viewProjection);
    }

    void SetStyle(Style next, bool force = false)
    {
        if (next == currentStyle && !force) return;
        currentStyle = next;
        SetCulledFaces();
        if (next >= Style.Plain) Rlgl.DisableDepthMask(); else Rlgl.EnableDepthMask();
        int number = (int)next;
        Rlgl.SetUniform(style, &number, Int, 1);
        if (next != Style.Outline) Set(grow, 0f);
    }

    /// <summary>
    /// Chooses the faces to hide. The world is left-handed, so the graphics card takes outer faces for inner ones,
    /// except in mirrored parts.
    /// </summary>
    void SetCulledFaces() =>
        Rlgl.SetCullFace((currentStyle == Style.Outline) != isMirrored ? BackFaces : FrontFaces);

    void Draw(MeshBuffers buffers, in Matrix4x4 transform, Colour colour)
    {
        if ((transform.GetDeterminant() < 0) != isMirrored)
        {
            isMirrored = !isMirrored;
            SetCulledFaces();
        }
        Rlgl.SetUniformMatrix(world, Matrix4x4.Transpose(transform));
        Set(tint, colour.ToVector());
        buffers.Draw();
    }

    static void Set(int location, float value) => Rlgl.SetUniform(location, &value, Float, 1);
    static void Set(int location, Vector3 value) => Rlgl.SetUniform(location, &value, Vec3, 1);
    static void Set(int location, Vector4 value) => Rlgl.SetUniform(location, &value, Vec4, 1);

    // ---- buffers

    MeshBuffers BuffersOf(Mesh mesh) => (MeshBuffers)(mesh.GpuBuffers ??= Load(mesh));

    MeshBuffers Disc(float core, int rays) =>
        BuffersOf(discs.TryGetValue((core, rays), out var disc)
            ? disc
            : discs[(core, rays)] = FlatMeshes.Disc(core, rays));

    MeshBuffers Load(Mesh mesh)
    {
        var vertices = new Vertex[mesh.Positions.Length];
        for (int i = 0; i < vertices.Length; i++)
            vertices[i] = new(mesh.Positions[i], mesh.Normals[i], mesh.Colours[i]);
        var buffers = new MeshBuffers(program, vertices, mesh.Triangles);
        FreeUnusedBuffers();
        allBuffers.Add((new(mesh), buffers));
        return buffers;
    }

    /// <summary>Frees the buffers of meshes that no longer exist.</summary>
    void FreeUnusedBuffers() => allBuffers.RemoveAll(static one =>
    {
        if (one.Of.TryGetTarget(out _)) return false;
        one.Buffers.Dispose();
        return true;
    });

    /// <summary>Frees all meshes on the graphics card. Those still in use are uploaded again when drawn.</summary>
    public void DropMeshes()
    {
        foreach (var (of, buffers) in allBuffers)
        {
            buffers.Dispose();
            if (of.TryGetTarget(out var mesh)) mesh.GpuBuffers = null;
        }
        allBuffers.Clear();
    }

    public void Dispose()
    {
        DropMeshes();
        Rlgl.UnloadShaderProgram(program);
    }
}
