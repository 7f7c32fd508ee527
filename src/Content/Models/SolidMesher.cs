using System.Numerics;

namespace Content.Models;

/// <summary>Wraps a solid in triangles: one vertex in every cell of a grid that its surface crosses, and crisp borders between colours.</summary>
static class SolidMesher
{
    public static void Add(MeshBuilder mesh, Solid solid, float cell)
    {
        var low = solid.Bounds.Low - new Vector3(cell * 2.5f);
        var high = solid.Bounds.High + new Vector3(cell * 2.5f);
        int nx = (int)((high.X - low.X) / cell) + 2, ny = (int)((high.Y - low.Y) / cell) + 2, nz = (int)((high.Z - low.Z) / cell) + 2;
        int At(int x, int y, int z) => x + nx * (y + ny * z);

        var field = new float[nx * ny * nz];
        for (int z = 0; z < nz; z++)
            for (int y = 0; y < ny; y++)
                for (int x = 0; x < nx; x++)
                    field[At(x, y, z)] = solid.Distance(low + new Vector3(x, y, z) * cell);

        var positions = new List<Vector3>();
        var vertexOf = new int[field.Length];
        for (int z = 0; z < nz - 1; z++)
            for (int y = 0; y < ny - 1; y++)
                for (int x = 0; x < nx - 1; x++)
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
                    if (crossings == 0) continue;
                    vertexOf[At(x, y, z)] = positions.Count;
                    positions.Add(solid.OntoSurface(low + (new Vector3(x, y, z) + sum / crossings) * cell));
                }

        var surface = new Surface(mesh, solid, positions, true);
        for (int z = 1; z < nz - 1; z++)
            for (int y = 1; y < ny - 1; y++)
                for (int x = 1; x < nx - 1; x++)
                {
                    bool inside = field[At(x, y, z)] < 0;
                    void Quad(int neighbour, int a, int b, int c, int d)
                    {
                        if (field[neighbour] < 0 == inside) return;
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
                    Quad(At(x + 1, y, z), At(x, y - 1, z - 1), At(x, y, z - 1), At(x, y, z), At(x, y - 1, z));
                    Quad(At(x, y + 1, z), At(x - 1, y, z - 1), At(x - 1, y, z), At(x, y, z), At(x, y, z - 1));
                    Quad(At(x, y, z + 1), At(x - 1, y - 1, z), At(x, y - 1, z), At(x, y, z), At(x - 1, y, z));
                }
    }

    static readonly (Vector3 From, Vector3 To)[] Edges =
    [
        (new(0, 0, 0), new(1, 0, 0)), (new(0, 1, 0), new(1, 1, 0)), (new(0, 0, 1), new(1, 0, 1)), (new(0, 1, 1), new(1, 1, 1)),
        (new(0, 0, 0), new(0, 1, 0)), (new(1, 0, 0), new(1, 1, 0)), (new(0, 0, 1), new(0, 1, 1)), (new(1, 0, 1), new(1, 1, 1)),
        (new(0, 0, 0), new(0, 0, 1)), (new(1, 0, 0), new(1, 0, 1)), (new(0, 1, 0), new(0, 1, 1)), (new(1, 1, 0), new(1, 1, 1)),
    ];
}
