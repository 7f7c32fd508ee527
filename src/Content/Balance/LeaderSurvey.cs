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
    const int Pairs = 600;

    static readonly string[] elements = ["fire", "water", "wood", "light", "dark"];

    readonly Design design;
    readonly List<Monster> monsters;
    readonly List<(string Leader, bool Challenges, Trial Trial)> duels = [];

    public IEnumerable<Trial> Trials => duels.Select(duel => duel.Trial);

    public LeaderSurvey(Design design)
    {
        this.design = design;
        monsters = [.. Monster.All(design)];
        foreach (var leader in design.Sheet("leaders").Rows)
        {
            List<Monster> bearers = monsters.FindAll(monster => monster.Row["leader"] == leader["id"]);
            string[] needs = [.. Enumerable.Range(1, 2).Select(i => leader[$"what{i}"]).Where(what => what.Contains("_buff_")),
                .. new[] { leader["who1"] }.Intersect(elements)];
            Random random = new(leader.Int("key"));
            for (var seed = 0; seed < Pairs && bearers.Count > 0; seed++)
            {
                var mine = Draw(random, bearers, needs);
                var theirs = Draw(random, bearers, needs);
                Add(leader, seed, mine, theirs, challenges: true);
                Add(leader, seed, mine, theirs, challenges: false);
            }
        }
    }

    void Add(Row leader, int seed, Monster[] mine, Monster[] theirs, bool challenges) => duels.Add((leader["id"], challenges,
        new(() => BattleSetup.Versus(CreatureSurvey.Team(mine), CreatureSurvey.Team(theirs)), seeds: 1, firstSeed: seed)
        {
            OnStart = battle =>
            {
                battle.Mine.leaderRoraz!.passiveSkillList.Clear();
                battle.Opponent.leaderRoraz!.passiveSkillList.Clear();
                var one = (challenges ? battle.Mine : battle.Opponent).leaderRoraz!;
                foreach (var option in PassiveOption.Of(table_roraz_leader_buff.Data.GetItem(leader.Int("key"))!))
                    one.AddPassive(one.passiveSkillList, option, BaseSkill.eSkillType.leader_passive);
            },
        }));

    /// <summary>
    /// Draws a team with one creature of each class, led by one that has the skill. If the skill needs a status effect
    /// or an element, the team has it, unless none is found in 1000 tries.
    /// </summary>
    Monster[] Draw(Random random, List<Monster> bearers, string[] needs)
    {
        const int MaxTries = 1000;
        Monster[] team;
        int tries = 0;
        do
        {
            var leader = bearers[random.Next(bearers.Count)];
            var others = monsters.GroupBy(monster => monster.Class).Where(kind => kind.Key != leader.Class)
                .Select(kind => kind.ElementAt(random.Next(kind.Count()))).ToArray();
            random.Shuffle(others);
            team = [leader, .. others];
        }
        while (needs.Length > 0
            && ++tries < MaxTries
            && !team.Any(one =>
                needs.Contains(one.Row["attribute"])
                    || IsNeeded(design.Named("skills", one.Row["skill"], one.Row)["buff"], needs)));
        return team;
    }

    static bool IsNeeded(string buff, string[] needs) =>
        buff.StartsWith("buff_") && needs.Any(what => what.EndsWith($"_{buff}") || what.StartsWith("roraz_buff_negative"));

    public IEnumerable<string> Report()
    {
        Console.WriteLine($"\n{"leader skill",-22} wins against an equal team without it");
        List<string> outOfRange = [];
        foreach (var leader in duels.GroupBy(duel => duel.Leader))
        {
            var wins = leader.Average(duel => duel.Challenges ? duel.Trial.Wins : 1 - duel.Trial.Wins);
            Console.WriteLine($"{leader.Key,-22}{wins,5:0.0%}");
            outOfRange.AddRange(TargetRange.LeaderSkillWins.Check(leader.Key, wins));
        }
        return outOfRange;
    }
}
