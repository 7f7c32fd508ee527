/*
 * Starts one routine per hit left when the clip reaches its hit; each then polls HitsLeft every
 * frame, so balls vanish as the battle logic uses up hits.
 */
using System.Numerics;
using Engine;

namespace Game;

/// <summary>A ball of the element circles the caster for each hit left. Each hit plays the skill's effect.</summary>
public sealed class ChargeGesture : Gesture
{
    const float CircleMargin = 0.5f, TurnsPerSecond = 0.9f, BallSize = 0.5f;

    internal override void OnClipReachedHit(SkillCast cast)
    {
        if (cast.Skill is not skill_melee_charge charge) return;
        for (int index = 0; index < charge.HitsLeft; index++) Start(Circle(cast, charge, index));
    }

    IEnumerator<Wait> Circle(SkillCast cast, skill_melee_charge charge, int index)
    {
        var caster = cast.Caster;
        var ball = View.Effects.Play(caster.Element.Ball, caster.Chest, BallSize, caster.Facing);
        // Float division keeps the balls apart: with 4 hits, index 1 starts a quarter turn round,
        // where integer division would give 0.
        float turns = index / (float)skill_melee_charge.Hits;
        // The highest index goes first: when HitsLeft drops from 2 to 1, ball 1 ends and ball 0
        // circles on.
        for (; charge.HitsLeft > index && caster.IsStanding; turns += TurnsPerSecond * View.Delta)
        {
            // Another caster's skill, or none, leaves the balls circling.
            if (View.Cast != cast && View.Cast?.Caster == caster) break; // a new charge brings new balls
            var (sin, cos) = MathF.SinCos(turns * MathF.Tau);
            ball?.Position = caster.Chest + new Vector3(cos, 0, sin) * (caster.Radius + CircleMargin);
            yield return Wait.Frame;
        }
        ball?.Stop();
    }

    internal override void OnTargetHit(UnitView? caster, UnitView target)
    {
        base.OnTargetHit(caster, target);
        View.Effects.Play(EffectName, target.Front, size: 1, -target.Facing);
    }
}
