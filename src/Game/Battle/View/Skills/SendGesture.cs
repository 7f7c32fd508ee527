using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// The skill's effect flies from the user's head to each target's. A target that is reached again later gets another
/// one, but does not wait for it.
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

    internal override void OnReachedHit(SkillCast cast)
    {
        if (cast.Targets.Count == 0) return;
        var user = cast.Caster;
        var from = user.Crown;
        var delay = 0f;
        if (Sky != "")
        {
            // above the heads in the farthest lane, but still in view when the camera is close
            float height = SkyHeight + 0.4f * cast.Targets.Max(static target => target.Lane);
            from = new(cast.Targets.Average(static target => target.Home.X) - user.Facing * 3, height, 0);
            delay = 0.25f;
            View.Effects.Play(Sky, from, size: 1, user.Facing);
            Animate(1.6f, static progress => View.SkillDim = Math.Min(1, 2 * Hop(progress)));
        }
        foreach (var (i, target) in NearestFirst(cast))
        {
            target.DelayEvents(delay + i * SkillCast.NextHit + Flight);
            for (int copy = 0; copy < Count; copy++)
                Start(Send(user, from, target, delay + i * SkillCast.NextHit + copy * FollowInterval));
        }
    }

    internal override void OnTargetReached(UnitView? user, UnitView target)
    {
        if (user is not null) Start(Send(user, user.Crown, target, 0));
    }

    IEnumerator<Wait> Send(UnitView user, Vector3 from, UnitView target, float delay)
    {
        if (delay > 0) yield return After(delay);
        Fly(EffectName, user.Facing, from, () => target.Crown, Flight, Height);
    }
}
