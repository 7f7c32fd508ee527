using System.Numerics;
using Engine;

namespace Content.Models;

enum ShapeKind { Ball, Rod, Box, Drum, Ring, Form }

/// <summary>
/// A solid that blends with the shapes before it over BlendRadius. Paint has no volume: it colours the surface
/// inside it.
/// Ball: centre A, radii B. Rod: from A to B, radius R to R2. Box: centre A, half sizes B, edges rounded by R.
/// Drum (an upright cylinder): centre A, radius B.X, half height B.Y, edges rounded by R.
/// Ring (a horizontal torus): centre A, radius R, radius of the tube R2.
/// Form: its own coordinates, scaled by B (mirrored if B.X is negative), rotated, and moved to A.
/// </summary>
readonly record struct Shape(ShapeKind Kind, Vector3 A, Vector3 B, float R, float R2, Colour Colour, float BlendRadius,
    Quaternion Turn, bool Paint)
{
    public Form? Form { get; init; }
    /// <summary>The colours of the bands of a form.</summary>
    public Colour[] Bands { get; init; } = [];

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
                // exact for a sphere, an estimate for other ellipsoids
                float relativeDistance = (p / B).Length();
                float slope = (p / (B * B)).Length();
                return slope < 1e-6f ? -MinComponent(B) : relativeDistance * (relativeDistance - 1) / slope;
            case ShapeKind.Form:
                return Form!.Distance(p / B) * MinComponent(Vector3.Abs(B));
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

    public Vector3 Low => Kind == ShapeKind.Rod
        ? Vector3.Min(A, B) - new Vector3(MathF.Max(R, R2))
        : Centre - HalfSize;
    public Vector3 High => Kind == ShapeKind.Rod
        ? Vector3.Max(A, B) + new Vector3(MathF.Max(R, R2))
        : Centre + HalfSize;

    Vector3 Centre => Form is null ? A : A + Vector3.Transform(Form.Bounds.Centre * B, Turn);

    Vector3 HalfSize
    {
        get
        {
            var reach = Kind switch
            {
                ShapeKind.Drum => new(B.X, B.Y, B.X),
                ShapeKind.Ring => new(R + R2, R2, R + R2),
                ShapeKind.Form => Vector3.Abs(Form!.Bounds.Size * B) / 2,
                _ => B,
            };
            return Turn.IsIdentity ? reach : new(reach.Length());
        }
    }

    /// <summary>About half the thickness of the shape; decides how fine its mesh is.</summary>
    public float Thickness => Kind switch
    {
        ShapeKind.Rod => MathF.Max((R + R2) / 2, MathF.Max(R, R2) * 0.7f),
        ShapeKind.Ring => R2,
        ShapeKind.Drum => MathF.Min(B.X, B.Y),
        ShapeKind.Form => Form!.Thickness * MinComponent(Vector3.Abs(B)),
        _ => MinComponent(B),
    };

    /// <summary>Half the thickness at the thinner end of a rod; the same as Thickness for other shapes.</summary>
    public float MinThickness => Kind == ShapeKind.Rod ? MathF.Min(R, R2) : Thickness;

    static float MinComponent(Vector3 v) => MathF.Min(v.X, MathF.Min(v.Y, v.Z));

    /// <summary>Returns the mirror image, for the other side of a pair.</summary>
    public Shape Mirrored() => this with
    {
        A = Mirror(A),
        B = Kind is ShapeKind.Rod or ShapeKind.Form ? Mirror(B) : B,
        Turn = Mirror(Turn),
    };

    /// <summary>Returns the shape scaled and rotated about the origin, then moved.</summary>
    public Shape Transformed(Vector3 position, float size, Quaternion rotation) => this with
    {
        A = position + Vector3.Transform(A, rotation) * size,
        B = Kind == ShapeKind.Rod ? position + Vector3.Transform(B, rotation) * size : B * size,
        R = R * size,
        R2 = R2 * size,
        BlendRadius = BlendRadius * size,
        Turn = rotation * Turn,
    };

    public static Vector3 Mirror(Vector3 v) => v with { X = -v.X };
    public static Quaternion Mirror(Quaternion q) => new(q.X, -q.Y, -q.Z, q.W);
}
