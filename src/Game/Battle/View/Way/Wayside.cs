using Engine;

namespace Game;

/// <summary>
/// Short scenes on the walk between two clearings, of about three seconds at most. Their <see cref="ShuffleBag"/> is
/// kept between battles: none repeats before all have been shown.
/// </summary>
public static partial class Wayside
{
    static readonly Func<Way, IEnumerator<Wait>>[] all =
    [
        Scout, Straggler, Leapfrog, Wave, Stumble, Race, Ride, Dance, Onlooker,
        Feather, Gust, Shower, Boulder, Bubbles, Hurdle, Puddles, FallingStar,
    ];

    /// <summary>
    /// Scenes with something on the ground, which must be behind the team at the end of the walk. They start
    /// immediately or not at all.
    /// </summary>
    static readonly Func<Way, IEnumerator<Wait>>[] groundScenes = [Onlooker, Hurdle, Puddles];
    /// <summary>The fraction of the walk after which all other scenes start.</summary>
    const float StartProgress = 0.34f;

    public static IEnumerable<string> Names => all.Select(static scene => scene.Method.Name);

    public static readonly ShuffleBag Bag = new("wayside", [.. Names]);

    /// <summary>Plays the next scene. Ahead of a boss, the team hears its footsteps instead.</summary>
    public static IEnumerator<Wait> Next(Way way)
    {
        bool isBossAhead = way.Opponents.Exists(static opponent => opponent.Unit.IsBoss);
        Func<Way, IEnumerator<Wait>> next = isBossAhead ? HeavySteps : Find(Bag.Next());
        if (!groundScenes.Contains(next)) yield return Wait.Until(() => way.Progress >= StartProgress);
        else if (!way.IsLongEnough) yield break;
        if (way.Team.Count > 0) yield return way.StartRoutine(next(way)); // the player may have given up meanwhile

        static Func<Way, IEnumerator<Wait>> Find(string name) => all.First(scene => scene.Method.Name == name);
    }
}
