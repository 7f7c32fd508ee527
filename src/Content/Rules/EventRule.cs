/*
 * Checks each weekly event and stores its days and percentage under 300 plus its key.
 */
namespace Content;

/// <summary>The weekly events, as system values.</summary>
sealed class EventRule : IRule
{
    const int FirstKey = 300;

    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var weekly in design.Sheet("events").Rows)
        {
            // Days are written without separators: "67" passes, while "6,7", "0" and an empty cell
            // throw.
            if (weekly["days"] == "" || weekly["days"].Any(static day => day is < '1' or > '7'))
                throw new ContentException($"{weekly.Source}: days must be digits from 1 to 7");
            design["table_system_value"].Add(FirstKey + weekly.Int("key"), weekly.Source)
                .Set("value_1", weekly["days"])
                .Set("value_2", weekly["percent"]);
        }
    }
}
