namespace Content;

/// <summary>
/// The adventure, three worlds with the same chapters, and the arenas. Each stage has its waves, other waves for
/// replays, and a reward.
/// </summary>
sealed class WorldRule : IRule
{
    const int StagesPerChapter = 10;

    /// <summary>How many other sets of waves a stage has for replays.</summary>
    const int Replays = 3;

    /// <summary>The first slot of the preview for items. Those before it show experience and coins.</summary>
    const int FirstItemSlot = 3;

    /// <summary>The reward with this key plus the world's number is the bonus of all stages in that world.</summary>
    const int WorldBonus = 4000;

    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var chapter in design.Sheet("chapters").Rows)
        {
            var key = chapter.Int("key");
            if (chapter.Words("creatures").Length == 0 || chapter.Words("bosses").Length != 2)
                throw new ContentException($"{chapter.Source}: a chapter needs creatures and two bosses");
            SheetTexts.Add(design, SheetTexts.ChapterTitle, chapter);
            design.AddText(SheetTexts.ChapterName + key,
                $"{chapter["ko"]} {{0}}-{{1}}", $"{chapter["en"]} {{0}}-{{1}}", chapter.Source);
            SheetTexts.Add(design, SheetTexts.ChapterText, chapter, "text_");
        }
        if (design.Sheet("stages").Rows.ElementAtOrDefault(StagesPerChapter) is { } surplus)
            throw new ContentException(
                $"{surplus.Source}: the road of a chapter has room for {StagesPerChapter} stages");
        var stageNumber = 0;
        foreach (var difficulty in design.Sheet("difficulties").Rows)
            foreach (var stage in design.Sheet("stages").Rows)
                AddStage(design, difficulty, stage, stageNumber++);
        foreach (var arena in design.Sheet("arenas").Rows)
            AddArena(design, arena);
    }

    /// <summary>Returns a stage's key. The game takes the stage with the highest key as the furthest one.</summary>
    public static int StageKey(int world, int chapter, int stage) =>
        10000100 + ((world - 1) * 10 + chapter) * 10000 + stage;

    static void AddStage(Design design, Row difficulty, Row stage, int stageNumber)
    {
        var chapter = design.Sheet("chapters").Find(difficulty.Int("chapter"))
            ?? throw new ContentException(
                $"{difficulty.Source}: there is no chapter {difficulty["chapter"]} in chapters.csv");
        var key = StageKey(difficulty.Int("world"), difficulty.Int("chapter"), stage.Int("key"));
        var progress = (stage.Int("key") - 1) / (StagesPerChapter - 1f); // from 0 to 1 over a chapter
        var creatures = chapter.Words("creatures").Select(id => Monster.FindRequired(design, id, chapter)).ToList();
        var bosses = chapter.Words("bosses");
        var boss = stage["boss"] == ""
            ? null
            : design.FindRequired("bosses", bosses[stage["boss"] == "end" ? 1 : 0], chapter);

        design["table_world"].Add(key, difficulty.Source)
            .Set("name_key", SheetTexts.ChapterName + chapter.Int("key"))
            .Set("desc_key", SheetTexts.ChapterText + chapter.Int("key"))
            .Set("map", chapter["map"])
            .Set("bgm_sound", stage["boss"] == "end" ? "bgm_chapter_boss" : chapter["music"])
            .Set("icon", chapter.Attribute())
            .Set("hp_add_r", 100 * difficulty.NumberAt("hp", stage.Int("key")))
            .Set("atk_add_r", 100 * difficulty.NumberAt("atk", stage.Int("key")))
            .Set("preview_icon_exp", 1)
            .Set("preview_icon_coin", 1)
            .Set("type_1", difficulty["world"])
            .Set("type_2", difficulty["chapter"])
            .Set("type_3", stage["key"])
            .Set("revival_cost", 5)
            .Set("game_time", 100 * stage.Int("time"))
            .Set("cost_type", 1) // bananas
            .Set("cost_value", 2 + difficulty.Int("world"))
            .Set("deploy_key", key)
            .Set("clear_coin", 300 + 10 * stageNumber)
            .Set("clear_exp", 20 + 4 * stageNumber)
            .Set("clear_reward_key", key)
            .Set("reward_key_1", WorldBonus + difficulty.Int("world"));

        var firstIndex = stage.Int("key") * 2;
        var waves = new Waves(design, creatures, stage, firstIndex);
        for (var replay = 0; replay <= Replays; replay++)
        {
            var row = replay == 0
                ? design["table_deploy"].Add(key, difficulty.Source)
                : design["table_deploy_r"].Add(key * 10 + replay, difficulty.Source).Set("group_key", key);
            waves.Fill(row, difficulty.Int("grade_first"), difficulty.Int("grade_last"), progress, replay, boss);
        }

        var first = creatures[firstIndex % creatures.Count];
        var second = creatures[(firstIndex + 1) % creatures.Count];
        // the first world has materials for the starters, the others for rarer creatures that may replace them
        if (difficulty.Int("world") > 1 && second.Row.Rarity() >= first.Row.Rarity())
            (first, second) = (second, first);
        AddReward(design, key, difficulty,
            [.. CreateRewardEntries(design, difficulty.Int("world"), first, second, boss)]);
    }

    /// <summary>
    /// Returns the reward of a stage: blocks for two of its creatures and its boss, materials to upgrade the first
    /// one, and some for the workshop.
    /// </summary>
    static IEnumerable<Portion> CreateRewardEntries(Design design, int world, Monster first, Monster second, Row? boss)
    {
        yield return new($"{first.BlockKey}", 1 + world);
        yield return new($"{second.BlockKey}", world, 5000);
        if (boss != null)
            yield return new($"{Monster.FindRequired(design, boss["id"], boss).BlockKey}", world);
        yield return new($"{GrowthRule.Stones[world - 1]}_{first.Row["attribute"]}", 1, 4000);
        yield return new($"emblem_{design.Sheet("classes").Find(first.Class)!["id"]}", 1, 4000);
        yield return new("timber", world);
        yield return new("iron", 1, 5000);
        yield return new("book_skill", 1, boss == null ? 500 : 5000);
        yield return new("book_leader", 1, boss == null ? 500 : 5000);
    }

    static void AddReward(Design design, int stage, Row referrer, Portion[] entries)
    {
        RewardWriter.Add(design, stage, referrer, entries);
        var preview = design["table_preview_reward"]
            .Add(stage, referrer.Source)
            .Set("preview_icon_exp", 1)
            .Set("preview_icon_coin", 1);
        foreach (var (index, item) in entries.Select(entry => entry.ItemKey(design, referrer)).Distinct().Index())
            preview.Set($"slot_{FirstItemSlot + index}", item);
    }

    static void AddArena(Design design, Row arena)
    {
        // shortened, because the whole key would reach into the range of other texts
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
