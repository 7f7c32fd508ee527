using System.Numerics;
using Engine;

namespace Game;

/// <summary>A ball of the element circles the user for each hit left. Each hit plays the skill's effect.</summary>
public sealed class ChargeGesture : Gesture
{
    const float CircleMargin = 0.5f, TurnsPerSecond = 0.9f, BallSize = 0.5f;

    internal override void OnReachedHit(SkillCast cast)
    {
        if (cast.Skill is not skill_melee_charge charge) return;
        for (int index = 0; index < charge.HitsLeft; index++) Start(Circle(cast, charge, index));
    }

    IEnumerator<Wait> Circle(SkillCast cast, skill_melee_charge charge, int index)
    {
        var user = cast.Caster;
        var ball = View.Effects.Play(user.Element.Ball, user.Chest, BallSize, user.Facing);
        float turns = index / (float)skill_melee_charge.Hits;
        for (; charge.HitsLeft > index && user.IsStanding; turns += TurnsPerSecond * View.Delta)
        {
            if (View.Cast != cast && View.Cast?.Caster == user) break; // a new charge brings new balls
            var (sin, cos) = MathF.SinCos(turns * MathF.Tau);
            ball?.Position = user.Chest + new Vector3(cos, 0, sin) * (user.Radius + CircleMargin);
            yield return Wait.Frame;
        }
        ball?.Stop();
    }

    internal override void OnTargetHit(UnitView? user, UnitView target)
    {
        base.OnTargetHit(user, target);
        View.Effects.Play(EffectName, target.Front, size: 1, -target.Facing);
    }
}
