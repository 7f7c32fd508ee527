using System.Numerics;
using Engine;

namespace Game;

/// <summary>Shows a dash: the caster draws back, runs from target to target and leaps to its final position.</summary>
public sealed class RunGesture : Gesture
{
    const float DrawBackDistance = 1.3f, CrouchTime = 0.3f, Speed = 20;
    const float MaxLegTime = 0.15f, MaxHitDelay = 1, ReturnTime = 0.32f;
    /// <summary>Maximum height of its head before a dive. Any higher, it would be behind the skill's text.</summary>
    const float MaxHeadHeight = 8.5f;

    /// <summary>Speed at which it rolls, in degrees per second; 0 for no rolling.</summary>
    public float Rolls;
    /// <summary>The height from which it dives, and the height of its leap at the end.</summary>
    public float Dives, Leaps = 1.2f;

    /// <summary>Hits of the battle logic at which the caster has yet to arrive in the view.</summary>
    readonly List<(UnitView Caster, UnitView Target)> pendingHits = [];

    internal override void OnTargetReached(UnitView? caster, UnitView target)
    {
        if (caster?.PositionOverride is null) return; // the view does not show its dash
        pendingHits.Add((caster, target));
        target.DelayEvents(MaxHitDelay);
    }

    internal override void OnClipReachedHit(SkillCast cast) => Start(Run(cast.Caster, cast.Skill));

    IEnumerator<Wait> Run(UnitView caster, ActiveSkill skill)
    {
        Vector3 home = caster.Home;
        float height = Math.Clamp(MaxHeadHeight - caster.Height, 0, Dives);
        Vector3 back = home + new Vector3(-caster.Facing * DrawBackDistance, height, 0);
        var rolling = Rolls > 0 ? Start(Roll(caster)) : null;
        yield return Animate(CrouchTime,
            progress => caster.PositionOverride = Vector3.Lerp(home, back, Ease.OutCubic.At(progress)));
        yield return Wait.Until(() => skill.bActivate || !skill.IsRunning);

        BattleEffect? effect = View.Effects.Play(EffectName, caster, size: caster.EffectScale);
        BattleEffect? path = View.Effects.Play(caster.Element.Path, caster);
        caster.PlayOwnClip(RorazAnimationType.move, speed: 3);
        while (true)
        {
            int next = pendingHits.FindIndex(hit => hit.Caster == caster);
            if (next < 0 && !skill.IsRunning) break;
            var from = caster.PositionOverride ?? caster.Home;
            if (next < 0)
            {
                // keeps up with the battle logic until the next hit
                float remaining = (caster.LogicPosition.X - from.X) * caster.Facing;
                if (remaining > 0)
                    caster.PositionOverride =
                        from + new Vector3(caster.Facing * Math.Min(remaining, Speed * View.Delta), 0, 0);
                yield return Wait.Frame;
                continue;
            }
            var target = pendingHits[next].Target;
            pendingHits.RemoveAt(next);
            var to = target.Home with { Y = 0 } - new Vector3(caster.Facing * target.Radius * 0.8f, 0, 1);
            yield return Animate(Math.Min(Vector3.Distance(from, to) / Speed, MaxLegTime), progress =>
            {
                if (!caster.HasFallen) caster.PositionOverride = Vector3.Lerp(from, to, progress);
            });
            target.DelayEvents(0);
        }
        effect?.Stop();
        path?.Stop();
        rolling?.Stop();

        var end = caster.PositionOverride ?? caster.Home;
        var rolled = caster.Spin.X % 360;
        var fell = caster.HasFallen;
        yield return Animate(ReturnTime, progress =>
        {
            if (caster.IsOnField) home = caster.LogicPosition; // after a win the battle logic takes the team away
            caster.PositionOverride = fell
                ? Vector3.Lerp(end, end with { Y = 0 }, progress)
                : Arc(end, home, Leaps, progress);
            caster.Spin.X = rolled * (1 - progress);
        });
        caster.PositionOverride = null;
    }

    IEnumerator<Wait> Roll(UnitView caster)
    {
        for (float time = 0; ; time += View.Delta)
        {
            caster.Spin.X += Rolls * Math.Min(1, time / CrouchTime) * View.Delta;
            yield return Wait.Frame;
        }
    }
}
