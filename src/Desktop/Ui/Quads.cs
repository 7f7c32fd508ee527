using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Desktop.Ui;

/// <summary>
/// Collects textured quads and sends them to the card in few calls. Up to four textures share a call, so that
/// sprites and letters need not take turns. A software renderer reads all of them for every pixel, so a call with
/// one texture has a shader of its own, and what is large shares its call with no other.
/// </summary>
public sealed unsafe class Quads : IDisposable
{
    public struct Corner
    {
        public Vector3 Place;
        public Vector2 Picture;
        public uint Colour;
        public float Slot;
    }

    /// <summary>Added to a corner's slot it takes the colours out of the picture.</summary>
    public const float Grey = Slots;
    const int Most = 4096, Slots = 4;
    const string manyPages = "from == 0 ? texture(page0, at) : from == 1 ? texture(page1, at) : from == 2 ? texture(page2, at) : texture(page3, at)";
    const string vertexShader = """
        #version 330
        layout(location = 0) in vec3 place;
        layout(location = 1) in vec2 picture;
        layout(location = 2) in vec4 colour;
        layout(location = 3) in float slot;
        uniform mat4 seen;
        out vec2 at; out vec4 tint; flat out int from; flat out float grey;
        void main() { at = picture; tint = colour; from = int(slot + 0.5) % 4; grey = slot > 3.5 ? 1.0 : 0.0; gl_Position = seen * vec4(place, 1.0); }
        """;

    static string FragmentShader(string texel) => $$"""
        #version 330
        in vec2 at; in vec4 tint; flat in int from; flat in float grey;
        uniform sampler2D page0, page1, page2, page3;
        out vec4 result;
        void main() {
            result = ({{texel}}) * tint;
            result.rgb = mix(result.rgb, vec3(dot(result.rgb, vec3(0.3, 0.55, 0.15))) * 0.9 + 0.06, grey);
        }
        """;

    readonly Corner[] corners = new Corner[Most * 4];
    readonly uint[] textures = new uint[Slots];
    readonly uint array, vertices, indices;
    readonly (uint Id, int Seen) forOne, forMany;
    int count, used;
    bool holdsLarge;
    Matrix4x4 view;

    /// <summary>Hears the corners, textures and view of every call, for measuring.</summary>
    public Action<Corner[], uint[], Matrix4x4>? Tap;

    /// <summary>Quads and calls of this frame.</summary>
    public int Drawn { get; private set; }
    public int Calls { get; private set; }

    /// <summary>Needs an open window.</summary>
    public Quads()
    {
        (forOne, forMany) = (Load("texture(page0, at)"), Load(manyPages));
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        fixed (Corner* data = corners) vertices = Rlgl.LoadVertexBuffer(data, corners.Length * sizeof(Corner), true);
        const int floats = 0x1406, bytes = 0x1401;
        Attribute(0, 3, floats, false, 0);
        Attribute(1, 2, floats, false, 12);
        Attribute(2, 4, bytes, true, 20);
        Attribute(3, 1, floats, false, 24);
        var order = new ushort[Most * 6];
        for (int i = 0; i < Most; i++)
            (order[i * 6], order[i * 6 + 1], order[i * 6 + 2], order[i * 6 + 3], order[i * 6 + 4], order[i * 6 + 5]) =
                ((ushort)(i * 4), (ushort)(i * 4 + 1), (ushort)(i * 4 + 2), (ushort)(i * 4), (ushort)(i * 4 + 2), (ushort)(i * 4 + 3));
        fixed (ushort* data = order) indices = Rlgl.LoadVertexBufferElement(data, order.Length * 2, false);
        Rlgl.DisableVertexArray();

        static void Attribute(uint place, int parts, int type, bool normalised, int offset)
        {
            Rlgl.SetVertexAttribute(place, parts, type, normalised, sizeof(Corner), offset);
            Rlgl.EnableVertexAttribute(place);
        }
    }

    static (uint Id, int Seen) Load(string texel)
    {
        uint program = Raylib.LoadShaderFromMemory(vertexShader, FragmentShader(texel)).Id;
        Rlgl.EnableShader(program);
        for (int i = 0; i < Slots; i++) Rlgl.SetUniform(At(program, "page" + i), &i, 4, 1);
        Rlgl.DisableShader();
        return (program, At(program, "seen"));
    }

    static int At(uint program, string name)
    {
        fixed (byte* bytes = Encoding.ASCII.GetBytes(name + '\0')) return Rlgl.GetLocationUniform(program, (sbyte*)bytes);
    }

    public void BeginFrame() => (Drawn, Calls) = (0, 0);

    /// <summary>What follows is seen through this matrix.</summary>
    public void Look(in Matrix4x4 through)
    {
        Flush();
        view = through;
    }

    /// <summary>Room for the four corners of a quad, to be filled at once, round in either direction.</summary>
    /// <param name="large">It covers so much that a call of its own costs less than reading other textures for it.</param>
    public Span<Corner> Add(uint texture, out float slot, bool large = false)
    {
        if (count == Most || (large || holdsLarge) && (used > 1 || textures[0] != texture)) Flush();
        holdsLarge |= large;
        int at = Array.IndexOf(textures, texture, 0, used);
        if (at < 0)
        {
            if (used == Slots) Flush();
            at = used++;
            textures[at] = texture;
        }
        slot = at;
        return corners.AsSpan(count++ * 4, 4);
    }

    public void Flush()
    {
        if (count > 0)
        {
            Tap?.Invoke(corners[..(count * 4)], textures[..used], view);
            Rlgl.DrawRenderBatchActive();
            var (program, seen) = used == 1 ? forOne : forMany;
            Rlgl.EnableShader(program);
            Rlgl.SetUniformMatrix(seen, Matrix4x4.Transpose(view));
            for (int i = 0; i < used; i++)
            {
                Rlgl.ActiveTextureSlot(i);
                Rlgl.EnableTexture(textures[i]);
            }
            fixed (Corner* data = corners) Rlgl.UpdateVertexBuffer(vertices, data, count * 4 * sizeof(Corner), 0);
            Rlgl.DisableBackfaceCulling();
            Rlgl.EnableVertexArray(array);
            Rlgl.DrawVertexArrayElements(0, count * 6, null);
            Rlgl.DisableVertexArray();
            Rlgl.EnableBackfaceCulling();
            Rlgl.ActiveTextureSlot(0);
            Rlgl.DisableTexture();
            Rlgl.DisableShader();
            Drawn += count;
            Calls++;
        }
        (count, used, holdsLarge) = (0, 0, false);
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(array);
        Rlgl.UnloadVertexBuffer(vertices);
        Rlgl.UnloadVertexBuffer(indices);
        Rlgl.UnloadShaderProgram(forOne.Id);
        Rlgl.UnloadShaderProgram(forMany.Id);
    }
}
