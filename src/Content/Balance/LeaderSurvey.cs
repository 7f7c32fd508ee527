using Game;
using QZO.TBL;

namespace Content;

/// <summary>
/// For each leader skill, duels between teams drawn by lot whose leaders could have it. Each duel is fought twice, and only one side has
/// the skill: first the one, then the other. So the better team evens out, and a skill that does nothing wins exactly half.
/// What only counts under a status effect, or against an element, is tried where both sides have that.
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
            Random lot = new(leader.Int("key"));
            for (var seed = 0; seed < Pairs && bearers.Count > 0; seed++)
            {
                var mine = Draw(lot, bearers, needs);
                var theirs = Draw(lot, bearers, needs);
                Add(leader, seed, mine, theirs, challenges: true);
                Add(leader, seed, mine, theirs, challenges: false);
            }
        }
    }

    void Add(Row leader, int seed, Monster[] mine, Monster[] theirs, bool challenges) => duels.Add((leader["id"], challenges,
        new(() => BattleOrder.Versus(CreatureSurvey.Team(mine), CreatureSurvey.Team(theirs)), seeds: 1, firstSeed: seed)
        {
            Before = battle =>
            {
                battle.Mine.leaderRoraz!.passiveSkillList.Clear();
                battle.Opponent.leaderRoraz!.passiveSkillList.Clear();
                var one = (challenges ? battle.Mine : battle.Opponent).leaderRoraz!;
                foreach (var option in PassiveOption.Of(table_roraz_leader_buff.Data.GetItem(leader.Int("key"))!))
                    one.AddPassive(one.passiveSkillList, option, BaseSkill.eSkillType.leader_passive);
            },
        }));

    /// <summary>One of each class, with somebody at the head who has the skill. Nobody may be there who needs it.</summary>
    Monster[] Draw(Random lot, List<Monster> bearers, string[] needs)
    {
        const int Patience = 1000;
        Monster[] team;
        int tries = 0;
        do
        {
            var head = bearers[lot.Next(bearers.Count)];
            var others = monsters.GroupBy(monster => monster.Class).Where(kind => kind.Key != head.Class)
                .Select(kind => kind.ElementAt(lot.Next(kind.Count()))).ToArray();
            lot.Shuffle(others);
            team = [head, .. others];
        }
        while (needs.Length > 0
            && ++tries < Patience
            && !team.Any(one =>
                needs.Contains(one.Row["attribute"])
                    || Matters(design.Named("skills", one.Row["skill"], one.Row)["buff"], needs)));
        return team;
    }

    static bool Matters(string buff, string[] needs) =>
        buff.StartsWith("buff_") && needs.Any(what => what.EndsWith($"_{buff}") || what.StartsWith("roraz_buff_negative"));

    public IEnumerable<string> Report()
    {
        Console.WriteLine($"\n{"leader skill",-22} wins against an equal team without it");
        List<string> strays = [];
        foreach (var leader in duels.GroupBy(duel => duel.Leader))
        {
            var wins = leader.Average(duel => duel.Challenges ? duel.Trial.Wins : 1 - duel.Trial.Wins);
            Console.WriteLine($"{leader.Key,-22}{wins,5:0.0%}");
            strays.AddRange(Aim.Leads.Check(leader.Key, wins));
        }
        return strays;
    }
}
