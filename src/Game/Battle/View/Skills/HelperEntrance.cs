using System.Numerics;
using Engine;

namespace Game;

/// <summary>A friend's monster leaps in before all others, winds up until the rules strike, and leaps off again.</summary>
static class HelperEntrance
{
    const float LeapTime = 0.5f, LeapHeight = 4, Size = 1.4f, Stays = 1.1f, Steering = 9;
    /// <summary>Degrees from facing the enemy half to facing home half, past the player, and how long they take.</summary>
    const float Around = 84, TurnTime = 0.15f;
    static readonly Vector3 outside = new(-15, 0, -9);
    static readonly Vector3 front = new(-0.3f, 0, -6.2f);

    public static IEnumerator<Wait> Play(SkillShow show, UnitPicture helper)
    {
        var battle = BattleManager.Instance;
        float time = 0;
        helper.Scale = Size;
        show.StartRoutine(Arrive(show, helper));
        for (; time < SkillUse.FriendsEntrance - SkillCast.HitTime && IsAwaited(); time += battle.TimeScaler.RealDelta)
            yield return Wait.Frame;

        // the rules count its entrance in real time, however fast the game runs
        if (IsAwaited()) helper.Act(RorazAnimationType.skilla, 1 / battle.TimeScaler.DefaultTimeScale);
        yield return Wait.Until(() => !IsAwaited());
        yield return show.Over(Stays, static _ => { });
        if (!helper.Unit.IsUsedFriendSkill) show.Gather(null);
        yield return show.Over(TurnTime, share => helper.Spin.Y = Around * share);
        var stand = helper.Spot ?? front;
        yield return show.Over(LeapTime, share => helper.Spot = Gesture.Arc(stand, Outside(helper), LeapHeight, share));
        helper.Spin.Y = 0;
        helper.Spot = null;

        bool IsAwaited() => ReferenceEquals(battle.SkillUse.Caster, helper.Unit);
    }

    static IEnumerator<Wait> Arrive(SkillShow show, UnitPicture helper)
    {
        var stand = FindStand(helper);
        yield return show.Over(LeapTime, share =>
        {
            // those in its way go on fighting: when its place changes it must not jump there
            stand = Vector3.Lerp(stand, FindStand(helper), 1 - MathF.Exp(-Steering * BattleView.Instance.Delta));
            helper.Spot = Gesture.Arc(Outside(helper), stand, LeapHeight, share);
        });
        BattleView.Instance.Effects.Play("ef_battle_dust", stand, helper.Fit);
        BattleView.Instance.Camera.Nudge(1, 0.01f);
        BattleSounds.Play(helper.Unit.TableInfo._roraz_sound);
        helper.Squash(0.6f);
        show.Gather(helper);
    }

    static Vector3 Outside(UnitPicture helper) =>
        outside with { X = Math.Min(outside.X, BattleView.Instance.Camera.LeftEdge - helper.Span) };

    /// <summary>The foremost place where it stands inside nobody; without one, that where it does so least.</summary>
    static Vector3 FindStand(UnitPicture helper)
    {
        float left = BattleManager.Instance.Terrain.fLeft + helper.Span;
        return Enumerable.Range(0, 32).Select(step => front with { X = Math.Max(left, front.X - 0.25f * step) })
            .MinBy(place => BattleView.Instance.Pictures.Max(one => !one.IsStanding ? 0
                : Math.Max(0, helper.Radius + one.Radius - Vector3.Distance(one.Home with { Y = 0 }, place))));
    }
}
