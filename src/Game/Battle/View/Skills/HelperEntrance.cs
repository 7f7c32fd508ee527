using System.Numerics;
using Engine;

namespace Game;

/// <summary>A helper leaps in at the front, winds up until its skill takes effect, and leaps off.</summary>
static class HelperEntrance
{
    const float LeapTime = 0.5f, LeapHeight = 4, Size = 1.4f, StayTime = 1.1f, SteeringRate = 9;
    /// <summary>Degrees by which it turns to leave, past facing the player, and how many seconds that takes.</summary>
    const float ExitYaw = 84, TurnTime = 0.15f;
    static readonly Vector3 outside = new(-15, 0, -9);
    static readonly Vector3 front = new(-0.3f, 0, -6.2f);

    public static IEnumerator<Wait> Play(SkillShow show, UnitView helper)
    {
        var battle = BattleManager.Instance;
        helper.Scale = Size;
        show.StartRoutine(Arrive(show, helper));
        float clipStart = SkillUse.HelperEntranceTime - SkillCast.HitTime;
        for (float time = 0; time < clipStart && IsCaster(); time += battle.TimeScaler.RealDelta)
            yield return Wait.Frame;

        // the battle logic counts the helper's entrance in real time, whatever the speed of the game
        if (IsCaster()) helper.PlayOwnClip(RorazAnimationType.skilla, 1 / battle.TimeScaler.DefaultTimeScale);
        yield return Wait.Until(() => !IsCaster());
        yield return show.Animate(StayTime, static _ => { });
        if (!helper.Unit.IsUsedFriendSkill) show.Gather(null); // the skill was called off
        yield return show.Animate(TurnTime, progress => helper.Spin.Y = ExitYaw * progress);
        var position = helper.PositionOverride ?? front;
        yield return show.Animate(LeapTime, progress =>
            helper.PositionOverride = Gesture.Arc(position, Outside(helper), LeapHeight, progress));
        helper.Spin.Y = 0;
        helper.PositionOverride = null;

        bool IsCaster() => ReferenceEquals(battle.SkillUse.Caster, helper.Unit);
    }

    static IEnumerator<Wait> Arrive(SkillShow show, UnitView helper)
    {
        var position = FindPosition(helper);
        yield return show.Animate(LeapTime, progress =>
        {
            // the units in its way keep moving: when its target position changes, it must not jump there
            float t = 1 - MathF.Exp(-SteeringRate * BattleView.Instance.Delta);
            position = Vector3.Lerp(position, FindPosition(helper), t);
            helper.PositionOverride = Gesture.Arc(Outside(helper), position, LeapHeight, progress);
        });
        BattleView.Instance.Effects.Play("ef_battle_dust", position, helper.EffectScale);
        BattleView.Instance.Camera.Nudge(1, 0.01f);
        BattleSounds.Play(helper.Unit.TableInfo._roraz_sound);
        helper.Squash(0.6f);
        show.Gather(helper);
    }

    static Vector3 Outside(UnitView helper) =>
        outside with { X = Math.Min(outside.X, BattleView.Instance.Camera.LeftEdge - helper.HalfWidth) };

    /// <summary>Returns the foremost position without an overlap, or else the one with the least overlap.</summary>
    static Vector3 FindPosition(UnitView helper)
    {
        float left = BattleManager.Instance.Terrain.fLeft + helper.HalfWidth;
        return Enumerable.Range(0, 32).Select(step => front with { X = Math.Max(left, front.X - 0.25f * step) })
            .MinBy(position => BattleView.Instance.UnitViews.Max(one => !one.IsStanding ? 0
                : Math.Max(0, helper.Radius + one.Radius - Vector3.Distance(one.Home with { Y = 0 }, position))));
    }
}
