using System.Numerics;

namespace Content.Models;

/// <summary>
/// Builds the mesh of a shape that blends with no other, with far fewer triangles than a grid needs: boxes from their
/// corners, all others in rows around an axis.
/// </summary>
static class PrimitiveMesher
{
    /// <summary>
    /// True if the shape can be built without a grid. Painted boxes and drums cannot: paint needs vertices inside it,
    /// which their flat sides do not have.
    /// </summary>
    public static bool Supports(in Shape shape, bool painted) =>
        !painted || shape.Kind is not (ShapeKind.Box or ShapeKind.Drum);

    public static void Add(MeshBuilder mesh, Shape shape, List<Shape> paints, float detail)
    {
        var solid = new SignedDistanceField([shape, .. paints]);
        if (shape.Kind == ShapeKind.Box) AddBox(mesh, shape, solid);
        else AddRows(mesh, shape, solid, paints.Count > 0 ? detail * 1.5f : detail);
    }

    static void AddBox(MeshBuilder mesh, Shape s, SignedDistanceField solid)
    {
        // three vertices at every corner, one for each side that meets there;
        // the number of a corner has a bit for each axis, which is set on its high side
        var positions = new List<Vector3>();
        float edgeRadius = MathF.Max(s.R, 0.004f);
        for (int corner = 0; corner < 8; corner++)
        {
            var direction = new Vector3((corner & 1) * 2 - 1, (corner & 2) - 1, (corner & 4) / 2 - 1);
            for (int side = 0; side < 3; side++)
            {
                var inner = s.B - new Vector3(edgeRadius);
                inner[side] += edgeRadius;
                positions.Add(s.A + Vector3.Transform(direction * inner, s.Turn));
            }
        }
        var surface = new Surface(mesh, solid, positions, isShaded: false);
        for (int side = 0; side < 3; side++)
        {
            int second = (side + 1) % 3;
            int third = (side + 2) % 3;
            int u = 1 << second;
            int v = 1 << third;
            int w = 1 << side;
            for (int high = 0; high <= w; high += w)
                AddQuad(high, side, high + u, side, high + u + v, side, high + v, side);
            // the edges along w, between the two other sides
            foreach (int edge in (int[])[0, u, v, u + v])
                AddQuad(edge, second, edge + w, second, edge + w, third, edge, third);
        }
        for (int corner = 0; corner < 8; corner++)
            AddTriangle(surface, solid, positions, corner * 3, corner * 3 + 1, corner * 3 + 2);

        void AddQuad(int a, int sideA, int b, int sideB, int c, int sideC, int d, int sideD)
        {
            AddTriangle(surface, solid, positions, a * 3 + sideA, b * 3 + sideB, c * 3 + sideC);
            AddTriangle(surface, solid, positions, a * 3 + sideA, c * 3 + sideC, d * 3 + sideD);
        }
    }

    /// <summary>Adds a triangle, ordering its vertices so that it faces outwards.</summary>
    static void AddTriangle(Surface surface, SignedDistanceField solid, List<Vector3> positions, int a, int b, int c)
    {
        if (a == b || b == c || a == c) return;
        var outwards = Vector3.Cross(positions[b] - positions[a], positions[c] - positions[a]);
        if (Vector3.Dot(outwards, solid.Normal((positions[a] + positions[b] + positions[c]) / 3)) < 0) (b, c) = (c, b);
        surface.AddTriangle(a, b, c);
    }

    static void AddRows(MeshBuilder mesh, Shape shape, SignedDistanceField solid, float detail)
    {
        int vertexCount = Math.Max(
            Form.CountVertices(MaxRadius(shape) * detail),
            shape.Kind == ShapeKind.Ring ? 12 : 6);
        var (rows, toPosition) = shape.Kind switch
        {
            ShapeKind.Ball => BallRows(shape, vertexCount),
            ShapeKind.Rod => RodRows(shape),
            ShapeKind.Drum => DrumRows(shape),
            _ => RingRows(shape, detail),
        };
        bool closed = shape.Kind == ShapeKind.Ring;

        var positions = new List<Vector3>();
        var starts = new List<int>();
        foreach (var row in rows)
        {
            starts.Add(positions.Count);
            int count = row.X < 1e-5f ? 1 : vertexCount;
            for (int i = 0; i < count; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / vertexCount);
                positions.Add(toPosition(new(row.X * cos, row.X * sin, row.Y)));
            }
        }
        starts.Add(positions.Count);

