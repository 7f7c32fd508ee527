using Engine;

namespace Game;

/// <summary>
/// The small things that happen between two clearings, none longer than three seconds. They are dealt like a shuffled pack that is kept
/// between battles: nothing comes again before everything has been seen.
/// </summary>
public static partial class Wayside
{
    const string Pack = "wayside";

    static readonly Func<Way, IEnumerator<Wait>>[] all =
    [
        Scout, Straggler, Leapfrog, Wave, Stumble, Race, Ride, Dance, Onlooker,
        Feather, Gust, Shower, Boulder, Bubbles, Hurdle, Puddles, FallingStar,
    ];

    public static IEnumerable<string> Names => all.Select(static scene => scene.Method.Name);

    /// <summary>A boss is always heard before it is seen.</summary>
    public static IEnumerator<Wait> Next(Way way)
    {
        if (way.Foes.Exists(static foe => foe.Unit.IsBoss)) return HeavySteps(way);
        string name = Deal();
        return Array.Find(all, scene => scene.Method.Name == name)!(way);
    }

    /// <summary>Takes the next card; what was dealt last lies before those that are left.</summary>
    internal static string Deal()
    {
        string[] kept = Prefs.GetText(Pack).Split(' '), left = [.. kept.Skip(1).Intersect(Names)];
        if (left.Length == 0)
        {
            left = [.. Names];
            Dice.Source.Shuffle(left);
            if (left[0] == kept[0]) left = [.. left[1..], left[0]];
        }
        Prefs.Set(Pack, string.Join(' ', left));
        return left[0];
    }

    /// <summary>Puts one on top of the pack.</summary>
    public static void Stack(string name) => Prefs.Set(Pack, $"- {name}");
}
