using System.Numerics;
using Engine;

namespace Game;

/// <summary>Receives taps on colliders of its node and of the nodes below.</summary>
public interface ITappable { void Tapped(); }

/// <summary>The node that a tap has hit, null for the ground, and the point.</summary>
public readonly record struct FieldTap(Node? Hit, Vector3 Point);

/// <summary>Detects taps in the field, and passes them to what they have hit.</summary>
public sealed class FieldTaps : Component
{
    /// <summary>Interface units that the pointer can move in a tap: 5 pixels in a window of default size.</summary>
    public const float MaxTapMovement = 10;

    /// <summary>Called for taps that hit no <see cref="ITappable"/>.</summary>
    public Action<FieldTap>? UnhandledTap;

    Vector2? downPos;

    protected override void OnUpdate()
    {
        var field = BrakkaAttackContainer.Instance;
        if (Pointer.Pressed) downPos = Pointer.Over == null && field.TakesTaps ? Pointer.Position : null;
        if (downPos is not { } down) return;
        var offset = Vector2.Abs(Pointer.Position - down);
        if (Math.Max(offset.X, offset.Y) >= MaxTapMovement) downPos = null;
        else if (Pointer.Released)
        {
            downPos = null;
            if (field.TakesTaps && Camera.Main is { } camera)
                Tap(Ray.Through(camera, Pointer.Position), onlyGround: field.isBuildCamMode);
        }
    }

    void Tap(Ray ray, bool onlyGround)
    {
        if (!onlyGround && Rays.Cast(ray) is { } hit)
        {
            if (hit.Shape.Node.GetInParents<ITappable>() is { } tapped) tapped.Tapped();
            else UnhandledTap?.Invoke(new(hit.Shape.Node, hit.Point));
        }
        else if (ray.Ground is { } point) UnhandledTap?.Invoke(new(null, point));
    }
}
