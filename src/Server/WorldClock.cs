namespace Server;

/// <summary>The world's clock: UTC and an offset that stays, so that neither a journey nor summer time makes it jump.</summary>
[Stored("clock")]
sealed class WorldClock
{
    /// <summary>That of the machine on which the world began; null before.</summary>
    public TimeSpan? Offset;

    public static DateTime Now(World world, TimeProvider machine)
    {
        var utc = machine.GetUtcNow();
        if (world.Read<WorldClock>(0).Offset is not { } offset)
            world.Edit<WorldClock>(0).Offset = offset = machine.LocalTimeZone.GetUtcOffset(utc);
        return utc.ToOffset(offset).DateTime;
    }
}
