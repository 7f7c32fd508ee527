/*
 * Sorts the ranks by their column "list" and numbers them in sheet order within each list.
 * AddDaily writes a prize straight into its row, while AddValue stores it as a reward row and
 * keeps the key.
 */
namespace Content;

/// <summary>
/// The prizes of the rankings. The daily one has its own table. The others use system values: their column "list" has
/// the key of the first one.
/// </summary>
sealed class RankingRule : IRule
{
    /// <summary>
    /// List 40 has its rewards from 300000 + 40 * 100 = 304000 on. Its 101st rank would get 304100,
    /// the first key of list 41.
    /// </summary>
    const int FirstReward = 300000, RewardsPerList = 100;

    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var list in design.Sheet("rankings").Rows.GroupBy(rank => rank["list"]))
            foreach (var (index, rank) in list.Index())
                if (list.Key == "daily")
                    AddDaily(design, rank, index + 1);
                else
                    AddValue(design, rank, firstKey: rank.Int("list"), index);
    }

    static void AddDaily(Design design, Row rank, int key)
    {
        var from = rank["from"];
        var to = rank["to"];
        // A single rank reads "Rank 1", several read "Rank 4 - 10".
        var range = from == to ? from : $"{from} - {to}";
        // Only type and amount fit in this table, so a chance in the cell has no effect.
        var prize = Portion.One(rank, "prize");
        design.AddText(SheetTexts.RankRange + key, $"{range}위", $"Rank {range}", rank.Source);
        design["table_daily_rank"].Add(key, rank.Source)
            .Set("rank_text", SheetTexts.RankRange + key)
            .Set("rank_min", from)
            .Set("rank_max", to)
            .Set("reward_type", Goods.Named(prize.Id, rank).Reward)
            .Set("reward_value", prize.Amount);
    }

    static void AddValue(Design design, Row rank, int firstKey, int index) =>
        design["table_system_value"].Add(firstKey + index, rank.Source)
            .Set("value_2", rank["from"])
            .Set("value_3", rank["to"])
            .Set("value_4", Prizes.Add(design,
                FirstReward + firstKey * RewardsPerList + index, rank, [Portion.One(rank, "prize")]))
            .Set("value_5", rank["kolva"]);
}
