/*
 * Measures a simulated run against target ranges and reports it as text. Tables prints the figures
 * of chosen days, the sources and uses of goods, and the dates of milestones; Strays returns only
 * what the ranges object to. Both draw on the same helpers: DayOf finds when something was first
 * reached, Longest counts quiet days in a row, and News tells which records a day broke. Days are
 * list indices inside the class and numbers from 1 in the text, so index 0 is day 1. Tables needs
 * at least one finished day.
 */
using Content;
using Game;
using QZO.TBL;
using Server;

namespace Tests.Month;

/// <summary>The tables of a diary, and what in it strays from the aims.</summary>
sealed class Review(Temper temper, Diary diary)
{
    public const int Week = 7;
    /// <summary>
    /// AllStages and ChapterLength belong together: 90 stages in chapters of 10 make nine, and
    /// chapter 1 counts as won at 10 stages.
    /// </summary>
    const int Month = 30, AllStages = 90, ChapterLength = 10;

    /// <summary>
    /// A quiet day counts here while stages are left and in Afterwards once all are won, so a
    /// streak that crosses that point is split between the two limits.
    /// </summary>
    static readonly TargetRange Standstill = new("days in a row without any news", 0, 3, "0");
    static readonly TargetRange Afterwards = new("days in a row without any news, all stages won", 0, Week, "0");
    /// <summary>
    /// LongestWait adds 1 to the days without a new stage: stages won on day 4 and next on day 7
    /// leave two such days, a wait of 3.
    /// </summary>
    static readonly TargetRange Wait = new("days from one new stage to the next", 0, 6, "0");
    /// <summary>
    /// Checked per week, where week 1 covers debuts on days 2 to 8, as (2 - 2) / 7 and (8 - 2) / 7
    /// are both 0. Thirty days give (30 - 1) / 7 = 4 weeks.
    /// </summary>
    static readonly TargetRange Newcomers = new("new creatures in the team", 1, float.PositiveInfinity, "0");
    /// <summary>
    /// A share of the goods earned in the whole run. The price of the dearest wish in the same
    /// goods is taken off the rest first, and a negative result counts as 0.
    /// </summary>
    static readonly TargetRange Unused = new("left over of all that was earned", 0, 0.35f);
    static readonly TargetRange Saving = new("days of saving", 0.5f, 45, "0.#");
    /// <summary>
    /// A run that has not got there hands in the larger of 60 and the day after its end. After 30
    /// days that is 60, this range's own maximum; after 60 days it is 61, which lies beyond it.
    /// </summary>
    static readonly TargetRange GrandmasterBy = new("Grandmaster on day", 20, 2 * Month, "0");
    static readonly TargetRange Missed = new("of the days left undone", 0, 0.25f);

    /// <summary>
    /// Static fields are set in the order of the text, so this must stay below Unused. The dearest
    /// grade's price is taken off for each line separately: at a price of 100, lines holding 130
    /// and 80 leave 30 and 0.
    /// </summary>
    static readonly TargetRange Blocks = Unused with { Max = 0.5f };
    /// <summary>
    /// Applies to runs of any length, while the other ranges wait for a full month.
    /// </summary>
    static readonly TargetRange Round = new("seconds", 0, 300, "0");
    static readonly TargetRange Used = new("times in a month", 1, float.PositiveInfinity, "0");

    /// <summary>What goods and items are good for. A keen player comes to each of these.</summary>
    static readonly (string Name, Type Request)[] Uses =
    [
        ("grades", typeof(ReqInvenUpgradeGradeRoraz)), ("skills", typeof(ReqInvenUpgradeRorazSkill)),
        ("awakenings rolled again", typeof(ReqInvenReplayAwakeningRoraz)), ("cards put on", typeof(ReqInvenUpdateRorazOptionCard)),
        ("cubes", typeof(ReqInvenMysteryCube)), ("boosters", typeof(ReqAccountUseBooster)), ("buildings", typeof(ReqKingObjectPlant)),
        ("prizes of the book", typeof(ReqDictionaryReceive)), ("friends asked", typeof(ReqCommunityRequestFriend)),
    ];

    /// <summary>
    /// What makes an evening worth telling of: each when it is more than ever before. The table names them by their
    /// letters.
    /// </summary>
    static readonly (char Letter, string Name, Func<Standing, int> Figure)[] records =
    [
        ('s', "a new stage", static day => day.Stages),
        ('t', "a stronger team", static day => day.Points),
        ('t', "", static day => day.Steps),
        ('g', "grown guards", static day => day.Guards),
        ('l', "a league of the altar", static day => -Altar.Grade(day.AltarPoints)),
        ('r', "a place in the absolute ranking", static day => day.Place == 0 ? -Ladder.Places - 1 : -day.Place),
        ('c', "a castle room", static day => day.Rooms),
        ('p', "a longer pond chain", static day => day.Chain),
        ('b', "a page of the book", static day => day.Pages),
    ];

