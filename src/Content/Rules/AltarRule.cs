/*
 * Writes one row of table_pvp_altar per row of the sheet, and a reward whose key is derived from
 * the same key.
 */
namespace Content;

/// <summary>The grades and the top ranks of the altar, with their monthly rewards.</summary>
sealed class AltarRule : IRule
{
    const int FirstReward = 70000000, KeysPerGrade = 10000;

    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var row in design.Sheet("altar").Rows)
        {
            var key = row.Int("key");
            // The division drops the remainder: key 20003 gives rank 2 and reward 70020003. Empty
            // points become the largest int as the minimum.
            design["table_pvp_altar"].Add(key, row.Source)
                .Set("rank", key / KeysPerGrade)
                .Set("min_point", row["points"] is { Length: > 0 } points ? points : int.MaxValue)
                .Set("mana_piece", row["mana"])
                .Set("coin", row["coin"])
                .Set("raward_key", Prizes.Add(design, FirstReward + key, row, [Portion.One(row, "prize")]));
        }
    }
}
