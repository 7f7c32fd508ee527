using Game;

namespace Workbench;

/// <summary>
/// How much of the screen the pictures of a film show: all at half its size, the band where the units stand, that band
/// small, or all as it is.
/// </summary>
enum Cut { Small, Field, Strip, Full }

/// <summary>A strip of pictures from a battle that is fought in its own scene.</summary>
sealed record Film(string Name, BattleOrder Order)
{
    /// <summary>Asks the server for the battle, from the lobby, in place of the order.</summary>
    public Action? Ask { get; init; }
    /// <summary>The event, as it is shown, at which the strip is taken; without one, the battle's first frame.</summary>
    public Func<BattleEvent, bool>? At { get; init; }
    /// <summary>Called before every frame, to arrange things or to play the player.</summary>
    public Action<BattleManager>? Direct { get; init; }
    /// <summary>Real seconds between two pictures.</summary>
    public float Every { get; init; } = 0.1f;
    public int Pictures { get; init; } = 12;
    /// <summary>So many of them come before the event; below 0, so many are left out after it.</summary>
    public int Before { get; init; }
    public Cut Cut { get; init; }
}

/// <summary>
/// The films of one topic. The gallery finds every class below this one, and draws those whose "battle/NAME" is asked
/// for.
/// </summary>
abstract class Films
{
    public static IEnumerable<Film> Everything => typeof(Films).Assembly.GetTypes()
        .Where(static type => type.IsSubclassOf(typeof(Films)))
        .SelectMany(static type => ((Films)Activator.CreateInstance(type)!).All());

    /// <summary>Asked once the tables are loaded.</summary>
    protected abstract IEnumerable<Film> All();

    /// <summary>Creatures by their ids, in one of their three shapes.</summary>
    public static Team Cast(int shape, params IEnumerable<string> ids) =>
        Team.Of(ids.Select(id => QZO.TBL.table_roraz.Data._list.FindLast(row => row._model == $"{id}_{shape}")!._key));
}
