namespace Content;

/// <summary>Rewards that are named by their key: the start, eggs, boxes and draws.</summary>
sealed class RewardRule : IRule
{
    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var reward in design.Sheet("rewards").Rows)
            Prizes.Add(design, reward.Int("key"), reward, Portion.All(reward, "prizes"), reward["pick"] == "one");
    }
}
