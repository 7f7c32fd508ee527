using System.Globalization;
using Game;

namespace Server;

/// <summary>An account during one operation: its documents, and the rules that all operations share.</summary>
sealed partial class Player(World world, Sessions sessions, long sid, DateTime now)
{
    static readonly TimeSpan dayStartTime = TimeSpan.FromSeconds(DataManager.DailyResetSecond);

    /// <summary>How many days ahead a stored date may be. If it is more, the clock was wrong.</summary>
    const int MaxDaysAhead = 2;

    public World World => world;
    public long Sid { get; private set; } = sid;

    /// <summary>The time of the <see cref="WorldClock"/>, or of the event that is being processed.</summary>
    public DateTime Now => now;

    public DateTime Today => DayOf(now);

    public static DateTime DayOf(DateTime time) => (time - dayStartTime).Date;

    /// <summary>The time at which a day begins.</summary>
    public static DateTime DayStart(DateTime day) => day + dayStartTime;

    /// <summary>
    /// True if a new day has begun since a stored one. If that day is in the future, the clock has been set back. Then
    /// this is false up to <see cref="MaxDaysAhead"/>, so that no day starts twice, and true beyond that, because
    /// waiting for the stored day could take years.
    /// </summary>
    public bool IsNewDaySince(DateTime storedDay) => storedDay < Today || storedDay > Today.AddDays(MaxDaysAhead);

    /// <summary>True if a time is so far ahead that the clock was wrong when it was stored.</summary>
    public bool IsFarAhead(DateTime time) => DayOf(time) > Today.AddDays(MaxDaysAhead);

    public static DateTime Earlier(DateTime a, DateTime b) => a < b ? a : b;

    public TimeSpan DayLeft => Today.AddDays(1) + dayStartTime - now;

    public Profile Profile => world.Edit<Profile>(Sid);

    /// <summary>
    /// The profile for reading, blank if it is damaged. Use it for what other players see, and where a damaged profile
    /// must not make a request fail.
    /// </summary>
    public Profile ProfileOrBlank => ReadOrBlank<Profile>();

    /// <summary>Marks a list as changed. Replies to this player then tell the client to load it again.</summary>
    public void MarkChanged(ERefreshType list) =>
        Profile.Changes[(int)list] = Profile.Changes.GetValueOrDefault((int)list) + 1;

    /// <summary>Returns a document of this account for changing.</summary>
    public T Edit<T>() where T : class, new() => world.Edit<T>(Sid);

    /// <summary>
    /// Returns a document for reading. That is cheaper: a document for changing is serialised to find out what to
    /// save.
    /// </summary>
    public T Read<T>() where T : class, new() => world.Read<T>(Sid);

    /// <summary>Like Read, for data that others see: a damaged document looks empty instead of throwing.</summary>
    public T ReadOrBlank<T>() where T : class, new() => world.ReadOrBlank<T>(Sid);

    /// <summary>Returns a daily document for changing. It starts empty every day.</summary>
    public T EditDaily<T>() where T : Daily, new()
    {
        var document = Edit<T>();
        if (!IsNewDaySince(document.Date)) return document;
        document = world.Reset<T>(Sid);
        document.Date = Today;
        return document;
    }

    public Player Other(long sid) => new(world, sessions, sid, now);

    /// <summary>Returns the same player at another time, to process an event of that time.</summary>
    public Player At(DateTime time) => new(world, sessions, Sid, time);

    /// <summary>
    /// Returns the same player at the end of a day, or now if it is not over. Final rankings need this, because rivals
    /// continue to grow and earn.
    /// </summary>
    public Player AtEndOf(DateTime day) => day < Today ? At(DayStart(day.AddDays(1)).AddSeconds(-1)) : this;

    /// <summary>Logs in to an account and returns the new session. Its older session ends.</summary>
    public string LogIn(long sid)
    {
        Sid = sid;
        return sessions.Begin(sid, now);
    }

    public void LogOut() => sessions.End(Sid);

    public static string FormatTime(DateTime time) =>
        time == default ? "" : time.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
}

/// <summary>Base class of documents that start empty every day.</summary>
abstract class Daily
{
    public DateTime Date;
}

/// <summary>Throw this to refuse a request: all changes are rolled back, and the reply only has this result.</summary>
sealed class RefusedException(eResult result) : Exception
{
    public eResult Result => result;

    public static void ThrowIf(bool condition, eResult result = eResult.Failed)
    {
        if (condition) throw new RefusedException(result);
    }
}
