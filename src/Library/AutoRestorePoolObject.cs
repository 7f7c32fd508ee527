using Engine;
using Engine.Models;
using Game;

namespace Library;

/// <summary>Gives an object of the scene's pools back once its time or its animation is over.</summary>
public sealed class AutoRestorePoolObject : Component
{
    const float Usual = 3;

    /// <summary>Seconds to be shown; -1 takes as long as the animation named like the object.</summary>
    public float m_fDurationTime = -1;
    float fAccumTime, lasts;

    protected override void OnEnabled()
    {
        fAccumTime = 0;
        lasts = m_fDurationTime == -1 ? Animate() : m_fDurationTime;
    }

    float Animate()
    {
        if (Node.GetInChildren<Animator>(inactive: true) is not { } animator) return Usual;
        animator.Play(Name);
        return animator.Length(Name) is > 0 and var length ? length : Usual;
    }

    protected override void OnUpdate()
    {
        fAccumTime += Clock.Delta;
        if (fAccumTime > lasts) UtilityFunc.RestorePoolObject("", Node);
    }
}
