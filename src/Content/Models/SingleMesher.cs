/*
 * Builds the mesh of a single shape directly from its geometry. Add picks the route: AddBox joins
 * 24 corner vertices, while AddRows asks Ball, Rod, Drum or Ring for a profile and sweeps it
 * around an axis. Both collect all positions before they create the Surface, then send their
 * triangles through Triangle, which settles the winding, so the code that lists corners need not
 * care about their order.
 */
using System.Numerics;

namespace Content.Models;

/// <summary>
/// Wraps a shape that melts into nothing in far fewer triangles than a grid needs: boxes by their corners, all others
/// in rows around an axis.
/// </summary>
static class SingleMesher
{
    /// <summary>Paint needs vertices inside it, which the flat sides of boxes and drums do not have.</summary>
    public static bool Takes(in Shape shape, bool painted) => !painted || shape.Kind is not (ShapeKind.Box or ShapeKind.Drum);

    /// <summary>
    /// The solid holds the paints as well as the shape. Painted shapes get half as much detail
    /// again, so that more vertices fall inside the paint.
    /// </summary>
    public static void Add(MeshBuilder mesh, Shape shape, List<Shape> paints, float detail)
    {
        var solid = new Solid([shape, .. paints]);
        if (shape.Kind == ShapeKind.Box) AddBox(mesh, shape, solid);
        else AddRows(mesh, shape, solid, paints.Count > 0 ? detail * 1.5f : detail);
    }

    static void AddBox(MeshBuilder mesh, Shape s, Solid solid)
    {
        // three vertices at every corner, one for each side that meets there
        var positions = new List<Vector3>();
        float round = MathF.Max(s.R, 0.004f);
        for (int corner = 0; corner < 8; corner++)
        {
            // Bits 0, 1 and 2 of the corner choose the sign of x, y and z: corner 5 is (1, -1, 1).
            var way = new Vector3((corner & 1) * 2 - 1, (corner & 2) - 1, (corner & 4) / 2 - 1);
            for (int side = 0; side < 3; side++)
            {
                var inner = s.B - new Vector3(round);
                // The vertex lies at full size along its own side's axis and is set in by the
                // rounding along the two others. The gaps this leaves become the bevels. Its index
                // is corner * 3 + side.
                inner[side] += round;
                positions.Add(s.A + Vector3.Transform(way * inner, s.Turn));
            }
        }
        var surface = new Surface(mesh, solid, positions, false);
        for (int side = 0; side < 3; side++)
        {
            // u, v and w are the corner bits of the three axes, so adding them moves from corner
            // to corner. For side 0 they are 2, 4 and 1, and its two faces are corners 0, 2, 6, 4
            // and 1, 3, 7, 5.
            int u = 1 << (side + 1) % 3;
            int v = 1 << (side + 2) % 3;
            int w = 1 << side;
            int next = (side + 1) % 3;
            for (int high = 0; high <= w; high += w) Quad(high, side, high + u, side, high + u + v, side, high + v, side);
            // the edges along w, between the two other sides
            foreach (int edge in (int[])[0, u, v, u + v]) Quad(edge, next, edge + w, next, edge + w, (side + 2) % 3, edge, (side + 2) % 3);
        }
        // Closes the small triangle left at each corner between its three vertices.
        for (int corner = 0; corner < 8; corner++) Triangle(surface, solid, positions, corner * 3, corner * 3 + 1, corner * 3 + 2);

        void Quad(int a, int sideA, int b, int sideB, int c, int sideC, int d, int sideD)
        {
            Triangle(surface, solid, positions, a * 3 + sideA, b * 3 + sideB, c * 3 + sideC);
            Triangle(surface, solid, positions, a * 3 + sideA, c * 3 + sideC, d * 3 + sideD);
        }
    }

    /// <summary>Turns the triangle to face outwards.</summary>
    static void Triangle(Surface surface, Solid solid, List<Vector3> positions, int a, int b, int c)
    {
        // Rows that shrink to a pole repeat one vertex, which leaves triangles without area.
        if (a == b || b == c || a == c) return;
        var outwards = Vector3.Cross(positions[b] - positions[a], positions[c] - positions[a]);
        if (Vector3.Dot(outwards, solid.Normal((positions[a] + positions[b] + positions[c]) / 3)) < 0) (b, c) = (c, b);
        surface.Triangle(a, b, c);
    }

    static void AddRows(MeshBuilder mesh, Shape shape, Solid solid, float detail)
    {
        // A ring needs more corners than the rest, as its hole is outlined by them too.
        int around = Math.Max(Form.Corners(Girth(shape) * detail), shape.Kind == ShapeKind.Ring ? 12 : 6);
        var (rows, place) = shape.Kind switch
        {
            ShapeKind.Ball => Ball(shape, around),
            ShapeKind.Rod => Rod(shape),
            ShapeKind.Drum => Drum(shape),
            _ => Ring(shape, detail),
        };
        bool closed = shape.Kind == ShapeKind.Ring;

        var positions = new List<Vector3>();
        var starts = new List<int>();
        foreach (var row in rows)
        {
            starts.Add(positions.Count);
            // A row on the axis is a pole and gets one vertex instead of a circle of equal ones.
            int corners = row.X < 1e-5f ? 1 : around;
            for (int i = 0; i < corners; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / around);
                positions.Add(place(new(row.X * cos, row.X * sin, row.Y)));
            }
        }
        // One more entry than there are rows, so that the size of the last row can be found like
        // the others.
        starts.Add(positions.Count);

