using System.Numerics;
using Raylib_cs;

namespace Desktop.Ui;

/// <summary>
/// Collects textured quads, and draws consecutive ones with the same texture in one call. A shader that chooses among
/// several textures would need fewer calls, but a software renderer reads all of them for every pixel, which costs up
/// to 50% more time.
/// </summary>
public sealed unsafe class QuadBatch : IDisposable
{
    public struct Vertex
    {
        public Vector3 Position;
        public Vector2 TexCoord;
        public uint Colour;
    }

    const int MaxQuads = 4096;
    const string vertexShader = """
        #version 330
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec2 texCoord;
        layout(location = 2) in vec4 colour;
        uniform mat4 viewProjection;
        out vec2 uv; out vec4 tint;
        void main() { uv = texCoord; tint = colour; gl_Position = viewProjection * vec4(position, 1.0); }
        """;
    const string fragmentShader = """
        #version 330
        in vec2 uv; in vec4 tint;
        uniform sampler2D page;
        uniform float grey;
        out vec4 result;
        void main() {
            result = texture(page, uv) * tint;
            result.rgb = mix(result.rgb, vec3(dot(result.rgb, vec3(0.3, 0.55, 0.15))) * 0.9 + 0.06, grey);
        }
        """;

    readonly Vertex[] vertices = new Vertex[MaxQuads * 4];
    readonly Shader shader;
    readonly uint array, vertexBuffer, indexBuffer;
    readonly int viewLocation, greyLocation;
    /// <summary>The texture and colouring that all waiting quads share.</summary>
    (uint Texture, bool Grey) appearance;
    int count;
    Matrix4x4 view;

    /// <summary>Called with the vertices, texture and view of every draw call, for measurements.</summary>
    public Action<Vertex[], uint, Matrix4x4>? Tap;

    /// <summary>Quads and draw calls in this frame.</summary>
    public int Drawn { get; private set; }
    public int Calls { get; private set; }

    /// <summary>Needs an open window.</summary>
    public QuadBatch()
    {
        shader = Raylib.LoadShaderFromMemory(vertexShader, fragmentShader);
        viewLocation = Raylib.GetShaderLocation(shader, "viewProjection");
        greyLocation = Raylib.GetShaderLocation(shader, "grey");
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        fixed (Vertex* data = vertices)
            vertexBuffer = Rlgl.LoadVertexBuffer(data, vertices.Length * sizeof(Vertex), true);
        const int GL_FLOAT = 0x1406, GL_UNSIGNED_BYTE = 0x1401;
        Attribute(0, 3, GL_FLOAT, false, 0);
        Attribute(1, 2, GL_FLOAT, false, 12);
        Attribute(2, 4, GL_UNSIGNED_BYTE, true, 20);
        var order = new ushort[MaxQuads * 6];
        for (int i = 0; i < MaxQuads; i++)
        {
            order[i * 6] = (ushort)(i * 4);
            order[i * 6 + 1] = (ushort)(i * 4 + 1);
            order[i * 6 + 2] = (ushort)(i * 4 + 2);
            order[i * 6 + 3] = (ushort)(i * 4);
            order[i * 6 + 4] = (ushort)(i * 4 + 2);
            order[i * 6 + 5] = (ushort)(i * 4 + 3);
        }
        fixed (ushort* data = order) indexBuffer = Rlgl.LoadVertexBufferElement(data, order.Length * 2, false);
        Rlgl.DisableVertexArray();

        static void Attribute(uint location, int components, int type, bool normalised, int offset)
        {
            Rlgl.SetVertexAttribute(location, components, type, normalised, sizeof(Vertex), offset);
            Rlgl.EnableVertexAttribute(location);
        }
    }

    public void BeginFrame()
    {
        Drawn = 0;
        Calls = 0;
    }

    /// <summary>Sets the matrix from the world to the screen for the quads that follow.</summary>
    public void SetView(in Matrix4x4 matrix)
    {
        Flush();
        view = matrix;
    }

    /// <summary>Adds a quad and returns its four vertices, to be set immediately, in either direction.</summary>
    /// <param name="grey">Draws the quad in greyscale.</param>
    public Span<Vertex> Add(uint texture, bool grey = false)
    {
        if (count == MaxQuads || appearance != (texture, grey)) Flush();
        appearance = (texture, grey);
        return vertices.AsSpan(count++ * 4, 4);
    }

    /// <summary>Adds a quad that shows the part of a texture between two corners.</summary>
    /// <param name="x">The vector from the middle of the quad to its right edge.</param>
    /// <param name="y">The vector from the middle of the quad to its upper edge.</param>
    public void Add(uint texture, Vector3 centre, Vector3 x, Vector3 y,
        Vector2 lowerLeft, Vector2 upperRight, uint colour)
    {
        var vertices = Add(texture);
        vertices[0] = new() { Position = centre - x - y, TexCoord = lowerLeft, Colour = colour };
        vertices[1] = new() { Position = centre + x - y, TexCoord = new(upperRight.X, lowerLeft.Y), Colour = colour };
        vertices[2] = new() { Position = centre + x + y, TexCoord = upperRight, Colour = colour };
        vertices[3] = new() { Position = centre - x + y, TexCoord = new(lowerLeft.X, upperRight.Y), Colour = colour };
    }

    public void Flush()
    {
        if (count == 0) return;
        Tap?.Invoke(vertices[..(count * 4)], appearance.Texture, view);
        Rlgl.DrawRenderBatchActive();
        Raylib.SetShaderValue(shader, greyLocation, appearance.Grey ? 1f : 0f, ShaderUniformDataType.Float);
        Rlgl.EnableShader(shader.Id);
        Rlgl.SetUniformMatrix(viewLocation, Matrix4x4.Transpose(view));
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(appearance.Texture);
        fixed (Vertex* data = vertices) Rlgl.UpdateVertexBuffer(vertexBuffer, data, count * 4 * sizeof(Vertex), 0);
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableVertexArray(array);
        Rlgl.DrawVertexArrayElements(0, count * 6, null);
        Rlgl.DisableVertexArray();
        Rlgl.EnableBackfaceCulling();
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Drawn += count;
        Calls++;
        count = 0;
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(array);
        Rlgl.UnloadVertexBuffer(vertexBuffer);
        Rlgl.UnloadVertexBuffer(indexBuffer);
        Raylib.UnloadShader(shader);
    }
}
