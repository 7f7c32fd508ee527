using System.Numerics;
using Engine;

namespace Game;

/// <summary>Now and then something small happens along the road.</summary>
public sealed class RoadScenes : Component
{
    /// <summary>Seconds of peace between two scenes.</summary>
    const float Least = 4, Most = 8;
    const float Meadow = -430, Edge = 640, Sky = 430;

    public const int Count = 8;

    [Linked] Standee stranger = null!, spy = null!;
    [Linked] Standee[] flock = [];
    [Linked] Sprite treasure = null!;
    [Linked] Thought[] thoughts = [];

    StageRoad road = null!;
    ShuffledPack pack = null!;
    Func<IEnumerator<Wait>>[] scenes = [];

    protected override void OnCreate()
    {
        road = Node.GetInParents<StageRoad>()!;
        scenes = [Challenge, Quarrel, Hum, PassBy, Spy, FlyOver, Dig, Adore];
        pack = new("road", [.. scenes.Select(static scene => scene.Method.Name)]);
    }

    protected override void OnEnabled()
    {
        foreach (var guest in (ReadOnlySpan<Component>)[stranger, spy, .. flock, treasure, .. thoughts]) guest.Node.SetActive(false);
        StartRoutine(Play());
    }

    IEnumerator<Wait> Play()
    {
        while (true)
        {
            yield return Wait.Seconds(Dice.Roll(Least, Most));
            string next = pack.Deal();
            yield return StartRoutine(Array.Find(scenes, scene => scene.Method.Name == next)!());
        }
    }

    /// <summary>Plays one at once, for the gallery.</summary>
    public void Play(int scene) => StartRoutine(scenes[scene]());

    /// <summary>An enemy that still waits, counted from the next one; where there are too few, the party's leader.</summary>
    Standee Waiting(int place) => road.Enemies.ElementAtOrDefault(place) ?? road.Leader;

    void Think(Standee who, string icon, int bubble = 0) => thoughts[bubble].Show(who, icon);

    // ---- the scenes

    /// <summary>The next enemy and the leader dare each other.</summary>
    IEnumerator<Wait> Challenge()
    {
        Waiting(0).Hop();
        Think(Waiting(0), "icon-sword");
        yield return Wait.Seconds(1.1f);
        road.Leader.Hop();
        Think(road.Leader, "icon-sword", 1);
        yield return Wait.Seconds(1.5f);
    }

    /// <summary>Two neighbours do not agree.</summary>
    IEnumerator<Wait> Quarrel()
    {
        for (int i = 0; i < 4; i++)
        {
            var who = Waiting(1 + i % 2);
            who.Shake();
            if (i < 2) Think(who, i == 0 ? "icon-lightning" : "icon-broken-heart", i);
            yield return Wait.Seconds(0.7f);
        }
    }

    /// <summary>One who waits long hums a tune.</summary>
    IEnumerator<Wait> Hum()
    {
        Think(Waiting(3), "icon-music");
        Waiting(3).Hop(height: 10, times: 4, seconds: 0.4f);
        yield return Wait.Seconds(1.8f);
    }

    /// <summary>Somebody small comes along, sees the party and runs.</summary>
    IEnumerator<Wait> PassBy()
    {
        stranger.Show(road.SomebodySmall);
        stranger.Turned = false;
        yield return Go(stranger.Node, new(Edge, Meadow, 0), new(60, Meadow, 0), 2.6f, hops: 9);
        Think(stranger, "icon-question");
        stranger.Hop(height: 50, times: 1);
        yield return Wait.Seconds(1);
        stranger.Turned = true;
        yield return Go(stranger.Node, new(60, Meadow, 0), new(Edge, Meadow, 0), 0.9f, hops: 5);
        stranger.Node.SetActive(false);
    }

    /// <summary>Somebody who is ahead on the road looks round the corner, and takes notes.</summary>
    IEnumerator<Wait> Spy()
    {
        Vector3 hidden = new(Edge, 20, 0);
        Vector3 seen = new(492, 20, 0);
        yield return Go(spy.Node, hidden, seen, 0.5f, hops: 0);
        Think(spy, "icon-record");
        yield return Wait.Seconds(1.2f);
        road.Leader.Hop(height: 50, times: 1);
        Think(road.Leader, "icon-question", 1);
        yield return Go(spy.Node, seen, hidden, 0.25f, hops: 0);
        spy.Node.SetActive(false);
        yield return Wait.Seconds(1);
    }

    /// <summary>Three travel through the air.</summary>
    IEnumerator<Wait> FlyOver()
    {
        foreach (var (i, one) in flock.Index())
            Go(one.Node, new(-Edge - 110 * i, Sky - 70 * (i % 2), 0), new(Edge + 330 - 110 * i, Sky + 60 - 70 * (i % 2), 0), 6, hops: 11);
        yield return Wait.Seconds(6.1f);
        foreach (var one in flock) one.Node.SetActive(false);
    }

    /// <summary>The leader has smelled something under the road.</summary>
    IEnumerator<Wait> Dig()
    {
        road.Leader.Shake(seconds: 1);
        yield return Wait.Seconds(1);
        var place = treasure.Node;
        var home = road.Leader.Node.Position + new Vector3(40, -40, 0);
        place.SetActive(true);
        place.Position = home;
        Tween.Move(place, place.LocalPosition + new Vector3(0, 130, 0), 0.5f).With(Ease.OutBack);
        Tween.Scale(place, Vector3.One, 0.3f).From(new(0.2f)).With(Ease.OutBack);
        road.Leader.Hop(times: 3);
        yield return Wait.Seconds(1.4f);
        place.SetActive(false);
    }

    /// <summary>The leader is glad of its summoner.</summary>
    IEnumerator<Wait> Adore()
    {
        Think(road.Leader, "icon-heart");
        road.Leader.Hop(times: 3);
        yield return Wait.Seconds(0.8f);
        road.Summoner.Hop(times: 1);
        yield return Wait.Seconds(1.2f);
    }

    static Wait Go(Node who, Vector3 from, Vector3 to, float seconds, int hops)
    {
        who.SetActive(true);
        Tween.Value(who, 0, 1, seconds, at =>
        {
            who.LocalPosition = Vector3.Lerp(from, to, at)
                + new Vector3(0, 16 * MathF.Abs(MathF.Sin(at * hops * MathF.PI)), 0);
            // a wide window also shows the meadow beyond the column: there it comes and goes softly
            float inside = (Edge - Math.Abs(who.LocalPosition.X)) / 100;
            who.Get<Widget>()!.Alpha = Camera.IsWide ? Math.Clamp(inside, 0, 1) : 1;
        }).With(Ease.Linear);
        return Wait.Seconds(seconds);
    }
}

/// <summary>A bubble over somebody's head.</summary>
public sealed class Thought : Component
{
    [Linked] Sprite icon = null!;

    public void Show(Standee who, string icon)
    {
        this.icon.Image = icon;
        Node.SetActive(false);
        var head = who.Head;
        Node.Position = new(Math.Min(head.X + 50, 460), head.Y + 66, 0);
        Node.SetActive(true);
    }
}
