using Engine;

namespace Game;

/// <summary>Carries something across the sky, and back in at the other side.</summary>
public sealed class Drift : Component
{
    public float Speed = 0.2f;

    /// <summary>Out of sight, however wide the window is.</summary>
    static float Reach => 6 + 11 * Camera.ScreenAspect;

    protected override void OnUpdate()
    {
        float x = Node.LocalPosition.X + Speed * Clock.Delta;
        Node.LocalPosition = Node.LocalPosition with { X = x > Reach ? -Reach : x };
    }
}
