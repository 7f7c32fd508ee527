namespace Content;

/// <summary>The skills of all creatures, with the sounds of their attribute, and fixed_skills.csv.</summary>
sealed class SkillRule : IRule
{
    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var skill in design.Sheet("skills").Rows)
        {
            SheetTexts.Add(design, SheetTexts.SkillName, skill);
            SheetTexts.Add(design, SheetTexts.SkillText, skill, "text_");
        }
        foreach (var monster in Monster.All(design))
        {
            var skill = design.FindRequired("skills", monster.Row["skill"], monster.Row);
            var attribute = monster.Row["attribute"];
            AddSkill(design, monster.SkillKey, skill, attribute)
                .Set("name_key", SheetTexts.SkillName + skill.Int("key"))
                .Set("desc_key", SheetTexts.SkillText + skill.Int("key"))
                .Set("hit_action", skill["push"])
                .Set("skill_up_dam", 100 * skill.Int("grow"))
                .Set("skill_up_time_1", Hundredths(skill, "time_grow"));
            if (monster.IsRanged)
            {
                var effectFile = $"{char.ToUpperInvariant(attribute[0])}{attribute[1..]}";
                AddAction(design, monster.SkillKey + 1, $"{effectFile}#ball", monster.Row.Source);
            }
        }
        foreach (var skill in design.Sheet("fixed_skills").Rows)
            AddSkill(design, skill.Int("key"), skill, skill["attribute"])
                .Set("name_key", SheetTexts.Add(design, SheetTexts.FixedSkillName, skill))
                .Set("desc_key", skill["text_en"] == ""
                    ? 0
                    : SheetTexts.Add(design, SheetTexts.FixedSkillText, skill, "text_"));
    }

    static Row AddSkill(Design design, int key, Row skill, string attribute)
    {
        AddAction(design, key, $"Skills#{skill["id"]}", skill.Source);
        return design["table_roraz_skill"].Add(key, skill.Source)
            .Set("skill_type", skill["type"])
            .Set("cooltime", Hundredths(skill, "wait"))
            .Set("cost", skill["cost"])
            .Set("target", skill["target"])
            .Set("target_count", skill["count"])
            .Set("hit_range", HitRadius(skill))
            .Set("skill_value", 100 * skill.Int("rate"))
            .Set("buff_type_1", skill["buff"])
            .Set("buff_value_1", Hundredths(skill, "time"))
            .Set("buff_type_2", "0")
            .Set("hc_value_1", skill["a"])
            .Set("hc_value_2", skill["b"])
            .Set("skill_sound", $"skill_{SoundType(skill)}_{attribute}")
            .Set("hit_sound", $"skill_hit_{attribute}");
    }

    /// <summary>
    /// Returns the distance from its target, in 1/100 m, at which a hit also strikes others. Dashes set their own.
    /// Piercing shots have 0: they hit everything in their path, and would strike a crowd several times.
    /// </summary>
    static int HitRadius(Row skill) => skill["type"] switch
    {
        "skill_melee_dash" => skill.Int("a"),
        "skill_object_piercing" => 0,
        _ => 100,
    };

    /// <summary>Returns the type of sound that fits the skill, which is part of the names of its sounds.</summary>
    static string SoundType(Row skill)
    {
        var hitsMany = skill.Int("count") > 3;
        return skill["cast"] switch
        {
            "heal" or "buff" or "shot" => skill["cast"],
            "hit" or "curse" when skill["type"].Contains("dash") => "dash",
            "curse" when !hitsMany || skill.Int("rate") == 0 => "debuff",
            "hit" or "curse" => hitsMany ? "area" : "strike",
            var cast => throw new ContentException($"{skill.Source}: cast cannot be '{cast}'"),
        };
    }

    /// <summary>Adds the visual effect of a skill. The fields for two more effects stay unused.</summary>
    static void AddAction(Design design, int key, string effect, string source) =>
        design["table_roraz_skill_action"].Add(key, source)
            .Set("position_1", "FXDummy_breast")
            .Set("invoke_effect_1", effect)
            .Set("start_time_2", -1)
            .Set("invoke_effect_2", "0")
            .Set("start_time_3", -1)
            .Set("invoke_effect_3", "0");

    static int Hundredths(Row row, string field) => (int)MathF.Round(row.Float(field) * 100);
}
