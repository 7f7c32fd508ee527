namespace Content;

/// <summary>The grades of the altar with their weekly rewards.</summary>
sealed class AltarRule : IRule
{
    const int RewardKeys = 70000000;

    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var grade in design.Sheet("altar").Rows)
        {
            var key = grade.Int("key") * 10000;
            design["table_pvp_altar"].Add(key, grade.Source)
                .Set("rank", grade["key"])
                .Set("min_point", grade["points"])
                .Set("raward_key", RewardKeys + key);
            design["table_reward"].Add(RewardKeys + key, grade.Source)
                .Set("item_type_1", grade["reward"])
                .Set("item_value_1", grade["amount"])
                .Set("item_probable_1", 10000);
        }
    }
}
