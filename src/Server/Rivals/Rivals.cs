namespace Server;

/// <summary>
/// What a random number is for. The values are part of its seed, so only add new ones at the end: anything else would
/// change the rivals of existing worlds.
/// </summary>
enum Purpose
{
    Team = 1, Form, Seen, Defence, Ladder, DailyPoints, Pacer, Castle, Pond, Request, Answer, Helper, Gift, Land, Challenge, Exp, Harvest,
}

/// <summary>The age and seed of the world, from which everything about the rivals is computed.</summary>
[Stored("rivals")]
sealed class Calendar
{
    public int Seed;

    /// <summary>The first and the latest day on which anybody played, and how many such days there were.</summary>
    public DateTime FirstDay, LastDay;

    public int DaysPlayed;

    /// <summary>The days on which anybody played, the latest last. Older worlds lack those before the update.</summary>
    public List<DateTime> Days = [];
}

/// <summary>
/// The computer-controlled players (bots) at a given time. They have no accounts: name, strength and behaviour are
/// computed from their number, the day and the world's seed.
/// </summary>
sealed class Rivals(Calendar calendar, DateTime now, Engine.Language language = default)
{
    /// <summary>Settled rivals always keep their strength. Companions start as beginners and grow stronger.</summary>
    public const int SettledCount = 96;
    public const int CompanionCount = 24;
    public const int Count = SettledCount + CompanionCount;

    /// <summary>How much companions grow on a day on which nobody plays, compared with other days.</summary>
    const double IdleDayGrowth = 0.25;

    const int Morning = 7, Midnight = 24, CandidateCount = 4;

    Rival[]? all;

    public DateTime Now => now;
    public Engine.Language Language => language;

    /// <summary>The settled rivals, the strongest first, then the companions, the weakest first.</summary>
    public Rival[] All => all ??= [.. Enumerable.Range(1, Count).Select(number => new Rival(this, number))];

    public ArraySegment<Rival> Settled => new(All, 0, SettledCount);

    public Rival Companion(int number) => new(this, SettledCount + number);

    public Rival? Find(long sid) =>
        sid is > Rival.FirstSid and <= Rival.FirstSid + Count ? new(this, (int)(sid - Rival.FirstSid)) : null;

    /// <summary>Picks one of the few settled rivals whose power is closest to these points.</summary>
    public Rival PickNear(int points, double chance)
    {
        // they are sorted by power, so the closest ones are next to each other
        var settled = Settled.AsSpan();
        int weaker = 0;
        while (weaker < settled.Length && settled[weaker].Power >= points) weaker++;
        for (int stronger = weaker - 1, skipped = (int)(chance * CandidateCount); ; skipped--)
        {
            bool isStronger = weaker == settled.Length
                || stronger >= 0 && settled[stronger].Power - points <= points - settled[weaker].Power;
            var nearest = settled[isStronger ? stronger-- : weaker++];
            if (skipped == 0) return nearest;
        }
    }

    public static T Pick<T>(IReadOnlyList<T> choice, double chance) => choice[(int)(chance * choice.Count)];

    /// <summary>For how many days the companions have grown, with <see cref="IdleDayGrowth"/> for idle ones.</summary>
    public double Age
    {
        get
        {
            if (calendar.DaysPlayed == 0) return 0;
            var today = Player.DayOf(now);
            int days = (today - calendar.FirstDay).Days + 1;
            // now may be in the past, as for last week's rankings: days played since then must not count
            int later = calendar.Days.Count - 1 - calendar.Days.FindLastIndex(day => day <= today);
            int played = Math.Max(1, calendar.DaysPlayed - later);
            return played - 1 + IdleDayGrowth * Math.Max(0, days - played);
        }
    }

    /// <summary>A random number from 0 to below 1, which is always the same for the same arguments.</summary>
    /// <param name="roll">Distinguishes several random numbers for one purpose; from 0 to 999.</param>
    public double Chance(Purpose purpose, long a, long b = 0, int roll = 0) =>
        Game.Country.HashRandom.Of(a, b, unchecked(calendar.Seed + (int)purpose * 1000 + roll));

    /// <summary>The number of a day since 1970, as an argument for <see cref="Chance"/>.</summary>
    public static int DayNumber(DateTime day) => (day - DateTime.UnixEpoch).Days;

    /// <summary>A random time of a day, but not at night, for things that rivals do.</summary>
    public DateTime RandomTime(DateTime day, Purpose purpose, long id)
    {
        double fraction = Chance(purpose, id, DayNumber(day), roll: 999);
        return day.AddHours(Morning).AddSeconds((int)(fraction * (Midnight - Morning) * 3600));
    }

    /// <summary>How much of a period of days has passed, from 0 to 1. It starts in the morning of the first.</summary>
    public double ElapsedFraction(DateTime firstDay, int days) =>
        Math.Clamp((now - firstDay.AddHours(Morning)).TotalHours / (days * Midnight - Morning), 0, 1);
}
