using System.Globalization;
using Game;

namespace Server;

/// <summary>One account during one operation: its documents and the rules that all operations share.</summary>
sealed partial class Player(World world, Sessions sessions, long sid, DateTime now)
{
    static readonly TimeSpan dayBreak = TimeSpan.FromSeconds(DataManager.ResetAt);

    const int MostAhead = 2;

    public World World => world;
    public long Sid { get; private set; } = sid;

    /// <summary>By the <see cref="WorldClock"/>.</summary>
    public DateTime Now => now;

    public DateTime Today => DayOf(now);

    public static DateTime DayOf(DateTime moment) => (moment - dayBreak).Date;

    /// <summary>The moment at which a day begins.</summary>
    public static DateTime Dawn(DateTime day) => day + dayBreak;

    /// <summary>A clock that is set back a little brings no day twice; one that was far ahead does not hold up the days to come.</summary>
    public bool IsOver(DateTime day) => day < Today || day > Today.AddDays(MostAhead);

    /// <summary>Whether a moment was taken from a clock that was ahead by more than a little.</summary>
    public bool IsFarAhead(DateTime moment) => DayOf(moment) > Today.AddDays(MostAhead);

    public static DateTime Earlier(DateTime a, DateTime b) => a < b ? a : b;

    public TimeSpan DayLeft => Today.AddDays(1) + dayBreak - now;

    public Profile Profile => world.Edit<Profile>(Sid);

    /// <summary>The profile as others see it.</summary>
    public Profile Card => Glance<Profile>();

    /// <summary>Lets the client know with the next reply that a list has changed.</summary>
    public void Announce(ERefreshType list) => Profile.Changes[(int)list] = Profile.Changes.GetValueOrDefault((int)list) + 1;

    /// <summary>The account's document of a kind, to change.</summary>
    public T Own<T>() where T : class, new() => world.Edit<T>(Sid);

    /// <summary>The same only to look at, which spares writing it out to see whether it has changed.</summary>
    public T Read<T>() where T : class, new() => world.Read<T>(Sid);

    /// <summary>The same as others see it: blank if it is broken.</summary>
    public T Glance<T>() where T : class, new() => world.Glance<T>(Sid);

    /// <summary>The account's document of what begins anew each day, to change.</summary>
    public T Daily<T>() where T : Daily, new()
    {
        var day = Own<T>();
        if (!IsOver(day.Date)) return day;
        day = world.Renew<T>(Sid);
        day.Date = Today;
        return day;
    }

    public Player Other(long sid) => new(world, sessions, sid, now);

    /// <summary>The same player at another moment, for what happened then.</summary>
    public Player At(DateTime moment) => new(world, sessions, Sid, moment);

    /// <summary>Enters under an account: its older session ends.</summary>
    public string LogIn(long sid) => sessions.Begin(Sid = sid, now);

    public void LogOut() => sessions.End(Sid);

    public static string Text(DateTime time) => time == default ? "" : time.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
}

/// <summary>What lasts one day.</summary>
abstract class Daily
{
    public DateTime Date;
}

/// <summary>Ends an operation without a trace: whatever it changed is undone, and the reply only tells why.</summary>
sealed class Refusal(eResult result) : Exception
{
    public eResult Result => result;

    public static void If(bool wrong, eResult result = eResult.Failed)
    {
        if (wrong) throw new Refusal(result);
    }
}
