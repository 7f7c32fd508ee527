/*
 * Builds a table_mahatribe row for each dungeon, and for each of its treasures a difficulty. Apply
 * sets the fields common to all difficulties, then AddDifficulty adds numbered fields to the same
 * row, along with a table_deploy row and rewards of its own. The previews come last, because they
 * are copied from the first difficulty.
 */
namespace Content;

/// <summary>The clan dungeons in up to four difficulties.</summary>
sealed class DungeonRule : IRule
{
    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var dungeon in design.Sheet("dungeons").Rows)
        {
            var key = dungeon.Int("key");
            var creatures = dungeon.Words("creatures")
                .Select(id => Monster.FindRequired(design, id, dungeon))
                .ToList();
            // A price of 0 marks the dungeon as open; any other leaves it closed and is what
            // opening costs.
            var openPrice = dungeon.Int("open_heart");
            var row = design["table_mahatribe"].Add(key, dungeon.Source)
                .Set("map", dungeon["map"])
                .Set("bgm_sound", dungeon["music"])
                .Set("dungeon_opne", openPrice == 0 ? 1 : 0)
                .Set("dungeon_opne_type", 2) // hearts
                .Set("dungeon_opne_type_value", openPrice)
                .Set("dungeon_available_value", dungeon["daily"])
                .Set("dungeon_type", dungeon["kind"])
                .Set("representative_type", dungeon["symbol"])
                .Set("desc_key_2", SheetTexts.Add(design, SheetTexts.DungeonText, dungeon, "text_"))
                .Set("desc_key_3", SheetTexts.Add(design, SheetTexts.DungeonTerm, dungeon, "term_"))
                .Set("Ipjang_type", dungeon["limit"])
                .Set("Ipjang_type_value", dungeon["rule"])
                .Set("revival_cost", 5)
                .Set("game_time", 18000); // three minutes
            // Either column is enough for a row of hours; a dungeon with neither gets none.
            if (dungeon["days"] + dungeon["closes"] != "")
                design["table_maha_hours"]
                    .Add(key, dungeon.Source)
                    .Set("open_days", dungeon["days"])
                    .Set("close_hour", dungeon["closes"]);
            // The number of treasures decides how many difficulties there are. The index counts
            // from 0, the difficulty from 1.
            foreach (var (index, treasure) in Portion.ReadAll(dungeon, "treasures").Index())
                AddDifficulty(design, dungeon, row, creatures, treasure, index);
            // Must follow the loop above, which fills preview_item_1_1 to preview_item_1_3.
            for (var i = 1; i <= 3; i++)
                row.Set($"maha_preview_reward_{i}", row[$"preview_item_1_{i}"]);
        }
    }

    static void AddDifficulty(
        Design design, Row dungeon, Row row, List<Monster> creatures, Portion treasure, int index)
    {
        var boss = design.FindRequired("bosses", dungeon["boss"], dungeon);
        var number = index + 1;
        // The sheet needs a row for every difficulty in use, as a missing one is not reported here
        // by name.
        var level = design.Sheet("dungeon_levels").Find(number)!;
        // Dungeon 12 at difficulty 3 gets 20000123. The last digit is the difficulty, which must
        // therefore stay below 10. The deployment and the rewards share this key.
        var key = 20000000 + dungeon.Int("key") * 10 + number;
        var waves = new Waves(design, creatures, design.Sheet("stages").Find(level.Int("stage"))!, first: index);
        var grade = level.Int("grade");
        var deployRow = design["table_deploy"].Add(key, dungeon.Source);
        waves.Fill(deployRow, grade, higherGrade: grade, higherFraction: 0, rotation: 0, boss);
        row.Set($"Ipjang_key_{number}", design.FindRequired("items", dungeon["mask"], dungeon)["key"])
            .Set($"Ipjang_key_value_{number}", level["masks"])
            .Set($"reference_deploy_{number}", key)
            .Set($"hp_add_r_{number}", 100 * dungeon.NumberAt("hp", number))
            .Set($"atk_add_r_{number}", 100 * dungeon.NumberAt("atk", number))
            .Set($"clear_coin_{number}", 900 * number)
            .Set($"clear_exp_{number}", 100 * number * number)
            .Set($"clear_reward_key_{number}", key);

        Portion BlocksOf(Monster monster, int chance = Portion.Always) =>
            new($"{monster.BlockKey}", 3 * number, chance);
        // Wraps around, so each difficulty starts with another creature: of three, index 2 takes
        // the third, first, second and again the third. The list must not be empty.
        Monster CreatureAt(int offset) => creatures[(index + offset) % creatures.Count];
        Portion[] entries =
        [
            treasure, BlocksOf(CreatureAt(0)), BlocksOf(Monster.FindRequired(design, boss["id"], boss)),
            BlocksOf(CreatureAt(1), 5000), BlocksOf(CreatureAt(2), 5000), BlocksOf(CreatureAt(3), 5000),
        ];
        RewardWriter.Add(design, key, dungeon, entries);
        // Creatures of one line share their blocks, so entries can repeat an item. The preview
        // shows each once, four at most, while the rewards keep all entries.
        var items = entries.Select(entry => entry.ItemKey(design, dungeon)).Distinct();
        foreach (var (slot, item) in items.Take(4).Index())
            row.Set($"preview_item_{number}_{slot + 1}", item);
    }
}
