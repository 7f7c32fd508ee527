namespace Server;

/// <summary>Something that happens to a player at a moment, whether the game is open or not. It is given the player as of then.</summary>
readonly record struct Happening(DateTime At, Action<Player> Happen);

[Stored("timeline")]
sealed class Visits
{
    /// <summary>All that happens up to this moment has happened.</summary>
    public DateTime Settled;

    public DateTime Last;
    public int DaysPlayed;
}

/// <summary>Lets the time since a player's last request pass, event by event. Asked once or often, it comes to the same.</summary>
static class Timeline
{
    /// <summary>
    /// Each tells what will happen to a player on a day, as things stand. It only looks, and draws nothing but <see cref="Rivals.Chance"/>.
    /// All are asked anew after each event; what they name outside the day or in the past is passed over.
    /// </summary>
    static readonly Func<Player, DateTime, IEnumerable<Happening>>[] sources =
    [
        Seasons.Of, Ladder.News, Defence.Of, Company.Of, LandChallenges.Of,
    ];

    /// <summary>A visit is written down no more often than this, so that merely looking seldom writes.</summary>
    static readonly TimeSpan grain = TimeSpan.FromMinutes(1);

    /// <summary>
    /// What has happened meanwhile stays, whatever becomes of the request. If it cannot be written, it is tried again
    /// with the next.
    /// </summary>
    public static bool Pass(Player player)
    {
        try
        {
            bool isEventful = Visit(player);
            player.World.Save();
            return isEventful;
        }
        catch (Mishap mishap)
        {
            Api.Undo(player.World, "time passing", mishap);
            PassOver(player.At(mishap.Moment));
            return Pass(player.At(player.Now));
        }
        catch (Exception fault) { Api.Undo(player.World, "time passing", fault); }
        return false;
    }

    /// <summary>What can never happen must not hold up all that comes after it.</summary>
    static void PassOver(Player then)
    {
        Settle(then.At(then.Now.AddTicks(-1)));
        then.Own<Visits>().Settled = then.Now;
        then.World.Save();
    }

    sealed class Mishap(DateTime moment, Exception cause) : Exception($"what was to happen at {moment:u} is passed over", cause)
    {
        public DateTime Moment => moment;
    }

    /// <summary>Comes before each request of a player who has a name. True when something has happened since the last.</summary>
    public static bool Visit(Player player)
    {
        if (!player.Card.HasName) return false;
        if (player.World.Read<Calendar>(0).DaysPlayed == 0) CountWorldsDay(player);
        bool isEventful = Settle(player);
        var visits = player.Read<Visits>();
        bool isNewDay = visits.DaysPlayed == 0 || player.IsOver(Player.DayOf(visits.Last));
        if (!isNewDay && player.Now < visits.Last + grain) return isEventful;
        CountWorldsDay(player);
        player.Own<Visits>().Last = player.Now;
        if (isNewDay) Company.Greet(player, ++visits.DaysPlayed);
        return isEventful;
    }

    static void CountWorldsDay(Player player)
    {
        var calendar = player.World.Edit<Calendar>(0);
        if (calendar.DaysPlayed == 0)
        {
            calendar.Seed = player.Now.GetHashCode();
            calendar.FirstDay = player.Today;
        }
        if (player.IsOver(calendar.LastDay))
        {
            calendar.LastDay = player.Today;
            calendar.DaysPlayed++;
        }
    }

    /// <summary>A clock that was set back a little settles nothing until it has caught up.</summary>
    public static bool Settle(Player player)
    {
        Ladder.Settle(player);
        Land.TakeBack(player);
        var visits = player.Read<Visits>();
        if (visits.Settled > player.Now) SetRight(player);
        if (visits.Settled == default)
        {
            player.Own<Visits>().Settled = player.Now;
            Company.Begin(player);
            LandRanking.Begin(player);
            Altar.Begin(player);
        }
        var moment = visits.Settled;
        var isEventful = false;
        for (var day = Player.DayOf(moment); day <= player.Today; day = day.AddDays(1))
            while (Next(player, day, moment) is [var first, ..] happenings)
            {
                moment = first.At;
                isEventful = true;
                try
                {
                    foreach (var happening in happenings) happening.Happen(player.At(moment));
                }
                catch (Exception fault) when (fault is not IOException) { throw new Mishap(moment, fault); }
            }
        if (isEventful || player.Now >= visits.Settled + grain) player.Own<Visits>().Settled = player.Now;
        return isEventful;
    }

    /// <summary>The clock was ahead: what has begun by it would not go on until that time comes.</summary>
    static void SetRight(Player player)
    {
        if (player.IsFarAhead(player.Read<Visits>().Settled))
        {
            player.Own<Visits>().Settled = player.Now;
            DailyRanking.ForgetAhead(player);
            Castle.ForgetAhead(player);
        }
        player.Own<Walk>().Reset = Player.Earlier(player.Read<Walk>().Reset, player.Now);
        Land.GrowFromNow(player);
        Company.AnswerNow(player);
    }

    /// <summary>When something happens that waits until it has: late rather than never.</summary>
    public static DateTime AtLast(Player then, DateTime moment) => moment > then.Now ? moment : then.Now.AddTicks(1);

    /// <summary>All that happens at the next moment of a day at which anything does.</summary>
    static List<Happening> Next(Player player, DateTime day, DateTime after)
    {
        var then = player.At(after > Player.Dawn(day) ? after : Player.Dawn(day));
        var due = sources.SelectMany(source => source(then, day))
            .Where(one => one.At > after && one.At <= player.Now && Player.DayOf(one.At) == day);
        return [.. due.GroupBy(one => one.At).MinBy(together => together.Key) ?? Enumerable.Empty<Happening>()];
    }
}
