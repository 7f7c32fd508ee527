using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>A dashed circle or square on the ground. It stays sharp at any size, and covers no more of the screen than its line.</summary>
public sealed class GroundLine : Component
{
    // set by the template
    public bool Square;
    public float Across = 1, Width = 0.01f;
    /// <summary>So many pieces make the whole way round; of every four the last is left out.</summary>
    public int Pieces = 160;
    public Colour Colour = Colour.White;

    protected override void OnCreate()
    {
        List<Vector3> corners = [];
        List<ushort> triangles = [];
        for (int i = 0; i < Pieces; i++)
        {
            if (i % 4 == 3) continue;
            foreach (int corner in (ReadOnlySpan<int>)[0, 3, 1, 0, 2, 3]) triangles.Add((ushort)(corners.Count + corner));
            float outer = Across / 2, inner = outer - Width;
            corners.AddRange([Way(i) * inner, Way(i) * outer, Way(i + 1) * inner, Way(i + 1) * outer]);
        }
        var shape = new Node("Line", Node) { LocalPosition = new(0, 0.01f, 0) }.Add<MeshShape>();
        shape.Mesh = new([.. corners], [.. corners.Select(static _ => Vector3.UnitY)],
            [.. corners.Select(static _ => Colour.White)], [.. triangles], true);
        shape.Tint = Colour;
    }

    Vector3 Way(int piece)
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau * piece / Pieces);
        return new Vector3(cos, 0, sin) / (Square ? Math.Max(Math.Abs(sin), Math.Abs(cos)) : 1);
    }
}
