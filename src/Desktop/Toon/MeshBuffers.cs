using Engine.Models;
using Raylib_cs;

namespace Desktop.Toon;

/// <summary>A mesh on the card, for one shader.</summary>
sealed unsafe class MeshBuffers : IDisposable
{
    readonly uint array, vertices, indices;
    readonly int count;

    public MeshBuffers(uint program, ReadOnlySpan<MeshCorner> corners, ReadOnlySpan<ushort> triangles)
    {
        const int floats = 0x1406, signedBytes = 0x1400, bytes = 0x1401;
        array = Rlgl.LoadVertexArray();
        count = triangles.Length;
        Rlgl.EnableVertexArray(array);
        fixed (MeshCorner* data = corners) vertices = Rlgl.LoadVertexBuffer(data, corners.Length * sizeof(MeshCorner), false);
        Attribute("vertexPosition"u8, 3, floats, false, 0);
        Attribute("vertexNormal"u8, 4, signedBytes, true, 12);
        Attribute("vertexColor"u8, 4, bytes, true, 16);
        fixed (ushort* data = triangles) indices = Rlgl.LoadVertexBufferElement(data, count * sizeof(ushort), false);
        Rlgl.DisableVertexArray();

        void Attribute(ReadOnlySpan<byte> name, int parts, int type, bool normalised, int offset)
        {
            fixed (byte* text = name)
            {
                uint place = (uint)Rlgl.GetLocationAttrib(program, (sbyte*)text);
                Rlgl.SetVertexAttribute(place, parts, type, normalised, sizeof(MeshCorner), offset);
                Rlgl.EnableVertexAttribute(place);
            }
        }
    }

    public void Update(ReadOnlySpan<MeshCorner> corners)
    {
        fixed (MeshCorner* data = corners) Rlgl.UpdateVertexBuffer(vertices, data, corners.Length * sizeof(MeshCorner), 0);
    }

    public void Draw()
    {
        Rlgl.EnableVertexArray(array);
        Rlgl.DrawVertexArrayElements(0, count, null);
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(array);
        Rlgl.UnloadVertexBuffer(vertices);
        Rlgl.UnloadVertexBuffer(indices);
    }
}
