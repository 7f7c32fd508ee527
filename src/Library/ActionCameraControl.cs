/*
 * Moves the node sideways towards the unit and adapts the camera's size to their vertical
 * distance; the node's height and depth stay unchanged.
 */
using Engine;
using Game;

namespace Library;

/// <summary>Makes a camera follow the unit in the skill close-up, in real time. Otherwise it stays still.</summary>
public sealed class ActionCameraControl : Component
{
    public float m_DampTime = 0.2f, m_ScreenEdgeBuffer = 1, m_MinSize = 2;

    /// <summary>
    /// Carried from frame to frame by the springs, so they must not be reset in between.
    /// </summary>
    float m_MoveVelocity, m_ZoomSpeed;

    protected override void OnLateUpdate()
    {
        if (BattleManager.Existing?.CloseUpUnit is not { } target) return;
        if (Node.GetInChildren<Camera>() is not { } camera) return;
        var position = Node.Position;
        // A unit 3 higher or lower gives 3 + 1 = 4; at 0.5 the sum of 1.5 is raised to 2.
        float size = Math.Max(m_MinSize, Math.Abs(target.Position.Y - position.Y) + m_ScreenEdgeBuffer);
        Node.Position = position with
        {
            X = DampedSpring.Follow(position.X, target.Position.X, ref m_MoveVelocity, m_DampTime, Clock.RealDelta),
        };
        camera.Size = DampedSpring.Follow(camera.Size, size, ref m_ZoomSpeed, m_DampTime, Clock.RealDelta);
    }
}
