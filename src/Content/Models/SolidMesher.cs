using System.Numerics;

namespace Content.Models;

/// <summary>
/// Wraps a solid in triangles: one vertex in every cell of a grid that its surface crosses, and crisp borders between
/// colours.
/// </summary>
sealed class SolidMesher
{
    readonly Solid solid;
    readonly float cell;
    readonly Vector3 low;
    readonly int nx, ny, nz;
    /// <summary>By the grid's points: how far the surface is, below 0 inside.</summary>
    readonly float[] field;
    readonly int[] vertexOf;
    readonly List<Vector3> positions = [];

    public static void Add(MeshBuilder mesh, Solid solid, float cell)
    {
        var grid = new SolidMesher(solid, cell);
        grid.Measure();
        grid.PlaceVertices();
        grid.Join(new(mesh, solid, grid.positions, true));
    }

    /// <summary>Whether some of the solid is too thin for the grid: two of its surfaces would share a vertex.</summary>
    public static bool Tears(Solid solid, float cell)
    {
        // a grid takes time, and both sides of what is thicker than two cells never cross one
        if (solid.Bodies.All(body => body.Thinnest >= cell)) return false;
        var grid = new SolidMesher(solid, cell);
        grid.Measure();
        for (int z = 0; z < grid.nz - 1; z++)
            for (int y = 0; y < grid.ny - 1; y++)
                for (int x = 0; x < grid.nx - 1; x++)
                    if (grid.Groups(x, y, z) > 2) return true;
        return false;
    }

    SolidMesher(Solid solid, float cell)
    {
        this.solid = solid;
        this.cell = cell;
        low = solid.Bounds.Low - new Vector3(cell * 2.5f);
        var size = (solid.Bounds.High + new Vector3(cell * 2.5f) - low) / cell;
        nx = (int)size.X + 2;
        ny = (int)size.Y + 2;
        nz = (int)size.Z + 2;
        field = new float[nx * ny * nz];
        vertexOf = new int[nx * ny * nz];
    }

    int At(int x, int y, int z) => x + nx * (y + ny * z);

    void Measure()
    {
        for (int z = 0; z < nz; z++)
            for (int y = 0; y < ny; y++)
                for (int x = 0; x < nx; x++)
                    field[At(x, y, z)] = solid.Distance(low + new Vector3(x, y, z) * cell);
    }

    void PlaceVertices()
    {
        for (int z = 0; z < nz - 1; z++)
            for (int y = 0; y < ny - 1; y++)
                for (int x = 0; x < nx - 1; x++)
                {
                    if (Crossing(x, y, z) is not { } middle) continue;
                    vertexOf[At(x, y, z)] = positions.Count;
                    positions.Add(solid.OntoSurface(low + (new Vector3(x, y, z) + middle) * cell));
                }
    }

    /// <summary>The middle of where the surface crosses a cell's edges, if it does.</summary>
    Vector3? Crossing(int x, int y, int z)
    {
        Vector3 sum = default;
        int crossings = 0;
        foreach (var (from, to) in Edges)
        {
            float a = FieldAt(x, y, z, from);
            float b = FieldAt(x, y, z, to);
            if (a < 0 == b < 0) continue;
            sum += Vector3.Lerp(from, to, a / (a - b));
            crossings++;
        }
        return crossings == 0 ? null : sum / crossings;
    }

    /// <summary>So many groups a cell's corners form, joined by the edges that the surface does not cross.</summary>
    int Groups(int x, int y, int z)
    {
        Span<int> groupOf = [0, 1, 2, 3, 4, 5, 6, 7];
        int groups = 8;
        foreach (var (from, to) in Edges)
        {
            int one = groupOf[(int)(from.X + 2 * from.Y + 4 * from.Z)];
            int other = groupOf[(int)(to.X + 2 * to.Y + 4 * to.Z)];
            if (one == other || FieldAt(x, y, z, from) < 0 != FieldAt(x, y, z, to) < 0) continue;
            groupOf.Replace(other, one);
            groups--;
        }
        return groups;
    }

    float FieldAt(int x, int y, int z, Vector3 corner) =>
        field[At(x + (int)corner.X, y + (int)corner.Y, z + (int)corner.Z)];

    /// <summary>Around every line of the grid that the surface crosses lie four cells with a vertex each.</summary>
    void Join(Surface surface)
    {
        for (int z = 1; z < nz - 1; z++)
            for (int y = 1; y < ny - 1; y++)
                for (int x = 1; x < nx - 1; x++)
                {
                    int here = At(x, y, z);
                    Quad(surface, here, At(x + 1, y, z), At(x, y - 1, z - 1), At(x, y, z - 1), here, At(x, y - 1, z));
                    Quad(surface, here, At(x, y + 1, z), At(x - 1, y, z - 1), At(x - 1, y, z), here, At(x, y, z - 1));
                    Quad(surface, here, At(x, y, z + 1), At(x - 1, y - 1, z), At(x, y - 1, z), here, At(x - 1, y, z));
                }
    }

    void Quad(Surface surface, int from, int to, int a, int b, int c, int d)
    {
        bool inside = field[from] < 0;
        if (field[to] < 0 == inside) return;
        int i = vertexOf[a], j = vertexOf[b], k = vertexOf[c], l = vertexOf[d];
        if (!inside) (j, l) = (l, j);
        // the shorter diagonal follows the shape better
        if (Vector3.DistanceSquared(positions[i], positions[k]) <= Vector3.DistanceSquared(positions[j], positions[l]))
        {
            surface.Triangle(i, j, k);
            surface.Triangle(i, k, l);
        }
        else
        {
            surface.Triangle(i, j, l);
            surface.Triangle(j, k, l);
        }
    }

    static readonly (Vector3 From, Vector3 To)[] Edges =
    [
        (new(0, 0, 0), new(1, 0, 0)), (new(0, 1, 0), new(1, 1, 0)), (new(0, 0, 1), new(1, 0, 1)), (new(0, 1, 1), new(1, 1, 1)),
        (new(0, 0, 0), new(0, 1, 0)), (new(1, 0, 0), new(1, 1, 0)), (new(0, 0, 1), new(0, 1, 1)), (new(1, 0, 1), new(1, 1, 1)),
        (new(0, 0, 0), new(0, 0, 1)), (new(1, 0, 0), new(1, 0, 1)), (new(0, 1, 0), new(0, 1, 1)), (new(1, 1, 0), new(1, 1, 1)),
    ];
}
