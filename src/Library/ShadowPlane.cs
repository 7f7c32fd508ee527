using System.Numerics;
using Engine;
using Game;

namespace Library;

/// <summary>Keeps its first child, a flat shadow, on the highest surface at its node's position.</summary>
public sealed class ShadowPlane : Component
{
    const float RayHeight = 100, GroundOffset = 0.01f;

    /// <summary>True for an object that never moves: its shadow is placed only once.</summary>
    public bool run_only_once;

    Node? shadow_plane;

    protected override void OnStart()
    {
        Node.Name = "shadow";
        shadow_plane = Node.Children.FirstOrDefault();
        UpdateShadow();
    }

    protected override void OnUpdate() { if (!run_only_once) UpdateShadow(); }

    void UpdateShadow()
    {
        var down = new Ray(Node.Position + new Vector3(0, RayHeight, 0), -Vector3.UnitY);
        if (shadow_plane != null && (Rays.Cast(down)?.Point ?? down.Ground) is { } ground)
            shadow_plane!.Position = ground + new Vector3(0, GroundOffset, 0);
    }
}
