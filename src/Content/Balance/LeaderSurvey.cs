using Game;
using QZO.TBL;

namespace Content;

/// <summary>
/// For each leader skill, duels between random teams whose leaders can have it. Each duel is fought twice, and a
/// different side has the skill each time. So the strength of the teams does not matter, and a skill without effect
/// wins exactly half. Skills that depend on a status effect or an element are tested in teams that have it.
/// </summary>
sealed class LeaderSurvey : ISurvey
{
    /// <summary>The number of pairs of duels for each leader skill.</summary>
    const int Pairs = 600;

    static readonly string[] elements = ["fire", "water", "wood", "light", "dark"];

    readonly Design design;
    readonly List<Monster> monsters;
    readonly List<(string Leader, bool ChallengerHasSkill, Trial Trial)> duels = [];

    public IEnumerable<Trial> Trials => duels.Select(duel => duel.Trial);

    public LeaderSurvey(Design design)
    {
        this.design = design;
        monsters = [.. Monster.All(design)];
        foreach (var leader in design.Sheet("leaders").Rows)
        {
            List<Monster> candidates = monsters.FindAll(monster => monster.Row["leader"] == leader["id"]);
            string[] needs =
            [
                .. Enumerable.Range(1, 2).Select(i => leader[$"what{i}"]).Where(what => what.Contains("_buff_")),
                .. new[] { leader["who1"] }.Intersect(elements),
            ];
            Random random = new(leader.Int("key"));
            for (var seed = 0; seed < Pairs && candidates.Count > 0; seed++)
            {
                var mine = Draw(random, candidates, needs);
                var theirs = Draw(random, candidates, needs);
                AddDuel(leader, seed, mine, theirs, challengerHasSkill: true);
                AddDuel(leader, seed, mine, theirs, challengerHasSkill: false);
            }
        }
    }

    void AddDuel(Row leader, int seed, Monster[] mine, Monster[] theirs, bool challengerHasSkill)
    {
        BattleSetup Setup() => BattleSetup.Versus(CreatureSurvey.CreateTeam(mine), CreatureSurvey.CreateTeam(theirs));
        Trial trial = new(Setup, seeds: 1, firstSeed: seed) { OnStart = SetLeaderSkill };
        duels.Add((leader["id"], challengerHasSkill, trial));

        void SetLeaderSkill(BattleManager battle)
        {
            battle.Mine.leaderRoraz!.passiveSkillList.Clear();
            battle.Opponent.leaderRoraz!.passiveSkillList.Clear();
            var unit = (challengerHasSkill ? battle.Mine : battle.Opponent).leaderRoraz!;
            foreach (var option in PassiveOption.Of(table_roraz_leader_buff.Data.GetItem(leader.Int("key"))!))
                unit.AddPassive(unit.passiveSkillList, option, BaseSkill.eSkillType.leader_passive);
        }
    }

    /// <summary>
    /// Draws a team with one creature of each class, led by one that has the skill. If the skill needs a status effect
    /// or an element, the team has it, unless none is found in 1000 tries.
    /// </summary>
    Monster[] Draw(Random random, List<Monster> candidates, string[] needs)
    {
        const int MaxTries = 1000;
        Monster[] team;
        int tries = 0;
        do
        {
            var leader = candidates[random.Next(candidates.Count)];
            var others = monsters
                .GroupBy(monster => monster.Class)
                .Where(members => members.Key != leader.Class)
                .Select(members => members.ElementAt(random.Next(members.Count())))
                .ToArray();
            random.Shuffle(others);
            team = [leader, .. others];
        }
        while (needs.Length > 0 && ++tries < MaxTries && !team.Any(HasNeeded));
        return team;

        bool HasNeeded(Monster monster) =>
            needs.Contains(monster.Row["attribute"])
                || IsNeeded(design.FindRequired("skills", monster.Row["skill"], monster.Row)["buff"], needs);
    }

    // "immune_buff_stun" needs "buff_stun", and "roraz_buff_negative_immune_r" needs any status effect
    static bool IsNeeded(string buff, string[] needs) =>
        buff.StartsWith("buff_")
            && needs.Any(need => need.EndsWith($"_{buff}") || need.StartsWith("roraz_buff_negative"));

    public IEnumerable<string> Report()
    {
        Console.WriteLine($"\n{"leader skill",-22} wins against an equal team without it");
        List<string> outOfRange = [];
        foreach (var leader in duels.GroupBy(duel => duel.Leader))
        {
            var wins = leader.Average(duel => duel.ChallengerHasSkill ? duel.Trial.Wins : 1 - duel.Trial.Wins);
            Console.WriteLine($"{leader.Key,-22}{wins,5:0.0%}");
            outOfRange.AddRange(TargetRange.LeaderSkillWins.Check(leader.Key, wins));
        }
        return outOfRange;
    }
}
