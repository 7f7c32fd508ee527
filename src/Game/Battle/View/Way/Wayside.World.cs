using System.Numerics;
using Engine;
using Engine.Models;
using QZO.TBL;

namespace Game;

// What comes along the way.
public static partial class Wayside
{
    /// <summary>Something to leap over, which belongs to its ground.</summary>
    static readonly Dictionary<string, (string Model, float Size)> hurdles = new()
    {
        ["Fieldmap_Tree"] = ("mushroom", 2.4f), ["Fieldmap_Sun"] = ("sand_cactus", 1.3f), ["Fieldmap_Dark"] = ("crystal", 1.3f),
        ["Fieldmap_Castle"] = ("deco_rain_barrel", 1.4f),
    };

    /// <summary>Four steps, each heavier than the one before, throw everybody up.</summary>
    static IEnumerator<Wait> HeavySteps(Way way)
    {
        for (int step = 1; step <= 4; step++)
        {
            BattleSounds.Fall();
            View.Camera.Nudge(-1, 0.009f * step);
            foreach (var friend in way.Team) way.Hop(friend.Picture, 0.3f * step, 0.3f);
            yield return Wait.Seconds(0.85f);
        }
    }

    /// <summary>Somebody small lives here and cheers, and is greeted.</summary>
    static IEnumerator<Wait> Onlooker(Way way)
    {
        var small = table_roraz.Data._list.FindAll(static row => row._grade == 1);
        var one = way.Place(lane: 4.2f, small[Dice.Roll(0, small.Count)]._model, size: 1.7f);
        one.Euler = new(0, 200, 0);
        one.GetInChildren<Animator>()?.Play("win");
        foreach (var friend in way.Team.ToList())
        {
            yield return Way.Meet(one, friend, 2);
            Way.Call(friend.Picture);
            way.Hop(friend.Picture, 0.9f);
        }
    }

    /// <summary>A feather dances over their heads, just out of reach.</summary>
    static IEnumerator<Wait> Feather(Way way)
    {
        var from = new Vector3(View.Camera.Edge + 1, 5.2f, 0);
        float length = from.X - View.Camera.LeftEdge + 1;
        var friends = way.Team.ToList();
        var feather = Way.Show("feather", from);
        yield return way.Over(2.8f, share =>
        {
            feather?.Place = from + new Vector3(-length * share, 1.1f * MathF.Sin(share * 19), 0);
            // it has just slipped away when they are highest
            if (friends is not [var next, ..] || from.X - length * (share + 0.09f) > next.Picture.Feet.X - 0.7f) return;
            way.Hop(next.Picture, 1.7f, 0.5f);
            friends.RemoveAt(0);
        });
        feather?.Stop();
    }

    /// <summary>The wind leans against them, and rolls the smallest back.</summary>
    static IEnumerator<Wait> Gust(Way way)
    {
        var friends = way.Team.ToList();
        var light = way.Smallest;
        Way.Show("gust", new(View.Camera.Edge, 2, 0));
        BattleSounds.Play(GameSoundManager.GameSound.battle_shoot_4);
        way.Go(light, new(-2.4f, 0, 0), 1.3f);
        yield return way.Over(1.5f, share =>
        {
            float force = MathF.Sin(share * MathF.PI);
            foreach (var one in friends) one.Picture.Spin.X = one == light ? -360 * Ease.InOutSine.At(share) : -16 * force;
        });
        foreach (var one in friends) one.Picture.Spin = default;
        yield return way.Go(light, default, 1);
    }

    /// <summary>One small cloud rains on them alone: they run, and shake themselves dry.</summary>
    static IEnumerator<Wait> Shower(Way way)
    {
        var friends = way.Team.ToList();
        var over = friends[friends.Count / 2];
        var cloud = Way.Show("shower", over.Picture.Feet + new Vector3(0, 5.6f, 0));
        yield return Wait.Seconds(0.5f);
        foreach (var one in friends) way.Go(one, new(1.6f, 0, 0), 0.9f);
        yield return way.Over(1.4f, share => cloud?.Place = over.Picture.Feet + new Vector3(0, 5.6f, 0));
        cloud?.Stop();
        foreach (var one in friends) way.Go(one, default, 1);
        yield return way.Over(0.5f, share =>
        {
            foreach (var one in friends) one.Picture.Spin.Y = share == 1 ? 0 : 26 * MathF.Sin(share * 40);
        });
        foreach (var one in friends) View.Effects.Play("Marks#splash", one.Picture.Breast, 0.7f);
    }

