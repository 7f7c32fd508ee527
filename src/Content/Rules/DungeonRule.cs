namespace Content;

/// <summary>The clan dungeons in their four difficulties.</summary>
sealed class DungeonRule : IRule
{
    // For each difficulty: the stage whose waves it borrows, the grade of its enemies and what is added to them in %.
    static readonly (int Stage, int Grade, int Added, int Masks)[] difficulties = [(6, 2, 0, 1), (8, 3, 20, 1), (10, 5, 20, 2), (10, 6, 60, 3)];

    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var dungeon in design.Sheet("dungeons").Rows)
        {
            var key = dungeon.Int("key");
            var creatures = dungeon.Words("creatures").Select(id => Monster.Named(design, id, dungeon)).ToList();
            var open = dungeon.Int("open_heart");
            var row = design["table_mahatribe"].Add(key, dungeon.Source)
                .Set("map", dungeon["map"])
                .Set("bgm_sound", dungeon["music"])
                .Set("dungeon_opne", open == 0 ? 1 : 0)
                .Set("dungeon_opne_type", 2)
                .Set("dungeon_opne_type_value", open)
                .Set("dungeon_available_value", dungeon["daily"])
                .Set("dungeon_type", dungeon["kind"])
                .Set("representative_type", dungeon["symbol"])
                .Set("desc_key_2", SheetTexts.Add(design, SheetTexts.DungeonText, dungeon, "text_"))
                .Set("desc_key_3", SheetTexts.Add(design, SheetTexts.DungeonTerm, dungeon, "term_"))
                .Set("Ipjang_type", dungeon["limit"])
                .Set("Ipjang_type_value", dungeon["rule"])
                .Set("revival_cost", 5)
                .Set("game_time", 30000);
            for (var i = 0; i < 3; i++)
                row.Set($"maha_preview_reward_{i + 1}", creatures[i].BlockItem);
            for (var i = 0; i < difficulties.Length; i++)
                AddDifficulty(design, dungeon, row, creatures, design.Named("bosses", dungeon["boss"], dungeon), i);
        }
    }

    static void AddDifficulty(Design design, Row dungeon, Row row, List<Monster> creatures, Row boss, int index)
    {
        var (stage, grade, added, masks) = difficulties[index];
        var number = index + 1;
        var deploy = 20000000 + dungeon.Int("key") * 10 + number;
        var waves = new Waves(design, creatures, design.Sheet("stages").Find(stage)!);
        waves.Fill(design["table_deploy"].Add(deploy, dungeon.Source), grade, grade, 0, index, boss);
        row.Set($"Ipjang_key_{number}", design.Item(dungeon["mask"]))
            .Set($"Ipjang_key_value_{number}", masks)
            .Set($"reference_deploy_{number}", deploy)
            .Set($"hp_add_r_{number}", 100 * added)
            .Set($"atk_add_r_{number}", 100 * added)
            .Set($"def_add_r_{number}", 100 * added)
            .Set($"clear_coin_{number}", 3000 * number * number)
            .Set($"clear_exp_{number}", 100 * number * number)
            .Set($"clear_reward_key_{number}", deploy);
        var blocks = Enumerable.Range(index, 4).Select(i => creatures[i % creatures.Count].BlockItem).ToList();
        Prizes.Add(design, deploy, dungeon, blocks.Select((block, i) => new Portion($"{block}", 3 * number, i == 0 ? 10000 : 5000)));
        for (var i = 0; i < blocks.Count; i++)
            row.Set($"preview_item_{number}_{i + 1}", blocks[i]);
    }
}
