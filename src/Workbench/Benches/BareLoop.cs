/*
 * Copies what a window draws in one frame, then repeats it with as little work per frame as
 * possible, as a yardstick for the engine's own drawing. The constructor uploads the visible
 * models and records the window's quads through its Tap, so the stage must already be in the state
 * to be compared. Frame draws these copies into an off-screen target of the window's size; models
 * and quads stay as recorded, while the camera is read anew each time. Dispose releases the
 * target, the meshes and the shader.
 */
using System.Numerics;
using Desktop.Ui;
using Engine;
using Engine.Models;
using Raylib_cs;
using Mesh = Raylib_cs.Mesh;

namespace Workbench.Benches;

/// <summary>Draws the contents of a frame again by plain Raylib calls, as a small program would.</summary>
sealed unsafe class BareLoop : IDisposable
{
    /// <summary>
    /// From is in texture coordinates from 0 to 1, To in pixels of the target.
    /// </summary>
    readonly record struct Quad(uint Texture, Rectangle From, Rectangle To, Color Colour);

    readonly List<(Mesh Mesh, Matrix4x4 Transform)> models = [];
    readonly List<Quad> quads = [];
    readonly RenderTexture2D target = Raylib.LoadRenderTexture(540, 960);
    readonly Material material = Raylib.LoadMaterialDefault();
    readonly int viewProjection, eye, light, tint, flash, style, grow;
    readonly Camera camera = Camera.Main!;
    readonly Shader shader;

    public BareLoop(GameWindow window)
    {
        shader = Raylib.LoadShaderFromMemory(Source("toon.vert"), Source("toon.frag"));
        viewProjection = LocationOf("viewProjection");
        eye = LocationOf("eye");
        light = LocationOf("light");
        tint = LocationOf("tint");
        flash = LocationOf("flash");
        style = LocationOf("style");
        grow = LocationOf("grow");
        // DrawMesh writes each model's transform to the location in this slot, so the shader's own
        // name for it has to be entered here.
        shader.Locs[(int)ShaderLocationIndex.MatrixModel] = LocationOf("world");
        // The material holds a copy of the shader struct, so it is assigned after loading. The
        // field lies in a managed object, which must be pinned while a pointer to it is used.
        fixed (Material* m = &material) m->Shader = shader;

        var uploaded = new Dictionary<Engine.Models.Mesh, Mesh>();
        foreach (var shape in MeshShape.All)
        {
            // Keeps only shapes whose layer bit is set in the camera's mask: layer 3 needs the bit
            // with value 8.
            if (shape.Mesh is null || !shape.IsActiveAndEnabled
                || (camera.Mask >> shape.Node.Layer & 1) == 0) continue;
            // Shapes with the same mesh share one upload and differ only in their transforms.
            if (!uploaded.TryGetValue(shape.Mesh, out var mesh)) uploaded.Add(shape.Mesh, mesh = Upload(shape.Mesh));
            models.Add((mesh, shape.Node.WorldMatrix));
        }
        window.DrawWhole(); // draws missing portraits too, so that the next call draws only one frame
        // The tap is set for the second drawing only; during both, the quads would be recorded
        // twice.
        window.Quads.Tap = AddQuads;
        window.DrawWhole();
        window.Quads.Tap = null;

        int LocationOf(string name) => Raylib.GetShaderLocation(shader, name);
    }

    static string Source(string file) =>
        new StreamReader(typeof(GameWindow).Assembly.GetManifestResourceStream("Desktop.Toon." + file)!).ReadToEnd();

    /// <summary>
    /// Fills the memory that raylib allocates for the mesh, which must be complete before
    /// UploadMesh copies it to the graphics card. Indices have 16 bits, so a mesh can address at
    /// most 65,536 vertices.
    /// </summary>
    static Mesh Upload(Engine.Models.Mesh from)
    {
        var mesh = new Mesh(from.Positions.Length, from.Triangles.Length / 3);
        mesh.AllocVertices(); mesh.AllocNormals(); mesh.AllocColors(); mesh.AllocIndices();
        from.Positions.CopyTo(mesh.VerticesAs<Vector3>());
        from.Normals.CopyTo(mesh.NormalsAs<Vector3>());
        var colours = mesh.ColorsAs<Color>();
        for (int i = 0; i < colours.Length; i++) { var c = from.Colours[i]; colours[i] = new(c.R, c.G, c.B, c.A); }
        from.Triangles.CopyTo(mesh.IndicesAs<ushort>());
        Raylib.UploadMesh(ref mesh, false);
        return mesh;
    }

