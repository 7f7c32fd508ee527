using System.Numerics;
using Engine;
using Engine.Models;
using QZO.TBL;

namespace Game;

// Scenes in which the team meets something on the path.
public static partial class Wayside
{
    /// <summary>The obstacle that suits a map, and its size. All other maps have a rock.</summary>
    static readonly Dictionary<string, (string Model, float Size)> hurdles = new()
    {
        ["Fieldmap_Tree"] = ("mushroom", 2.4f), ["Fieldmap_Sun"] = ("sand_cactus", 1.3f),
        ["Fieldmap_Dark"] = ("crystal", 1.3f), ["Fieldmap_Castle"] = ("deco_rain_barrel", 1.4f),
    };

    /// <summary>A boss approaches: four footsteps, each heavier than the last, throw the team into the air.</summary>
    static IEnumerator<Wait> HeavySteps(Way way)
    {
        for (int step = 1; step <= 4; step++)
        {
            BattleSounds.PlayFall();
            View.Camera.Nudge(-1, 0.009f * step);
            foreach (var walker in way.Team) way.Hop(walker.UnitView, 0.3f * step, 0.3f);
            yield return Wait.Seconds(0.85f);
        }
    }

    /// <summary>A small creature stands beside the path and cheers, and each unit greets it.</summary>
    static IEnumerator<Wait> Onlooker(Way way)
    {
        var small = table_roraz.Data._list.FindAll(static row => row._grade == 1);
        var creature = way.PlaceAhead(lane: 4.2f, small[Dice.Roll(0, small.Count)]._model, size: 1.7f);
        creature.Euler = new(0, 200, 0);
        creature.GetInChildren<Animator>()?.Play("win");
        foreach (var walker in way.Team.ToList())
        {
            yield return Way.WaitUntilNear(creature, walker, 2);
            Way.PlayVoice(walker.UnitView);
            way.Hop(walker.UnitView, 0.9f);
        }
    }

    /// <summary>A feather floats over the team, just out of reach.</summary>
    static IEnumerator<Wait> Feather(Way way)
    {
        var from = new Vector3(View.Camera.Edge + 1, 5.2f, 0);
        float length = from.X - View.Camera.LeftEdge + 1;
        var remainingWalkers = way.Team.ToList();
        var feather = Way.Show("feather", from);
        yield return way.Animate(2.8f, progress =>
        {
            feather?.Position = from + new Vector3(-length * progress, 1.1f * MathF.Sin(progress * 19), 0);
            // the feather has just slipped away when the unit is at its highest
            float x = from.X - length * (progress + 0.09f);
            if (remainingWalkers is not [var next, ..] || x > next.UnitView.Feet.X - 0.7f) return;
            way.Hop(next.UnitView, 1.7f, 0.5f);
            remainingWalkers.RemoveAt(0);
        });
        feather?.Stop();
    }

    /// <summary>A gust makes the team lean back, and rolls the smallest unit away.</summary>
    static IEnumerator<Wait> Gust(Way way)
    {
        var walkers = way.Team.ToList();
        var light = way.Smallest;
        Way.Show("gust", new(View.Camera.Edge, 2, 0));
        BattleSounds.Play(GameSoundManager.GameSound.battle_shoot_4);
        way.MoveToOffset(light, new(-2.4f, 0, 0), 1.3f);
        yield return way.Animate(1.5f, progress =>
        {
            float force = MathF.Sin(progress * MathF.PI);
            foreach (var walker in walkers)
                walker.UnitView.Spin.X = walker == light ? -360 * Ease.InOutSine.At(progress) : -16 * force;
        });
        foreach (var walker in walkers) walker.UnitView.Spin = default;
        yield return way.MoveToOffset(light, default, 1);
    }

    /// <summary>A small cloud rains on the team alone: it runs, and shakes itself dry.</summary>
    static IEnumerator<Wait> Shower(Way way)
    {
        var walkers = way.Team.ToList();
        var target = walkers[walkers.Count / 2];
        var cloud = Way.Show("shower", target.UnitView.Feet + new Vector3(0, 5.6f, 0));
        yield return Wait.Seconds(0.5f);
        foreach (var walker in walkers) way.MoveToOffset(walker, new(1.6f, 0, 0), 0.9f);
        yield return way.Animate(1.4f, progress => cloud?.Position = target.UnitView.Feet + new Vector3(0, 5.6f, 0));
        cloud?.Stop();
        foreach (var walker in walkers) way.MoveToOffset(walker, default, 1);
        yield return way.Animate(0.5f, progress =>
        {
            foreach (var walker in walkers) walker.UnitView.Spin.Y = progress == 1 ? 0 : 26 * MathF.Sin(progress * 40);
        });
        foreach (var walker in walkers) View.Effects.Play("Marks#splash", walker.UnitView.Chest, 0.7f);
    }

