/*
 * Writes one row of table_attend per calendar and a separate reward for each of its days.
 */
namespace Content;

/// <summary>Attendance calendars, with a reward for each day.</summary>
sealed class AttendanceRule : IRule
{
    /// <summary>
    /// Day 3 of calendar 2 gets reward 400203. A calendar must not exceed 100 days, as day 101
    /// would share its key with day 1 of calendar 3.
    /// </summary>
    const int FirstReward = 400000, DaysPerCalendar = 100;

    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var calendar in design.Sheet("attendance").Rows)
        {
            var row = design["table_attend"]
                .Add(calendar.Int("key"), calendar.Source)
                .Set("repeat_type", calendar["repeat"]);
            var day = 0;
            foreach (var prize in Portion.All(calendar, "days"))
            {
                day++;
                row.Set($"day_reward_{day}",
                    Prizes.Add(design, FirstReward + calendar.Int("key") * DaysPerCalendar + day, calendar, [prize]));
            }
            row.Set("day_scope", day);
        }
    }
}
