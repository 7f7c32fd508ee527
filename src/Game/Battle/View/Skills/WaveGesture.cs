using Engine;

namespace Game;

/// <summary>The skill's effect moves from its caster across the field, and hits each enemy as it passes.</summary>
public sealed class WaveGesture : Gesture
{
    const float DistanceToMiddle = 4;

    /// <summary>The speed at which the front of the effect moves, in units per second.</summary>
    public float Speed = 10;

    internal override void OnClipReachedHit(SkillCast cast)
    {
        var caster = cast.Caster;
        // it crosses the middle of the field, whichever lane it starts from
        float angle = MathF.Atan2(caster.Hand.Z, DistanceToMiddle) * Rotations.ToDegrees;
        View.Effects.Play(EffectName, caster.Hand, size: 1, caster.Facing)?.Node.LocalEuler =
            new(0, caster.Facing * angle, 0);
        foreach (var (i, target) in NearestFirst(cast))
        {
            float travelTime = Math.Abs(target.Home.X - caster.Hand.X) / Speed;
            float minDelay = SkillCast.FirstHitDelay + i * SkillCast.NextHitDelay;
            target.DelayEvents(Math.Max(travelTime, minDelay));
        }
    }
}
