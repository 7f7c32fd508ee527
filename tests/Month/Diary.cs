namespace Tests.Month;

/// <summary>What a player has earned, spent and reached, as it happens.</summary>
sealed class Diary
{
    public sealed record Entry(Standing Standing, Dictionary<string, int> Earned, int Battles, double Seconds);

    /// <summary>A wave, a room or a match.</summary>
    public sealed record Round(int Day, string Habit, int Number, double Seconds)
    {
        public override string ToString() => $"day {Day}, {Habit}, round {Number}";
    }

    Standing? last;

    /// <summary>At the end of each day.</summary>
    public List<Entry> Days { get; } = [];
    public Entry? FirstHour { get; private set; }
    public int Today => Days.Count + 1;

    /// <summary>Of play, without the pauses.</summary>
    public double Seconds;
    public int Battles;
    public Round Longest = new(0, "", 0, 0);

    /// <summary>The kind of each request that the player has chosen to make.</summary>
    public List<Type> Requests { get; } = [];

    /// <summary>The day on which each creature first fought in the team, by name.</summary>
    public Dictionary<string, int> Debuts { get; } = [];

    /// <summary>What the workshop has been asked for, by item.</summary>
    public HashSet<int> Made { get; } = [];

    /// <summary>By what it is and by the habit that has brought or taken it.</summary>
    public Dictionary<(string What, string Habit), int> Earned { get; } = [];
    public Dictionary<(string What, string Habit), int> Spent { get; } = [];

    /// <summary>All that has ever come into the bag, by item.</summary>
    public Dictionary<int, int> Found { get; } = [];

    /// <summary>Each mission once for each evening on which it was not done.</summary>
    public List<string> MissionsLeft { get; } = [];

    public void Note(string habit, Standing now)
    {
        foreach (var (what, count) in now.Purse)
            if (count - last?.Purse[what] is not 0 and { } change && (change > 0 ? Earned : Spent) is var column)
                column[(what, habit)] = column.GetValueOrDefault((what, habit)) + Math.Abs(change);
        foreach (var (item, count) in now.Bag)
            Found[item] = Found.GetValueOrDefault(item) + Math.Max(0, count - (last?.Bag.GetValueOrDefault(item) ?? 0));
        last = now;
        if (Seconds >= 3600) FirstHour ??= Now();
    }

    public void EndDay() => Days.Add(Now());

    Entry Now() => new(last!,
        last!.Purse.Keys.ToDictionary(static what => what, what => Earned.Where(one => one.Key.What == what).Sum(static one => one.Value)),
        Battles, Seconds);
}
