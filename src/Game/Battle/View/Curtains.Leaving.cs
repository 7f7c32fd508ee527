using System.Numerics;
using Engine;

namespace Game;

// How a team leaves the field, and how it celebrates after the last round.
public sealed partial class Curtains
{
    const float CheerTime = 10, GatherTime = 0.75f;
    /// <summary>The z of the two rows of winners.</summary>
    const float BackRowZ = 2.6f, FrontRowZ = -1.5f;
    /// <summary>Space between two units of a row: those in the back row look out between those in front.</summary>
    const float BackSpacing = 1.1f, FrontSpacing = 0.5f;
    const float LeavingTime = 0.9f, LeavingHopHeight = 1.2f, LeavingHops = 3, ExitMargin = 4;
    /// <summary>Seconds until units leave as the pond's chain continues: the next opponent is not known yet.</summary>
    const float PondDelay = 0.85f;

    /// <summary>Gathers the winners for a group picture, the tall ones at the back.</summary>
    IEnumerator<Wait> Celebrate(List<UnitView> winners)
    {
        Camera.Framing = Framing.Victory;
        var (tall, small) = Split([.. winners.OrderByDescending(static winner => winner.Height)]);
        var moves = Row(tall, BackRowZ, BackSpacing)
            .Concat(Row(small, FrontRowZ, FrontSpacing))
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
            BattleSounds.PlayCheer(winner);
        }

        static (List<UnitView>, List<UnitView>) Split(List<UnitView> tallestFirst)
        {
            int backRowCount = tallestFirst.Count < 3 ? 0 : tallestFirst.Count / 2;
            return (tallestFirst[..backRowCount], tallestFirst[backRowCount..]);
        }
    }

    static IEnumerable<(UnitView UnitView, Vector3 To)> Row(List<UnitView> row, float z, float spacing)
    {
        float x = -row.Sum(one => one.Radius + spacing / 2);
        foreach (var one in row)
        {
            yield return (one, new(x + one.Radius + spacing / 2, 0, z));
            x += 2 * one.Radius + spacing;
        }
    }

    /// <summary>
    /// Clears the field for new teams: the units hop back to their own side or, at the pond, on to the next island.
    /// After a win on time only the losers leave.
    /// </summary>
    IEnumerator<Wait> LeaveField(bool opponentsOnly = false)
    {
        Camera.Framing = Framing.Field;
        bool isPond = Battle.BattleType == EBattleType.PondMoon;
        float half = (Camera.Edge - Camera.LeftEdge) / 2;
        var moves = View.UnitViews
            .Where(unitView => unitView.IsStanding && !(opponentsOnly && unitView.Unit.IsMyTeam))
            .Select(unitView => (UnitView: unitView, From: unitView.Home, Direction: isPond ? 1 : -unitView.Facing))
            .ToList();
        // far enough for a unit that has to cross the whole view
        float length = half + ExitMargin + moves.Select(static one => -one.Direction * one.From.X).Append(0).Max();
        yield return this.Animate(LeavingTime, progress =>
        {
            foreach (var (unitView, from, direction) in moves)
            {
                unitView.VisibleOverride = true;
                unitView.PositionOverride = from + new Vector3(direction * length * progress, 0, 0);
                unitView.Offset.Y = LeavingHopHeight * Gesture.Hop(progress * LeavingHops % 1);
            }
        });
        foreach (var (unitView, _, _) in moves)
        {
            unitView.Release();
            unitView.VisibleOverride = false;
        }
    }
}
