using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>The yellow grid on which trees and buildings are placed.</summary>
public class GridMesh : Component
{
    public const int Cells = 10;

    /// <summary>Of a cell.</summary>
    const float HalfLine = 0.008f;

    static readonly Colour yellow = new(255, 235, 4);

    /// <summary>Spans from its corner towards +x and +z. A cell size of 0 hides it.</summary>
    public void ShowGrid(Vector3 pos, float gridSize)
    {
        var shape = Node.GetOrAdd<MeshShape>();
        shape.Mesh ??= Lines();
        (Node.Position, Node.LocalScale, shape.Enabled) = (pos, new(Math.Max(gridSize, 1)), gridSize > 0);
    }

    static Mesh Lines()
    {
        List<Vector3> corners = [];
        List<ushort> triangles = [];
        for (int i = 0; i <= Cells; i++)
        {
            Strip(i - HalfLine, 0, i + HalfLine, Cells);
            Strip(0, i - HalfLine, Cells, i + HalfLine);
        }
        return new([.. corners], [.. corners.Select(static _ => Vector3.UnitY)], [.. corners.Select(static _ => yellow)], [.. triangles], matte: true);

        void Strip(float west, float south, float east, float north)
        {
            triangles.AddRange(((int[])[0, 1, 2, 0, 2, 3]).Select(corner => (ushort)(corners.Count + corner)));
            corners.AddRange([new(west, 0, south), new(west, 0, north), new(east, 0, north), new(east, 0, south)]);
        }
    }
}