    /// <summary>A rock comes rolling, and each leaps over it.</summary>
    static IEnumerator<Wait> Boulder(Way way)
    {
        var rock = way.Place(lane: 0, "rock", size: 2.6f);
        var waiting = way.Team.ToList();
        BattleSounds.Fall();
        yield return way.Over(2.2f, share =>
        {
            float length = View.Camera.Edge - View.Camera.LeftEdge + 4.7f;
            rock.Position = rock.Position with { X = View.Camera.Edge + 2 - length * share };
            rock.LocalEuler = new(0, 0, 50 * length * share);
            // it is below them when they are highest
            if (waiting is not [var next, ..] || rock.Position.X - next.Picture.Feet.X > length / 8) return;
            way.Hop(next.Picture, 2.6f, 0.55f);
            waiting.RemoveAt(0);
        });
    }

    /// <summary>Bubbles rise, and are there to be popped.</summary>
    static IEnumerator<Wait> Bubbles(Way way)
    {
        Way.Show("bubbles", way.Team[way.Team.Count / 2].Picture.Feet);
        yield return Wait.Seconds(0.6f);
        foreach (var one in way.Team.ToList())
        {
            way.Hop(one.Picture, 1.8f, 0.5f);
            yield return Wait.Seconds(0.25f);
            Way.Show("pop", one.Picture.Head);
            BattleSounds.Play(GameSoundManager.GameSound.ef_touch);
            yield return Wait.Seconds(0.2f);
        }
    }

    /// <summary>Something stands in the way. Who goes round it, when one can leap?</summary>
    static IEnumerator<Wait> Hurdle(Way way)
    {
        var (model, size) = hurdles.GetValueOrDefault(View.Ground.Map, ("rock", 1.4f));
        var hurdle = way.Place(lane: 0, model, size);
        foreach (var one in way.Team.ToList())
        {
            yield return Way.Meet(hurdle, one, 1.9f);
            way.Hop(one.Picture, 2.4f, 0.6f);
        }
        yield return Wait.Seconds(0.6f);
    }

    /// <summary>A puddle: the first one jumps in, and so does everybody else.</summary>
    static IEnumerator<Wait> Puddles(Way way)
    {
        foreach (var one in way.Team.ToList())
        {
            var puddle = way.Place(one.Picture.Lane);
            way.Lay("puddle", puddle);
            way.StartRoutine(Jump(one, puddle));
            yield return Wait.Seconds(0.2f);
        }
        yield return Wait.Seconds(1.8f);

        IEnumerator<Wait> Jump(Way.Walker one, Node puddle)
        {
            yield return Way.Meet(puddle, one, 2);
            yield return way.Hop(one.Picture, 1.5f, 0.42f);
            View.Effects.Play("Marks#splash", one.Picture.Feet, 1.2f);
            BattleSounds.Play(GameSoundManager.GameSound.ef_item_water);
        }
    }

    /// <summary>A star falls, and the tallest catches it.</summary>
    static IEnumerator<Wait> FallingStar(Way way)
    {
        var one = way.Tallest.Picture;
        var from = new Vector3(View.Camera.Edge + 2, 13, 0);
        var star = Way.Show("star", from);
        way.StartRoutine(Leap());
        yield return way.Over(1, share => star?.Place = Vector3.Lerp(from, one.Head + Vector3.UnitY, Ease.InSine.At(share)));
        star?.Stop();
        View.Effects.Play("ef_battle_critical", one.Head, 1.6f);
        BattleSounds.Play(GameSoundManager.GameSound.ef_star);
        yield return Wait.Seconds(0.3f);
        foreach (var friend in way.Team) way.Hop(friend.Picture);
        yield return Wait.Seconds(0.4f);

        IEnumerator<Wait> Leap()
        {
            yield return Wait.Seconds(0.75f);
            yield return way.Hop(one, 2.4f, 0.55f);
        }
    }
}
