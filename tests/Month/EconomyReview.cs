using Content;
using Game;
using QZO.TBL;
using Server;

namespace Tests.Month;

/// <summary>Prints tables about a simulated player, and reports figures outside of their target ranges.</summary>
sealed class EconomyReview(PlayerProfile profile, PlayLog log)
{
    public const int Week = 7;
    const int Month = 30, AllStages = 90, ChapterLength = 10;

    static readonly TargetRange IdleDays = new("days in a row without any news", 0, 3, "0");
    static readonly TargetRange IdleDaysAtTheEnd = new("days in a row without any news, all stages won", 0, Week, "0");
    static readonly TargetRange StageInterval = new("days from one new stage to the next", 0, 6, "0");
    static readonly TargetRange NewTeamMembers = new("new creatures in the team", 1, float.PositiveInfinity, "0");
    static readonly TargetRange UnusedFraction = new("left over of all that was earned", 0, 0.35f);
    static readonly TargetRange SavingDays = new("days of saving", 0.5f, 45, "0.#");
    static readonly TargetRange GrandmasterDay = new("Grandmaster on day", 20, 2 * Month, "0");
    static readonly TargetRange UndoneFraction = new("of the days left undone", 0, 0.25f);

    static readonly TargetRange UnusedBlocks = UnusedFraction with { Max = 0.5f };
    static readonly TargetRange RoundSeconds = new("seconds", 0, 300, "0");
    static readonly TargetRange UseCount = new("times in a month", 1, float.PositiveInfinity, "0");

    /// <summary>The uses of goods and items. A keen player must make each of these requests.</summary>
    static readonly (string Name, Type Request)[] Uses =
    [
        ("grades", typeof(ReqInvenUpgradeGradeRoraz)), ("skills", typeof(ReqInvenUpgradeRorazSkill)),
        ("awakenings rolled again", typeof(ReqInvenReplayAwakeningRoraz)), ("cards put on", typeof(ReqInvenUpdateRorazOptionCard)),
        ("cubes", typeof(ReqInvenMysteryCube)), ("boosters", typeof(ReqAccountUseBooster)), ("buildings", typeof(ReqKingObjectPlant)),
        ("prizes of the book", typeof(ReqDictionaryReceive)), ("friends asked", typeof(ReqCommunityRequestFriend)),
    ];

    /// <summary>
    /// The figures that count as progress on a day if they are higher than ever before. The table shows their letters.
    /// </summary>
    static readonly (char Letter, string Name, Func<ProgressSnapshot, int> Figure)[] records =
    [
        ('s', "a new stage", static day => day.Stages),
        ('t', "a stronger team", static day => day.Points),
        ('t', "", static day => day.LeaderAndCardLevels),
        ('g', "grown guards", static day => day.GuardGrowth),
        ('l', "a league of the altar", static day => -Altar.GradeKey(day.AltarPoints)),
        ('r', "a place in the absolute ranking", static day => day.Rank == 0 ? -Ladder.Size - 1 : -day.Rank),
        ('c', "a castle room", static day => day.BestCastleRooms),
        ('p', "a longer pond chain", static day => day.LongestPondChain),
        ('b', "a page of the book", static day => day.BookPages),
    ];

    /// <summary>The highest number of blocks that one grade costs.</summary>
    static int MaxGradePrice => table_roraz_upgrade.Data._list.Max(static step => step._roraz_block_value);

    readonly List<PlayLog.Entry> days = log.Days;

    PlayLog.Entry Last => days[^1];

    bool IsBeginner => profile.Areas == 0;

