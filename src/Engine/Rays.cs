using System.Numerics;

namespace Engine;

/// <summary>A ray. Its direction must be a unit vector.</summary>
public readonly record struct Ray(Vector3 From, Vector3 Direction)
{
    /// <summary>From a camera through a point on the screen, such as the pointer, in interface units.</summary>
    public static Ray Through(Camera camera, Vector2 point)
    {
        float x = point.X / Camera.ScreenWidth + 0.5f;
        float y = point.Y / Camera.ScreenHeight + 0.5f;
        var from = camera.ViewportToWorld(new(x, y, camera.Near));
        var farther = camera.ViewportToWorld(new(x, y, camera.Near + 100));
        return new(from, Vector3.Normalize(farther - from));
    }

    /// <summary>Where the ray meets the ground (y = 0), or null.</summary>
    public Vector3? Ground =>
        Direction.Y < 0 && From.Y >= 0 ? (From - Direction * (From.Y / Direction.Y)) with { Y = 0 } : null;
}

public readonly record struct RayHit(Shape Shape, Vector3 Point);

public static class Rays
{
    /// <summary>
    /// The first shape whose bounding box the ray hits. The corners of a sphere's box only count if the ray hits no
    /// other sphere: a creature may reach into them, but another one may be visible behind.
    /// </summary>
    public static RayHit? Cast(Ray ray)
    {
        Shape? first = null, hit = null;
        float nearest = float.MaxValue, nearestHit = float.MaxValue;
        foreach (var shape in Overlaps.Shapes)
        {
            var toLocal = Quaternion.Conjugate(shape.Node.Rotation);
            Vector3 centre = Vector3.Transform(shape.WorldCentre - ray.From, toLocal);
            Vector3 direction = Vector3.Transform(ray.Direction, toLocal);
            Vector3 half = shape.HalfBounds;
            Vector3 toLowFaces = (centre - half) / direction;
            Vector3 toHighFaces = (centre + half) / direction;
            Vector3 enters = Vector3.Min(toLowFaces, toHighFaces);
            Vector3 leaves = Vector3.Max(toLowFaces, toHighFaces);
            float from = Math.Max(enters.X, Math.Max(enters.Y, enters.Z));
            float to = Math.Min(leaves.X, Math.Min(leaves.Y, leaves.Z));
            if (from < 0 || from > to) continue;
            bool isCorner = shape is SphereShape && Vector3.Cross(centre, direction).Length() > half.X;
            if (from < nearest)
            {
                first = shape;
                nearest = from;
            }
            if (!isCorner && from < nearestHit)
            {
                hit = shape;
                nearestHit = from;
            }
        }
        if (hit is SphereShape) return new(hit, ray.From + ray.Direction * nearestHit);
        return first is null ? null : new(first, ray.From + ray.Direction * nearest);
    }
}