    /// <summary>A rock rolls toward the team, and each unit leaps over it.</summary>
    static IEnumerator<Wait> Boulder(Way way)
    {
        var rock = way.PlaceAhead(lane: 0, "rock", size: 2.6f);
        var remainingWalkers = way.Team.ToList();
        BattleSounds.PlayFall();
        yield return way.Animate(2.2f, progress =>
        {
            float length = View.Camera.Edge - View.Camera.LeftEdge + 4.7f;
            rock.Position = rock.Position with { X = View.Camera.Edge + 2 - length * progress };
            rock.LocalEuler = new(0, 0, 50 * length * progress);
            // the rock is below the unit when that is at its highest
            if (remainingWalkers is not [var next, ..] || rock.Position.X - next.UnitView.Feet.X > length / 8) return;
            way.Hop(next.UnitView, 2.6f, 0.55f);
            remainingWalkers.RemoveAt(0);
        });
    }

    /// <summary>Bubbles rise, and each unit jumps to pop one.</summary>
    static IEnumerator<Wait> Bubbles(Way way)
    {
        Way.Show("bubbles", way.Team[way.Team.Count / 2].UnitView.Feet);
        yield return Wait.Seconds(0.6f);
        foreach (var walker in way.Team.ToList())
        {
            way.Hop(walker.UnitView, 1.8f, 0.5f);
            yield return Wait.Seconds(0.25f);
            Way.Show("pop", walker.UnitView.Head);
            BattleSounds.Play(GameSoundManager.GameSound.ef_touch);
            yield return Wait.Seconds(0.2f);
        }
    }

    /// <summary>An obstacle is in the way, and each unit leaps over it.</summary>
    static IEnumerator<Wait> Hurdle(Way way)
    {
        var (model, size) = hurdles.GetValueOrDefault(View.Ground.Map, ("rock", 1.4f));
        var hurdle = way.PlaceAhead(lane: 0, model, size);
        foreach (var walker in way.Team.ToList())
        {
            yield return Way.WaitUntilNear(hurdle, walker, 1.9f);
            way.Hop(walker.UnitView, 2.4f, 0.6f);
        }
        yield return Wait.Seconds(0.6f);
    }

    /// <summary>Each unit jumps into a puddle of its own.</summary>
    static IEnumerator<Wait> Puddles(Way way)
    {
        foreach (var walker in way.Team.ToList())
        {
            var puddle = way.PlaceAhead(walker.UnitView.Lane);
            way.ShowOnGround("puddle", puddle);
            way.StartRoutine(Jump(walker, puddle));
            yield return Wait.Seconds(0.2f);
        }
        yield return Wait.Seconds(1.8f);

        IEnumerator<Wait> Jump(Way.Walker walker, Node puddle)
        {
            yield return Way.WaitUntilNear(puddle, walker, 2);
            yield return way.Hop(walker.UnitView, 1.5f, 0.42f);
            View.Effects.Play("Marks#splash", walker.UnitView.Feet, 1.2f);
            BattleSounds.Play(GameSoundManager.GameSound.ef_item_water);
        }
    }

    /// <summary>A star falls, and the tallest unit leaps to catch it.</summary>
    static IEnumerator<Wait> FallingStar(Way way)
    {
        var catcher = way.Tallest.UnitView;
        var from = new Vector3(View.Camera.Edge + 2, 13, 0);
        var star = Way.Show("star", from);
        way.StartRoutine(Leap());
        yield return way.Animate(1, progress =>
            star?.Position = Vector3.Lerp(from, catcher.Head + Vector3.UnitY, Ease.InSine.At(progress)));
        star?.Stop();
        View.Effects.Play("ef_battle_critical", catcher.Head, 1.6f);
        BattleSounds.Play(GameSoundManager.GameSound.ef_star);
        yield return Wait.Seconds(0.3f);
        foreach (var walker in way.Team) way.Hop(walker.UnitView);
        yield return Wait.Seconds(0.4f);

        IEnumerator<Wait> Leap()
        {
            yield return Wait.Seconds(0.75f);
            yield return way.Hop(catcher, 2.4f, 0.55f);
        }
    }
}
