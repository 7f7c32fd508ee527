using Engine;
using Engine.Models;
using Game;

namespace Library;

/// <summary>Returns its node to the effect pool when its time or its animation is over.</summary>
public sealed class AutoRestorePoolObject : Component
{
    const float DefaultDuration = 3;

    /// <summary>Delay in seconds; -1 for the length of the animation named like the node, or 3 s without one.</summary>
    public float m_fDurationTime = -1;
    float fAccumTime, duration;

    protected override void OnEnabled()
    {
        fAccumTime = 0;
        duration = m_fDurationTime == -1 ? Animate() : m_fDurationTime;
    }

    float Animate()
    {
        if (Node.GetInChildren<Animator>(inactive: true) is not { } animator) return DefaultDuration;
        animator.Play(Name);
        return animator.Length(Name) is > 0 and var length ? length : DefaultDuration;
    }

    protected override void OnUpdate()
    {
        fAccumTime += Clock.Delta;
        if (fAccumTime > duration) UtilityFunc.RestorePoolObject("", Node);
    }
}
