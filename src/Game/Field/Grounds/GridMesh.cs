using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>The golden grid on which trees and buildings are placed. Occupied cells are red.</summary>
public class GridMesh : Component
{
    public const int Cells = 10;

    /// <summary>Half the width of a line, as a fraction of a cell.</summary>
    const float HalfLineWidth = 0.008f;

    static readonly Colour gold = new(245, 184, 61);
    static readonly Colour red = new(229, 72, 77, 130);
    static readonly Mesh cell = CreateMesh([(0.03f, 0.03f, 0.97f, 0.97f)], Colour.White);

    /// <summary>Shows the grid from one corner towards +x and +z. A cell size of 0 hides it.</summary>
    /// <param name="occupied">The centres of the occupied cells.</param>
    public void ShowGrid(Vector3 pos, float gridSize, IEnumerable<Vector3>? occupied = null)
    {
        var shape = Node.GetOrAdd<MeshShape>();
        shape.Mesh ??= CreateMesh(Enumerable.Range(0, Cells + 1).SelectMany(static i =>
            ((float, float, float, float)[])[(i - HalfLineWidth, 0, i + HalfLineWidth, Cells),
                (0, i - HalfLineWidth, Cells, i + HalfLineWidth)]), gold);
        Node.Position = pos;
        Node.LocalScale = new(Math.Max(gridSize, 1));
        shape.Enabled = gridSize > 0;
        Node.DestroyChildren();
        foreach (var centre in occupied ?? [])
        {
            // the corner of the occupied cell, in cells from the grid's corner
            var corner = (centre - pos) / gridSize - new Vector3(0.5f);
            if (corner is not { X: > -0.5f and < Cells - 0.5f, Z: > -0.5f and < Cells - 0.5f }) continue;
            var mark = new Node("Taken", Node) { LocalPosition = corner with { Y = 0 } }.Add<MeshShape>();
            mark.Mesh = cell;
            mark.Tint = red;
        }
    }

    static Mesh CreateMesh(IEnumerable<(float West, float South, float East, float North)> strips, Colour colour)
    {
        List<Vector3> vertices = [];
        List<ushort> triangles = [];
        foreach (var (west, south, east, north) in strips)
        {
            triangles.AddRange(((int[])[0, 1, 2, 0, 2, 3]).Select(index => (ushort)(vertices.Count + index)));
            vertices.AddRange([new(west, 0, south), new(west, 0, north), new(east, 0, north), new(east, 0, south)]);
        }
        return new([.. vertices], [.. vertices.Select(static _ => Vector3.UnitY)], [.. vertices.Select(_ => colour)],
            [.. triangles], matte: true);
    }
}
