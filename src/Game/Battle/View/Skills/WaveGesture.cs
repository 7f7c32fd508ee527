using Engine;

namespace Game;

/// <summary>The skill's thing leaves the user and crosses the field by itself; each enemy is struck as it passes.</summary>
public sealed class WaveGesture : Gesture
{
    const float Middle = 4;

    /// <summary>Of its thing's front.</summary>
    public float Speed = 10;

    internal override void BreakOut(SkillCast cast)
    {
        var user = cast.Caster;
        // from whichever lane it starts, it crosses the middle of the field
        float aside = MathF.Atan2(user.Hand.Z, Middle) * Turns.ToDegrees;
        View.Effects.Play(Thing, user.Hand, size: 1, user.Facing)?.Node.LocalEuler = new(0, user.Facing * aside, 0);
        foreach (var (i, target) in NearestFirst(cast))
            target.LandIn(Math.Max(Math.Abs(target.Home.X - user.Hand.X) / Speed, SkillCast.FirstBlow + i * SkillCast.NextBlow));
    }
}
