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

    public static IEnumerable<string> Names => all.Select(static scene => scene.Method.Name);

    public static readonly ShuffledPack Pack = new("wayside", [.. Names]);

    /// <summary>A boss is always heard before it is seen.</summary>
    public static IEnumerator<Wait> Next(Way way)
    {
        if (way.Foes.Exists(static foe => foe.Unit.IsBoss)) return HeavySteps(way);
        string name = Pack.Deal();
        return Array.Find(all, scene => scene.Method.Name == name)!(way);
    }
}
