/*
 * Turns each creature into rows of the game's tables. For one creature, Apply writes the two
 * texts, then a row per grade with AddGrade, then the book page, and last a block item if its key
 * is still free. The methods pass no results to each other. They agree only through keys that come
 * from Monster, such as KeyAtGrade and LineKey, so a change to a key has to suit all of them.
 */
namespace Content;

/// <summary>All creatures in all their grades, with their texts, blocks and pages in the book.</summary>
sealed class MonsterRule : IRule
{
    // The highest grade of normal creatures in the field. Rarer ones appear there in grade 1 only.
    const int MaxFieldGrade = 2;

    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var monster in Monster.All(design))
        {
            var row = monster.Row;
            // AddGrade computes these two text keys again as offset + monster.Key, so both places
            // must use the same offsets. All grades of a creature share the two texts.
            SheetTexts.Add(design, SheetTexts.MonsterName, row);
            SheetTexts.Add(design, SheetTexts.MonsterText, row, "text_");
            for (var grade = 1; grade <= monster.MaxGrade; grade++)
                AddGrade(design, monster, grade);
            AddPage(design, monster);
            // Creatures with the same BlockKey share one block. The first of them in the order of
            // Monster.All adds it and gives it its name, rarity, icon and price; the later ones
            // find it here and skip it.
            if (design["table_item"].Find(monster.BlockKey) == null)
                AddBlock(design, monster);
        }
    }

    static void AddGrade(Design design, Monster monster, int grade)
    {
        var row = monster.Row;
        var classRow = design.Sheet("classes").Find(monster.Class)!;
        // The sheet needs a row for each grade up to the highest MaxGrade, as nothing here handles
        // a missing one.
        var gradeRow = design.Sheet("grades").Find(grade)!;
        var leader = design.FindRequired("leaders", row["leader"], row);
        var voice = monster.Body["voice"];
        // Normal creatures pass in grades 1 and 2, special and unique ones in grade 1. The others
        // get 0 as gps_deploy_key and select_group below.
        var inField = grade <= MaxFieldGrade && (row.Rarity() == 1 || grade == 1);

        // all factors after the first are percentages
        int BaseValue(string field)
        {
            // Gives 100 for normal, 105 for special and 110 for unique.
            var rarityPercent = 95 + 5 * row.Rarity();
            // The body holds a difference from 100, so 10 means 110% and -10 means 90%.
            var bodyPercent = 100 + monster.Body.Int(field);
            // The division by 100 three times over comes last, so that only the end result is
            // rounded down. With 1000 hp, power 200, a special creature and a body of 10, the
            // product is 1000 * 200 * 105 * 110 = 2,310,000,000, which is more than an int holds,
            // hence the long. The result is 2310.
            return (int)((long)classRow.Int(field) * gradeRow.Int("power") * rarityPercent * bodyPercent / 1_000_000);
        }

        // (grade + 1) / 2 is an integer division that gives two grades the same look and sounds: 1
        // and 2 give 1, 3 and 4 give 2, 5 and 6 give 3. The up_random values are 0.5% of the base
        // value, divided as floats to keep the fraction: 2310 gives 11.55.
        design["table_roraz"].Add(monster.KeyAtGrade(grade), row.Source)
            .Set("name_key", SheetTexts.MonsterName + monster.Key)
            .Set("desc_key", SheetTexts.MonsterText + monster.Key)
            .Set("icon", $"{monster.Id}_{(grade + 1) / 2}")
            .Set("model", $"{monster.Id}_{(grade + 1) / 2}")
            .Set("base_roraz", monster.LineKey)
            .Set("roraz_rarity", row.Rarity())
            .Set("attribute", row.Attribute())
            .Set("roraz_class", monster.Class)
            .Set("grade", grade)
            .Set("max_grade", monster.MaxGrade)
            .Set("deck_cost", gradeRow.Int("cost") + row.Rarity() - 1)
            .Set("base_hp", BaseValue("hp"))
            .Set("base_atk", BaseValue("atk"))
            .Set("base_def", BaseValue("def"))
            .Set("base_cri_r", classRow["cri"])
            .Set("base_cri_atk", classRow["cri_atk"])
            .Set("base_eva_r", classRow["eva"])
            .Set("base_da_r", classRow["da"])
            .Set("base_mspd_r", classRow["move"])
            .Set("up_random_hp", BaseValue("hp") / 200f)
            .Set("up_random_atk", BaseValue("atk") / 200f)
            .Set("up_random_def", BaseValue("def") / 200f)
            .Set("random_count", 10)
            .Set("n_atk_range", classRow["reach"])
            .Set("n_atk_spd", classRow["speed"])
            .Set("n_atk_type", monster.IsRanged ? 2 : 1)
            .Set("skill_key", monster.SkillKey)
            .Set("leader_buff_key", leader["key"])
            .Set("exp_group_key", row.Rarity())
            .Set("skill_upgrade_group", row.Attribute())
            .Set("leader_upgrade_group",
                LeaderRule.ImprovesWithLevel(leader) ? GrowthRule.LeaderGroup(monster.Class) : 0)
            .Set("gps_deploy_key", inField ? 50 + 50 * row.Rarity() : 0)
            .Set("set_key", monster.Body["key"])
            .Set("select_group", inField ? row.Rarity() : 0)
            .Set("scale", row["size"])
            .Set("roraz_sound", $"roraz_{voice}_A{(grade + 1) / 2}")
            .Set("die_sound", $"roraz_{voice}_D{(grade + 1) / 2}")
            .Set("skill_sound",
                monster.IsRanged ? $"battle_shoot_{row.Attribute()}" : $"battle_common_{(grade + 1) / 2}")
            .Set("hit_sound", $"battle_damage_{(grade + 1) / 2}")
            .Set("gps_sound", $"roraz_{voice}_A1");
    }

    // The book has room for five grades, so the first grade of a creature with six is left out.
    static void AddPage(Design design, Monster monster)
    {
        // Six grades leave 2 to 6, and the page then has the key of grade 2. With three grades,
        // the page has that of grade 1, and roraz_key_4 and roraz_key_5 are not set.
        var grades = Enumerable.Range(1, monster.MaxGrade).TakeLast(5).Select(monster.KeyAtGrade).ToList();
        var page = design["table_dictionary"].Add(grades[0], monster.Row.Source)
            .Set("roraz_class", monster.Class)
            .Set("reward_key_1", 5 * monster.Row.Rarity())
            .Set("reward_key_2", 20 * monster.Row.Rarity())
            .Set("reward_key_3", 30 * monster.Row.Rarity());
        for (var i = 0; i < grades.Count; i++)
            page.Set($"roraz_key_{i + 1}", grades[i]);
    }

    static void AddBlock(Design design, Monster monster)
    {
        var row = monster.Row;
        var nameKey = SheetTexts.BlockName + monster.LineKey;
        // Names and texts of blocks share one range of keys, so no two line keys may differ by
        // exactly 1000.
        var textKey = nameKey + 1000;
        design.AddText(nameKey, $"{row["ko"]} 블록", $"{row["en"]} Block", row.Source);
        // The text names all creatures of the line, not just the one that happened to come first.
        var line = Monster.All(design)
            .Where(other => other.LineKey == monster.LineKey)
            .Select(other => other.Row)
            .ToList();
        design.AddText(textKey, $"{string.Join(", ", line.Select(one => one["ko"]))}의 등급과 스킬을 올릴 때 쓴다.",
            $"Raises the grade and skills of {string.Join(" and ", line.Select(one => one["en"]))}.", row.Source);
        design["table_item"].Add(monster.BlockKey, row.Source)
            .Set("name_key", nameKey)
            .Set("desc_key", textKey)
            .Set("icon", $"block_{row["attribute"]}")
            .Set("item_type", ItemTypes.Material)
            .Set("item_group", row.Rarity())
            .Set("sell_type", Goods.Coin)
            .Set("sell_value", 50 * row.Rarity());
    }
}
