using System.Numerics;
using Engine;

namespace Content.Models;

enum ShapeKind { Ball, Rod, Box, Drum, Ring }

/// <summary>
/// A solid that melts into the shapes before it over the distance Melt. Paint has no body: it colours what lies inside it.
/// Ball: centre A, radii B. Rod: from A to B, radius R to R2. Box: centre A, half sizes B, edges rounded by R.
/// Drum (an upright cylinder): centre A, radius B.X, half height B.Y, edges rounded by R. Ring (lying): centre A, radius R, thickness R2.
/// </summary>
readonly record struct Shape(ShapeKind Kind, Vector3 A, Vector3 B, float R, float R2, Colour Colour, float Melt, Quaternion Turn, bool Paint)
{
    public float Distance(Vector3 point)
    {
        if (Kind == ShapeKind.Rod)
        {
            Vector3 axis = B - A, from = point - A;
            float along = Math.Clamp(Vector3.Dot(from, axis) / axis.LengthSquared(), 0, 1);
            return (from - axis * along).Length() - (R + (R2 - R) * along);
        }
        var p = point - A;
        if (!Turn.IsIdentity) p = Vector3.Transform(p, Quaternion.Conjugate(Turn));
        switch (Kind)
        {
            case ShapeKind.Ball:
                float near = (p / B).Length(), slope = (p / (B * B)).Length();
                return slope < 1e-6f ? -MathF.Min(B.X, MathF.Min(B.Y, B.Z)) : near * (near - 1) / slope;
            case ShapeKind.Box:
                var q = Vector3.Abs(p) - B + new Vector3(R);
                return Vector3.Max(q, default).Length() + MathF.Min(MathF.Max(q.X, MathF.Max(q.Y, q.Z)), 0) - R;
            case ShapeKind.Drum:
                var side = new Vector2(new Vector2(p.X, p.Z).Length() - B.X + R, MathF.Abs(p.Y) - B.Y + R);
                return Vector2.Max(side, default).Length() + MathF.Min(MathF.Max(side.X, side.Y), 0) - R;
            default:
                return new Vector2(new Vector2(p.X, p.Z).Length() - R, p.Y).Length() - R2;
        }
    }

    public Vector3 Low => Kind == ShapeKind.Rod ? Vector3.Min(A, B) - new Vector3(MathF.Max(R, R2)) : A - Reach;
    public Vector3 High => Kind == ShapeKind.Rod ? Vector3.Max(A, B) + new Vector3(MathF.Max(R, R2)) : A + Reach;

    Vector3 Reach
    {
        get
        {
            var reach = Kind switch
            {
                ShapeKind.Drum => new(B.X, B.Y, B.X),
                ShapeKind.Ring => new(R + R2, R2, R + R2),
                _ => B,
            };
            return Turn.IsIdentity ? reach : new(reach.Length());
        }
    }

    /// <summary>How thick the shape is, from which the fineness of its mesh follows.</summary>
    public float Thickness => Kind switch
    {
        ShapeKind.Rod => MathF.Max((R + R2) / 2, MathF.Max(R, R2) * 0.7f),
        ShapeKind.Ring => R2,
        ShapeKind.Drum => MathF.Min(B.X, B.Y),
        _ => MathF.Min(B.X, MathF.Min(B.Y, B.Z)),
    };

    /// <summary>The other one of a pair: left for right.</summary>
    public Shape Mirrored() => this with
    {
        A = Mirror(A),
        B = Kind == ShapeKind.Rod ? Mirror(B) : B,
        Turn = new(Turn.X, -Turn.Y, -Turn.Z, Turn.W),
    };

    public Shape Placed(Vector3 at, float size) => this with
    {
        A = at + A * size,
        B = Kind == ShapeKind.Rod ? at + B * size : B * size,
        R = R * size, R2 = R2 * size, Melt = Melt * size,
    };

    public static Vector3 Mirror(Vector3 v) => v with { X = -v.X };
}
