/*
 * Lifts the caster while its skill winds up, grounds it at the clip's hit, and there delays each
 * target's events, so that targets hop one after another as their own hits are shown.
 */
using Engine;

namespace Game;

/// <summary>The caster leaps as it winds up and lands at its hit, with an effect on the ground. Targets hop.</summary>
public sealed class StompGesture : Gesture
{
    const float LeapHeight = 1.9f, TargetHopHeight = 1.1f, HopTime = 0.35f, TargetInterval = 0.17f;

    internal override void OnWindUp(SkillCast cast) => Start(Jump(cast));

    static IEnumerator<Wait> Jump(SkillCast cast)
    {
        while (!cast.HasReachedHit)
        {
            cast.Caster.Offset.Y = LeapHeight * Hop(Ease.InSine.At(cast.WindUpProgress));
            yield return Wait.Frame;
        }
        // The offset keeps its last value, so without this the caster could stay in the air.
        cast.Caster.Offset.Y = 0;
    }

    internal override void OnClipReachedHit(SkillCast cast)
    {
        Play(EffectName, cast.Caster);
        cast.Caster.PlayHit(Colour.Clear, freeze: 0.05f, force: 0.8f);
        View.Camera.Nudge(0, 0.05f);
        // Each further target waits 0.17 seconds longer, so the hits spread outward from the
        // caster.
        foreach (var (i, target) in NearestFirst(cast))
            target.DelayEvents(SkillCast.FirstHitDelay + i * TargetInterval);
    }

    internal override void OnTargetHit(UnitView? caster, UnitView target)
    {
        base.OnTargetHit(caster, target);
        Play(EffectName, target, 0.6f);
        Animate(HopTime, progress => target.Offset.Y = TargetHopHeight * Hop(progress));
    }
}
