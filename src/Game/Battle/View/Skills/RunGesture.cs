using System.Numerics;
using Engine;

namespace Game;

/// <summary>Shows a dash: the user draws back, races from target to target and leaps to its final position.</summary>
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

    /// <summary>Hits of the battle logic at which the user has yet to arrive in the view.</summary>
    readonly List<(UnitView User, UnitView Target)> pendingHits = [];

    internal override void OnTargetReached(UnitView? user, UnitView target)
    {
        if (user?.PositionOverride is null) return;
        pendingHits.Add((user, target));
        target.DelayEvents(MaxHitDelay);
    }

    internal override void OnReachedHit(SkillCast cast) => Start(Run(cast.Caster, cast.Skill));

    IEnumerator<Wait> Run(UnitView user, ActiveSkill skill)
    {
        Vector3 home = user.Home;
        float height = Math.Clamp(MaxHeadHeight - user.Height, 0, Dives);
        Vector3 back = home + new Vector3(-user.Facing * DrawBackDistance, height, 0);
        var rolling = Start(Roll(user));
        yield return Animate(CrouchTime,
            progress => user.PositionOverride = Vector3.Lerp(home, back, Ease.OutCubic.At(progress)));
        yield return Wait.Until(() => skill.bActivate || !skill.IsRunning);

        BattleEffect? effect = View.Effects.Play(EffectName, user, size: user.EffectScale);
        BattleEffect? path = View.Effects.Play(user.Element.Path, user);
        user.PlayOwnClip(RorazAnimationType.move, speed: 3);
        while (true)
        {
            int next = pendingHits.FindIndex(hit => hit.User == user);
            if (next < 0 && !skill.IsRunning) break;
            var from = user.PositionOverride ?? user.Home;
            if (next < 0)
            {
                float remaining = (user.LogicPosition.X - from.X) * user.Facing;
                if (remaining > 0)
                    user.PositionOverride =
                        from + new Vector3(user.Facing * Math.Min(remaining, Speed * View.Delta), 0, 0);
                yield return Wait.Frame;
                continue;
            }
            var target = pendingHits[next].Target;
            pendingHits.RemoveAt(next);
            var to = target.Home with { Y = 0 } - new Vector3(user.Facing * target.Radius * 0.8f, 0, 1);
            yield return Animate(Math.Min(Vector3.Distance(from, to) / Speed, MaxLegTime), progress =>
            {
                if (!user.HasFallen) user.PositionOverride = Vector3.Lerp(from, to, progress);
            });
            target.DelayEvents(0);
        }
        effect?.Stop();
        path?.Stop();
        rolling?.Stop();

        var end = user.PositionOverride ?? user.Home;
        var rolled = user.Spin.X % 360;
        var fell = user.HasFallen;
        yield return Animate(ReturnTime, progress =>
        {
            if (user.IsOnField) home = user.LogicPosition; // after a win the battle logic takes the team away
            user.PositionOverride = fell
                ? Vector3.Lerp(end, end with { Y = 0 }, progress)
                : Arc(end, home, Leaps, progress);
            user.Spin.X = rolled * (1 - progress);
        });
        user.PositionOverride = null;
    }

    IEnumerator<Wait> Roll(UnitView user)
    {
        for (float time = 0; Rolls > 0; time += View.Delta)
        {
            user.Spin.X += Rolls * Math.Min(1, time / CrouchTime) * View.Delta;
            yield return Wait.Frame;
        }
    }
}
