using System.Numerics;

namespace Engine;

/// <summary>A line of sight; its way is one unit long.</summary>
public readonly record struct Ray(Vector3 From, Vector3 Way)
{
    /// <summary>From a camera through a place in the interface, such as the pointer's.</summary>
    public static Ray Through(Camera camera, Vector2 place)
    {
        var seen = new Vector3(place.X / Camera.ScreenWidth + 0.5f, place.Y / Camera.ScreenHeight + 0.5f, camera.Near);
        var from = camera.ViewportToWorld(seen);
        return new(from, Vector3.Normalize(camera.ViewportToWorld(seen with { Z = camera.Near + 100 }) - from));
    }

    /// <summary>Where it comes down to height 0, if it does.</summary>
    public Vector3? Ground => Way.Y < 0 && From.Y >= 0 ? (From - Way * (From.Y / Way.Y)) with { Y = 0 } : null;
}

public readonly record struct RayHit(Shape Shape, Vector3 Point);

public static class Rays
{
    /// <summary>
    /// The first shape in the way, as the box around it. The corners around a sphere count only where no other sphere is hit:
    /// whoever fills it reaches into them, but somebody else may be seen there.
    /// </summary>
    public static RayHit? Cast(Ray ray)
    {
        Shape? first = null, hit = null;
        float nearest = float.MaxValue, nearestHit = float.MaxValue;
        foreach (var shape in Overlaps.Shapes)
        {
            var back = Quaternion.Conjugate(shape.Node.Rotation);
            Vector3 middle = Vector3.Transform(shape.WorldCentre - ray.From, back);
            Vector3 way = Vector3.Transform(ray.Way, back);
            Vector3 half = shape.HalfBounds;
            Vector3 one = (middle - half) / way;
            Vector3 other = (middle + half) / way;
            Vector3 enters = Vector3.Min(one, other);
            Vector3 leaves = Vector3.Max(one, other);
            float from = Math.Max(enters.X, Math.Max(enters.Y, enters.Z));
            float to = Math.Min(leaves.X, Math.Min(leaves.Y, leaves.Z));
            if (from < 0 || from > to) continue;
            bool isCorner = shape is SphereShape && Vector3.Cross(middle, way).Length() > half.X;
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
        if (hit is SphereShape) return new(hit, ray.From + ray.Way * nearestHit);
        return first is null ? null : new(first, ray.From + ray.Way * nearest);
    }
}
