using Engine;

namespace Game;

/// <summary>Leaps while it winds up and lands as it breaks out: the skill's thing lies on the ground, and the struck hop.</summary>
public sealed class StompGesture : Gesture
{
    const float Leap = 1.9f, StruckHop = 1.1f, HopTime = 0.35f, Apart = 0.17f;

    internal override void Prepare(SkillCast cast) => Start(Jump(cast));

    static IEnumerator<Wait> Jump(SkillCast cast)
    {
        while (!cast.HasBrokenOut)
        {
            cast.Caster.Offset.Y = Leap * Hop(Ease.InSine.At(cast.WoundUp));
            yield return Wait.Frame;
        }
        cast.Caster.Offset.Y = 0;
    }

    internal override void BreakOut(SkillCast cast)
    {
        Play(Thing, cast.Caster);
        cast.Caster.Struck(Colour.Clear, hold: 0.05f, force: 0.8f);
        View.Camera.Nudge(0, 0.05f);
        foreach (var (i, target) in NearestFirst(cast)) target.LandIn(SkillCast.FirstBlow + i * Apart);
    }

    internal override void Land(UnitPicture? user, UnitPicture target)
    {
        base.Land(user, target);
        Play(Thing, target, 0.6f);
        Over(HopTime, share => target.Offset.Y = StruckHop * Hop(share));
    }
}
