using System.Numerics;
using Engine;

namespace Game;

/// <summary>Plays a small scene along the road from time to time.</summary>
public sealed class RoadScenes : Component
{
    /// <summary>The shortest and the longest pause between two scenes, in seconds.</summary>
    const float MinPause = 4, MaxPause = 8;
    const float MeadowY = -430, EdgeX = 640, SkyY = 430;

    public const int Count = 8;

    [Linked] Standee stranger = null!, spy = null!;
    [Linked] Standee[] flock = [];
    [Linked] Sprite treasure = null!;
    [Linked] Thought[] thoughts = [];

    StageRoad road = null!;
    ShuffleBag bag = null!;
    Func<IEnumerator<Wait>>[] scenes = [];

    protected override void OnCreate()
    {
        road = Node.GetInParents<StageRoad>()!;
        scenes = [Challenge, Quarrel, Hum, PassBy, Spy, FlyOver, Dig, Adore];
        bag = new("road", [.. scenes.Select(static scene => scene.Method.Name)]);
    }

    protected override void OnEnabled()
    {
        foreach (var actor in (ReadOnlySpan<Component>)[stranger, spy, .. flock, treasure, .. thoughts])
            actor.Node.SetActive(false);
        StartRoutine(Play());
    }

    IEnumerator<Wait> Play()
    {
        while (true)
        {
            yield return Wait.Seconds(Dice.Roll(MinPause, MaxPause));
            string next = bag.Next();
            yield return StartRoutine(Array.Find(scenes, scene => scene.Method.Name == next)!());
        }
    }

    /// <summary>Plays a scene immediately, for the gallery.</summary>
    public void Play(int scene) => StartRoutine(scenes[scene]());

    /// <summary>Returns the next enemy (0) or one behind it; the party's leader if there are too few.</summary>
    Standee EnemyAhead(int index) => road.Enemies.ElementAtOrDefault(index) ?? road.Leader;

    void ShowThought(Standee figure, string icon, int bubble = 0) => thoughts[bubble].Show(figure, icon);

    // ---- scenes

    /// <summary>The next enemy and the party's leader challenge each other.</summary>
    IEnumerator<Wait> Challenge()
    {
        EnemyAhead(0).Hop();
        ShowThought(EnemyAhead(0), "icon-sword");
        yield return Wait.Seconds(1.1f);
        road.Leader.Hop();
        ShowThought(road.Leader, "icon-sword", 1);
        yield return Wait.Seconds(1.5f);
    }

    /// <summary>Two neighbouring enemies quarrel.</summary>
    IEnumerator<Wait> Quarrel()
    {
        for (int i = 0; i < 4; i++)
        {
            var enemy = EnemyAhead(1 + i % 2);
            enemy.Shake();
            if (i < 2) ShowThought(enemy, i == 0 ? "icon-lightning" : "icon-broken-heart", i);
            yield return Wait.Seconds(0.7f);
        }
    }

    /// <summary>An enemy farther up the road hums a tune.</summary>
    IEnumerator<Wait> Hum()
    {
        ShowThought(EnemyAhead(3), "icon-music");
        EnemyAhead(3).Hop(height: 10, times: 4, seconds: 0.4f);
        yield return Wait.Seconds(1.8f);
    }

    /// <summary>A small monster comes along, notices the party and runs away.</summary>
    IEnumerator<Wait> PassBy()
    {
        stranger.Show(road.SmallMonster);
        stranger.IsMirrored = false;
        yield return Move(stranger.Node, new(EdgeX, MeadowY, 0), new(60, MeadowY, 0), 2.6f, hops: 9);
        ShowThought(stranger, "icon-question");
        stranger.Hop(height: 50, times: 1);
        yield return Wait.Seconds(1);
        stranger.IsMirrored = true;
        yield return Move(stranger.Node, new(60, MeadowY, 0), new(EdgeX, MeadowY, 0), 0.9f, hops: 5);
        stranger.Node.SetActive(false);
    }

    /// <summary>Diri peeks in from the side and takes notes.</summary>
    IEnumerator<Wait> Spy()
    {
        Vector3 outside = new(EdgeX, 20, 0);
        Vector3 inside = new(492, 20, 0);
        yield return Move(spy.Node, outside, inside, 0.5f, hops: 0);
        ShowThought(spy, "icon-record");
        yield return Wait.Seconds(1.2f);
        road.Leader.Hop(height: 50, times: 1);
        ShowThought(road.Leader, "icon-question", 1);
        yield return Move(spy.Node, inside, outside, 0.25f, hops: 0);
        spy.Node.SetActive(false);
        yield return Wait.Seconds(1);
    }

    /// <summary>A flock of birds flies across the sky.</summary>
    IEnumerator<Wait> FlyOver()
    {
        foreach (var (i, one) in flock.Index())
            Move(one.Node, new(-EdgeX - 110 * i, SkyY - 70 * (i % 2), 0),
                new(EdgeX + 330 - 110 * i, SkyY + 60 - 70 * (i % 2), 0), 6, hops: 11);
        yield return Wait.Seconds(6.1f);
        foreach (var one in flock) one.Node.SetActive(false);
    }

    /// <summary>The leader digs up a star.</summary>
    IEnumerator<Wait> Dig()
    {
        road.Leader.Shake(seconds: 1);
        yield return Wait.Seconds(1);
        var star = treasure.Node;
        var start = road.Leader.Node.Position + new Vector3(40, -40, 0);
        star.SetActive(true);
        star.Position = start;
        Tween.Move(star, star.LocalPosition + new Vector3(0, 130, 0), 0.5f).With(Ease.OutBack);
        Tween.Scale(star, Vector3.One, 0.3f).From(new(0.2f)).With(Ease.OutBack);
        road.Leader.Hop(times: 3);
        yield return Wait.Seconds(1.4f);
        star.SetActive(false);
    }

    /// <summary>The leader shows its love for the summoner.</summary>
    IEnumerator<Wait> Adore()
    {
        ShowThought(road.Leader, "icon-heart");
        road.Leader.Hop(times: 3);
        yield return Wait.Seconds(0.8f);
        road.Summoner.Hop(times: 1);
        yield return Wait.Seconds(1.2f);
    }

    static Wait Move(Node figure, Vector3 from, Vector3 to, float seconds, int hops)
    {
        figure.SetActive(true);
        Tween.Value(figure, 0, 1, seconds, progress =>
        {
            figure.LocalPosition = Vector3.Lerp(from, to, progress)
                + new Vector3(0, 16 * MathF.Abs(MathF.Sin(progress * hops * MathF.PI)), 0);
            // in a wide window, the area beyond the column is visible too: there the figure fades in and out
            float inside = (EdgeX - Math.Abs(figure.LocalPosition.X)) / 100;
            figure.Get<Widget>()!.Alpha = Camera.IsWide ? Math.Clamp(inside, 0, 1) : 1;
        }).With(Ease.Linear);
        return Wait.Seconds(seconds);
    }
}

/// <summary>A thought bubble above a figure's head.</summary>
public sealed class Thought : Component
{
    [Linked] Sprite icon = null!;

    public void Show(Standee figure, string icon)
    {
        this.icon.Image = icon;
        Node.SetActive(false); // restarts its animation
        var head = figure.Head;
        Node.Position = new(Math.Min(head.X + 50, 460), head.Y + 66, 0);
        Node.SetActive(true);
    }
}
