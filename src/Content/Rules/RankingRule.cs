namespace Content;

/// <summary>What places in the rankings earn: one list is a table, the others are runs of system values.</summary>
sealed class RankingRule : IRule
{
    const int FirstReward = 300000, RewardsPerList = 100;

    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var list in design.Sheet("rankings").Rows.GroupBy(place => place["list"]))
            foreach (var (index, place) in list.Index())
                if (list.Key == "daily")
                    AddDaily(design, place, index + 1);
                else
                    AddValue(design, place, place.Int("list"), index);
    }

    static void AddDaily(Design design, Row place, int key)
    {
        var from = place["from"];
        var to = place["to"];
        var range = from == to ? from : $"{from} - {to}";
        var prize = Portion.One(place, "prize");
        design.AddText(SheetTexts.RankRange + key, $"{range}위", $"Rank {range}", place.Source);
        design["table_daily_rank"].Add(key, place.Source)
            .Set("rank_text", SheetTexts.RankRange + key)
            .Set("rank_min", from)
            .Set("rank_max", to)
            .Set("reward_type", Goods.Named(prize.What, place).Reward)
            .Set("reward_value", prize.Amount);
    }

    static void AddValue(Design design, Row place, int first, int index) =>
        design["table_system_value"].Add(first + index, place.Source)
            .Set("value_2", place["from"])
            .Set("value_3", place["to"])
            .Set("value_4", Prizes.Add(design, FirstReward + first * RewardsPerList + index, place, [Portion.One(place, "prize")]))
            .Set("value_5", place["kolva"]);
}
