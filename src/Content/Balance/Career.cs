using Game;

namespace Content;

/// <summary>
/// Simulates which team a player has at each stage, given the rewards in the sheets. The player has average luck,
/// keeps the starters until an egg brings a better creature, and between two new stages replays those that bring most
/// of what the next upgrade lacks. Grades come before skills, and the least advanced creature comes first.
/// </summary>
sealed class Career
{
    /// <summary>Replays per new stage: none in the first chapter, and this many more in each following one.</summary>
    const float ReplaysPerChapter = 1.8f;
    /// <summary>
    /// One useful card in 30 battles: a player wins ten stages a day, gets the mana for two cards in three days, and
    /// can use every other card.
    /// </summary>
    const int BattlesPerCard = 30, CardSlots = 4;
    /// <summary>
    /// Creatures that join the team, by the number of chapters completed before, counted through all worlds. They come
    /// from eggs: Inkpaw, Starowl and Clovercat, which can reach grade 6.
    /// </summary>
    static readonly Dictionary<int, int> recruits = new() { [6] = 1421523, [7] = 1411133, [8] = 1221143 };
    /// <summary>The key under which coins are counted among the items.</summary>
    const int CoinKey = 0;

    readonly Design design;
    readonly Dictionary<int, float> bag = [];
    readonly List<Member> team = [.. Party.AfterLessons.Members];
    readonly Dictionary<int, int> experience = [];
    /// <summary>For each account level, the index in <see cref="Stages"/> at which the player reached it.</summary>
    readonly List<int> levelStages = [0];
    int battles, accountExperience;

    public int ChapterLength { get; }

    /// <summary>All adventure stages, with the team that the player has on first reaching them.</summary>
    public List<(CStageData Stage, Party Party)> Stages { get; } = [];

    public Career(Design design)
    {
        this.design = design;
        ChapterLength = design.Sheet("stages").Rows.Count;
        var stages = design["table_world"].Rows.Where(stage => stage.Int("deploy_key") != 0).ToList();
        List<(Row Stage, Dictionary<int, float> Rewards)> completed = [];
        var replays = 0f;
        foreach (var (number, stage) in stages.Index())
        {
            if (number % ChapterLength == 0 && recruits.TryGetValue(number / ChapterLength, out var recruit))
                team.Add(new(recruit));
            for (replays += number / ChapterLength * ReplaysPerChapter; replays >= 1; replays--)
            {
                var missing = FindMissing(CostOf(FindNextUpgrade()));
                float UsefulPart(Dictionary<int, float> rewards) =>
                    missing.Sum(part => Math.Min(1, rewards.GetValueOrDefault(part.Item) / part.Amount));
                AddWin(completed.MaxBy(old => (UsefulPart(old.Rewards), old.Rewards[CoinKey])));
            }
            Stages.Add((new(stage.Int("key")), BestTeam()));
            completed.Add((stage, ExpectedRewards(stage)));
            AddWin(completed[^1]);
        }
    }

    /// <summary>
    /// Returns the team that reaches the last stage of a chapter, counted through all worlds from 1; for 0 the team of
    /// a new account.
    /// </summary>
    public Party PartyAtEndOf(int chapter) => Stages[Math.Max(0, chapter * ChapterLength - 1)].Party;

    /// <summary>Returns the team of a player who has just reached an account level.</summary>
    public Party PartyAtLevel(int level) => Stages[levelStages[Math.Min(level, levelStages.Count) - 1]].Party;

    /// <summary>Returns the highest-grade creature of each class, with the cards divided evenly.</summary>
    Party BestTeam()
    {
        var best = team
            .GroupBy(member => member.Kind._roraz_class)
            .Select(members => members.MaxBy(member => member.Kind._grade)!)
            .ToList();
        var cards = Math.Min(battles / BattlesPerCard, best.Count * CardSlots);
        int CardsOf(int slot) => cards / best.Count + (slot < cards % best.Count ? 1 : 0);
        return new([.. best.Select((member, slot) => member with { CardCount = CardsOf(slot) })]);
    }

