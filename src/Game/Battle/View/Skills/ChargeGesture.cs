using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Bits of its element circle the user, one for each hit that is left, and each hit leaves the skill's thing on the
/// struck.
/// </summary>
public sealed class ChargeGesture : Gesture
{
    const float Away = 0.5f, TurnsASecond = 0.9f, BitSize = 0.5f;

    internal override void BreakOut(SkillCast cast)
    {
        if (cast.Skill is not skill_melee_charge charge) return;
        for (int bit = 0; bit < charge.HitsLeft; bit++) Start(Circle(cast, charge, bit));
    }

    IEnumerator<Wait> Circle(SkillCast cast, skill_melee_charge charge, int bit)
    {
        var user = cast.Caster;
        var ball = View.Effects.Play(user.Element.Ball, user.Breast, BitSize, user.Facing);
        float turns = bit / (float)skill_melee_charge.Hits;
        for (; charge.HitsLeft > bit && user.IsStanding; turns += TurnsASecond * View.Delta)
        {
            if (View.Cast != cast && View.Cast?.Caster == user) break; // charged anew, it gets new ones
            var (sin, cos) = MathF.SinCos(turns * MathF.Tau);
            ball?.Place = user.Breast + new Vector3(cos, 0, sin) * (user.Radius + Away);
            yield return Wait.Frame;
        }
        ball?.Stop();
    }

    internal override void Land(UnitPicture? user, UnitPicture target)
    {
        base.Land(user, target);
        View.Effects.Play(Thing, target.Breast + new Vector3(target.Facing * target.Radius * 0.5f, 0, 0), size: 1, -target.Facing);
    }
}
