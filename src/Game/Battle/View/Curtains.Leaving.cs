using System.Numerics;
using Engine;

namespace Game;

// How a team leaves the field, and how it rejoices when nothing is left to win.
public sealed partial class Curtains
{
    const float UntilResult = 10, TogetherTime = 0.75f, BackRow = 2.6f, FrontRow = -1.5f;
    /// <summary>Room between two of a row: those behind look out past those in front.</summary>
    const float BackApart = 1.1f, FrontApart = 0.5f;
    const float LeavingTime = 0.9f, LeavingHop = 1.2f, Hops = 3, Outside = 4;
    /// <summary>Seconds for which they stay on the pond's ice once its chain goes on: the next opponent is not known at once.</summary>
    const float Lingering = 0.85f;

    /// <summary>The winners run together for their picture, the tall ones behind.</summary>
    IEnumerator<Wait> Rejoice(List<UnitPicture> winners)
    {
        Camera.Framing = Framing.Victory;
        var (tall, small) = Split([.. winners.OrderByDescending(static winner => winner.Height)]);
        var ways = Row(tall, BackRow, BackApart)
            .Concat(Row(small, FrontRow, FrontApart))
            .Select(static place => (place.Who, From: place.Who.Home, place.To))
            .ToList();
        foreach (var winner in winners) winner.Act(RorazAnimationType.move, speed: 2, TogetherTime);
        yield return this.Over(TogetherTime, share =>
        {
            foreach (var (who, from, to) in ways) who.Spot = Vector3.Lerp(from, to, Ease.InOutSine.At(share));
        });
        foreach (var winner in winners)
        {
            winner.Act(RorazAnimationType.win, seconds: UntilResult);
            View.Effects.Play("ef_battle_cheer", winner);
            BattleSounds.Cheer(winner);
        }

        static (List<UnitPicture>, List<UnitPicture>) Split(List<UnitPicture> all)
        {
            int behind = all.Count < 3 ? 0 : all.Count / 2;
            return (all[..behind], all[behind..]);
        }
    }

    static IEnumerable<(UnitPicture Who, Vector3 To)> Row(List<UnitPicture> row, float lane, float apart)
    {
        float x = -row.Sum(one => one.Radius + apart / 2);
        foreach (var one in row)
        {
            yield return (one, new(x + one.Radius + apart / 2, 0, lane));
            x += 2 * one.Radius + apart;
        }
    }

    /// <summary>
    /// Fresh teams will meet: those who stand hop back to their corners, or leap on to the next island. After a win on
    /// time only the losers go.
    /// </summary>
    IEnumerator<Wait> Part(bool foesOnly = false)
    {
        Camera.Framing = Framing.Field;
        bool goesAhead = Battle.BattleType == EBattleType.PondMoon;
        float half = (Camera.Edge - Camera.LeftEdge) / 2;
        var all = View.Pictures
            .Where(picture => picture.IsStanding && !(foesOnly && picture.Unit.IsMyTeam))
            .Select(picture => (Who: picture, From: picture.Home, Way: goesAhead ? 1 : -picture.Facing))
            .ToList();
        // far enough also for whoever has the whole picture before it
        float length = half + Outside + all.Select(static one => -one.Way * one.From.X).Append(0).Max();
        yield return this.Over(LeavingTime, share =>
        {
            foreach (var (who, from, way) in all)
            {
                who.Seen = true;
                who.Spot = from + new Vector3(way * length * share, 0, 0);
                who.Offset.Y = LeavingHop * Gesture.Hop(share * Hops % 1);
            }
        });
        foreach (var (who, _, _) in all)
        {
            who.Release();
            who.Seen = false;
        }
    }
}
