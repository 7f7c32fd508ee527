namespace Server;

/// <summary>
/// An event that happens to a player, even while the game is closed. The action gets the player with
/// <see cref="Player.Now"/> set to that time.
/// </summary>
readonly record struct TimelineEvent(DateTime At, Action<Player> Apply);

[Stored("timeline")]
sealed class Visits
{
    /// <summary>All events up to this time have been processed.</summary>
    public DateTime Settled;

    public DateTime Last;
    public int DaysPlayed;
}

/// <summary>
/// Offline progress: simulates what has happened to a player since their last request, event by event. The result does
/// not depend on how often the player sends requests.
/// </summary>
static class Timeline
{
    /// <summary>
    /// Each source returns the events of a day, as things stand. All sources are called again after each event, so
    /// they must not change anything, and get random numbers only from <see cref="Rivals.Chance"/>. They may also
    /// return events of other days or of the past, which are ignored.
    /// </summary>
    static readonly Func<Player, DateTime, IEnumerable<TimelineEvent>>[] sources =
    [
        Seasons.EventsOf, Ladder.EventsOf, Defence.EventsOf, RivalFriends.EventsOf, LandChallenges.EventsOf,
    ];

    /// <summary>Visits are saved at most this often, so that requests that only read cause few writes.</summary>
    static readonly TimeSpan saveInterval = TimeSpan.FromMinutes(1);

    /// <summary>
    /// Processes the events since the last request, in a transaction of their own, so that they stay even if the
    /// request fails. If they cannot be saved, the next request tries again. Returns true if anything has happened.
    /// </summary>
    public static bool CatchUp(Player player)
    {
        try
        {
            bool hadEvents = Visit(player);
            player.World.Save();
            return hadEvents;
        }
        catch (EventFailedException failed)
        {
            Api.Undo(player.World, "offline progress", failed);
            SkipEvent(player.At(failed.Time));
            return CatchUp(player.At(player.Now)); // a new Player, without data from before the rollback
        }
        catch (Exception exception) { Api.Undo(player.World, "offline progress", exception); }
        return false;
    }

    /// <summary>Skips an event that has thrown an exception. Otherwise it would block all later ones.</summary>
    static void SkipEvent(Player player)
    {
        RunEvents(player.At(player.Now.AddTicks(-1)));
        player.Edit<Visits>().Settled = player.Now;
        player.World.Save();
    }

    sealed class EventFailedException(DateTime time, Exception cause)
        : Exception($"an event at {time:u} has failed and is skipped", cause)
    {
        public DateTime Time => time;
    }

    /// <summary>
    /// Processes the events since the last request of a player who has a name, and counts the days played. Returns
    /// true if anything has happened.
    /// </summary>
    public static bool Visit(Player player)
    {
        if (!player.ProfileOrBlank.HasName) return false;
        // the events of a new world already need the rivals' seed
        if (player.World.Read<Calendar>(0).DaysPlayed == 0) UpdateCalendar(player);
        bool hadEvents = RunEvents(player);
        var visits = player.Read<Visits>();
        bool isNewDay = visits.DaysPlayed == 0 || player.IsNewDaySince(Player.DayOf(visits.Last));
        if (!isNewDay && player.Now < visits.Last + saveInterval) return hadEvents;
        UpdateCalendar(player);
        visits = player.Edit<Visits>();
        visits.Last = player.Now;
        if (!isNewDay) return hadEvents;
        visits.DaysPlayed++;
        RivalFriends.SendRequestFromRival(player, visits.DaysPlayed);
        return hadEvents;
    }

    static void UpdateCalendar(Player player)
    {
        var calendar = player.World.Edit<Calendar>(0);
        if (calendar.DaysPlayed == 0)
        {
            calendar.Seed = player.Now.GetHashCode();
            calendar.FirstDay = player.Today;
        }
        if (player.IsNewDaySince(calendar.LastDay))
        {
            calendar.LastDay = player.Today;
            calendar.DaysPlayed++;
            calendar.Days.Add(player.Today);
        }
    }

    /// <summary>
    /// Processes all events up to now, and returns true if there were any. After the clock was set back a little,
    /// there are none until it has caught up.
    /// </summary>
    public static bool RunEvents(Player player)
    {
        Ladder.RunChallenges(player);
        Land.RestoreLostLand(player);
        var visits = player.Read<Visits>();
        if (visits.Settled > player.Now) CorrectTimes(player);
        if (visits.Settled == default)
        {
            player.Edit<Visits>().Settled = player.Now;
            RivalFriends.AddFirstFriends(player);
            LandRanking.ExcludeNewPlayer(player);
            Altar.ExcludeNewPlayer(player);
        }
        var time = visits.Settled;
        var hadEvents = false;
        for (var day = Player.DayOf(time); day <= player.Today; day = day.AddDays(1))
            while (NextEvents(player, day, time) is [var first, ..] events)
            {
                time = first.At;
                hadEvents = true;
                try
                {
                    foreach (var one in events) one.Apply(player.At(time));
                }
                catch (Exception exception) when (exception is not IOException)
                {
                    throw new EventFailedException(time, exception);
                }
            }
        if (hadEvents || player.Now >= visits.Settled + saveInterval) player.Edit<Visits>().Settled = player.Now;
        return hadEvents;
    }

    /// <summary>
    /// Corrects times that were stored while the clock was ahead. Otherwise trees, taxes and the like would stand
    /// still until that time is reached again.
    /// </summary>
    static void CorrectTimes(Player player)
    {
        if (player.IsFarAhead(player.Read<Visits>().Settled))
        {
            player.Edit<Visits>().Settled = player.Now;
            DailyRanking.RemoveFutureResults(player);
            Castle.RemoveFutureOwners(player);
        }
        player.Edit<Walk>().Reset = Player.Earlier(player.Read<Walk>().Reset, player.Now);
        Land.CorrectTimes(player);
        RivalFriends.CorrectAnswerTimes(player);
    }

    /// <summary>The time for an event that must not be missed: its own, or right now if that has passed.</summary>
    public static DateTime NowOrLater(Player player, DateTime time) =>
        time > player.Now ? time : player.Now.AddTicks(1);

    /// <summary>Returns the next event of a day, with all others at the same time.</summary>
    static List<TimelineEvent> NextEvents(Player player, DateTime day, DateTime after)
    {
        var playerThen = player.At(after > Player.DayStart(day) ? after : Player.DayStart(day));
        var due = sources.SelectMany(source => source(playerThen, day))
            .Where(one => one.At > after && one.At <= player.Now && Player.DayOf(one.At) == day);
        var next = due.GroupBy(one => one.At).MinBy(simultaneous => simultaneous.Key);
        return [.. next ?? Enumerable.Empty<TimelineEvent>()];
    }
}
