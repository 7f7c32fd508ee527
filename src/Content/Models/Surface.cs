using System.Numerics;
using Engine;

namespace Content.Models;

/// <summary>Adds triangles of a single colour each to a mesh, splitting those that cross a colour border.</summary>
/// <param name="normals">
/// The normals at the positions; null computes them from the solid. If they are given, vertices added by a split stay
/// on the edge instead of being moved onto the surface of the solid.
/// </param>
sealed class Surface(MeshBuilder mesh, SignedDistanceField solid, IReadOnlyList<Vector3> positions, bool isShaded,
    Vector3[]? normals = null)
{
    readonly record struct Point(Vector3 Position, Vector3 Normal);

    readonly Point[] points =
        [.. positions.Select((position, i) => new Point(position, normals?[i] ?? solid.Normal(position)))];
    readonly Colour[] colours = [.. positions.Select(solid.ColourAt)];
    readonly Dictionary<(Point, Colour), int> vertices = [];
    readonly Dictionary<(int, int), Point> borderPoints = [];

    public void AddTriangle(int a, int b, int c)
    {
        Colour ca = colours[a], cb = colours[b], cc = colours[c];
        if (ca == cb && cb == cc) AddUniformTriangle(ca, points[a], points[b], points[c]);
        else if (cb == cc) Split(a, b, c);
        else if (ca == cc) Split(b, c, a);
        else if (ca == cb) Split(c, a, b);
        else
        {
            var ab = FindBorder(a, b);
            var bc = FindBorder(b, c);
            var ac = FindBorder(a, c);
            var middle = PointBetween(PointBetween(ab, bc, 0.5f), ac, 1 / 3f);
            AddCorner(a, ab, middle, ac);
            AddCorner(b, bc, middle, ab);
            AddCorner(c, ac, middle, bc);
        }
    }

    /// <summary>Splits a triangle whose first vertex has a different colour from the other two.</summary>
    void Split(int lone, int b, int c)
    {
        var toB = FindBorder(lone, b);
        var toC = FindBorder(lone, c);
        AddUniformTriangle(colours[lone], points[lone], toB, toC);
        AddUniformTriangle(colours[b], toB, points[b], points[c]);
        AddUniformTriangle(colours[b], toB, points[c], toC);
    }

    void AddCorner(int corner, Point next, Point middle, Point last)
    {
        AddUniformTriangle(colours[corner], points[corner], next, middle);
        AddUniformTriangle(colours[corner], points[corner], middle, last);
    }

    Point FindBorder(int a, int b)
    {
        if (a > b) (a, b) = (b, a);
        if (borderPoints.TryGetValue((a, b), out var cut)) return cut;
        float from = 0, to = 1;
        for (int i = 0; i < 8; i++)
        {
            float middle = (from + to) / 2;
            if (solid.ColourAt(Vector3.Lerp(positions[a], positions[b], middle)) == colours[a]) from = middle;
            else to = middle;
        }
        return borderPoints[(a, b)] = PointBetween(points[a], points[b], (from + to) / 2);
    }

    Point PointBetween(Point a, Point b, float t)
    {
        var position = Vector3.Lerp(a.Position, b.Position, t);
        if (normals is not null) return new(position, Vector3.Normalize(Vector3.Lerp(a.Normal, b.Normal, t)));
        position = solid.ProjectToSurface(position);
        return new(position, solid.Normal(position));
    }

    void AddUniformTriangle(Colour colour, Point a, Point b, Point c) =>
        mesh.AddTriangle(FindOrAddVertex(a, colour), FindOrAddVertex(b, colour), FindOrAddVertex(c, colour));

    int FindOrAddVertex(Point point, Colour colour)
    {
        if (!vertices.TryGetValue((point, colour), out int index))
            vertices[(point, colour)] = index = isShaded
                ? mesh.AddShaded(point.Position, point.Normal, colour)
                : mesh.Add(point.Position, point.Normal, colour);
        return index;
    }
}
