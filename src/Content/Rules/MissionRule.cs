/*
 * Writes each row of the missions sheet to table_daily_mission, with its kind and prize turned
 * into numbers.
 */
using Game;

namespace Content;

/// <summary>The daily missions.</summary>
sealed class MissionRule : IRule
{
    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var mission in design.Sheet("missions").Rows)
        {
            // The prize must be one of the Goods, which excludes items and creatures. Its reward
            // number counts, not its goods number: 5 for bananas, not 3.
            var reward = Portion.Read(mission, "prize");
            design["table_daily_mission"].Add(mission.Int("key"), mission.Source)
                .Set("text_key", SheetTexts.Add(design, SheetTexts.Mission, mission))
                .Set("mission_type", (int)Kind(mission))
                .Set("mission_count", mission["count"])
                .Set("reward_type", Goods.FindRequired(reward.Id, mission).RewardType)
                .Set("reward_value", reward.Amount);
        }
    }

    static MissionGoal Kind(Row mission)
    {
        // Compares names first, because Enum.Parse alone would also accept digits such as "3".
        // Upper and lower case matter.
        string[] names = Enum.GetNames<MissionGoal>();
        string kind = mission["kind"];
        return names.Contains(kind)
            ? Enum.Parse<MissionGoal>(kind)
            : throw new ContentException($"{mission.Source}: '{kind}' must be one of {string.Join(", ", names)}");
    }
}
