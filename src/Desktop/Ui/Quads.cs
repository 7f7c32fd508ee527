using System.Numerics;
using Raylib_cs;

namespace Desktop.Ui;

/// <summary>
/// Collects textured quads, and sends those of one texture that follow each other to the card in one call. A shader that could choose
/// among textures would need fewer calls, but a software renderer reads all of them for every pixel: that costs up to half as much again.
/// </summary>
public sealed unsafe class Quads : IDisposable
{
    public struct Corner
    {
        public Vector3 Place;
        public Vector2 Picture;
        public uint Colour;
    }

    const int Most = 4096;
    const string vertexShader = """
        #version 330
        layout(location = 0) in vec3 place;
        layout(location = 1) in vec2 picture;
        layout(location = 2) in vec4 colour;
        uniform mat4 seen;
        out vec2 at; out vec4 tint;
        void main() { at = picture; tint = colour; gl_Position = seen * vec4(place, 1.0); }
        """;
    const string fragmentShader = """
        #version 330
        in vec2 at; in vec4 tint;
        uniform sampler2D page;
        uniform float grey;
        out vec4 result;
        void main() {
            result = texture(page, at) * tint;
            result.rgb = mix(result.rgb, vec3(dot(result.rgb, vec3(0.3, 0.55, 0.15))) * 0.9 + 0.06, grey);
        }
        """;

    readonly Corner[] corners = new Corner[Most * 4];
    readonly Shader shader;
    readonly uint array, vertices, indices;
    readonly int seenAt, greyAt;
    /// <summary>What the quads that wait have in common.</summary>
    (uint Texture, bool Grey) look;
    int count;
    Matrix4x4 view;

    /// <summary>Hears the corners, texture and view of every call, for measuring.</summary>
    public Action<Corner[], uint, Matrix4x4>? Tap;

    /// <summary>Quads and calls of this frame.</summary>
    public int Drawn { get; private set; }
    public int Calls { get; private set; }

    /// <summary>Needs an open window.</summary>
    public Quads()
    {
        shader = Raylib.LoadShaderFromMemory(vertexShader, fragmentShader);
        seenAt = Raylib.GetShaderLocation(shader, "seen");
        greyAt = Raylib.GetShaderLocation(shader, "grey");
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        fixed (Corner* data = corners) vertices = Rlgl.LoadVertexBuffer(data, corners.Length * sizeof(Corner), true);
        const int floats = 0x1406, bytes = 0x1401;
        Attribute(0, 3, floats, false, 0);
        Attribute(1, 2, floats, false, 12);
        Attribute(2, 4, bytes, true, 20);
        var order = new ushort[Most * 6];
        for (int i = 0; i < Most; i++)
        {
            order[i * 6] = (ushort)(i * 4);
            order[i * 6 + 1] = (ushort)(i * 4 + 1);
            order[i * 6 + 2] = (ushort)(i * 4 + 2);
            order[i * 6 + 3] = (ushort)(i * 4);
            order[i * 6 + 4] = (ushort)(i * 4 + 2);
            order[i * 6 + 5] = (ushort)(i * 4 + 3);
        }
        fixed (ushort* data = order) indices = Rlgl.LoadVertexBufferElement(data, order.Length * 2, false);
        Rlgl.DisableVertexArray();

        static void Attribute(uint place, int parts, int type, bool normalised, int offset)
        {
            Rlgl.SetVertexAttribute(place, parts, type, normalised, sizeof(Corner), offset);
            Rlgl.EnableVertexAttribute(place);
        }
    }

    public void BeginFrame()
    {
        Drawn = 0;
        Calls = 0;
    }

    /// <summary>What follows is seen through this matrix.</summary>
    public void Look(in Matrix4x4 through)
    {
        Flush();
        view = through;
    }

    /// <summary>Room for the four corners of a quad, to be filled at once, round in either direction.</summary>
    /// <param name="grey">Takes the colours out of the picture.</param>
    public Span<Corner> Add(uint texture, bool grey = false)
    {
        if (count == Most || look != (texture, grey)) Flush();
        look = (texture, grey);
        return corners.AsSpan(count++ * 4, 4);
    }

    /// <summary>Shows the picture's part between two corners.</summary>
    /// <param name="x">From the middle to its right edge.</param>
    /// <param name="y">From the middle to its upper edge.</param>
    public void Add(uint texture, Vector3 middle, Vector3 x, Vector3 y, Vector2 lowerLeft, Vector2 upperRight, uint colour)
    {
        var corners = Add(texture);
        corners[0] = new() { Place = middle - x - y, Picture = lowerLeft, Colour = colour };
        corners[1] = new() { Place = middle + x - y, Picture = new(upperRight.X, lowerLeft.Y), Colour = colour };
        corners[2] = new() { Place = middle + x + y, Picture = upperRight, Colour = colour };
        corners[3] = new() { Place = middle - x + y, Picture = new(lowerLeft.X, upperRight.Y), Colour = colour };
    }

    public void Flush()
    {
        if (count == 0) return;
        Tap?.Invoke(corners[..(count * 4)], look.Texture, view);
        Rlgl.DrawRenderBatchActive();
        Raylib.SetShaderValue(shader, greyAt, look.Grey ? 1f : 0f, ShaderUniformDataType.Float);
        Rlgl.EnableShader(shader.Id);
        Rlgl.SetUniformMatrix(seenAt, Matrix4x4.Transpose(view));
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(look.Texture);
        fixed (Corner* data = corners) Rlgl.UpdateVertexBuffer(vertices, data, count * 4 * sizeof(Corner), 0);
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
        Rlgl.UnloadVertexBuffer(vertices);
        Rlgl.UnloadVertexBuffer(indices);
        Raylib.UnloadShader(shader);
    }
}