    /// <summary>In blocks.</summary>
    static int DearestGrade => table_roraz_upgrade.Data._list.Max(static step => step._roraz_block_value);

    readonly List<Diary.Entry> days = diary.Days;

    Diary.Entry Last => days[^1];

    public IEnumerable<string> Tables()
    {
        // A run of ten days gives columns for days 1, 2, 7 and 10. Distinct removes the last day
        // when it is already one of the fixed ones, as in a run of 30.
        List<(string Title, Diary.Entry Entry)> columns = [.. new[] { 1, 2, Week, 2 * Week, 3 * Week, Month, days.Count }.Distinct()
            .Where(day => day <= days.Count)
            .Select(day => ($"day {day}", days[day - 1]))];
        if (diary.FirstHour is { } hour) columns.Insert(0, ("an hour", hour));
        // N0 only affects numbers. Cells that are already strings, such as the joined grades,
        // ignore it and are just padded to 12 characters.
        string Row(string name, Func<Diary.Entry, object> cell) =>
            $"{name,-20}{string.Concat(columns.Select(column => $"{cell(column.Entry),12:N0}"))}";

        yield return $"{temper.Name,-20}{string.Concat(columns.Select(static column => $"{column.Title,12}"))}        held";
        // The last day's purse decides the rows, so the earnings of each column's entry must
        // contain the same names, or the lookup throws.
        foreach (var (what, held) in Last.Standing.Purse) yield return $"{Row($"{what} earned", entry => entry.Earned[what])}{held,12:N0}";
        yield return Row("stages won", static entry => entry.Standing.Stages);
        yield return Row("level", static entry => entry.Standing.Level);
        yield return Row("team: points", static entry => entry.Standing.Points);
        yield return Row("team: grades", static entry => string.Join(' ', entry.Standing.Grades));
        yield return Row("team: skills", static entry => string.Join(' ', entry.Standing.Skills));
        yield return Row("team: cards", static entry => entry.Standing.Cards);
        yield return Row("altar points", static entry => entry.Standing.AltarPoints);
        yield return Row("ranking place", static entry => entry.Standing.Place);
        yield return Row("castle rooms", static entry => entry.Standing.Rooms);
        yield return Row("pond chain", static entry => entry.Standing.Chain);
        yield return Row("pages of the book", static entry => entry.Standing.Pages);
        yield return Row("areas", static entry => entry.Standing.Areas);
        yield return Row("guards: growth", static entry => entry.Standing.Guards);
        yield return Row("battles", static entry => entry.Battles);
        yield return Row("minutes played", static entry => entry.Seconds / 60);

        yield return "";
        foreach (string what in Last.Earned.Keys)
            yield return $"{what,-13}from {Shares(diary.Earned, what)}; for {Shares(diary.Spent, what)}";

        // Both figures cover the lines of all who were ever in the team, with nothing taken off
        // for saving, so they can differ from what Strays judges.
        yield return $"the team's blocks: {TeamsBlocks(Last.Standing.Bag):N0} held of {TeamsBlocks(diary.Found):N0}";
        // Types are compared for equality, so a request of a derived type would not count.
        yield return $"uses: {string.Join(", ", Uses.Select(use => $"{use.Name} {diary.Requests.Count(use.Request.Equals)}"))}";

        yield return "";
        foreach (var wish in Wish.Great)
            yield return $"{wish.Name,-20}{DaysFor(wish),5:0.#} days for {wish.Price} {Standing.Goods[wish.Goods]}";
        // Min asks for the grade from the weakest member, and so from the whole team; Max in the
        // next lines is content with one.
        yield return FirstDay("team in grade 5", static reached => reached.Grades.Min() >= 5);
        yield return FirstDay("one in grade 6", static reached => reached.Grades.Max() >= 6);
        yield return FirstDay("a skill at 10", static reached => reached.Skills.Max() >= 10);
        yield return FirstDay("the last boss", static reached => reached.Stages == AllStages);
        yield return FirstDay("Grandmaster", IsGrandmaster);
        yield return $"longest round: {diary.Longest.Seconds:0} s ({diary.Longest})";
        // A chapter meant for day 2 but won on day 3 reads "3 (2)", and one not yet won reads "-
        // (2)".
        yield return "chapters won on day (and meant to be): "
            + string.Join(' ', temper.ChapterDays.Select((aim, index) => $"{DayOfChapter(index)?.ToString() ?? "-"} ({aim})"));
        // A recipe's key also serves as the key of the item whose name is shown.
        yield return $"recipes never made: {string.Join(", ", table_recipe.Data._list.Where(recipe => !diary.Made.Contains(recipe._key)).Select(static recipe => new CBaseItem(recipe._key, 0).strName))}";
        yield return $"missions left undone: {string.Join(", ", MissionsMissed.Select(static left => $"{left.Name} {left.Share:0%}").DefaultIfEmpty("none"))}";
        yield return $"stages won by day: {string.Join(' ', days.Select(static day => day.Standing.Stages))}";
        yield return $"longest wait for a new stage: {LongestWait()} days";
        yield return $"new in the team by week: {string.Join("; ", NewcomersByWeek().Select(static names => string.Join(", ", names.DefaultIfEmpty("nobody"))))}";
        // The second record with the letter t has an empty name, which keeps it out of the legend;
        // its letter still counts in News.
        var letters = records.Where(static record => record.Name != "").Select(static record => $"{record.Letter} {record.Name}");
        yield return $"what each day from the second on has brought (n a newcomer in the team, {string.Join(", ", letters)}):";
        // The range holds indices from 1, so the line labels are 2, 9, 16 and so on. A run of one
        // day has no lines here.
        foreach (var week in Enumerable.Range(1, days.Count - 1).Chunk(Week))
            yield return $"    {week[0] + 1,3}: {string.Concat(week.Select(day => $"{(News(day) is "" ? "-" : News(day)),-10}"))}";
    }

