namespace Content;

/// <summary>Attendance calendars, with a reward for each day.</summary>
sealed class AttendanceRule : IRule
{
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
            foreach (var reward in Portion.ReadAll(calendar, "days"))
            {
                day++;
                var key = FirstReward + calendar.Int("key") * DaysPerCalendar + day;
                row.Set($"day_reward_{day}", RewardWriter.Add(design, key, calendar, [reward]));
            }
            row.Set("day_scope", day);
        }
    }
}
