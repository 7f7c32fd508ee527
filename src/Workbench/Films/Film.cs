using Game;

namespace Workbench;

/// <summary>
/// The part of the screen that a film shows. Small: all of it at half size. Field: the band with the units. Strip:
/// that band at 60 %. Full: all of it at full size.
/// </summary>
enum Crop { Small, Field, Strip, Full }

/// <summary>A strip of pictures from a battle that is fought in its own scene.</summary>
sealed record Film(string Name, BattleSetup Setup)
{
    /// <summary>Requests the battle from the server, in the lobby; null to start <see cref="Setup"/>.</summary>
    public Action? Request { get; init; }
    /// <summary>The event on the screen at which the strip is taken; null for the battle's first frame.</summary>
    public Func<BattleEvent, bool>? Trigger { get; init; }
    /// <summary>Called before every frame, to arrange the scene or to act as the player.</summary>
    public Action<BattleManager>? OnFrame { get; init; }
    /// <summary>Real seconds between two pictures.</summary>
    public float Interval { get; init; } = 0.1f;
    public int Pictures { get; init; } = 12;
    /// <summary>Number of pictures before the event; if negative, how many are left out after it.</summary>
    public int PicturesBefore { get; init; }
    public Crop Crop { get; init; }
}

/// <summary>
/// The films of one topic. The gallery finds all derived classes, and draws the films whose "battle/NAME" matches its
/// argument.
/// </summary>
abstract class Films
{
    public static IEnumerable<Film> Everything => typeof(Films).Assembly.GetTypes()
        .Where(static type => type.IsSubclassOf(typeof(Films)))
        .SelectMany(static type => ((Films)Activator.CreateInstance(type)!).All());

    /// <summary>Returns the films. Called after the tables have been loaded.</summary>
    protected abstract IEnumerable<Film> All();

    /// <summary>Creates a team of creatures by their ids, in one of their three shapes.</summary>
    public static Team CreateTeam(int shape, params IEnumerable<string> ids) =>
        Team.Of(ids.Select(id => QZO.TBL.table_roraz.Data._list.FindLast(row => row._model == $"{id}_{shape}")!._key));
}
