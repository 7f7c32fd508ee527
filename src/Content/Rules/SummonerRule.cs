/*
 * Turns each row of the summoners sheet into a row of table_character, with its name and
 * description stored as texts and its id used for both model and icon.
 */
namespace Content;

/// <summary>The summoners. The column "skills" names creatures whose skills they use.</summary>
sealed class SummonerRule : IRule
{
    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var summoner in design.Sheet("summoners").Rows)
        {
            var row = design["table_character"].Add(summoner.Int("key"), summoner.Source)
                .Set("name_key", SheetTexts.Add(design, SheetTexts.SummonerName, summoner))
                .Set("desc_key", SheetTexts.Add(design, SheetTexts.SummonerText, summoner, "text_"))
                .Set("model", summoner["id"])
                .Set("icon", summoner["id"]);
            // Index counts from 0 but the columns from 1: the first creature fills skill_key_1.
            // Names are parted by exactly one space, since a second one would yield an empty name.
            foreach (var (slot, creature) in summoner["skills"].Split(' ').Index())
                row.Set($"skill_key_{slot + 1}", Monster.Named(design, creature, summoner).SkillKey);
        }
    }
}