        var surface = new Surface(mesh, solid, positions, false);
        // A ring has no poles; its last row joins the first.
        for (int r = 0; r < rows.Length - (closed ? 0 : 1); r++)
        {
            int next = (r + 1) % rows.Length;
            int Corner(int row, int i) => starts[row] + (starts[row + 1] - starts[row] == 1 ? 0 : i % around);
            for (int i = 0; i < around; i++)
            {
                Triangle(surface, solid, positions, Corner(r, i), Corner(r, i + 1), Corner(next, i + 1));
                Triangle(surface, solid, positions, Corner(r, i), Corner(next, i + 1), Corner(next, i));
            }
        }
    }

    /// <summary>
    /// The radius that sets the number of corners. For a ball it is the mean of the two larger half
    /// sizes: (0.3, 0.05, 0.2) gives 0.25.
    /// </summary>
    static float Girth(in Shape s) => s.Kind switch
    {
        ShapeKind.Ball => (s.B.X + s.B.Y + s.B.Z - s.Thickness) / 2,
        ShapeKind.Rod => MathF.Max(s.R, s.R2),
        ShapeKind.Drum => s.B.X,
        _ => s.R + s.R2,
    };

    // Each gives the rows (distance from the axis, height along it) and what turns such a point into a place.

    static (Vector2[], Func<Vector3, Vector3>) Ball(Shape s, int around)
    {
        // A flat ball gets fewer rows, but an even number, so that one falls exactly on the rim at
        // 90 degrees. With 18 corners it has 6 steps, a rounder one 9.
        int steps = Math.Max(s.Thickness < Girth(s) * 0.4f ? around / 6 * 2 : around / 2, 4);
        var rows = Enumerable.Range(0, steps + 1).Select(i => Arc(i * 180f / steps)).ToArray();
        // the axis goes through the thinnest direction: the rim of a flat ball is then one clean row
        return (rows, Place);

        Vector3 Place(Vector3 p)
        {
            // Thickness is the smallest component itself, so the exact comparison finds it. The
            // axis p.Z goes to that component.
            var unit = s.B.X == s.Thickness ? new Vector3(p.Z, p.X, p.Y) : s.B.Y == s.Thickness ? new(p.Y, p.Z, p.X) : p;
            return s.A + Vector3.Transform(unit * s.B, s.Turn);
        }
    }

    static (Vector2[], Func<Vector3, Vector3>) Rod(Shape s)
    {
        Vector3 along = s.B - s.A;
        Vector3 axis = Vector3.Normalize(along);
        // The helper vector must not be parallel to the axis, or the cross product would vanish; a
        // steep rod therefore uses X. A and B must differ for there to be an axis.
        var side = Vector3.Normalize(Vector3.Cross(axis, MathF.Abs(axis.Y) < 0.8f ? Vector3.UnitY : Vector3.UnitX));
        var other = Vector3.Cross(axis, side);
        int steps = MathF.Max(s.R, s.R2) > 0.06f ? 3 : 2;
        var rows = new List<Vector2>();
        for (int i = 0; i <= steps; i++) rows.Add(Arc(i * 90f / steps) * s.R);
        // The second half ball is moved to B. The flank lies between the two rows at 90 degrees,
        // one of radius R and one of R2.
        for (int i = 0; i <= steps; i++) rows.Add(Arc(90 + i * 90f / steps) * s.R2 + new Vector2(0, along.Length()));
        return ([.. rows], p => s.A + side * p.X + other * p.Y + axis * p.Z);
    }

    static (Vector2[], Func<Vector3, Vector3>) Drum(Shape s)
    {
        float radius = s.B.X;
        float high = s.B.Y;
        float round = MathF.Max(s.R, 0.004f);
        // With radius 0.2, half height 0.1 and rounding 0.02 the profile runs (0, -0.1), (0.18,
        // -0.1), (0.2, -0.08) and back in above: one flat bevel per rim.
        Vector2[] rows =
        [
            new(0, -high), new(radius - round, -high), new(radius, round - high), new(radius, high - round),
            new(radius - round, high), new(0, high),
        ];
        return (rows, p => s.A + Vector3.Transform(new(p.X, p.Z, p.Y), s.Turn));
    }

    static (Vector2[], Func<Vector3, Vector3>) Ring(Shape s, float detail)
    {
        int steps = Math.Clamp((int)(26 * MathF.Sqrt(s.R2 * detail)), 4, 10);
        // The angle stops one step short of 360 degrees, as the first row closes the tube. Beyond
        // 180 the sine is negative, which gives the side towards the hole.
        var rows = Enumerable.Range(0, steps).Select(i => Arc(i * 360f / steps) * s.R2 + new Vector2(s.R, 0)).ToArray();
        return (rows, p => s.A + Vector3.Transform(new(p.X, p.Z, p.Y), s.Turn));
    }

    /// <summary>From the low pole (0 degrees) over the side (90) to the high one.</summary>
    static Vector2 Arc(float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        // Rounding leaves a tiny sine at 180 degrees; zero puts the pole exactly on the axis.
        return new(MathF.Abs(sin) < 1e-6f ? 0 : sin, -cos);
    }
}
