using System.Numerics;
using Engine;

namespace Game;

/// <summary>Plays the skill's effect above the head of each target, those closest to the caster first.</summary>
public sealed class GiftGesture : Gesture
{
    const float TargetInterval = 0.1f, HeightAboveHead = 1.1f;

    /// <summary>Seconds from the start of the effect until its target shows the result.</summary>
    public float Opens = 0.4f;

    internal override void OnClipReachedHit(SkillCast cast)
    {
        foreach (var (i, target) in NearestFirst(cast))
        {
            target.DelayEvents(i * TargetInterval + Opens);
            Start(Give(target, i * TargetInterval));
        }
    }

    IEnumerator<Wait> Give(UnitView target, float delay)
    {
        yield return After(delay);
        View.Effects.Play(EffectName, target, new Vector3(0, target.Height + HeightAboveHead, 0), size: 1);
    }
}
