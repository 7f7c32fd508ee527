using System.Numerics;
using Engine;

namespace Content.Models;

/// <summary>Writes triangles of one colour each, cutting those that a border between colours crosses.</summary>
sealed class Surface(MeshBuilder mesh, Solid solid, IReadOnlyList<Vector3> positions, bool dense)
{
    readonly Colour[] colours = [.. positions.Select(solid.ColourAt)];
    readonly Dictionary<(Vector3, Colour), int> written = [];
    readonly Dictionary<(int, int), Vector3> cuts = [];

    public void Triangle(int a, int b, int c)
    {
        Colour ca = colours[a], cb = colours[b], cc = colours[c];
        if (ca == cb && cb == cc) Write(ca, positions[a], positions[b], positions[c]);
        else if (cb == cc) Split(a, b, c);
        else if (ca == cc) Split(b, c, a);
        else if (ca == cb) Split(c, a, b);
        else
        {
            var (ab, bc, ac) = (Cut(a, b), Cut(b, c), Cut(a, c));
            var middle = solid.OntoSurface((ab + bc + ac) / 3);
            Corner(a, ab, middle, ac);
            Corner(b, bc, middle, ab);
            Corner(c, ac, middle, bc);
        }
    }

    /// <summary>The first corner has another colour than the two others.</summary>
    void Split(int lone, int b, int c)
    {
        var (toB, toC) = (Cut(lone, b), Cut(lone, c));
        Write(colours[lone], positions[lone], toB, toC);
        Write(colours[b], toB, positions[b], positions[c]);
        Write(colours[b], toB, positions[c], toC);
    }

    void Corner(int corner, Vector3 next, Vector3 middle, Vector3 last)
    {
        Write(colours[corner], positions[corner], next, middle);
        Write(colours[corner], positions[corner], middle, last);
    }

    Vector3 Cut(int a, int b)
    {
        if (a > b) (a, b) = (b, a);
        if (cuts.TryGetValue((a, b), out var cut)) return cut;
        Vector3 from = positions[a], to = positions[b];
        for (int i = 0; i < 8; i++)
        {
            var half = (from + to) / 2;
            if (solid.ColourAt(half) == colours[a]) from = half; else to = half;
        }
        return cuts[(a, b)] = solid.OntoSurface((from + to) / 2);
    }

    void Write(Colour colour, Vector3 a, Vector3 b, Vector3 c) => mesh.Triangle(Vertex(a, colour), Vertex(b, colour), Vertex(c, colour));

    int Vertex(Vector3 position, Colour colour)
    {
        if (!written.TryGetValue((position, colour), out int index))
            written[(position, colour)] = index = dense ? mesh.AddDense(position, solid.Normal(position), colour) : mesh.Add(position, solid.Normal(position), colour);
        return index;
    }
}
