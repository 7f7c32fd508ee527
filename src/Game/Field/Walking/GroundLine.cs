using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>A dashed circle or square on the ground. As a mesh it is sharp at any size, and cheap to draw.</summary>
public sealed class GroundLine : Component
{
    // set by the template
    public bool Square;
    public float Across = 1, Width = 0.01f;
    /// <summary>Number of segments in the whole outline. Every fourth is left out.</summary>
    public int Pieces = 160;
    public Colour Colour = Colour.White;

    protected override void OnCreate()
    {
        List<Vector3> vertices = [];
        List<ushort> triangles = [];
        for (int i = 0; i < Pieces; i++)
        {
            if (i % 4 == 3) continue;
            foreach (int index in (ReadOnlySpan<int>)[0, 3, 1, 0, 2, 3])
                triangles.Add((ushort)(vertices.Count + index));
            float outer = Across / 2, inner = outer - Width;
            vertices.AddRange([PointAt(i) * inner, PointAt(i) * outer, PointAt(i + 1) * inner,
                PointAt(i + 1) * outer]);
        }
        var shape = new Node("Line", Node) { LocalPosition = new(0, 0.01f, 0) }.Add<MeshShape>();
        shape.Mesh = new([.. vertices], [.. vertices.Select(static _ => Vector3.UnitY)],
            [.. vertices.Select(static _ => Colour.White)], [.. triangles], matte: true);
        shape.Tint = Colour;
    }

    /// <summary>Returns the point where a segment begins, on an outline around the origin from -1 to 1.</summary>
    Vector3 PointAt(int piece)
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau * piece / Pieces);
        return new Vector3(cos, 0, sin) / (Square ? Math.Max(Math.Abs(sin), Math.Abs(cos)) : 1);
    }
}
