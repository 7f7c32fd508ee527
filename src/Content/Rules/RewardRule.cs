namespace Content;

/// <summary>Rewards referred to by key, such as those of new accounts, eggs, boxes and draws.</summary>
sealed class RewardRule : IRule
{
    static readonly string[] picks = ["all", "one"];

    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var reward in design.Sheet("rewards").Rows)
            RewardWriter.Add(design, reward.Int("key"), reward, Portion.ReadAll(reward, "prizes"),
                drawsOne: picks.NumberOf(reward["pick"], reward) == 1);
    }
}
