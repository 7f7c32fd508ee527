using System.Numerics;
using Engine;

namespace Content.Models;

/// <summary>Writes triangles of one colour each, cutting those that a border between colours crosses.</summary>
/// <param name="normals">Of a skin that knows them better than its solid does; its cuts stay on its edges.</param>
sealed class Surface(MeshBuilder mesh, Solid solid, IReadOnlyList<Vector3> positions, bool dense, Vector3[]? normals = null)
{
    readonly record struct Point(Vector3 Place, Vector3 Normal);

    readonly Point[] points = [.. positions.Select((place, i) => new Point(place, normals?[i] ?? solid.Normal(place)))];
    readonly Colour[] colours = [.. positions.Select(solid.ColourAt)];
    readonly Dictionary<(Point, Colour), int> written = [];
    readonly Dictionary<(int, int), Point> cuts = [];

    public void Triangle(int a, int b, int c)
    {
        Colour ca = colours[a], cb = colours[b], cc = colours[c];
        if (ca == cb && cb == cc) Write(ca, points[a], points[b], points[c]);
        else if (cb == cc) Split(a, b, c);
        else if (ca == cc) Split(b, c, a);
        else if (ca == cb) Split(c, a, b);
        else
        {
            var ab = Cut(a, b);
            var bc = Cut(b, c);
            var ac = Cut(a, c);
            var middle = Between(Between(ab, bc, 0.5f), ac, 1 / 3f);
            Corner(a, ab, middle, ac);
            Corner(b, bc, middle, ab);
            Corner(c, ac, middle, bc);
        }
    }

    /// <summary>The first corner has another colour than the two others.</summary>
    void Split(int lone, int b, int c)
    {
        var toB = Cut(lone, b);
        var toC = Cut(lone, c);
        Write(colours[lone], points[lone], toB, toC);
        Write(colours[b], toB, points[b], points[c]);
        Write(colours[b], toB, points[c], toC);
    }

    void Corner(int corner, Point next, Point middle, Point last)
    {
        Write(colours[corner], points[corner], next, middle);
        Write(colours[corner], points[corner], middle, last);
    }

    Point Cut(int a, int b)
    {
        if (a > b) (a, b) = (b, a);
        if (cuts.TryGetValue((a, b), out var cut)) return cut;
        float from = 0, to = 1;
        for (int i = 0; i < 8; i++)
        {
            float half = (from + to) / 2;
            if (solid.ColourAt(Vector3.Lerp(positions[a], positions[b], half)) == colours[a]) from = half; else to = half;
        }
        return cuts[(a, b)] = Between(points[a], points[b], (from + to) / 2);
    }

    Point Between(Point a, Point b, float share)
    {
        var place = Vector3.Lerp(a.Place, b.Place, share);
        if (normals is not null) return new(place, Vector3.Normalize(Vector3.Lerp(a.Normal, b.Normal, share)));
        place = solid.OntoSurface(place);
        return new(place, solid.Normal(place));
    }

    void Write(Colour colour, Point a, Point b, Point c) => mesh.Triangle(Vertex(a, colour), Vertex(b, colour), Vertex(c, colour));

    int Vertex(Point point, Colour colour)
    {
        if (!written.TryGetValue((point, colour), out int index))
            written[(point, colour)] = index = dense
                ? mesh.AddDense(point.Place, point.Normal, colour)
                : mesh.Add(point.Place, point.Normal, colour);
        return index;
    }
}
