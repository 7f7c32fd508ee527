using Engine;

namespace Game;

/// <summary>
/// The small things that happen between two clearings, none longer than three seconds. They are dealt like a shuffled pack that is kept
/// between battles: nothing comes again before everything has been seen.
/// </summary>
public static partial class Wayside
{
    static readonly Func<Way, IEnumerator<Wait>>[] all =
    [
        Scout, Straggler, Leapfrog, Wave, Stumble, Race, Ride, Dance, Onlooker,
        Feather, Gust, Shower, Boulder, Bubbles, Hurdle, Puddles, FallingStar,
    ];

    /// <summary>
    /// What stands or lies there has to be behind the team at the end of the way: these begin at once, or not at all.
    /// </summary>
    static readonly Func<Way, IEnumerator<Wait>>[] standing = [Onlooker, Hurdle, Puddles];
    /// <summary>The share of the way after which all others begin.</summary>
    const float Happens = 0.34f;

    public static IEnumerable<string> Names => all.Select(static scene => scene.Method.Name);

    public static readonly ShuffledPack Pack = new("wayside", [.. Names]);

    /// <summary>A boss is always heard before it is seen.</summary>
    public static IEnumerator<Wait> Next(Way way)
    {
        Func<Way, IEnumerator<Wait>> next = way.Foes.Exists(static foe => foe.Unit.IsBoss) ? HeavySteps : Find(Pack.Deal());
        if (!standing.Contains(next)) yield return Wait.Until(() => way.Share >= Happens);
        else if (!way.IsLongEnough) yield break;
        if (way.Team.Count > 0) yield return way.StartRoutine(next(way)); // the run may have been given up meanwhile

        static Func<Way, IEnumerator<Wait>> Find(string name) => all.First(scene => scene.Method.Name == name);
    }
}
