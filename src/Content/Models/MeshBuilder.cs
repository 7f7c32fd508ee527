using System.Numerics;
using Engine;
using Engine.Models;

namespace Content.Models;

/// <summary>Collects vertices and triangles.</summary>
sealed class MeshBuilder
{
    /// <summary>Shade leans to violet, so that the toys stay warm.</summary>
    static readonly Colour Crease = new(173, 143, 184);

    readonly List<Vector3> positions = [], normals = [];
    readonly List<Colour> colours = [];
    readonly List<int> triangles = [], dense = [];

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

    /// <summary>Adds a finished mesh, turned about the upright axis, sized and moved.</summary>
    public void Add(Mesh mesh, Vector3 at, float degrees, float size)
    {
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, degrees * MathF.PI / 180);
        int first = Count;
        for (int i = 0; i < mesh.Positions.Length; i++)
            Add(at + Vector3.Transform(mesh.Positions[i] * size, turn), Vector3.Transform(mesh.Normals[i], turn), mesh.Colours[i]);
        foreach (ushort index in mesh.Triangles) triangles.Add(first + index);
    }

    /// <summary>A vertex with close neighbours, which can carry shade without smearing it.</summary>
    public int AddDense(Vector3 position, Vector3 normal, Colour colour)
    {
        dense.Add(Count);
        return Add(position, normal, colour);
    }

    /// <summary>Darkens what lies in creases: "open" tells how much of the sky a point sees, from 0 to 1.</summary>
    public void Shade(Func<Vector3, Vector3, float> open)
    {
        foreach (int i in dense) colours[i] *= Colour.Lerp(Crease, Colour.White, open(positions[i], normals[i]));
    }

    /// <summary>Draws both sides back, by "depth" times the square of their distance from x.</summary>
    public void Bend(float x, float depth)
    {
        for (int i = 0; i < Count; i++)
        {
            float aside = positions[i].X - x;
            positions[i] -= Vector3.UnitZ * depth * aside * aside;
            normals[i] += Vector3.UnitX * 2 * depth * aside * normals[i].Z;
        }
    }

    public Bounds Around(Matrix4x4 stance) => positions.Aggregate(Bounds.None, (box, p) => box.With(Vector3.Transform(p, stance)));

    public Mesh Build(Matrix4x4 stance, bool matte) => new(
        [.. positions.Select(p => Vector3.Transform(p, stance))],
        [.. normals.Select(n => Vector3.Normalize(Vector3.TransformNormal(n, stance)))],
        [.. colours], [.. triangles.Select(i => checked((ushort)i))], matte);
}
