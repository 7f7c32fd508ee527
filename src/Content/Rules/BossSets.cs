/*
 * Fills table_boss_set from the sheet of bosses and looks bosses up by id. The constructor does
 * all the writing and passes over keys that the table already has, so a second instance for the
 * same design adds no row twice.
 */
namespace Content;

/// <summary>Bosses are stronger than their kind and use the skills of several creatures in turn.</summary>
sealed class BossSets
{
    const int Turns = 5;

    readonly Design _design;

    public BossSets(Design design)
    {
        _design = design;
        // The filter runs lazily, just before each Add, so a repeated key within the sheet is
        // passed over too.
        foreach (var boss in design.Sheet("bosses").Rows.Where(boss => design["table_boss_set"].Find(boss.Int("key")) == null))
            Add(boss);
    }

    public Row this[string id, Row user] => _design.Named("bosses", id, user);

    void Add(Row boss)
    {
        var skills = boss.Words("skills");
        var row = _design["table_boss_set"].Add(boss.Int("key"), boss.Source)
            .Set("hp_add_r", 100 * boss.Int("hp"))
            .Set("atk_add_r", 100 * boss.Int("atk"))
            .Set("def_add_r", 100 * boss.Int("def"));
        // Skills repeat until the turns are full: A and B give A, B, A, B, A. At least one is
        // needed, as their number is the divisor.
        for (var turn = 0; turn < Turns; turn++)
            row.Set($"skill_key_{turn + 1}", Owner(skills[turn % skills.Length], boss).SkillKey);
    }

    // The skill looks best in the colours of the boss.
    Monster Owner(string skill, Row boss) =>
        Monster.All(_design).Where(monster => monster.Row["skill"] == skill)
            .OrderByDescending(monster => monster.Row["attribute"] == Monster.Named(_design, boss["id"], boss).Row["attribute"])
            .FirstOrDefault() ?? throw new ContentException($"{boss.Source}: no creature has the skill '{skill}'");
}
