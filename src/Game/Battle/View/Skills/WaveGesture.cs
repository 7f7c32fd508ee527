using Engine;

namespace Game;

/// <summary>The skill's effect moves from the user across the field, and hits each enemy as it passes.</summary>
public sealed class WaveGesture : Gesture
{
    const float DistanceToMiddle = 4;

    /// <summary>The speed at which the front of the effect moves, in units per second.</summary>
    public float Speed = 10;

    internal override void OnReachedHit(SkillCast cast)
    {
        var user = cast.Caster;
        // it crosses the middle of the field, whichever lane it starts from
        float angle = MathF.Atan2(user.Hand.Z, DistanceToMiddle) * Rotations.ToDegrees;
        View.Effects.Play(EffectName, user.Hand, size: 1, user.Facing)?.Node.LocalEuler =
            new(0, user.Facing * angle, 0);
        foreach (var (i, target) in NearestFirst(cast))
            target.DelayEvents(Math.Max(
                Math.Abs(target.Home.X - user.Hand.X) / Speed, SkillCast.FirstHit + i * SkillCast.NextHit));
    }
}
