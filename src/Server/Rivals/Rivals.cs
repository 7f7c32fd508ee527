namespace Server;

/// <summary>What a chance is drawn for. The numbers decide what happens in a stored world: new ones go to the end.</summary>
enum Purpose
{
    Team = 1, Form, Seen, Defence, Ladder, DailyPoints, Pacer, Castle, Pond, Request, Answer, Helper, Gift, Land, Challenge, Exp, Harvest,
}

/// <summary>All that is stored of the rivals.</summary>
[Stored("rivals")]
sealed class Calendar
{
    public int Seed;

    /// <summary>The first and the latest day on which anybody played, and how many such days there were.</summary>
    public DateTime FirstDay, LastDay;

    public int DaysPlayed;
}

/// <summary>
/// The players that the computer plays, as they are at one moment. Number, day and the world's seed give everything
/// about them.
/// </summary>
sealed class Rivals(Calendar calendar, DateTime now, Engine.Language language = default)
{
    /// <summary>The settled ones stay as strong as they are. The companions began with the world, and grow.</summary>
    public const int SettledCount = 96;
    public const int CompanionCount = 24;
    public const int Count = SettledCount + CompanionCount;

    /// <summary>How much a day counts for the companions on which nobody played.</summary>
    const double IdleDay = 0.25;

    const int Morning = 7, Midnight = 24, Neighbours = 4;

    Rival[]? all;

    public DateTime Now => now;
    public Engine.Language Language => language;

    /// <summary>The settled ones from the best on, then the companions from the slowest on.</summary>
    public Rival[] All => all ??= [.. Enumerable.Range(1, Count).Select(number => new Rival(this, number))];

    public ArraySegment<Rival> Settled => new(All, 0, SettledCount);

    public Rival Companion(int number) => new(this, SettledCount + number);

    public Rival? Find(long sid) =>
        sid is > Rival.FirstSid and <= Rival.FirstSid + Count ? new(this, (int)(sid - Rival.FirstSid)) : null;

    /// <summary>One of the few settled rivals who come nearest to these points.</summary>
    public Rival Near(int points, double chance)
    {
        // the stronger stand before the weaker, so those who come nearest stand together
        var settled = Settled.AsSpan();
        int weaker = 0;
        while (weaker < settled.Length && settled[weaker].Power >= points) weaker++;
        for (int stronger = weaker - 1, left = (int)(chance * Neighbours); ; left--)
        {
            bool isStronger = weaker == settled.Length
                || stronger >= 0 && settled[stronger].Power - points <= points - settled[weaker].Power;
            var nearest = settled[isStronger ? stronger-- : weaker++];
            if (left == 0) return nearest;
        }
    }

    public static T Pick<T>(IReadOnlyList<T> choice, double chance) => choice[(int)(chance * choice.Count)];

    /// <summary>The days that the companions have had to grow.</summary>
    public double Age => calendar.DaysPlayed == 0 ? 0
        : calendar.DaysPlayed - 1 + IdleDay * Math.Max(0, (Player.DayOf(now) - calendar.FirstDay).Days + 1 - calendar.DaysPlayed);

    /// <summary>From 0 up to 1, and always the same for the same question.</summary>
    /// <param name="draw">Tells apart several chances about one matter, from 0 to 999.</param>
    public double Chance(Purpose purpose, long a, long b = 0, int draw = 0) =>
        Game.Country.Chance.Of(a, b, unchecked(calendar.Seed + (int)purpose * 1000 + draw));

    /// <summary>The number of a day, for chances.</summary>
    public static int DayOf(DateTime day) => (day - DateTime.UnixEpoch).Days;

    /// <summary>A moment of a day at which people are awake.</summary>
    public DateTime Hour(DateTime day, Purpose purpose, long which) =>
        day.AddHours(Morning).AddSeconds((int)(Chance(purpose, which, DayOf(day), draw: 999) * (Midnight - Morning) * 3600));

    /// <summary>How much of the waking hours from the first day to the last has passed.</summary>
    public double Passed(DateTime firstDay, int days) =>
        Math.Clamp((now - firstDay.AddHours(Morning)).TotalHours / (days * Midnight - Morning), 0, 1);
}
