using Game;

namespace Content;

/// <summary>
/// For each leader skill, duels of a team against its own likeness without that skill. The teams are those that it is made for:
/// what only counts under a status effect is tried where somebody deals that effect.
/// </summary>
sealed class LeaderSurvey : ISurvey
{
    const int Duels = 400;

    readonly List<(string Leader, bool Challenges, Trial Trial)> duels = [];

    public IEnumerable<Trial> Trials => duels.Select(duel => duel.Trial);

    public LeaderSurvey(Design design)
    {
        var monsters = Monster.All(design).ToList();
        foreach (var leader in design.Sheet("leaders").Rows)
        {
            List<Monster> bearers = monsters.FindAll(monster => monster.Row["leader"] == leader["id"]);
            string[] needed = [.. Enumerable.Range(1, 2).Select(i => leader[$"what{i}"]).Where(what => what.Contains("_buff_"))];
            Random lot = new(leader.Int("key"));
            for (var seed = 0; seed < Duels && bearers.Count > 0; seed++)
            {
                Monster[] team;
                do team = Draw(lot, monsters, bearers);
                while (needed.Length > 0 && !team.Any(one => IsFor(design.Named("skills", one.Row["skill"], one.Row)["buff"])));
                var challenges = seed % 2 == 0;
                duels.Add((leader["id"], challenges, new(() => BattleOrder.Versus(CreatureSurvey.Team(team), CreatureSurvey.Team(team)), seeds: 1, firstSeed: seed)
                {
                    Before = battle => (challenges ? battle.Opponent : battle.Mine).leaderRoraz!.passiveSkillList.Clear(),
                }));
            }

            bool IsFor(string buff) => buff.StartsWith("buff_")
                && needed.Any(what => what.EndsWith($"_{buff}") || what.StartsWith("roraz_buff_negative"));
        }
    }

    /// <summary>One of each class, with somebody at the head who has the skill.</summary>
    static Monster[] Draw(Random lot, List<Monster> monsters, List<Monster> bearers)
    {
        var head = bearers[lot.Next(bearers.Count)];
        var others = monsters.GroupBy(monster => monster.Class).Where(kind => kind.Key != head.Class)
            .Select(kind => kind.ElementAt(lot.Next(kind.Count()))).ToArray();
        lot.Shuffle(others);
        return [head, .. others];
    }

    public IEnumerable<string> Report()
    {
        Console.WriteLine($"\n{"leader skill",-22} wins against the same team without it");
        List<string> strays = [];
        foreach (var leader in duels.GroupBy(duel => duel.Leader))
        {
            var wins = leader.Average(duel => duel.Challenges ? duel.Trial.Wins : 1 - duel.Trial.Wins);
            Console.WriteLine($"{leader.Key,-22}{wins,5:0%}");
            strays.AddRange(Aim.Leads.Check(leader.Key, wins));
        }
        return strays;
    }
}
