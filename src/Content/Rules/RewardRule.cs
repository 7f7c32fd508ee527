namespace Content;

/// <summary>Rewards that are named by their key: the start, eggs, boxes and draws.</summary>
sealed class RewardRule : IRule
{
    static readonly string[] picks = ["all", "one"];

    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var reward in design.Sheet("rewards").Rows)
            Prizes.Add(design, reward.Int("key"), reward, Portion.All(reward, "prizes"),
                one: picks.Number(reward["pick"], reward) == 1);
    }
}
