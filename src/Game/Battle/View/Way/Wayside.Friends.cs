using System.Numerics;
using Engine;
using static Game.RorazAnimationType;

namespace Game;

// What the creatures do by themselves.
public static partial class Wayside
{
    static BattleView View => BattleView.Instance;

    /// <summary>The smallest of the opponents stands by the way, sees us, and runs to tell the others.</summary>
    static IEnumerator<Wait> Scout(Way way)
    {
        const float turned = 244;
        var scout = way.Foes.MinBy(static foe => foe.Height)!;
        var post = way.Place(lane: 3.6f);
        scout.Seen = true;
        scout.Act(idle, seconds: 9);
        yield return way.Over(0.8f, _ => scout.Spot = post.Position);
        Way.Call(scout);
        foreach (var friend in way.Team) way.Hop(friend.Picture, 0.8f);
        way.Hop(scout, 1.6f, 0.4f);
        yield return way.Over(0.4f, share =>
        {
            scout.Spot = post.Position;
            scout.Spin.Y = turned * share;
        });
        scout.Act(move, speed: 2.5f, seconds: 9);
        var from = post.Position;
        float length = View.Camera.Edge + 2 * scout.Span - from.X;
        yield return way.Over(1.3f, share => scout.Spot = from + new Vector3(length * share, 0, 0));
        scout.Release();
        scout.Seen = false;
    }

    /// <summary>Our smallest finds a fruit, stays behind to eat it, and has to run.</summary>
    static IEnumerator<Wait> Straggler(Way way)
    {
        var one = way.Smallest;
        var feet = one.Picture.Feet;
        var place = way.Place(one.Picture.Lane);
        place.Position = feet + new Vector3(one.Picture.Radius + 0.4f, 0, 0);
        way.Lay("fruit", place);
        Way.Call(one.Picture);
        one.Picture.Act(find, seconds: 0.8f);
        float found = place.Position.X;
        yield return way.Over(0.75f, _ => one.Away.X = place.Position.X - found);
        place.Destroy();
        View.Effects.Play("ef_battle_cheer", one.Picture);
        one.Picture.Act(move, speed: 2.8f, seconds: 1.3f);
        yield return way.Go(one, default, 1.3f);
        yield return way.Hop(one.Picture);
    }

    /// <summary>The last leaps over all others to the front, and lets them catch up.</summary>
    static IEnumerator<Wait> Leapfrog(Way way)
    {
        var one = way.Last;
        Way.Call(one.Picture);
        yield return way.Go(one, new(way.First.Picture.Feet.X - one.Picture.Feet.X + 2.4f, 0, 0), 0.75f, height: 3.6f);
        View.Effects.Play("ef_battle_dust", one.Picture.Feet);
        one.Picture.Act(win, seconds: 0.9f);
        yield return Wait.Seconds(0.7f);
        yield return way.Go(one, default, 1.2f);
    }

    /// <summary>A wave goes through the team, and once more.</summary>
    static IEnumerator<Wait> Wave(Way way)
    {
        var friends = way.Team.ToList();
        for (int round = 0; round < 2; round++)
        {
            foreach (var one in friends)
            {
                way.Hop(one.Picture, 1.2f + 0.5f * round, 0.45f);
                yield return Wait.Seconds(0.15f);
            }
            yield return Wait.Seconds(0.45f);
            Way.Call(friends[0].Picture);
        }
    }

    /// <summary>The tallest trips, rolls over, and acts as if that had been meant.</summary>
    static IEnumerator<Wait> Stumble(Way way)
    {
        var one = way.Tallest.Picture;
        yield return way.Over(0.55f, share =>
        {
            one.Offset.Y = 0.9f * Gesture.Hop(share);
            one.Spin.X = share == 1 ? 0 : 360 * share;
        });
        View.Effects.Play("ef_battle_dust", one.Feet);
        View.Camera.Nudge(1, 0.012f);
        BattleSounds.Fall();
        one.Squash(1);
        foreach (var friend in way.Team) if (friend.Picture != one) way.Hop(friend.Picture, 0.6f);
        yield return Wait.Seconds(0.4f);
        one.Act(win, seconds: 1);
        Way.Call(one);
    }

    /// <summary>The two in front race each other, and wait for the rest.</summary>
    static IEnumerator<Wait> Race(Way way)
    {
        var racers = way.Team.Take(2).ToList();
        Way.Call(racers[0].Picture);
        foreach (var one in racers) one.Picture.Act(move, speed: 3, seconds: 1.1f);
        way.Go(racers[^1], new(3.4f, 0, 0), 1.1f);
        yield return way.Go(racers[0], new(2.7f, 0, 0), 1.1f);
        Way.Call(racers[^1].Picture);
        yield return way.Hop(racers[^1].Picture, 1.4f, 0.5f);
        foreach (var one in racers) way.Go(one, default, 1.2f);
        yield return Wait.Seconds(1.2f);
    }

    /// <summary>The smallest has tired feet, and rides on the tallest.</summary>
    static IEnumerator<Wait> Ride(Way way)
    {
        var rider = way.Smallest;
        var mount = way.Tallest;
        if (rider == mount) yield break;
        var seat = mount.Picture.Feet - rider.Picture.Feet + new Vector3(-0.2f, mount.Picture.Height * 0.86f, -0.3f);
        yield return way.Go(rider, seat, 0.5f, height: 1.6f);
        mount.Picture.Squash(0.6f);
        Way.Call(rider.Picture);
        rider.Picture.Act(win, seconds: 1.5f);
        yield return way.Over(1.5f, share => rider.Away.Y = seat.Y + 0.12f * MathF.Sin(share * 24));
        yield return way.Go(rider, default, 0.5f, height: 1.2f);
        View.Effects.Play("ef_battle_dust", rider.Picture.Feet);
    }

    /// <summary>One hums a tune, and everybody turns to it.</summary>
    static IEnumerator<Wait> Dance(Way way)
    {
        foreach (var one in way.Team.ToList())
        {
            Way.Show("notes", one.Picture.Head);
            Way.Call(one.Picture);
            way.Over(0.6f, share =>
            {
                one.Picture.Spin.Y = share == 1 ? 0 : 360 * share;
                one.Picture.Offset.Y = 0.9f * Gesture.Hop(share);
            });
            yield return Wait.Seconds(0.45f);
        }
    }
}
