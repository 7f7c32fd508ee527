using System.Numerics;
using Engine;
using static Game.RorazAnimationType;

namespace Game;

// Scenes that the units play among themselves.
public static partial class Wayside
{
    static BattleView View => BattleView.Instance;

    /// <summary>The smallest opponent stands beside the path, sees the team and runs off to warn the others.</summary>
    static IEnumerator<Wait> Scout(Way way)
    {
        const float turnAngle = 244; // to the right, past facing away from the player
        var scout = way.Opponents.MinBy(static opponent => opponent.Height)!;
        var post = way.PlaceAhead(lane: 3.6f);
        scout.VisibleOverride = true;
        scout.PlayOwnClip(idle, seconds: 9);
        yield return way.Animate(0.8f, _ => scout.PositionOverride = post.Position);
        Way.PlayVoice(scout);
        foreach (var walker in way.Team) way.Hop(walker.UnitView, 0.8f);
        way.Hop(scout, 1.6f, 0.4f);
        yield return way.Animate(0.4f, progress =>
        {
            scout.PositionOverride = post.Position;
            scout.Spin.Y = turnAngle * progress;
        });
        scout.PlayOwnClip(move, speed: 2.5f, seconds: 9);
        var from = post.Position;
        float length = View.Camera.Edge + 2 * scout.HalfWidth - from.X;
        yield return way.Animate(1.3f,
            progress => scout.PositionOverride = from + new Vector3(length * progress, 0, 0));
        scout.Release();
        scout.VisibleOverride = false;
    }

    /// <summary>The smallest unit finds a fruit, stays behind to eat it, and has to run.</summary>
    static IEnumerator<Wait> Straggler(Way way)
    {
        var walker = way.Smallest;
        var fruit = new Node("fruit", way.Roadside)
        {
            Position = walker.UnitView.Feet + new Vector3(walker.UnitView.Radius + 0.4f, 0, 0),
        };
        way.ShowOnGround("fruit", fruit);
        Way.PlayVoice(walker.UnitView);
        walker.UnitView.PlayOwnClip(find, seconds: 0.8f);
        float found = fruit.Position.X;
        yield return way.Animate(0.75f, _ => walker.Offset.X = fruit.Position.X - found);
        fruit.Destroy();
        View.Effects.Play("ef_battle_cheer", walker.UnitView);
        walker.UnitView.PlayOwnClip(move, speed: 2.8f, seconds: 1.3f);
        yield return way.MoveToOffset(walker, default, 1.3f);
        yield return way.Hop(walker.UnitView);
    }

    /// <summary>The last unit leaps over all others to the front, and lets them catch up.</summary>
    static IEnumerator<Wait> Leapfrog(Way way)
    {
        var walker = way.Last;
        Way.PlayVoice(walker.UnitView);
        yield return way.MoveToOffset(walker,
            new(way.First.UnitView.Feet.X - walker.UnitView.Feet.X + 2.4f, 0, 0), 0.75f, height: 3.6f);
        View.Effects.Play("ef_battle_dust", walker.UnitView.Feet);
        walker.UnitView.PlayOwnClip(win, seconds: 0.9f);
        yield return Wait.Seconds(0.7f);
        yield return way.MoveToOffset(walker, default, 1.2f);
    }

    /// <summary>All hop one after another, like a wave, and then once more.</summary>
    static IEnumerator<Wait> Wave(Way way)
    {
        var walkers = way.Team.ToList();
        for (int round = 0; round < 2; round++)
        {
            foreach (var walker in walkers)
            {
                way.Hop(walker.UnitView, 1.2f + 0.5f * round, 0.45f);
                yield return Wait.Seconds(0.15f);
            }
            yield return Wait.Seconds(0.45f);
            Way.PlayVoice(walkers[0].UnitView);
        }
    }

    /// <summary>The tallest unit trips, rolls over, and pretends that it meant to.</summary>
    static IEnumerator<Wait> Stumble(Way way)
    {
        var unitView = way.Tallest.UnitView;
        yield return way.Animate(0.55f, progress =>
        {
            unitView.Offset.Y = 0.9f * Gesture.Hop(progress);
            unitView.Spin.X = progress == 1 ? 0 : 360 * progress;
        });
        View.Effects.Play("ef_battle_dust", unitView.Feet);
        View.Camera.Nudge(1, 0.012f);
        BattleSounds.PlayFall();
        unitView.Squash(1);
        foreach (var walker in way.Team) if (walker.UnitView != unitView) way.Hop(walker.UnitView, 0.6f);
        yield return Wait.Seconds(0.4f);
        unitView.PlayOwnClip(win, seconds: 1);
        Way.PlayVoice(unitView);
    }

    /// <summary>The two units in front race each other, and wait for the rest.</summary>
    static IEnumerator<Wait> Race(Way way)
    {
        var racers = way.Team.Take(2).ToList();
        Way.PlayVoice(racers[0].UnitView);
        foreach (var walker in racers) walker.UnitView.PlayOwnClip(move, speed: 3, seconds: 1.1f);
        way.MoveToOffset(racers[^1], new(3.4f, 0, 0), 1.1f);
        yield return way.MoveToOffset(racers[0], new(2.7f, 0, 0), 1.1f);
        Way.PlayVoice(racers[^1].UnitView);
        yield return way.Hop(racers[^1].UnitView, 1.4f, 0.5f);
        foreach (var walker in racers) way.MoveToOffset(walker, default, 1.2f);
        yield return Wait.Seconds(1.2f);
    }

    /// <summary>The smallest unit has tired feet, and rides on the tallest.</summary>
    static IEnumerator<Wait> Ride(Way way)
    {
        var rider = way.Smallest;
        var mount = way.Tallest;
        if (rider == mount) yield break;
        var seat = mount.UnitView.Feet - rider.UnitView.Feet
            + new Vector3(-0.2f, mount.UnitView.Height * 0.86f, -0.3f);
        yield return way.MoveToOffset(rider, seat, 0.5f, height: 1.6f);
        mount.UnitView.Squash(0.6f);
        Way.PlayVoice(rider.UnitView);
        rider.UnitView.PlayOwnClip(win, seconds: 1.5f);
        yield return way.Animate(1.5f, progress => rider.Offset.Y = seat.Y + 0.12f * MathF.Sin(progress * 24));
        yield return way.MoveToOffset(rider, default, 0.5f, height: 1.2f);
        View.Effects.Play("ef_battle_dust", rider.UnitView.Feet);
    }

    /// <summary>One unit after another hums a tune and twirls.</summary>
    static IEnumerator<Wait> Dance(Way way)
    {
        foreach (var walker in way.Team.ToList())
        {
            Way.Show("notes", walker.UnitView.Head);
            Way.PlayVoice(walker.UnitView);
            way.Animate(0.6f, progress =>
            {
                walker.UnitView.Spin.Y = progress == 1 ? 0 : 360 * progress;
                walker.UnitView.Offset.Y = 0.9f * Gesture.Hop(progress);
            });
            yield return Wait.Seconds(0.45f);
        }
    }
}
