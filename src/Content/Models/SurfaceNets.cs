using System.Numerics;

namespace Content.Models;

/// <summary>
/// Builds the mesh of a solid by the surface nets method: a vertex in every cell of a grid that the surface crosses.
/// Borders between colours are sharp.
/// </summary>
sealed class SurfaceNets
{
    readonly SignedDistanceField solid;
    readonly float cellSize;
    readonly Vector3 low;
    /// <summary>The number of grid points along each axis.</summary>
    readonly int nx, ny, nz;
    /// <summary>The distance to the surface at each point of the grid, negative inside.</summary>
    readonly float[] field;
    /// <summary>The vertex of each cell that the surface crosses. A cell has the index of its low corner.</summary>
    readonly int[] vertexOf;
    readonly List<Vector3> positions = [];

    public static void Add(MeshBuilder mesh, SignedDistanceField solid, float cellSize)
    {
        var grid = new SurfaceNets(solid, cellSize);
        grid.SampleField();
        grid.PlaceVertices();
        grid.AddQuads(new(mesh, solid, grid.positions, isShaded: true));
    }

    /// <summary>True if part of the solid is too thin for the grid: two of its surfaces share a vertex.</summary>
    public static bool IsTooThin(SignedDistanceField solid, float cellSize)
    {
        // measuring takes time, and the two sides of a shape at least two cells thick never cross the same cell
        if (solid.Bodies.All(body => body.MinThickness >= cellSize)) return false;
        var grid = new SurfaceNets(solid, cellSize);
        grid.SampleField();
        for (int z = 0; z < grid.nz - 1; z++)
            for (int y = 0; y < grid.ny - 1; y++)
                for (int x = 0; x < grid.nx - 1; x++)
                    if (grid.CountGroups(x, y, z) > 2) return true;
        return false;
    }

    SurfaceNets(SignedDistanceField solid, float cellSize)
    {
        this.solid = solid;
        this.cellSize = cellSize;
        low = solid.Bounds.Low - new Vector3(cellSize * 2.5f);
        var size = (solid.Bounds.High + new Vector3(cellSize * 2.5f) - low) / cellSize;
        nx = (int)size.X + 2;
        ny = (int)size.Y + 2;
        nz = (int)size.Z + 2;
        field = new float[nx * ny * nz];
        vertexOf = new int[nx * ny * nz];
    }

    int IndexOf(int x, int y, int z) => x + nx * (y + ny * z);

    void SampleField()
    {
        for (int z = 0; z < nz; z++)
            for (int y = 0; y < ny; y++)
                for (int x = 0; x < nx; x++)
                    field[IndexOf(x, y, z)] = solid.Distance(low + new Vector3(x, y, z) * cellSize);
    }

    void PlaceVertices()
    {
        for (int z = 0; z < nz - 1; z++)
            for (int y = 0; y < ny - 1; y++)
                for (int x = 0; x < nx - 1; x++)
                {
                    if (FindCrossing(x, y, z) is not { } middle) continue;
                    vertexOf[IndexOf(x, y, z)] = positions.Count;
                    positions.Add(solid.ProjectToSurface(low + (new Vector3(x, y, z) + middle) * cellSize));
                }
    }

    /// <summary>Returns the mean of the points where the surface crosses a cell's edges, or null.</summary>
    Vector3? FindCrossing(int x, int y, int z)
    {
        Vector3 sum = default;
        int crossings = 0;
        foreach (var (from, to) in Edges)
        {
            float a = FieldAt(x, y, z, from);
            float b = FieldAt(x, y, z, to);
            if ((a < 0) == (b < 0)) continue;
            sum += Vector3.Lerp(from, to, a / (a - b));
            crossings++;
        }
        return crossings == 0 ? null : sum / crossings;
    }

    /// <summary>Counts the groups of corners that are connected by edges which the surface does not cross.</summary>
    int CountGroups(int x, int y, int z)
    {
        Span<int> groupOf = [0, 1, 2, 3, 4, 5, 6, 7];
        int groups = 8;
        foreach (var (from, to) in Edges)
        {
            int one = groupOf[(int)(from.X + 2 * from.Y + 4 * from.Z)];
            int other = groupOf[(int)(to.X + 2 * to.Y + 4 * to.Z)];
            if (one == other || (FieldAt(x, y, z, from) < 0) != (FieldAt(x, y, z, to) < 0)) continue;
            groupOf.Replace(other, one);
            groups--;
        }
        return groups;
    }

    float FieldAt(int x, int y, int z, Vector3 corner) =>
        field[IndexOf(x + (int)corner.X, y + (int)corner.Y, z + (int)corner.Z)];

    /// <summary>Adds a quad for each grid edge that the surface crosses, joining the four cells around it.</summary>
    void AddQuads(Surface surface)
    {
        for (int z = 1; z < nz - 1; z++)
            for (int y = 1; y < ny - 1; y++)
                for (int x = 1; x < nx - 1; x++)
                {
                    int here = IndexOf(x, y, z);
                    AddQuad(surface, here, IndexOf(x + 1, y, z),
                        IndexOf(x, y - 1, z - 1), IndexOf(x, y, z - 1), here, IndexOf(x, y - 1, z));
                    AddQuad(surface, here, IndexOf(x, y + 1, z),
                        IndexOf(x - 1, y, z - 1), IndexOf(x - 1, y, z), here, IndexOf(x, y, z - 1));
                    AddQuad(surface, here, IndexOf(x, y, z + 1),
                        IndexOf(x - 1, y - 1, z), IndexOf(x, y - 1, z), here, IndexOf(x - 1, y, z));
                }
    }

    void AddQuad(Surface surface, int from, int to, int a, int b, int c, int d)
    {
        bool inside = field[from] < 0;
        if ((field[to] < 0) == inside) return;
        int i = vertexOf[a], j = vertexOf[b], k = vertexOf[c], l = vertexOf[d];
        if (!inside) (j, l) = (l, j);
        // the shorter diagonal follows the shape better
        if (Vector3.DistanceSquared(positions[i], positions[k]) <= Vector3.DistanceSquared(positions[j], positions[l]))
        {
            surface.AddTriangle(i, j, k);
            surface.AddTriangle(i, k, l);
        }
        else
        {
            surface.AddTriangle(i, j, l);
            surface.AddTriangle(j, k, l);
        }
    }

    /// <summary>The edges of a cell.</summary>
    static readonly (Vector3 From, Vector3 To)[] Edges =
    [
        (new(0, 0, 0), new(1, 0, 0)), (new(0, 1, 0), new(1, 1, 0)),
        (new(0, 0, 1), new(1, 0, 1)), (new(0, 1, 1), new(1, 1, 1)),
        (new(0, 0, 0), new(0, 1, 0)), (new(1, 0, 0), new(1, 1, 0)),
        (new(0, 0, 1), new(0, 1, 1)), (new(1, 0, 1), new(1, 1, 1)),
        (new(0, 0, 0), new(0, 0, 1)), (new(1, 0, 0), new(1, 0, 1)),
        (new(0, 1, 0), new(0, 1, 1)), (new(1, 1, 0), new(1, 1, 1)),
    ];
}
