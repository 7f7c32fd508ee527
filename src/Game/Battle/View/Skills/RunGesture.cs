using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Draws back, races from one struck enemy to the next with its element along its path, and leaps to where the rules
/// have left it.
/// </summary>
public sealed class RunGesture : Gesture
{
    const float DrawsBack = 1.3f, CrouchTime = 0.3f, Speed = 20, LongestLeg = 0.15f, LongestHold = 1, HomeTime = 0.32f;
    /// <summary>No head rises higher before a dive, or it would be behind the words of its skill.</summary>
    const float Highest = 8.5f;

    /// <summary>Degrees a second at which it rolls.</summary>
    public float Rolls;
    /// <summary>From how high it dives, and how high it leaps home.</summary>
    public float Dives, Leaps = 1.2f;

    /// <summary>Struck by the rules, and waiting for the picture.</summary>
    readonly List<(UnitPicture User, UnitPicture Target)> ahead = [];

    internal override void Reach(UnitPicture? user, UnitPicture target)
    {
        if (user?.Spot is null) return;
        ahead.Add((user, target));
        target.LandIn(LongestHold);
    }

    internal override void BreakOut(SkillCast cast) => Start(Run(cast.Caster, cast.Skill));

    IEnumerator<Wait> Run(UnitPicture user, ActiveSkill skill)
    {
        Vector3 home = user.Home;
        Vector3 back = home + new Vector3(-user.Facing * DrawsBack, Math.Clamp(Highest - user.Height, 0, Dives), 0);
        var rolling = Start(Roll(user));
        yield return Over(CrouchTime, share => user.Spot = Vector3.Lerp(home, back, Ease.OutCubic.At(share)));
        yield return Wait.Until(() => skill.bActivate || !skill.IsRunning);

        BattleEffect? thing = View.Effects.Play(Thing, user, size: user.Fit);
        BattleEffect? path = View.Effects.Play(user.Element.Path, user);
        user.Act(RorazAnimationType.move, speed: 3);
        for (int next; (next = ahead.FindIndex(hit => hit.User == user)) >= 0 || skill.IsRunning;)
        {
            var from = user.Spot ?? user.Home;
            if (next < 0)
            {
                float left = (user.RulesPlace.X - from.X) * user.Facing;
                if (left > 0) user.Spot = from + new Vector3(user.Facing * Math.Min(left, Speed * View.Delta), 0, 0);
                yield return Wait.Frame;
                continue;
            }
            var target = ahead[next].Target;
            ahead.RemoveAt(next);
            var to = target.Home with { Y = 0 } - new Vector3(user.Facing * target.Radius * 0.8f, 0, 1);
            yield return Over(Math.Min(Vector3.Distance(from, to) / Speed, LongestLeg), share =>
            {
                if (!user.HasFallen) user.Spot = Vector3.Lerp(from, to, share);
            });
            target.LandIn(0);
        }
        thing?.Stop();
        path?.Stop();
        rolling?.Stop();

        var end = user.Spot ?? user.Home;
        var rolled = user.Spin.X % 360;
        var fell = user.HasFallen;
        yield return Over(HomeTime, share =>
        {
            if (user.IsOnField) home = user.RulesPlace; // after a win the rules take the team away
            user.Spot = fell ? Vector3.Lerp(end, end with { Y = 0 }, share) : Arc(end, home, Leaps, share);
            user.Spin.X = rolled * (1 - share);
        });
        user.Spot = null;
    }

    IEnumerator<Wait> Roll(UnitPicture user)
    {
        for (float time = 0; Rolls > 0; time += View.Delta)
        {
            user.Spin.X += Rolls * Math.Min(1, time / CrouchTime) * View.Delta;
            yield return Wait.Frame;
        }
    }
}
