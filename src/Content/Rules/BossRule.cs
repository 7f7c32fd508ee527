namespace Content;

/// <summary>Bosses are stronger than their kind and use the skills of several creatures in turn.</summary>
sealed class BossRule : IRule
{
    const int Turns = 5;

    public int Order => 0;

    public void Apply(Design design)
    {
        var monsters = Monster.All(design).ToList();
        foreach (var boss in design.Sheet("bosses").Rows)
        {
            var skills = boss.Words("skills");
            var row = design["table_boss_set"].Add(boss.Int("key"), boss.Source)
                .Set("hp_add_r", 100 * boss.Int("hp"))
                .Set("atk_add_r", 100 * boss.Int("atk"))
                .Set("def_add_r", 100 * boss.Int("def"));
            for (var turn = 0; turn < Turns; turn++)
                row.Set($"skill_key_{turn + 1}", Owner(monsters, skills[turn % skills.Length], boss).SkillKey);
        }
    }

    // The skill looks best in the colours of the boss.
    static Monster Owner(List<Monster> monsters, string skill, Row boss)
    {
        var attribute = monsters.Single(monster => monster.Id == boss["id"]).Row["attribute"];
        return monsters.Where(monster => monster.Row["skill"] == skill).OrderByDescending(monster => monster.Row["attribute"] == attribute).FirstOrDefault()
            ?? throw new ContentException($"{boss.Source}: no creature has the skill '{skill}'");
    }
}