    public IEnumerable<string> Tables()
    {
        List<(string Title, PlayLog.Entry Entry)> columns = [.. new[] { 1, 2, Week, 2 * Week, 3 * Week, Month, days.Count }.Distinct()
            .Where(day => day <= days.Count)
            .Select(day => ($"day {day}", days[day - 1]))];
        if (log.FirstHour is { } hour) columns.Insert(0, ("an hour", hour));
        string Row(string name, Func<PlayLog.Entry, object> cell) =>
            $"{name,-20}{string.Concat(columns.Select(column => $"{cell(column.Entry),12:N0}"))}";

        yield return $"{profile.Name,-20}{string.Concat(columns.Select(static column => $"{column.Title,12}"))}        held";
        foreach (var (what, held) in Last.Progress.OwnedGoods)
            yield return $"{Row($"{what} earned", entry => entry.Earned[what])}{held,12:N0}";
        yield return Row("stages won", static entry => entry.Progress.Stages);
        yield return Row("level", static entry => entry.Progress.Level);
        yield return Row("team: points", static entry => entry.Progress.Points);
        yield return Row("team: grades", static entry => string.Join(' ', entry.Progress.Grades));
        yield return Row("team: skills", static entry => string.Join(' ', entry.Progress.Skills));
        yield return Row("team: cards", static entry => entry.Progress.Cards);
        yield return Row("altar points", static entry => entry.Progress.AltarPoints);
        yield return Row("ranking place", static entry => entry.Progress.Rank);
        yield return Row("castle rooms", static entry => entry.Progress.BestCastleRooms);
        yield return Row("pond chain", static entry => entry.Progress.LongestPondChain);
        yield return Row("pages of the book", static entry => entry.Progress.BookPages);
        yield return Row("areas", static entry => entry.Progress.Areas);
        yield return Row("guards: growth", static entry => entry.Progress.GuardGrowth);
        yield return Row("battles", static entry => entry.Battles);
        yield return Row("minutes played", static entry => entry.Seconds / 60);

        yield return "";
        foreach (string what in Last.Earned.Keys)
            yield return $"{what,-13}from {FormatSources(log.Earned, what)}; for {FormatSources(log.Spent, what)}";

        yield return $"the team's blocks: {CountTeamBlocks(Last.Progress.Bag):N0} held of {CountTeamBlocks(log.ReceivedItems):N0}";
        yield return $"uses: {string.Join(", ", Uses.Select(use => $"{use.Name} {log.Requests.Count(use.Request.Equals)}"))}";

        yield return "";
        foreach (var wish in SavingsGoal.All)
            yield return $"{wish.Name,-20}{DaysFor(wish),5:0.#} days for {wish.Price} {ProgressSnapshot.GoodsNames[wish.Goods]}";
        yield return FirstDay("team in grade 5", static reached => reached.Grades.Min() >= 5);
        yield return FirstDay("one in grade 6", static reached => reached.Grades.Max() >= 6);
        yield return FirstDay("a skill at 10", static reached => reached.Skills.Max() >= 10);
        yield return FirstDay("the last boss", static reached => reached.Stages == AllStages);
        yield return FirstDay("Grandmaster", IsGrandmaster);
        yield return $"longest round: {log.Longest.Seconds:0} s ({log.Longest})";
        yield return "chapters won on day (and meant to be): "
            + string.Join(' ', profile.ChapterDays.Select((aim, index) => $"{DayOfChapter(index)?.ToString() ?? "-"} ({aim})"));
        yield return $"recipes never made: {string.Join(", ", table_recipe.Data._list.Where(recipe => !log.CraftedItems.Contains(recipe._key)).Select(static recipe => new CBaseItem(recipe._key, 0).strName))}";
        yield return $"missions left undone: {string.Join(", ", UndoneMissions.Select(static left => $"{left.Name} {left.Share:0%}").DefaultIfEmpty("none"))}";
        yield return $"stages won by day: {string.Join(' ', days.Select(static day => day.Progress.Stages))}";
        yield return $"longest wait for a new stage: {LongestWait()} days";
        yield return $"new in the team by week: {string.Join("; ", NewTeamMembersByWeek().Select(static names => string.Join(", ", names.DefaultIfEmpty("nobody"))))}";
        var letters = records.Where(static record => record.Name != "")
            .Select(static record => $"{record.Letter} {record.Name}");
        yield return $"what each day from the second on has brought (n a newcomer in the team, {string.Join(", ", letters)}):";
        foreach (var week in Enumerable.Range(1, days.Count - 1).Chunk(Week))
            yield return $"    {week[0] + 1,3}: {string.Concat(week.Select(day => $"{(BrokenRecords(day) is "" ? "-" : BrokenRecords(day)),-10}"))}";
    }

    static string FormatSources(Dictionary<(string What, string Habit), int> column, string what)
    {
        var parts = column.Where(one => one.Key.What == what).OrderByDescending(static one => one.Value).ToList();
        float all = parts.Sum(static one => one.Value);
        return all == 0 ? "nothing" : string.Join(", ", parts.Where(one => one.Value >= all / 50)
            .Select(one => $"{one.Key.Habit} {one.Value / all:0%}"));
    }

    /// <summary>The fraction of days on which each daily mission was not done.</summary>
    IEnumerable<(string Name, float Share)> UndoneMissions =>
        log.UndoneMissions.CountBy(static mission => mission).Select(left => (left.Key, (float)left.Value / days.Count));

    float DaysFor(SavingsGoal wish) =>
        (float)wish.Price * days.Count / Last.Earned[ProgressSnapshot.GoodsNames[wish.Goods]];

    /// <summary>
    /// Counts the blocks for all monsters that were ever in the team, except the given number saved of each.
    /// </summary>
    int CountTeamBlocks(Dictionary<int, int> items, int saved = 0) => days.SelectMany(static day => day.Progress.TeamBlocks).Distinct()
        .Sum(line => Math.Max(0, items.GetValueOrDefault(line) - saved));

    /// <summary>The day on which the last stage of a chapter was won; null if it was not.</summary>
    int? DayOfChapter(int index) => DayOf(reached => reached.Stages >= (index + 1) * ChapterLength);

    static bool IsGrandmaster(ProgressSnapshot reached) => reached.AltarPoints >= Altar.GrandmasterPoint;

