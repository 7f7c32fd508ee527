using Game;

namespace Content;

/// <summary>Leader skills, which passive scrolls give too.</summary>
sealed class LeaderRule : IRule
{
    /// <summary>In 1/10000 of the value at level 1.</summary>
    const int GrowthPerLevel = 1000;

    public int Order => 0;

    /// <summary>
    /// True if the skill improves with its level. The others have only one level, so that players do not buy useless
    /// ones.
    /// </summary>
    public static bool ImprovesWithLevel(Row leader) =>
        Enumerable.Range(1, 2)
            .Any(i => Effects.AmountGrows(leader.Int($"amount{i}")) || Effects.DurationGrows(leader, i));

    public void Apply(Design design)
    {
        var effects = new Effects(design);
        foreach (var leader in design.Sheet("leaders").Rows)
        {
            var key = leader.Int("key");
            var (ko, en) = effects.DescribeLeader(leader, static _ => true);
            design.AddText(SheetTexts.LeaderText + key, ko, en, leader.Source);
            (ko, en) = effects.DescribeLeader(leader, WorksFromHelper);
            if (en != "") // the "leader" of these effects is the helper itself, not that of the team
                design.AddText(SheetTexts.LeaderText + CommonUtil.HelperBonusTextOffset + key,
                    ko.Replace("리더", "도우미"), en.Replace("leader", "helper"), leader.Source);
            var row = design["table_roraz_leader_buff"].Add(key, leader.Source)
                .Set("name_key", SheetTexts.Add(design, SheetTexts.LeaderName, leader))
                .Set("desc_key", SheetTexts.LeaderText + key);
            for (var i = 1; i <= 2; i++)
                row.Set($"start_type_{i}", effects.WordNumber(leader, "when", i))
                    .Set($"target_{i}", effects.WordNumber(leader, "who", i))
                    .Set($"option_type_{i}", leader[$"what{i}"] is { Length: > 0 } what ? what : "0")
                    .Set($"value_type_{i}", effects.Divisor(leader, i))
                    .Set($"option_value_{i}", leader.Int($"amount{i}"))
                    .Set($"lb_up_dam_{i}", Effects.AmountGrows(leader.Int($"amount{i}")) ? GrowthPerLevel : 0)
                    .Set($"lb_up_time_{i}", Effects.DurationGrows(leader, i) ? GrowthPerLevel : 0);

            bool WorksFromHelper(int i)
            {
                var trigger = effects.WordNumber(leader, "when", i);
                var target = effects.WordNumber(leader, "who", i);
                return new PassiveOption(trigger, target, leader[$"what{i}"], 0).WorksFromHelper;
            }
        }
    }
}
