using System.Globalization;
using Game;
using QZO.TBL;

namespace Server;

/// <summary>One account during one operation: its documents and the rules that all operations share.</summary>
sealed partial class Player(World world, Sessions sessions, long sid, DateTime now)
{
    /// <summary>When the next day begins: a minute past one.</summary>
    static readonly TimeSpan dayBreak = new(1, 1, 0);

    public World World => world;
    public long Sid { get; private set; } = sid;

    /// <summary>The server's clock. All its times are local, as the game shows them.</summary>
    public DateTime Now => now;

    public DateTime Today => (now - dayBreak).Date;

    public TimeSpan DayLeft => Today.AddDays(1) + dayBreak - now;

    public Profile Profile => world.Edit<Profile>(Sid);

    /// <summary>Lets the client know with the next reply that a list has changed.</summary>
    public void Announce(ERefreshType list) => Profile.Changes[list] = Profile.Changes.GetValueOrDefault(list) + 1;

    public bool IsComputer => world.Read<Profile>(Sid).IsComputer;

    /// <summary>The account's document of a kind, to change.</summary>
    public T Own<T>() where T : class, new() => world.Edit<T>(Sid);

    /// <summary>The same for what begins anew each day.</summary>
    public T Daily<T>() where T : Daily, new()
    {
        var day = Own<T>();
        if (day.Date == Today) return day;
        day = world.Renew<T>(Sid);
        day.Date = Today;
        return day;
    }

    public Player Other(long sid) => new(world, sessions, sid, now);

    /// <summary>Another player who must exist.</summary>
    public Player Known(long sid) =>
        sid != 0 && world.Read<Profile>(sid).Level > 0 ? Other(sid) : throw new Refusal(eResult.NotExist);

    /// <summary>Enters under an account: its older session ends.</summary>
    public string LogIn(long sid) => sessions.Begin(Sid = sid, now);

    public void LogOut() => sessions.End(Sid);

    public static string Text(DateTime time) => time == default ? "" : time.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    public static table_system_value.Data.Values Constant(int key) => table_system_value.Data.GetItem(key) ?? new();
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
