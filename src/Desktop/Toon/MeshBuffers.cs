/*
 * Holds one vertex array with its vertex and index buffers, created in the constructor, drawn by
 * Draw and freed by Dispose. Attribute locations are looked up in the given program, so that
 * program must be enabled when Draw runs.
 */
using Engine.Models;
using Raylib_cs;

namespace Desktop.Toon;

/// <summary>A mesh on the graphics card, for one shader.</summary>
sealed unsafe class MeshBuffers : IDisposable
{
    readonly uint array, vertexBuffer, indexBuffer;
    readonly int count;

    public MeshBuffers(uint program, ReadOnlySpan<Vertex> vertices, ReadOnlySpan<ushort> triangles)
    {
        const int GL_FLOAT = 0x1406, GL_BYTE = 0x1400, GL_UNSIGNED_BYTE = 0x1401;
        array = Rlgl.LoadVertexArray();
        count = triangles.Length;
        Rlgl.EnableVertexArray(array);
        // The vertex array must be bound from here on, as it records the attributes and the index
        // buffer.
        fixed (Vertex* data = vertices)
            vertexBuffer = Rlgl.LoadVertexBuffer(data, vertices.Length * sizeof(Vertex), false);
        // The offsets follow the fields of Vertex: twelve bytes of position, four of normal, four
        // of colour.
        Attribute("vertexPosition"u8, 3, GL_FLOAT, false, 0);
        Attribute("vertexNormal"u8, 4, GL_BYTE, true, 12);
        Attribute("vertexColor"u8, 4, GL_UNSIGNED_BYTE, true, 16);
        fixed (ushort* data = triangles)
            indexBuffer = Rlgl.LoadVertexBufferElement(data, count * sizeof(ushort), false);
        Rlgl.DisableVertexArray();

        void Attribute(ReadOnlySpan<byte> name, int components, int type, bool normalised, int offset)
        {
            // A u8 literal has a zero byte after its end, which the C function needs.
            fixed (byte* text = name)
            {
                uint location = (uint)Rlgl.GetLocationAttrib(program, (sbyte*)text);
                Rlgl.SetVertexAttribute(location, components, type, normalised, sizeof(Vertex), offset);
                Rlgl.EnableVertexAttribute(location);
            }
        }
    }

    /// <summary>
    /// Overwrites from the first vertex on, so the span must not exceed the uploaded length;
    /// triangles stay as they were.
    /// </summary>
    public void Update(ReadOnlySpan<Vertex> vertices)
    {
        fixed (Vertex* data = vertices)
            Rlgl.UpdateVertexBuffer(vertexBuffer, data, vertices.Length * sizeof(Vertex), 0);
    }

    /// <summary>
    /// Leaves the vertex array bound; ToonRenderer.End unbinds it.
    /// </summary>
    public void Draw()
    {
        Rlgl.EnableVertexArray(array);
        Rlgl.DrawVertexArrayElements(0, count, null);
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(array);
        Rlgl.UnloadVertexBuffer(vertexBuffer);
        Rlgl.UnloadVertexBuffer(indexBuffer);
    }
}
