namespace Server;

/// <summary>The server's clock: UTC plus a fixed offset, unaffected by travel or daylight saving time.</summary>
[Stored("clock")]
sealed class WorldClock
{
    /// <summary>The machine's UTC offset when the clock was first read; null until then.</summary>
    public TimeSpan? Offset;

    public static DateTime Now(World world, TimeProvider machine)
    {
        var utc = machine.GetUtcNow();
        if (world.Read<WorldClock>(0).Offset is not { } offset)
            world.Edit<WorldClock>(0).Offset = offset = machine.LocalTimeZone.GetUtcOffset(utc);
        return utc.ToOffset(offset).DateTime;
    }
}
