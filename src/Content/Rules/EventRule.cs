namespace Content;

/// <summary>The events of every week, as system values.</summary>
sealed class EventRule : IRule
{
    const int First = 300;

    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var live in design.Sheet("events").Rows)
        {
            if (live["days"] == "" || live["days"].Any(static day => day is < '1' or > '7'))
                throw new ContentException($"{live.Source}: days should be digits from 1 to 7");
            design["table_system_value"].Add(First + live.Int("key"), live.Source)
                .Set("value_1", live["days"])
                .Set("value_2", live["percent"]);
        }
    }
}
