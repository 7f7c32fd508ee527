using System.Numerics;
using Engine;
using Game;

namespace Library;

/// <summary>Keeps its first child, a flat shadow, on whatever lies below it.</summary>
public sealed class ShadowPlane : Component
{
    const float Above = 100, OverGround = 0.01f;

    /// <summary>For what never moves.</summary>
    public bool run_only_once;

    Node? shadow_plane;

    protected override void OnStart()
    {
        Node.Name = "shadow";
        shadow_plane = Node.Children.FirstOrDefault();
        Place();
    }

    protected override void OnUpdate() { if (!run_only_once) Place(); }

    void Place()
    {
        var down = new Ray(Node.Position + new Vector3(0, Above, 0), -Vector3.UnitY);
        if (shadow_plane != null && (Rays.Cast(down)?.Point ?? down.Ground) is { } ground)
            shadow_plane!.Position = ground + new Vector3(0, OverGround, 0);
    }
}