    /// <summary>Returns the average amount of each item that a stage gives, and its coins.</summary>
    Dictionary<int, float> ExpectedRewards(Row stage)
    {
        var rewards = RewardTable.EntriesOf(design["table_reward"].Find(stage.Int("clear_reward_key"))!)
            .Where(entry => entry.Type == Goods.ItemReward)
            .AggregateBy(entry => entry.Key, 0f,
                (sum, entry) => sum + (float)entry.Amount * entry.Chance / Portion.Always)
            .ToDictionary();
        rewards[CoinKey] = stage.Int("clear_coin");
        return rewards;
    }

    /// <summary>Adds the rewards and experience of a stage, and buys upgrades until one is too expensive.</summary>
    void AddWin((Row Stage, Dictionary<int, float> Rewards) battle)
    {
        foreach (var (item, amount) in battle.Rewards)
            bag[item] = bag.GetValueOrDefault(item) + amount;
        battles++;
        accountExperience += battle.Stage.Int("clear_exp");
        while (TableManager.GetAccountLevel(levelStages.Count) is { _next_exp: var needed }
            && accountExperience >= needed)
        {
            accountExperience -= needed;
            levelStages.Add(Stages.Count - 1);
        }
        for (var slot = 0; slot < team.Count; slot++)
            team[slot] = AddExperience(slot, battle.Stage.Int("clear_exp"));
        while (FindNextUpgrade() is { } upgrade && FindMissing(CostOf(upgrade)).Count == 0)
        {
            foreach (var (item, amount) in CostOf(upgrade))
                bag[item] -= amount;
            team[upgrade.Slot] = upgrade.Upgraded;
        }
    }

    /// <summary>
    /// Adds experience, and awakens the creature once if that is enough. It can awaken as often as its grade says;
    /// after that it keeps the experience for one more time.
    /// </summary>
    Member AddExperience(int slot, int exp)
    {
        var member = team[slot];
        var kind = member.Kind;
        var needed = Game.Experience.ToAwaken(kind._exp_group_key, member.AwakeningCount);
        experience[slot] = experience.GetValueOrDefault(slot) + exp;
        if (member.AwakeningCount >= kind._grade)
            experience[slot] = Math.Min(experience[slot], needed);
        if (member.AwakeningCount >= kind._grade || experience[slot] < needed)
            return member;
        experience[slot] -= needed;
        return member with { AwakeningCount = member.AwakeningCount + 1 };
    }

    /// <param name="Upgraded">The member afterwards.</param>
    /// <param name="Row">The row of table_roraz_upgrade with the cost.</param>
    sealed record Upgrade(int Slot, Member Upgraded, Row Row);

    /// <summary>Returns the next upgrade that the player saves for; null if there is none left.</summary>
    Upgrade? FindNextUpgrade()
    {
        var upgrades = design["table_roraz_upgrade"];
        var grades = from entry in team.Index()
                     let member = entry.Item
                     let kind = member.Kind
                     where kind._grade < kind._max_grade
                     orderby kind._grade
                     select new Upgrade(entry.Index, member.WithGrade(kind._grade + 1),
                         upgrades.Find(GrowthRule.GradeKey(member.Key))!);
        var skills = from entry in team.Index()
                     let member = entry.Item
                     orderby member.SkillLevel
                     let nextLevel = member.SkillLevel + 1
                     let row = upgrades.Find(GrowthRule.LevelKey(member.Kind._skill_upgrade_group, nextLevel))
                     where row != null
                     select new Upgrade(entry.Index, member with { SkillLevel = nextLevel }, row);
        return grades.Concat(skills).FirstOrDefault();
    }

    static List<(int Item, float Amount)> CostOf(Upgrade? upgrade) => upgrade is not { Row: var cost } ? [] :
    [
        (CoinKey, cost.Int("cost_value")),
        (Monster.BlockKeyOf(upgrade.Upgraded.Kind._base_roraz), cost.Int("roraz_block_value")),
        .. from i in Enumerable.Range(1, 2)
           where cost.Int($"material_key_{i}") != 0
           select (cost.Int($"material_key_{i}"), cost.Float($"material_value_{i}")),
    ];

    /// <summary>Returns what the bag does not contain of a cost.</summary>
    List<(int Item, float Amount)> FindMissing(List<(int Item, float Amount)> cost) =>
    [
        .. from part in cost
           let missing = part.Amount - bag.GetValueOrDefault(part.Item)
           where missing > 0
           select (part.Item, missing),
    ];
}