    void AddQuads(QuadBatch.Vertex[] vertices, uint texture, Matrix4x4 quadProjection)
    {
        var half = new Vector2(target.Texture.Width, target.Texture.Height) / 2;
        foreach (var quad in vertices.Chunk(4))
        {
            // Corners 1 and 3 lie opposite each other, so their midpoint is the centre, and their
            // distances from corner 0 are width and height. Corners 0, 1 and 3 at (100, 200),
            // (180, 200) and (100, 240) give the centre (140, 220) and the size 80 by 40. A
            // rotated quad keeps its size and centre but is drawn upright.
            var a = OnScreen(quad[0]);
            var b = OnScreen(quad[1]);
            var d = OnScreen(quad[3]);
            var centre = (b + d) / 2;
            var size = new Vector2((b - a).Length(), (d - a).Length());
            var from = Vector2.Min(quad[0].TexCoord, quad[2].TexCoord);
            var to = Vector2.Max(quad[0].TexCoord, quad[2].TexCoord);
            // The colour is packed with red in the lowest byte and alpha in the highest:
            // 0x800000FF is red at about half opacity. The first corner's colour serves for the
            // whole quad.
            var colour = quad[0].Colour;
            quads.Add(new(texture, new(from, to - from), new(centre - size / 2, size),
                new((byte)colour, (byte)(colour >> 8), (byte)(colour >> 16), (byte)(colour >> 24))));
        }

        Vector2 OnScreen(QuadBatch.Vertex vertex)
        {
            var clip = Vector4.Transform(vertex.Position, quadProjection);
            // Maps clip space to pixels, with y turned round because it points down on the target:
            // (0, 0) becomes (270, 480), and (1, 1) the top right corner (540, 0).
            return half + half * new Vector2(clip.X, -clip.Y) / clip.W;
        }
    }

    public void Frame()
    {
        Raylib.BeginTextureMode(target);
        Raylib.ClearBackground(Color.Black);
        if (camera is { SkyTop: { } top, SkyBottom: { } horizon })
            Raylib.DrawRectangleGradientV(0, 0, 540, 960, new(top.R, top.G, top.B),
                new(horizon.R, horizon.G, horizon.B));
        Rlgl.EnableDepthTest();
        // Numerics multiplies row vectors from the left, but raylib's matrices are laid out for
        // column vectors, hence the transposition here and for each model.
        Raylib.SetShaderValueMatrix(shader, viewProjection, Matrix4x4.Transpose(camera.View * camera.Projection));
        Raylib.SetShaderValue(shader, eye, camera.Node.Position, ShaderUniformDataType.Vec3);
        Raylib.SetShaderValue(shader, light, Vector3.Normalize(new(-0.4f, 0.9f, -0.6f)), ShaderUniformDataType.Vec3);
        Raylib.SetShaderValue(shader, tint, Vector4.One, ShaderUniformDataType.Vec4);
        Raylib.SetShaderValue(shader, flash, Vector4.Zero, ShaderUniformDataType.Vec4);
        for (int pass = 0; pass < 2; pass++)
        {
            // first the models, then their outlines
            Raylib.SetShaderValue(shader, style, pass * 2, ShaderUniformDataType.Int);
            Raylib.SetShaderValue(shader, grow, pass * camera.Outline, ShaderUniformDataType.Float);
            foreach (var (mesh, transform) in models)
            {
                // A negative determinant means a mirrored model, whose triangles wind the other
                // way, so the culled side is swapped. The outline pass culls the side opposite to
                // the first pass.
                Rlgl.SetCullFace(transform.GetDeterminant() < 0 ? 1 - pass : pass);
                Raylib.DrawMesh(mesh, material, Matrix4x4.Transpose(transform));
            }
        }
        Rlgl.SetCullFace(1);
        // Quads rely on their recorded order alone; with the depth test, models could hide them.
        Rlgl.DisableDepthTest();
        foreach (var quad in quads)
        {
            // DrawTexturePro divides the source rectangle by the texture's size. A claimed size of
            // 1 by 1 therefore lets the 0 to 1 coordinates through unchanged, whatever the real
            // size.
            var texture = new Texture2D
            {
                Id = quad.Texture, Width = 1, Height = 1, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8,
            };
            Raylib.DrawTexturePro(texture, quad.From, quad.To, Vector2.Zero, 0, quad.Colour);
        }
        Raylib.EndTextureMode();
        // Only swaps, since EndDrawing would also poll input and could wait for a target frame
        // rate.
        Raylib.SwapScreenBuffer();
    }

    public void Dispose()
    {
        Raylib.UnloadRenderTexture(target);
        // Models that share a mesh hold copies of the same struct, so each vertex array is
        // unloaded just once. The quads' textures are only borrowed by number and are not released
        // here.
        foreach (var mesh in models.Select(t => t.Mesh).DistinctBy(m => m.VaoId)) Raylib.UnloadMesh(mesh);
        Raylib.UnloadShader(shader);
    }
}