    static string Shares(Dictionary<(string What, string Habit), int> column, string what)
    {
        // Activities below a fiftieth of the total are left out: of 1,000 coins, 30 appear as 3%
        // and 19 do not appear. The percentages still refer to the full total, so they may add up
        // to less than 100%.
        var parts = column.Where(one => one.Key.What == what).OrderByDescending(static one => one.Value).ToList();
        float all = parts.Sum(static one => one.Value);
        return all == 0 ? "nothing" : string.Join(", ", parts.Where(one => one.Value >= all / 50)
            .Select(one => $"{one.Key.Habit} {one.Value / all:0%}"));
    }

    /// <summary>Of all evenings.</summary>
    IEnumerable<(string Name, float Share)> MissionsMissed =>
        diary.MissionsLeft.CountBy(static mission => mission).Select(left => (left.Key, (float)left.Value / days.Count));

    /// <summary>
    /// Uses the average income of the whole run: a price of 900 with 3,000 earned in 30 days takes
    /// 9 days. The cast comes first, so the product is not an integer that could overflow, and
    /// goods never earned give infinity instead of an exception.
    /// </summary>
    float DaysFor(Wish wish) => (float)wish.Price * days.Count / Last.Earned[Standing.Goods[wish.Goods]];

    /// <summary>Of all who have ever been in the team, beyond those that are being saved for a next grade.</summary>
    int TeamsBlocks(Dictionary<int, int> items, int saved = 0) => days.SelectMany(static day => day.Standing.OwnBlocks).Distinct()
        .Sum(line => Math.Max(0, items.GetValueOrDefault(line) - saved));

    /// <summary>Null while its last stage is not won.</summary>
    int? DayOfChapter(int index) => DayOf(reached => reached.Stages >= (index + 1) * ChapterLength);

    static bool IsGrandmaster(Standing reached) => reached.AltarPoints >= Altar.GrandmasterPoint;

    /// <summary>Null while it is not reached.</summary>
    int? DayOf(Predicate<Standing> reached) =>
        days.FindIndex(day => reached(day.Standing)) is >= 0 and var index ? index + 1 : null;

    string FirstDay(string what, Predicate<Standing> reached) =>
        $"{what,-20}{(DayOf(reached) is { } day ? $"on day {day}" : "not yet")}";