    /// <summary>The first day on which a condition was true; null if there is none.</summary>
    int? DayOf(Predicate<ProgressSnapshot> reached) =>
        days.FindIndex(day => reached(day.Progress)) is >= 0 and var index ? index + 1 : null;

    string FirstDay(string what, Predicate<ProgressSnapshot> reached) =>
        $"{what,-20}{(DayOf(reached) is { } day ? $"on day {day}" : "not yet")}";

    /// <summary>
    /// Returns a message for each figure outside of its range. Most are only checked after a whole month.
    /// </summary>
    public IEnumerable<string> FindDeviations() => RoundSeconds.Check($"{log.Longest}", (float)log.Longest.Seconds).Concat(days.Count < Month ? [] :
    [
        .. StagesWon(profile.StagesAfterWeek).Check("after a week", days[Week - 1].Progress.Stages),
        .. StagesWon(profile.StagesAfterMonth).Check("after a month", days[Month - 1].Progress.Stages),
        .. profile.ChapterDays.SelectMany(CheckChapter),
        .. IdleDays.Check(profile.Name, Longest(day => BrokenRecords(day) == "" && !IsAllWon(day))),
        .. IdleDaysAtTheEnd.Check(profile.Name, Longest(day => BrokenRecords(day) == "" && IsAllWon(day))),
        .. StageInterval.Check(profile.Name, LongestWait()),
        .. IsBeginner
            ? []
            : GrandmasterDay.Check(profile.Name, DayOf(IsGrandmaster) ?? Math.Max(2 * Month, days.Count + 1)),
        .. NewTeamMembersByWeek()
            .Take(Month / Week)
            .SelectMany((names, week) => NewTeamMembers.Check($"week {week + 1}", names.Count)),
        .. ProgressSnapshot.GoodsNames.SelectMany(goods => UnusedFraction.Check(goods.Value, UnusedFractionOf(goods.Key))),
        .. UnusedBlocks.Check("the team's blocks", (float)CountTeamBlocks(Last.Progress.Bag, MaxGradePrice) / CountTeamBlocks(log.ReceivedItems)),
        .. IsBeginner ? [] : Uses.SelectMany(use => UseCount.Check(use.Name, log.Requests.Count(use.Request.Equals))),
        .. SavingsGoal.All.SelectMany(wish => SavingDays.Check(wish.Name, DaysFor(wish))),
        .. UndoneMissions.SelectMany(static left => UndoneFraction.Check(left.Name, left.Share)),
    ]);

    /// <summary>
    /// Checks that a chapter was won after half to twice the intended number of days. One that has not been won yet is
    /// only reported when that time is over.
    /// </summary>
    IEnumerable<string> CheckChapter(int intended, int index) =>
        new TargetRange("won on day", intended / 2, intended * 2 + 1, "0")
            .Check($"chapter {index + 1}", DayOfChapter(index) ?? Math.Max(intended, days.Count + 1));

    static TargetRange StagesWon(Range bounds) => new("stages won", bounds.Start.Value, bounds.End.Value, "0");

    /// <summary>
    /// The fraction of earned goods that was not spent, except the price of the most expensive goal.
    /// </summary>
    float UnusedFractionOf(EGoodsType goods) =>
        Math.Max(0f, Last.Progress.OwnedGoods[ProgressSnapshot.GoodsNames[goods]] - SavingsGoal.All.Max(wish => wish.Goods == goods ? wish.Price : 0))
            / Last.Earned[ProgressSnapshot.GoodsNames[goods]];

    bool IsAllWon(int day) => days[day].Progress.Stages == AllStages;

    /// <summary>
    /// The highest number of days between two new stages. The last boss does not count: it takes weeks.
    /// </summary>
    int LongestWait() =>
        1 + Longest(day => days[day].Progress.Stages == days[day - 1].Progress.Stages && days[day].Progress.Stages < AllStages - 1);

    /// <summary>
    /// Returns the highest number of consecutive days for which a condition is true, without the first day.
    /// </summary>
    int Longest(Predicate<int> isIdle)
    {
        int longest = 0, current = 0;
        for (int day = 1; day < days.Count; day++)
            longest = Math.Max(longest, current = isIdle(day) ? current + 1 : 0);
        return longest;
    }

    /// <summary>Returns the letters of the records that a day has broken, or an empty text.</summary>
    string BrokenRecords(int day)
    {
        var broken = records
            .Where(record => record.Figure(days[day].Progress) > days.Take(day).Max(before => record.Figure(before.Progress)))
            .Select(static record => record.Letter);
        return string.Concat(broken.Prepend(log.FirstTeamDays.ContainsValue(day + 1) ? 'n' : ' ').Distinct()).Trim();
    }

    /// <summary>The names of new team members in each complete week after the first day.</summary>
    IEnumerable<List<string>> NewTeamMembersByWeek() => Enumerable.Range(0, (days.Count - 1) / Week)
        .Select(week =>
            log.FirstTeamDays
                .Where(debut => debut.Value > 1 && (debut.Value - 2) / Week == week)
                .Select(static debut => debut.Key)
                .ToList());
}
