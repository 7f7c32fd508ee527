using Engine;

namespace Game;

/// <summary>Moves a node across the sky. When it leaves on one side, it comes back on the other.</summary>
public sealed class Drift : Component
{
    public float Speed = 0.2f;

    /// <summary>The x coordinate at which a node is out of view, however wide the window is.</summary>
    static float MaxX => 6 + 11 * Camera.ScreenAspect;

    protected override void OnUpdate()
    {
        float x = Node.LocalPosition.X + Speed * Clock.Delta;
        Node.LocalPosition = Node.LocalPosition with { X = x > MaxX ? -MaxX : x };
    }
}
