using Game;

namespace Content;

/// <summary>
/// Teams with three creatures of a kind against random teams, to test whether a deck set makes up for the limited
/// choice. Creatures whose skill holds enemies are tested too, as this skill wins nothing alone.
/// </summary>
sealed class SetSurvey : ISurvey
{
    /// <summary>Enough to keep the random error of a win rate at about one percentage point.</summary>
    const int Duels = 1500;
    const int SetSize = 3;

    readonly List<(string Name, List<Trial> Trials)> lines = [];

    public IEnumerable<Trial> Trials => lines.SelectMany(line => line.Trials);

    public SetSurvey(Design design)
    {
        Monster[] all = [.. Monster.All(design)];
        foreach (var body in design.Sheet("bodies").Rows)
            Add(body["en"], monster => monster.Row["body"] == body["id"]);
        foreach (var set in design.Sheet("deck_sets").Rows.Where(set => set["line"] != ""))
        {
            var line = Monster.FindRequired(design, set["line"], set).LineKey;
            Add(set["en"], monster => monster.LineKey == line);
        }
        Add("with a skill that holds", monster =>
            design.FindRequired("skills", monster.Row["skill"], monster.Row)["buff"] == "buff_hold");

        void Add(string name, Func<Monster, bool> belongs)
        {
            Monster[] kind = [.. all.Where(belongs)];
            Random random = new(lines.Count);
            lines.Add((name, [.. Enumerable.Range(0, Duels).Select(CreateDuel)]));

            Trial CreateDuel(int seed)
            {
                Monster[] mine = [.. Draw(random, kind, SetSize), .. Draw(random, all, 1)];
                Monster[] theirs = Draw(random, all, Server.Decks.Size);
                return new(() =>
                    BattleSetup.Versus(CreatureSurvey.CreateTeam(mine), CreatureSurvey.CreateTeam(theirs)),
                    seeds: 1, firstSeed: seed);
            }
        }
    }

    /// <summary>Draws creatures, all different if there are enough.</summary>
    static Monster[] Draw(Random random, Monster[] kind, int count)
    {
        if (kind.Length < count) return random.GetItems(kind, count);
        random.Shuffle(kind);
        return kind[..count];
    }

    public IEnumerable<string> Report()
    {
        Console.WriteLine($"\n{"three of a kind",-22} wins against random teams");
        List<string> outOfRange = [];
        foreach (var (name, trials) in lines)
        {
            var wins = trials.Average(trial => trial.Wins);
            Console.WriteLine($"{name,-22}{wins,5:0%}");
            outOfRange.AddRange(TargetRange.SetWins.Check(name, wins));
        }
        return outOfRange;
    }
}