        var surface = new Surface(mesh, solid, positions, isShaded: false);
        for (int r = 0; r < rows.Length - (closed ? 0 : 1); r++)
        {
            int next = (r + 1) % rows.Length;
            int VertexIndex(int row, int i) =>
                starts[row] + (starts[row + 1] - starts[row] == 1 ? 0 : i % vertexCount);
            for (int i = 0; i < vertexCount; i++)
            {
                AddTriangle(surface, solid, positions,
                    VertexIndex(r, i), VertexIndex(r, i + 1), VertexIndex(next, i + 1));
                AddTriangle(surface, solid, positions,
                    VertexIndex(r, i), VertexIndex(next, i + 1), VertexIndex(next, i));
            }
        }
    }

    static float MaxRadius(in Shape s) => s.Kind switch
    {
        ShapeKind.Ball => (s.B.X + s.B.Y + s.B.Z - s.Thickness) / 2, // the mean of the two larger radii
        ShapeKind.Rod => MathF.Max(s.R, s.R2),
        ShapeKind.Drum => s.B.X,
        _ => s.R + s.R2,
    };

    // Each method returns the rows (distance from the axis, height along it) and a function that maps a point around
    // the axis to its position.

    static (Vector2[], Func<Vector3, Vector3>) BallRows(Shape s, int vertexCount)
    {
        // an even number for a flat ball, so that one row is its rim
        int steps = Math.Max(s.Thickness < MaxRadius(s) * 0.4f ? vertexCount / 6 * 2 : vertexCount / 2, 4);
        var rows = Enumerable.Range(0, steps + 1).Select(i => ArcPoint(i * 180f / steps)).ToArray();
        // the axis is the thinnest direction, so that the rim of a flat ball is a single row
        return (rows, ToPosition);

        Vector3 ToPosition(Vector3 p)
        {
            var unit = s.B.X == s.Thickness ? new Vector3(p.Z, p.X, p.Y)
                : s.B.Y == s.Thickness ? new(p.Y, p.Z, p.X)
                : p;
            return s.A + Vector3.Transform(unit * s.B, s.Turn);
        }
    }

    static (Vector2[], Func<Vector3, Vector3>) RodRows(Shape s)
    {
        Vector3 along = s.B - s.A;
        Vector3 axis = Vector3.Normalize(along);
        var side = Vector3.Normalize(Vector3.Cross(axis, MathF.Abs(axis.Y) < 0.8f ? Vector3.UnitY : Vector3.UnitX));
        var other = Vector3.Cross(axis, side);
        int steps = MathF.Max(s.R, s.R2) > 0.06f ? 3 : 2;
        var rows = new List<Vector2>();
        for (int i = 0; i <= steps; i++) rows.Add(ArcPoint(i * 90f / steps) * s.R);
        for (int i = 0; i <= steps; i++)
            rows.Add(ArcPoint(90 + i * 90f / steps) * s.R2 + new Vector2(0, along.Length()));
        return ([.. rows], p => s.A + side * p.X + other * p.Y + axis * p.Z);
    }

    static (Vector2[], Func<Vector3, Vector3>) DrumRows(Shape s)
    {
        float radius = s.B.X;
        float high = s.B.Y;
        float edgeRadius = MathF.Max(s.R, 0.004f);
        Vector2[] rows =
        [
            new(0, -high), new(radius - edgeRadius, -high), new(radius, edgeRadius - high),
            new(radius, high - edgeRadius), new(radius - edgeRadius, high), new(0, high),
        ];
        return (rows, p => s.A + Vector3.Transform(new(p.X, p.Z, p.Y), s.Turn));
    }

    static (Vector2[], Func<Vector3, Vector3>) RingRows(Shape s, float detail)
    {
        int steps = Math.Clamp((int)(26 * MathF.Sqrt(s.R2 * detail)), 4, 10);
        var rows = Enumerable.Range(0, steps)
            .Select(i => ArcPoint(i * 360f / steps) * s.R2 + new Vector2(s.R, 0))
            .ToArray();
        return (rows, p => s.A + Vector3.Transform(new(p.X, p.Z, p.Y), s.Turn));
    }

    /// <summary>Returns a point of the unit circle: 0 degrees is the lower pole, 90 the side.</summary>
    static Vector2 ArcPoint(float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        return new(MathF.Abs(sin) < 1e-6f ? 0 : sin, -cos);
    }
}
