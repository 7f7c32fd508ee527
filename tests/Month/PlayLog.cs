namespace Tests.Month;

/// <summary>Records what a player earns, spends and achieves.</summary>
sealed class PlayLog
{
    public sealed record Entry(ProgressSnapshot Progress, Dictionary<string, int> Earned, int Battles, double Seconds);

    /// <summary>A round of a battle: a wave, a castle room or a match.</summary>
    public sealed record Round(int Day, string Habit, int Number, double Seconds)
    {
        public override string ToString() => $"day {Day}, {Habit}, round {Number}";
    }

    ProgressSnapshot? last;

    /// <summary>The state at the end of each day.</summary>
    public List<Entry> Days { get; } = [];
    public Entry? FirstHour { get; private set; }
    public int Today => Days.Count + 1;

    /// <summary>Seconds of play, without the time between the days.</summary>
    public double Seconds;
    public int Battles;
    public Round Longest = new(0, "", 0, 0);

    /// <summary>The type of each request that the player has made on purpose.</summary>
    public List<Type> Requests { get; } = [];

    /// <summary>The day on which each monster first fought in the team, by name.</summary>
    public Dictionary<string, int> FirstTeamDays { get; } = [];

    /// <summary>The keys of all items that were made in the workshop.</summary>
    public HashSet<int> CraftedItems { get; } = [];

    /// <summary>Goods that were earned or spent, by their name and by the activity.</summary>
    public Dictionary<(string What, string Habit), int> Earned { get; } = [];
    public Dictionary<(string What, string Habit), int> Spent { get; } = [];

    /// <summary>How many of each item have ever been added to the bag.</summary>
    public Dictionary<int, int> ReceivedItems { get; } = [];

    /// <summary>Each daily mission once for every day on which it was not done.</summary>
    public List<string> UndoneMissions { get; } = [];

    public void Record(string habit, ProgressSnapshot now)
    {
        foreach (var (what, count) in now.OwnedGoods)
        {
            int change = last is null ? 0 : count - last.OwnedGoods[what];
            if (change == 0) continue;
            var column = change > 0 ? Earned : Spent;
            column[(what, habit)] = column.GetValueOrDefault((what, habit)) + Math.Abs(change);
        }
        foreach (var (item, count) in now.Bag)
            ReceivedItems[item] =
                ReceivedItems.GetValueOrDefault(item) + Math.Max(0, count - (last?.Bag.GetValueOrDefault(item) ?? 0));
        last = now;
        if (Seconds >= 3600) FirstHour ??= Now();
    }

    public void EndDay() => Days.Add(Now());

    Entry Now() => new(last!,
        last!.OwnedGoods.Keys.ToDictionary(static what => what, what => Earned.Where(one => one.Key.What == what).Sum(static one => one.Value)),
        Battles, Seconds);
}
