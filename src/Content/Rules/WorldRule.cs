namespace Content;

/// <summary>
/// The adventure: three worlds of the same chapters, each stage with its waves, other waves for coming back, and its
/// reward.
/// </summary>
sealed class WorldRule : IRule
{
    const int Replays = 3, FirstPreview = 3, BonusOfWorld = 4000;

    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var chapter in design.Sheet("chapters").Rows)
        {
            var key = chapter.Int("key");
            if (chapter.Words("creatures").Length == 0 || chapter.Words("bosses").Length != 2)
                throw new ContentException($"{chapter.Source}: a chapter needs creatures and two bosses");
            SheetTexts.Add(design, SheetTexts.ChapterTitle, chapter);
            design.AddText(SheetTexts.ChapterName + key, $"{chapter["ko"]} {{0}}-{{1}}", $"{chapter["en"]} {{0}}-{{1}}", chapter.Source);
            SheetTexts.Add(design, SheetTexts.ChapterText, chapter, "text_");
        }
        var number = 0;
        foreach (var part in design.Sheet("difficulties").Rows)
            foreach (var stage in design.Sheet("stages").Rows)
                AddStage(design, part, stage, number++);
        foreach (var arena in design.Sheet("arenas").Rows)
            AddArena(design, arena);
    }

    /// <summary>Later stages have greater keys, which is how the game finds the furthest one.</summary>
    public static int Key(int world, int chapter, int stage) => 10000100 + ((world - 1) * 10 + chapter) * 10000 + stage;

    static void AddStage(Design design, Row part, Row stage, int number)
    {
        var chapter = design.Sheet("chapters").Find(part.Int("chapter"))
            ?? throw new ContentException($"{part.Source}: there is no chapter {part["chapter"]} in chapters.csv");
        var key = Key(part.Int("world"), part.Int("chapter"), stage.Int("key"));
        var progress = (stage.Int("key") - 1) / 9f;
        var creatures = chapter.Words("creatures").Select(id => Monster.Named(design, id, chapter)).ToList();
        var boss = stage["boss"] == "" ? null : design.Named("bosses", chapter.Words("bosses")[stage["boss"] == "end" ? 1 : 0], chapter);

        design["table_world"].Add(key, part.Source)
            .Set("name_key", SheetTexts.ChapterName + chapter.Int("key"))
            .Set("desc_key", SheetTexts.ChapterText + chapter.Int("key"))
            .Set("map", chapter["map"])
            .Set("bgm_sound", stage["boss"] == "end" ? "bgm_chapter_boss" : chapter["music"])
            .Set("icon", chapter.Attribute())
            .Set("hp_add_r", 100 * part.Nth("hp", stage.Int("key")))
            .Set("atk_add_r", 100 * part.Nth("atk", stage.Int("key")))
            .Set("preview_icon_exp", 1)
            .Set("preview_icon_coin", 1)
            .Set("type_1", part["world"])
            .Set("type_2", part["chapter"])
            .Set("type_3", stage["key"])
            .Set("revival_cost", 5)
            .Set("game_time", 100 * stage.Int("time"))
            .Set("cost_type", 1)
            .Set("cost_value", 2 + part.Int("world"))
            .Set("deploy_key", key)
            .Set("clear_coin", 300 + 10 * number)
            .Set("clear_exp", 20 + 4 * number)
            .Set("clear_reward_key", key)
            .Set("reward_key_1", BonusOfWorld + part.Int("world"));

        var waves = new Waves(design, creatures, stage, first: stage.Int("key") * 2);
        for (var turn = 0; turn <= Replays; turn++)
        {
            var row = turn == 0
                ? design["table_deploy"].Add(key, part.Source)
                : design["table_deploy_r"].Add(key * 10 + turn, part.Source).Set("group_key", key);
            waves.Fill(row, part.Int("grade_first"), part.Int("grade_last"), progress, turn, boss);
        }

        var first = creatures[stage.Int("key") * 2 % creatures.Count];
        var second = creatures[(stage.Int("key") * 2 + 1) % creatures.Count];
        // the first world feeds the starters, the others whoever may take their place
        if (part.Int("world") > 1 && second.Row.Rarity() >= first.Row.Rarity()) (first, second) = (second, first);
        AddPrizes(design, key, part, [.. Drops(design, part.Int("world"), first, second, boss)]);
    }

    /// <summary>Whom one beats leaves blocks of its line, and the first enemy brings all else that raises it.</summary>
    static IEnumerable<Portion> Drops(Design design, int world, Monster first, Monster second, Row? boss)
    {
        yield return new($"{first.BlockItem}", 1 + world);
        yield return new($"{second.BlockItem}", world, 5000);
        if (boss != null)
            yield return new($"{Monster.Named(design, boss["id"], boss).BlockItem}", world);
        yield return new($"{GrowthRule.Stones[world - 1]}_{first.Row["attribute"]}", 1, 4000);
        yield return new($"emblem_{design.Sheet("classes").Find(first.Class)!["id"]}", 1, 4000);
        yield return new("timber", world);
        yield return new("iron", 1, 5000);
        yield return new("book_skill", 1, boss == null ? 500 : 5000);
        yield return new("book_leader", 1, boss == null ? 500 : 5000);
    }

    static void AddPrizes(Design design, int stage, Row user, Portion[] prizes)
    {
        Prizes.Add(design, stage, user, prizes);
        var preview = design["table_preview_reward"].Add(stage, user.Source).Set("preview_icon_exp", 1).Set("preview_icon_coin", 1);
        foreach (var (index, item) in prizes.Select(prize => prize.Item(design, user)).Distinct().Index())
            preview.Set($"slot_{FirstPreview + index}", item);
    }

    static void AddArena(Design design, Row arena)
    {
        var name = SheetTexts.ChapterName + arena.Int("key") / 100000;
        design.AddText(name, arena["ko"], arena["en"], arena.Source);
        design["table_world"].Add(arena.Int("key"), arena.Source)
            .Set("name_key", name)
            .Set("map", arena["map"])
            .Set("bgm_sound", arena["music"])
            .Set("type_1", arena["type"])
            .Set("type_2", 1)
            .Set("type_3", 1)
            .Set("revival_cost", arena["revival"])
            .Set("game_time", 100 * arena.Int("time"))
            .Set("cost_type", arena["cost_type"])
            .Set("cost_value", arena["cost"]);
    }
}
