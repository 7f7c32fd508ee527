using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// The skill's effect flies from the caster's head to each target's. A target that the skill reaches after the clip's
/// hit gets its own effect, but its damage is shown immediately.
/// </summary>
public sealed class SendGesture : Gesture
{
    const float FollowInterval = 0.09f, SkyHeight = 6.4f;

    public float Flight = 0.4f, Height = 1.6f;
    /// <summary>How many fly to each target, one behind the other.</summary>
    public int Count = 1;
    /// <summary>An effect in the sky from which the others fall while the field is dark; empty for none.</summary>
    public string Sky = "";

    public override IEnumerable<string> OtherEffects => [Mark, Sky];

    internal override void OnClipReachedHit(SkillCast cast)
    {
        if (cast.Targets.Count == 0) return;
        var caster = cast.Caster;
        var from = caster.Crown;
        var delay = 0f;
        if (Sky != "")
        {
            // above the heads in the farthest lane, but still in view when the camera is close
            float height = SkyHeight + 0.4f * cast.Targets.Max(static target => target.Lane);
            from = new(cast.Targets.Average(static target => target.Home.X) - caster.Facing * 3, height, 0);
            delay = 0.25f;
            View.Effects.Play(Sky, from, size: 1, caster.Facing);
            Animate(1.6f, static progress => View.SkillDim = Math.Min(1, 2 * Hop(progress)));
        }
        foreach (var (i, target) in NearestFirst(cast))
        {
            target.DelayEvents(delay + i * SkillCast.NextHitDelay + Flight);
            for (int copy = 0; copy < Count; copy++)
                Start(Send(caster, from, target, delay + i * SkillCast.NextHitDelay + copy * FollowInterval));
        }
    }

    internal override void OnTargetReached(UnitView? caster, UnitView target)
    {
        if (caster is not null) Start(Send(caster, caster.Crown, target, 0));
    }

    IEnumerator<Wait> Send(UnitView caster, Vector3 from, UnitView target, float delay)
    {
        if (delay > 0) yield return After(delay);
        Fly(EffectName, caster.Facing, from, () => target.Crown, Flight, Height);
    }
}
