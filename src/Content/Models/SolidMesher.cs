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
            float a = field[At(x + (int)from.X, y + (int)from.Y, z + (int)from.Z)];
            float b = field[At(x + (int)to.X, y + (int)to.Y, z + (int)to.Z)];
            if (a < 0 == b < 0) continue;
            sum += Vector3.Lerp(from, to, a / (a - b));
            crossings++;
        }
        return crossings == 0 ? null : sum / crossings;
    }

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
