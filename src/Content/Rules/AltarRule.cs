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
                .Set("raward_key", Prizes.Add(design, RewardKeys + key, grade, [Portion.One(grade, "prize")]));
        }
    }
}
