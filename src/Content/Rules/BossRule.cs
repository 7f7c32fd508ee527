namespace Content;

/// <summary>Bosses are stronger than their kind and use the skills of several creatures, in turn or by chance.</summary>
sealed class BossRule : IRule
{
    const int Turns = 5, InCastle = 100;

    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var boss in design.Sheet("bosses").Rows)
        {
            Add(boss.Int("key"), boss, "");
            Add(InCastle + boss.Int("key"), boss, "castle_");
        }

        void Add(int key, Row boss, string place)
        {
            var skills = boss.Words("skills");
            if (skills.Length == 0) throw new ContentException($"{boss.Source}: a boss needs skills");
            var row = design["table_boss_set"].Add(key, boss.Source)
                .Set("hp_add_r", 100 * boss.Int($"{place}hp"))
                .Set("atk_add_r", 100 * boss.Int($"{place}atk"))
                .Set("skill_rotation",
                    boss["order"] switch
                    {
                        "" => 0,
                        "chance" => 1,
                        var order => throw new ContentException($"{boss.Source}: order cannot be '{order}'"),
                    });
            for (var turn = 0; turn < Turns; turn++)
                row.Set($"skill_key_{turn + 1}", Owner(design, skills[turn % skills.Length], boss).SkillKey);
        }
    }

    // The skill looks best in the colours of the boss.
    static Monster Owner(Design design, string skill, Row boss)
    {
        var attribute = Monster.Named(design, boss["id"], boss).Row["attribute"];
        return Monster.All(design)
            .Where(monster => monster.Row["skill"] == skill)
            .OrderByDescending(monster => monster.Row["attribute"] == attribute)
            .FirstOrDefault()
            ?? throw new ContentException($"{boss.Source}: no creature has the skill '{skill}'");
    }
}
