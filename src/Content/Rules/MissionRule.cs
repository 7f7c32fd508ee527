using Game;

namespace Content;

/// <summary>The missions of the day.</summary>
sealed class MissionRule : IRule
{
    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var mission in design.Sheet("missions").Rows)
        {
            var prize = Portion.One(mission, "prize");
            design["table_daily_mission"].Add(mission.Int("key"), mission.Source)
                .Set("text_key", SheetTexts.Add(design, SheetTexts.Mission, mission))
                .Set("mission_type", (int)Kind(mission))
                .Set("mission_count", mission["count"])
                .Set("reward_type", Goods.Named(prize.What, mission).Reward)
                .Set("reward_value", prize.Amount);
        }
    }

    static Deed Kind(Row mission) => Enum.GetNames<Deed>().Contains(mission["kind"]) ? Enum.Parse<Deed>(mission["kind"])
        : throw new ContentException($"{mission.Source}: '{mission["kind"]}' should be one of {string.Join(", ", Enum.GetNames<Deed>())}");
}
