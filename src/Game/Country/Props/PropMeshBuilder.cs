using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Engine.Models;

namespace Game.Country;

/// <summary>
/// Builds meshes from simple shapes, and can be used again after each <see cref="Build"/>. Shapes are relative to
/// <see cref="Transform"/>, whose front is +z.
/// </summary>
sealed class PropMeshBuilder
{
    readonly List<Vertex> vertices = [];
    readonly List<ushort> triangles = [];

    public Matrix4x4 Transform = Matrix4x4.Identity;
    /// <summary>True for things that are seen from close by. Otherwise round shapes have half as many sides.</summary>
    public bool IsDetailed = true;
    /// <summary>How much the wind moves a vertex, per metre of its height.</summary>
    public float Sway;

    public int Count => vertices.Count;
    /// <summary>True if another prop might need more vertices than a mesh can have.</summary>
    public bool IsFull => Count > ushort.MaxValue - 2000;

    public SceneryMesh Build()
    {
        var mesh = new SceneryMesh(CollectionsMarshal.AsSpan(vertices), CollectionsMarshal.AsSpan(triangles));
        vertices.Clear();
        triangles.Clear();
        Transform = Matrix4x4.Identity;
        IsDetailed = true;
        Sway = 0;
        return mesh;
    }

    public int AddVertex(Vector3 position, Vector3 normal, Colour colour)
    {
        vertices.Add(new(Vector3.Transform(position, Transform),
            Vector3.Normalize(Vector3.TransformNormal(normal, Transform)), colour,
            Math.Clamp(Sway * position.Y, 0, 1)));
        return Count - 1;
    }

    /// <summary>
    /// Adds a triangle. The order of its vertices does not matter: it faces the given direction, or that of their
    /// normals.
    /// </summary>
    public void Triangle(int a, int b, int c, Vector3? facing = null)
    {
        Vertex p = vertices[a], q = vertices[b], r = vertices[c];
        Vector3 outward = facing ?? new(p.X + q.X + r.X, p.Y + q.Y + r.Y, p.Z + q.Z + r.Z);
        bool isFlipped = Vector3.Dot(Vector3.Cross(q.Position - p.Position, r.Position - p.Position), outward) < 0;
        triangles.Add((ushort)a);
        triangles.Add((ushort)(isFlipped ? c : b));
        triangles.Add((ushort)(isFlipped ? b : c));
    }

    public void Quad(int a, int b, int c, int d)
    {
        Triangle(a, b, c);
        Triangle(a, c, d);
    }

    /// <summary>Makes a convex face of all vertices from this one on.</summary>
    public void Fan(int first, Vector3? facing = null)
    {
        for (int i = first + 2; i < Count; i++) Triangle(first, i - 1, i, facing);
    }

    public void Face(Vector3 normal, Colour colour, params ReadOnlySpan<Vector3> outline)
    {
        int first = Count;
        foreach (var position in outline) AddVertex(position, normal, colour);
        Fan(first);
    }

    /// <summary>Adds a face that is visible and lit from both sides: a leaf or a sail.</summary>
    public void Sheet(Colour colour, params ReadOnlySpan<Vector3> outline)
    {
        int first = triangles.Count;
        Face(Vector3.UnitY, colour, outline);
        for (int i = triangles.Count - 1; i >= first; i--) triangles.Add(triangles[i]);
    }

    public void Disc(Vector3 centre, float radius, Colour colour)
    {
        int first = Count;
        int sides = radius > 6 ? 32 : radius > 1.5f ? 14 : 8;
        for (int i = 0; i < sides; i++)
            AddVertex(centre + (Flat.Direction((float)i / sides) * radius).AtHeight(0), Vector3.UnitY, colour);
        Fan(first);
    }

    /// <summary>Adds an upright rectangle that faces the front, with a round top if arched.</summary>
    public void Pane(Vector3 foot, float width, float height, Colour colour, bool arched = false)
    {
        int first = Count, steps = arched ? 5 : 1;
        float half = width / 2;
        float rise = arched ? half : 0;
        AddVertex(foot with { X = foot.X - half }, Vector3.UnitZ, colour);
        AddVertex(foot with { X = foot.X + half }, Vector3.UnitZ, colour);
        for (int i = 0; i <= steps; i++)
            AddVertex(foot + new Vector3(Flat.Direction(0.5f * i / steps) * new Vector2(half, rise), 0)
                + Vector3.UnitY * (height - rise),
                Vector3.UnitZ, colour);
        Fan(first);
    }

    /// <param name="taper">Width and depth of the top, as fractions of those of the foot.</param>
    public void Box(Vector3 foot, Vector3 size, Colour colour, Vector2? taper = null)
    {
        Span<Vector3> low = stackalloc Vector3[4];
        Span<Vector3> high = stackalloc Vector3[4];
        for (int i = 0; i < 4; i++)
        {
            var corner = new Vector2(i is 0 or 3 ? -0.5f : 0.5f, i < 2 ? -0.5f : 0.5f) * size.ToGround();
            low[i] = foot + corner.AtHeight(0);
            high[i] = foot + (corner * (taper ?? Vector2.One)).AtHeight(size.Y);
        }
        for (int i = 0, next = 1; i < 4; i++, next = (i + 1) % 4)
            Face(Vector3.Cross(high[i] - low[i], low[next] - low[i]), colour, low[i], low[next], high[next], high[i]);
        Face(Vector3.UnitY, colour.Lighter(0.12), high);
    }

    /// <summary>Stacks rings, given as radius and height from the foot up. The top is closed and lighter.</summary>
    public void Lathe(Vector3 foot, int sides, Colour colour, ReadOnlySpan<float> rings, Colour? top = null)
    {
        if (!IsDetailed) sides = Math.Max(4, sides / 2);
        int first = Count;
        int count = rings.Length / 2;
        for (int ring = 0; ring < count; ring++)
        {
            int below = Math.Max(ring - 1, 0) * 2;
            int above = Math.Min(ring + 1, count - 1) * 2;
            float radius = rings[ring * 2];
            float height = rings[ring * 2 + 1];
            float t = (height - rings[1]) / (rings[^1] - rings[1]);
            var shade = colour.Mix(top ?? colour.Lighter(), t * t);
            for (int side = 0; side < sides; side++)
            {
                var direction = Flat.Direction((float)side / sides);
                AddVertex(foot + (direction * radius).AtHeight(height),
                    (direction * (rings[above + 1] - rings[below + 1])).AtHeight(rings[below] - rings[above]), shade);
            }
        }
        for (int ring = first; ring < Count - sides; ring += sides)
            for (int side = 0; side < sides; side++)
                Quad(ring + side, ring + (side + 1) % sides, ring + sides + (side + 1) % sides, ring + sides + side);
        if (rings[^2] > 0) Fan(Count - sides, Vector3.UnitY);
    }

    public void Ball(Vector3 middle, float r, Colour colour, int sides = 8) =>
        Lathe(middle, sides, colour, r < 0.5f ? [0, -r, r, -0.3f * r, 0.7f * r, 0.8f * r]
            : [0.5f * r, -0.8f * r, r, -0.2f * r, 0.88f * r, 0.45f * r, 0.38f * r, 0.9f * r]);

    /// <summary>Rotates the shapes that follow around the vertical axis, by a fraction of a full turn.</summary>
    public void Rotate(float fraction) => Transform = Matrix4x4.CreateRotationY(fraction * MathF.Tau) * Transform;
}
