using Engine;
using Game;

namespace Library;

/// <summary>A camera that follows whoever uses a skill, in real time, and rests while nobody does.</summary>
public sealed class ActionCameraControl : Component
{
    public float m_DampTime = 0.2f, m_ScreenEdgeBuffer = 1, m_MinSize = 2;

    float m_MoveVelocity, m_ZoomSpeed;

    protected override void OnLateUpdate()
    {
        if (BattleManager.Existing?.SkillTarget is not { } star || Node.GetInChildren<Camera>() is not { } camera) return;
        var place = Node.Position;
        float size = Math.Max(m_MinSize, Math.Abs(star.Position.Y - place.Y) + m_ScreenEdgeBuffer);
        Node.Position = place with
        {
            X = Smooth.Follow(place.X, star.Position.X, ref m_MoveVelocity, m_DampTime, Clock.RealDelta),
        };
        camera.Size = Smooth.Follow(camera.Size, size, ref m_ZoomSpeed, m_DampTime, Clock.RealDelta);
    }
}
