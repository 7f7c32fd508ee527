using System.Numerics;
using Engine;

namespace Content.Models;

/// <summary>Flat features that follow the front of a solid, a hair above it.</summary>
sealed class Face(Solid solid, MeshBuilder mesh, string source)
{
    public void Oval(Vector2 at, Vector2 radii, float degrees, Colour colour, float lift)
    {
        int corners = radii.X + radii.Y > 0.12f ? 18 : 10;
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        int centre = Point(at, colour, lift), first = mesh.Count;
        for (int i = 0; i < corners; i++)
        {
            var (y, x) = MathF.SinCos(i * MathF.Tau / corners);
            (x, y) = (x * radii.X, y * radii.Y);
            Point(at + new Vector2(x * cos - y * sin, x * sin + y * cos), colour, lift);
        }
        for (int i = 0; i < corners; i++) mesh.Triangle(centre, first + i, first + (i + 1) % corners);
    }

    public void Line(Vector2 at, float width, float depth, Colour colour, float lift)
    {
        const int steps = 8;
        int first = mesh.Count;
        for (int i = 0; i <= steps; i++)
        {
            float t = i * 2f / steps - 1, thick = 0.016f * MathF.Sqrt(1.05f - t * t);
            var middle = at + new Vector2(t * width / 2, depth * (t * t - 1));
            Point(middle - new Vector2(0, thick), colour, lift);
            Point(middle + new Vector2(0, thick), colour, lift);
            if (i == 0) continue;
            int last = first + i * 2;
            mesh.Triangle(last - 2, last, last + 1);
            mesh.Triangle(last - 2, last + 1, last - 1);
        }
    }

    int Point(Vector2 at, Colour colour, float lift)
    {
        var place = solid.FromFront(at.X, at.Y) ?? throw new ContentException($"{source}: ({at.X:0.##}, {at.Y:0.##}) lies beside the face");
        var normal = solid.Normal(place);
        return mesh.Add(place + normal * lift, normal, colour);
    }
}
