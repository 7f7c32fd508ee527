using Engine;
using Engine.Models;

namespace Game;

/// <summary>Gives an object of the scene's pools back once its time or its animation is over.</summary>
public sealed class AutoRestorePoolObject : Component
{
    const float Usual = 3;

    /// <summary>Seconds to be shown; -1 takes as long as the animation named like the object.</summary>
    public float m_fDurationTime = -1;
    float fAccumTime;

    protected override void OnEnabled()
    {
        fAccumTime = 0;
        if (m_fDurationTime != -1) return;
        float length = 0;
        if (Node.GetInChildren<Animator>(inactive: true) is { } animator)
        {
            animator.Play(Name);
            length = animator.Length(Name);
        }
        m_fDurationTime = length > 0 ? length : Usual;
    }

    protected override void OnUpdate()
    {
        fAccumTime += Clock.Delta;
        if (fAccumTime > m_fDurationTime) UtilityFunc.RestorePoolObject("", Node);
    }
}
