using System.Numerics;
using Engine;
using Engine.Models;

namespace Content.Models;

/// <summary>Collects vertices and triangles.</summary>
sealed class MeshBuilder
{
    /// <summary>The tint of occluded vertices: violet rather than grey, so that models look warm.</summary>
    static readonly Colour OcclusionTint = new(173, 143, 184);

    readonly List<Vector3> positions = [], normals = [];
    readonly List<Colour> colours = [];
    readonly List<int> triangles = [], shaded = [];

    public int Count => positions.Count;

    public int Add(Vector3 position, Vector3 normal, Colour colour)
    {
        positions.Add(position);
        normals.Add(normal);
        colours.Add(colour);
        return positions.Count - 1;
    }

    public void Triangle(int a, int b, int c)
    {
        triangles.Add(a);
        triangles.Add(b);
        triangles.Add(c);
    }

    /// <summary>Adds a finished mesh, scaled, rotated about the vertical axis and moved.</summary>
    public void Add(Mesh mesh, Vector3 offset, float degrees, float size)
    {
        var rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, degrees * MathF.PI / 180);
        int first = Count;
        for (int i = 0; i < mesh.Positions.Length; i++)
            Add(offset + Vector3.Transform(mesh.Positions[i] * size, rotation),
                Vector3.Transform(mesh.Normals[i], rotation), mesh.Colours[i]);
        foreach (ushort index in mesh.Triangles) triangles.Add(first + index);
    }

    /// <summary>Adds a vertex that is shaded. It needs close neighbours, otherwise the shade would smear.</summary>
    public int AddShaded(Vector3 position, Vector3 normal, Colour colour)
    {
        shaded.Add(Count);
        return Add(position, normal, colour);
    }

    /// <summary>Darkens vertices by ambient occlusion. "exposure" returns 0 in a crease, 1 in the open.</summary>
    public void Shade(Func<Vector3, Vector3, float> exposure)
    {
        foreach (int i in shaded)
            colours[i] *= Colour.Lerp(OcclusionTint, Colour.White, exposure(positions[i], normals[i]));
    }

    /// <summary>Bends both sides backwards, by "depth" times the square of their distance from x.</summary>
    public void Bend(float x, float depth)
    {
        for (int i = 0; i < Count; i++)
        {
            float lateral = positions[i].X - x;
            positions[i] -= Vector3.UnitZ * depth * lateral * lateral;
            normals[i] += Vector3.UnitX * 2 * depth * lateral * normals[i].Z;
        }
    }

    public Bounds GetBounds(Matrix4x4 transform) =>
        positions.Aggregate(Bounds.None, (box, p) => box.With(Vector3.Transform(p, transform)));

    public Mesh Build(Matrix4x4 transform, bool matte) => new(
        [.. positions.Select(p => Vector3.Transform(p, transform))],
        [.. normals.Select(n => Vector3.Normalize(Vector3.TransformNormal(n, transform)))],
        [.. colours], [.. triangles.Select(i => checked((ushort)i))], matte);
}
