using System.Numerics;
using Engine;

namespace Game;

// How a team leaves the field, and how it celebrates after the last round.
public sealed partial class Curtains
{
    const float CheerTime = 10, GatherTime = 0.75f, BackRow = 2.6f, FrontRow = -1.5f;
    /// <summary>Space between two units of a row: those in the back row look out between those in front.</summary>
    const float BackSpacing = 1.1f, FrontSpacing = 0.5f;
    const float LeavingTime = 0.9f, LeavingHop = 1.2f, Hops = 3, Outside = 4;
    /// <summary>Seconds until units leave as the pond's chain continues: the next opponent is not known yet.</summary>
    const float PondDelay = 0.85f;

    /// <summary>Gathers the winners for a group picture, the tall ones at the back.</summary>
    IEnumerator<Wait> Celebrate(List<UnitView> winners)
    {
        Camera.Framing = Framing.Victory;
        var (tall, small) = Split([.. winners.OrderByDescending(static winner => winner.Height)]);
        var moves = Row(tall, BackRow, BackSpacing)
            .Concat(Row(small, FrontRow, FrontSpacing))
            .Select(static slot => (slot.UnitView, From: slot.UnitView.Home, slot.To))
            .ToList();
        foreach (var winner in winners) winner.PlayOwnClip(RorazAnimationType.move, speed: 2, GatherTime);
        yield return this.Animate(GatherTime, progress =>
        {
            foreach (var (unitView, from, to) in moves)
                unitView.PositionOverride = Vector3.Lerp(from, to, Ease.InOutSine.At(progress));
        });
        foreach (var winner in winners)
        {
            winner.PlayOwnClip(RorazAnimationType.win, seconds: CheerTime);
            View.Effects.Play("ef_battle_cheer", winner);
            BattleSounds.Cheer(winner);
        }

        static (List<UnitView>, List<UnitView>) Split(List<UnitView> all)
        {
            int behind = all.Count < 3 ? 0 : all.Count / 2;
            return (all[..behind], all[behind..]);
        }
    }

    static IEnumerable<(UnitView UnitView, Vector3 To)> Row(List<UnitView> row, float lane, float spacing)
    {
        float x = -row.Sum(one => one.Radius + spacing / 2);
        foreach (var one in row)
        {
            yield return (one, new(x + one.Radius + spacing / 2, 0, lane));
            x += 2 * one.Radius + spacing;
        }
    }

    /// <summary>
    /// Clears the field for new teams: the units hop back to their own side or, at the pond, on to the next island.
    /// After a win on time only the losers leave.
    /// </summary>
    IEnumerator<Wait> LeaveField(bool foesOnly = false)
    {
        Camera.Framing = Framing.Field;
        bool isPond = Battle.BattleType == EBattleType.PondMoon;
        float half = (Camera.Edge - Camera.LeftEdge) / 2;
        var all = View.UnitViews
            .Where(unitView => unitView.IsStanding && !(foesOnly && unitView.Unit.IsMyTeam))
            .Select(unitView => (UnitView: unitView, From: unitView.Home, Direction: isPond ? 1 : -unitView.Facing))
            .ToList();
        // far enough for a unit that has to cross the whole view
        float length = half + Outside + all.Select(static one => -one.Direction * one.From.X).Append(0).Max();
        yield return this.Animate(LeavingTime, progress =>
        {
            foreach (var (unitView, from, direction) in all)
            {
                unitView.VisibleOverride = true;
                unitView.PositionOverride = from + new Vector3(direction * length * progress, 0, 0);
                unitView.Offset.Y = LeavingHop * Gesture.Hop(progress * Hops % 1);
            }
        });
        foreach (var (unitView, _, _) in all)
        {
            unitView.Release();
            unitView.VisibleOverride = false;
        }
    }
}