    /// <summary>The economy is judged only after a whole month.</summary>
    public IEnumerable<string> Strays() => Round.Check($"{diary.Longest}", (float)diary.Longest.Seconds).Concat(days.Count < Month ? [] :
    [
        .. StagesWon(temper.StagesOfWeek).Check("after a week", days[Week - 1].Standing.Stages),
        .. StagesWon(temper.StagesOfMonth).Check("after a month", days[Month - 1].Standing.Stages),
        .. temper.ChapterDays.SelectMany(CheckChapter),
        .. Standstill.Check(temper.Name, Longest(day => News(day) == "" && !IsAllWon(day))),
        .. Afterwards.Check(temper.Name, Longest(day => News(day) == "" && IsAllWon(day))),
        .. Wait.Check(temper.Name, LongestWait()),
        .. temper.Areas == 0
            ? []
            : GrandmasterBy.Check(temper.Name, DayOf(IsGrandmaster) ?? Math.Max(2 * Month, days.Count + 1)),
        .. NewcomersByWeek()
            .Take(Month / Week)
            .SelectMany((names, week) => Newcomers.Check($"week {week + 1}", names.Count)),
        .. Standing.Goods.SelectMany(goods => Unused.Check(goods.Value, LeftOver(goods.Key))),
        .. Blocks.Check("the team's blocks", (float)TeamsBlocks(Last.Standing.Bag, DearestGrade) / TeamsBlocks(diary.Found)),
        .. temper.Areas == 0 ? [] : Uses.SelectMany(use => Used.Check(use.Name, diary.Requests.Count(use.Request.Equals))),
        .. Wish.Great.SelectMany(wish => Saving.Check(wish.Name, DaysFor(wish))),
        .. MissionsMissed.SelectMany(static left => Missed.Check(left.Name, left.Share)),
    ]);

    /// <summary>
    /// Good luck may halve the days, bad luck double them. A chapter that is still ahead is late only when that time is
    /// over.
    /// </summary>
    IEnumerable<string> CheckChapter(int meant, int index) =>
        new TargetRange("won on day", meant / 2, meant * 2 + 1, "0")
            .Check($"chapter {index + 1}", DayOfChapter(index) ?? Math.Max(meant, days.Count + 1));

    /// <summary>
    /// The end of a C# range normally lies outside it, but here it is the maximum itself: 35..70
    /// becomes 35 to 70. Bounds counted from the end with ^ would lose that meaning.
    /// </summary>
    static TargetRange StagesWon(Range bounds) => new("stages won", bounds.Start.Value, bounds.End.Value, "0");

    /// <summary>Beyond what is being saved for the dearest wish.</summary>
    float LeftOver(EGoodsType goods) =>
        Math.Max(0f, Last.Standing.Purse[Standing.Goods[goods]] - Wish.Great.Max(wish => wish.Goods == goods ? wish.Price : 0))
            / Last.Earned[Standing.Goods[goods]];

    bool IsAllWon(int day) => days[day].Standing.Stages == AllStages;

    /// <summary>The last boss is the wish of weeks, and does not count.</summary>
    int LongestWait() =>
        1 + Longest(day => days[day].Standing.Stages == days[day - 1].Standing.Stages && days[day].Standing.Stages < AllStages - 1);

    /// <param name="isStill">Asked for each day but the first, which all begin with.</param>
    int Longest(Predicate<int> isStill)
    {
        int longest = 0, still = 0;
        // Starts at index 1 so that the predicates may look at an earlier day. Days that are
        // still, still, not, still make the counter 1, 2, 0, 1, and the result is 2.
        for (int day = 1; day < days.Count; day++) longest = Math.Max(longest, still = isStill(day) ? still + 1 : 0);
        return longest;
    }

    /// <summary>The letters of the records that a day has broken; nothing for an evening that brought nothing.</summary>
    string News(int day)
    {
        // A tie with the best earlier day is no news. Higher must mean better for each figure,
        // which is why places are negated: moving from 12 to 9 raises -12 to -9, and having no
        // place ranks below the last one. The index must be at least 1, since Max throws without
        // earlier days.
        var broken = records
            .Where(record => record.Figure(days[day].Standing) > days.Take(day).Max(before => record.Figure(before.Standing)))
            .Select(static record => record.Letter);
        // Debuts hold day numbers, hence the + 1. A newcomer on a day with a new stage, more
        // points and more steps gives "nstt", which Distinct turns into "nst". Without a newcomer
        // the leading blank is trimmed, so a quiet day becomes the empty string that Strays
        // compares with.
        return string.Concat(broken.Prepend(diary.Debuts.ContainsValue(day + 1) ? 'n' : ' ').Distinct()).Trim();
    }

    /// <summary>The first day is nobody's week, and a week that has just begun does not count.</summary>
    IEnumerable<List<string>> NewcomersByWeek() => Enumerable.Range(0, (days.Count - 1) / Week)
        .Select(week =>
            diary.Debuts
                .Where(debut => debut.Value > 1 && (debut.Value - 2) / Week == week)
                .Select(static debut => debut.Key)
                .ToList());
}
