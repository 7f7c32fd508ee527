using Game;

namespace Content;

/// <summary>The costs of awakening, grades and skill levels, and the pay for releasing monsters.</summary>
sealed class GrowthRule : IRule
{
    public const int MaxSkillLevel = 10;
    const int BlocksPerLevel = 2;

    /// <summary>The coins for releasing a monster, for each of its grades.</summary>
    const int ReleaseCoins = 100;
    static readonly string[] attributes = ["fire", "water", "wood", "light", "dark"];
    public static readonly string[] Stones = ["shard", "crystal", "gem"];

    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var grade in design.Sheet("grades").Rows)
            for (var rarity = 1; rarity <= 3; rarity++)
                design["table_roraz_exp"].Add(rarity * 10 + grade.Int("key"), grade.Source)
                    .Set("exp_group", rarity)
                    .Set("value", grade["key"])
                    .Set("next_exp", grade.Int("exp") * (rarity + 1) / 2);

        foreach (var keyEnding in Monster.All(design).Select(monster => monster.Key % 1000).Distinct())
            foreach (var grade in design.Sheet("grades").Rows)
                AddUpgrade(design, keyEnding * 10 + grade.Int("key"), grade.Source,
                    grade.Int("coin"), grade.Int("blocks"),
                    ($"emblem_{ClassName(design, keyEnding % 10)}", grade.Int("emblems")));

        foreach (var grade in design.Sheet("grades").Rows)
            design["table_system_value"].Add(SystemValues.ReleaseBlocks[grade.Int("key") - 1].Key, grade.Source)
                .Set("value_1", grade["back"])
                .Set("value_2", ReleaseCoins * grade.Int("key"));

        for (var level = 2; level <= MaxSkillLevel; level++)
        {
            // each kind of stone serves for three levels, of which the second and the third need more
            var count = (level - 2) % 3 + 1;
            for (var attribute = 1; attribute <= 5; attribute++)
                AddSkillLevel(design, attribute, level,
                    ($"{Stones[(level - 2) / 3]}_{attributes[attribute - 1]}", 2 * count), ("book_skill", level / 2));
            for (var classNumber = 1; classNumber <= 4; classNumber++)
                AddSkillLevel(design, LeaderGroup(classNumber), level,
                    ($"emblem_{ClassName(design, classNumber)}", level), ("book_leader", level / 2));
        }
    }

    static string ClassName(Design design, int classNumber) => design.Sheet("classes").Find(classNumber)!["id"];

    /// <summary>Returns the upgrade group of a class's leader skills. Active skills use the attribute.</summary>
    public static int LeaderGroup(int classNumber) => 10 + classNumber;

    /// <summary>Returns the key of a monster's next grade upgrade.</summary>
    public static int GradeKey(int monster) => monster % 10000;

    // Six digits, because grade upgrades in the same table have the last four digits of a monster's key.
    public static int LevelKey(int group, int level) => 100000 + group * 100 + level;

    static void AddSkillLevel(Design design, int group, int level, params (string Item, int Count)[] materials) =>
        AddUpgrade(design, LevelKey(group, level), "levels of skills",
                400 * level * level, BlocksPerLevel * level, materials)
            .Set("upgrade_group", group)
            .Set("upgrade_level", level);

    static Row AddUpgrade(
        Design design, int key, string source, int coin, int blocks, params (string Item, int Count)[] materials)
    {
        var row = design["table_roraz_upgrade"].Add(key, source)
            .Set("cost_type", Goods.Coin)
            .Set("cost_value", coin)
            .Set("roraz_block_value", blocks);
        foreach (var (i, (item, count)) in materials.Index())
            row.Set($"material_key_{i + 1}", design.ItemKey(item)).Set($"material_value_{i + 1}", count);
        return row;
    }
}
