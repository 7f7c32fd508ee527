namespace Content;

/// <summary>The extra health and attack of bosses, and the skills that they use in turn or at random.</summary>
sealed class BossRule : IRule
{
    const int SkillSlots = 5;

    /// <summary>The castle has a row of its own for each boss. Its key is greater by this.</summary>
    const int CastleKeyOffset = 100;

    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var boss in design.Sheet("bosses").Rows)
        {
            Add(boss.Int("key"), boss, "");
            Add(CastleKeyOffset + boss.Int("key"), boss, "castle_");
        }

        void Add(int key, Row boss, string prefix)
        {
            var skills = boss.Words("skills");
            if (skills.Length == 0) throw new ContentException($"{boss.Source}: a boss needs skills");
            var row = design["table_boss_set"].Add(key, boss.Source)
                .Set("hp_add_r", 100 * boss.Int($"{prefix}hp"))
                .Set("atk_add_r", 100 * boss.Int($"{prefix}atk"))
                .Set("skill_rotation",
                    boss["order"] switch
                    {
                        "" => 0, // in turn
                        "chance" => 1,
                        var order => throw new ContentException($"{boss.Source}: order cannot be '{order}'"),
                    });
            for (var slot = 0; slot < SkillSlots; slot++)
                row.Set($"skill_key_{slot + 1}", FindOwner(design, skills[slot % skills.Length], boss).SkillKey);
        }
    }

    // Finds a creature with the skill, preferably of the boss's attribute, because the sounds depend on it.
    static Monster FindOwner(Design design, string skill, Row boss)
    {
        var attribute = Monster.Named(design, boss["id"], boss).Row["attribute"];
        return Monster.All(design)
            .Where(monster => monster.Row["skill"] == skill)
            .OrderByDescending(monster => monster.Row["attribute"] == attribute)
            .FirstOrDefault()
            ?? throw new ContentException($"{boss.Source}: no creature has the skill '{skill}'");
    }
}
