/*
 * Each late update finds the horizontal extent to show, then eases the node's X towards its middle
 * and the camera's size towards one that fits it. While no battle exists, both stay as they are.
 */
using Engine;

namespace Game;

/// <summary>The rig of the battle's camera. It slides sideways and zooms, in real time, to show what the battle frames.</summary>
public sealed class CameraControl : Component
{
    const float FieldEdge = 7, FarSize = 11, BelowTheField = -50;

    public float m_DampTime = 0.2f, m_ScreenEdgeBuffer = 1, m_MinSize = 4;

    Camera camera = null!;
    /// <summary>
    /// Passed by reference to the smoothing, so they must persist from frame to frame.
    /// </summary>
    float m_MoveVelocity, m_ZoomSpeed;

    protected override void OnCreate() => camera = Node.GetInChildren<Camera>(inactive: true)!;

    protected override void OnLateUpdate()
    {
        if (BattleManager.Existing is not { } battle) return;
        var (left, right) = FindExtent(battle);
        // Half the width over the aspect gives the size: fighters at -6 and 6 with an aspect of
        // 1.5 need 6 / 1.5 + 1 = 5, above the minimum of 4.
        float size = Math.Max((right - left) / 2 / camera.Aspect + m_ScreenEdgeBuffer, battle.Framing == eFraming.Fighters ? m_MinSize : FarSize);
        var place = Node.Position;
        Node.Position = place with { X = Smooth.Follow(place.X, (left + right) / 2, ref m_MoveVelocity, m_DampTime, Clock.RealDelta) };
        camera.Size = Smooth.Follow(camera.Size, size, ref m_ZoomSpeed, m_DampTime, Clock.RealDelta);
    }

    /// <summary>Between which two x the things to show are.</summary>
    static (float Left, float Right) FindExtent(BattleManager battle)
    {
        if (battle.SkillTarget != null) return (battle.SkillTarget.Position.X, battle.SkillTarget.Position.X);
        // The range starts inverted, so that the first unit counted sets both ends.
        var (left, right) = battle.Framing == eFraming.WholeField ? (-FieldEdge, FieldEdge) : (float.MaxValue, float.MinValue);
        if (left < right) return (left, right);
        foreach (var side in (ReadOnlySpan<Summoner>)[battle.Mine, battle.Opponent])
            foreach (var unit in side.Igrases)
                if (unit.IsActiveAndEnabled && !unit.IsFriend && unit.Position is { Y: > BelowTheField, X: var x })
                    (left, right) = (Math.Min(left, x), Math.Max(right, x));
        // Still inverted if no unit counted; the middle of the field then replaces the extreme
        // values.
        return left <= right ? (left, right) : (0, 0);
    }
}
