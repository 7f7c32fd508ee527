using System.Numerics;
using Engine;

namespace Game;

/// <summary>Answers a tap on any shape on or below its node.</summary>
public interface ITappable { void Tapped(); }

/// <summary>What a tap has hit, and where; no node is the ground.</summary>
public readonly record struct FieldTap(Node? Hit, Vector3 Point);

/// <summary>Finds what a tap on the open field means.</summary>
public sealed class FieldTaps : Component
{
    /// <summary>Five pixels of the smallest window. A pointer that has been so far from where it went down does not tap.</summary>
    public const float Slack = 10;

    /// <summary>Hears the taps that nothing answers by itself.</summary>
    public Action<FieldTap>? Elsewhere;

    Vector2? downPos;

    protected override void OnUpdate()
    {
        var field = BrakkaAttackContainer.Instance;
        if (Pointer.Pressed) downPos = Pointer.Over == null && field.TakesTaps ? Pointer.Position : null;
        if (downPos is not { } down) return;
        var off = Vector2.Abs(Pointer.Position - down);
        if (Math.Max(off.X, off.Y) >= Slack) downPos = null;
        else if (Pointer.Released)
        {
            downPos = null;
            if (field.TakesTaps && Camera.Main is { } eye) Tap(Ray.Through(eye, Pointer.Position), onlyGround: field.isBuildCamMode);
        }
    }

    void Tap(Ray ray, bool onlyGround)
    {
        if (!onlyGround && Rays.Cast(ray) is { } hit)
        {
            if (hit.Shape.Node.GetInParents<ITappable>() is { } tapped) tapped.Tapped();
            else Elsewhere?.Invoke(new(hit.Shape.Node, hit.Point));
        }
        else if (ray.Ground is { } point) Elsewhere?.Invoke(new(null, point));
    }
}
