using System.Numerics;
using Engine;

namespace Content.Models;

/// <summary>Adds eyes, mouths and other flat features slightly above the front of a solid.</summary>
sealed class Face(SignedDistanceField front, MeshBuilder mesh, string source)
{
    public static readonly Colour Ink = new(31, 26, 46);
    static readonly Colour Tongue = new(255, 128, 148);

    public MeshBuilder Mesh => mesh;

    /// <summary>Projects a point from the front onto the face. Throws if the point is beside it.</summary>
    public Vector3 Project(Vector2 point) =>
        front.ProjectFromFront(point.X, point.Y)
            ?? throw new ContentException($"{source}: ({point.X:0.##}, {point.Y:0.##}) is outside of the face");

    /// <param name="lift">How far the feature is above the surface. A higher one covers those below.</param>
    /// <param name="top">Returns the height above which the oval is cut off at x.</param>
    public void Oval(Vector2 centre, Vector2 radii, float degrees, Colour colour, float lift,
        Func<float, float>? top = null)
    {
        float larger = MathF.Max(radii.X, radii.Y);
        int vertexCount = Math.Clamp((int)(27 * MathF.Sqrt(larger)) * 2, 8, 22);
        int rings = (int)(larger / 0.115f) + 1;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        Vector2 CutOff(Vector2 p) => top is null ? p : p with { Y = MathF.Min(p.Y, top(p.X)) };

        int centreVertex = AddPoint(CutOff(centre), centre, colour, lift);
        for (int ring = 1; ring <= rings; ring++)
        {
            int first = mesh.Count;
            for (int i = 0; i < vertexCount; i++)
            {
                var (y, x) = MathF.SinCos(i * MathF.Tau / vertexCount);
                x = x * radii.X * ring / rings;
                y = y * radii.Y * ring / rings;
                AddPoint(CutOff(centre + new Vector2(x * cos - y * sin, x * sin + y * cos)), centre, colour, lift);
                int here = first + i;
                int next = first + (i + 1) % vertexCount;
                mesh.Triangle(ring == 1 ? centreVertex : here - vertexCount, here, next);
                if (ring > 1) mesh.Triangle(here - vertexCount, next, next - vertexCount);
            }
        }
    }

    /// <summary>Adds a line that sags by "depth" in the middle and rises by "slope" per unit to the right.</summary>
    public void Line(Vector2 centre, float width, float depth, Colour colour, float lift,
        float thickness = 0.014f, float slope = 0)
    {
        const int steps = 6;
        int first = mesh.Count;
        for (int i = 0; i <= steps; i++)
        {
            float t = -MathF.Cos(i * MathF.PI / steps);
            float thick = thickness * MathF.Sqrt(1.1f - t * t);
            var middle = centre + new Vector2(t * width / 2, depth * (t * t - 1) + t * width / 2 * slope);
            AddPoint(middle - new Vector2(0, thick), centre, colour, lift);
            AddPoint(middle + new Vector2(0, thick), centre, colour, lift);
            if (i == 0) continue;
            int last = first + i * 2;
            mesh.Triangle(last - 2, last, last + 1);
            mesh.Triangle(last - 2, last + 1, last - 1);
        }
    }

    /// <summary>Adds an open mouth with a tongue.</summary>
    public void Mouth(Vector2 centre, float width, float depth, float lift)
    {
        Oval(centre, new(width / 2, depth), 0, Ink, lift, _ => centre.Y);
        Oval(centre - new Vector2(0, depth * 0.62f), new(width * 0.27f, depth * 0.28f), 0, Tongue, lift + 0.005f);
    }

    /// <summary>Adds a dark oval with an iris and highlights. A sloping lid looks grim or gentle.</summary>
    /// <param name="lid">The fraction of the eye that is covered from above; 1 for a closed eye.</param>
    public void Eye(Vector2 centre, Vector2 radii, Colour iris, float lid, float slope, float lift)
    {
        if (lid >= 1)
        {
            Line(centre, radii.X * 2.2f, radii.Y * 0.45f, Ink, lift, radii.Y * 0.19f, slope);
            return;
        }
        float edge = centre.Y + radii.Y * (1 - 2 * lid);
        float open = 1 - lid;
        float minRadius = MathF.Min(radii.X, radii.Y);
        float halfWidth = radii.X * 1.12f;
        float arch = radii.Y * (slope > 0 ? 0.2f : 0.34f) * open;
        float Top(float x) => lid == 0
            ? float.MaxValue
            : edge + (x - centre.X) * slope - arch * MathF.Pow((x - centre.X) / halfWidth, 2);

        Oval(centre, radii, 0, Ink, lift, Top);
        Oval(centre - new Vector2(0, radii.Y * 0.33f), radii * new Vector2(0.72f, 0.54f), 0,
            Colour.Lerp(Ink, iris, 0.9f), lift + 0.004f, Top);
        Oval(centre - new Vector2(0, radii.Y * 0.04f), radii * new Vector2(0.5f, 0.48f), 0, Ink, lift + 0.008f, Top);
        Oval(centre + radii * new Vector2(-0.26f, 0.40f - lid * 1.45f), new(minRadius * 0.42f * MathF.Sqrt(open)), 0,
            Colour.White, lift + 0.012f, Top);
        if (lid < 0.4f)
            Oval(centre + radii * new Vector2(0.36f, -0.42f), new(minRadius * 0.17f), 0, Colour.White, lift + 0.012f);
        if (lid > 0)
            Line(centre with { Y = edge - arch }, halfWidth * 2, -arch, Ink, lift + 0.015f, radii.Y * 0.11f, slope);
    }

    /// <summary>Adds a vertex on the face. A point beside it is moved towards the middle of its feature.</summary>
    int AddPoint(Vector2 point, Vector2 middle, Colour colour, float lift)
    {
        Vector3? found = null;
        for (int i = 0; i < 16 && found is null; i++)
        {
            var candidate = Vector2.Lerp(point, middle, i / 16f);
            found = front.ProjectFromFront(candidate.X, candidate.Y);
        }
        var position = found ?? Project(middle);
        var normal = front.Normal(position);
        // the normal is tilted upwards and forwards, so that a face is bright even on the underside of a head
        return mesh.Add(position + normal * lift, Vector3.Normalize(normal + new Vector3(0, 0.25f, 0.35f)), colour);
    }
}
