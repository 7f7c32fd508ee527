/*
 * Turns each chain of the sheet into one row of table_achievement per step. The steps of a chain
 * share its name, task and kind, and differ in their count and prize.
 */
using Game;

namespace Content;

/// <summary>Chains of achievements: each step asks for more of the same.</summary>
sealed class AchievementRule : IRule
{
    const int StepsAtMost = 10;

    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var chain in design.Sheet("achievements").Rows)
        {
            int kind = Enum.TryParse<Feat>(chain["kind"], out var feat) ? (int)feat
                : throw new ContentException($"{chain.Source}: '{chain["kind"]}' should be one of {string.Join(", ", Enum.GetNames<Feat>())}");
            int name = SheetTexts.Add(design, SheetTexts.AchievementName, chain);
            int task = SheetTexts.Add(design, SheetTexts.AchievementText, chain, "task_");
            var prizes = Portion.All(chain, "prizes").ToList();
            // Checked before any row of the chain is added: counts and prizes are paired by
            // position, and an eleventh step would take the key of the next chain's first.
            if (prizes.Count != chain.Words("counts").Length || prizes.Count > StepsAtMost)
                throw new ContentException($"{chain.Source}: each of at most {StepsAtMost} counts needs a prize");
            // Steps start at 0 in the key but at 1 for Nth: chain 3 with two prizes gets the keys
            // 30 and 31.
            foreach (var (step, prize) in prizes.Index())
                design["table_achievement"].Add(chain.Int("key") * StepsAtMost + step, chain.Source)
                    .Set("text_key", name)
                    .Set("desc_key", task)
                    .Set("ach_type", kind)
                    .Set("type_count", chain.Nth("counts", step + 1))
                    .Set("raward_type", Goods.Named(prize.What, chain).Reward)
                    .Set("reward_key", prize.Amount);
        }
    }
}
