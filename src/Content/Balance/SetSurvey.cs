using Game;

namespace Content;

/// <summary>
/// Teams with three of a kind against teams drawn by lot: is a set worth giving up the free choice for? The kinds are the deck sets
/// and those whose skill holds, which alone wins nothing.
/// </summary>
sealed class SetSurvey : ISurvey
{
    /// <summary>With so many, luck moves a share by about one per cent.</summary>
    const int Duels = 1500;
    const int OfAKind = 3;

    readonly List<(string Name, List<Trial> Trials)> lines = [];

    public IEnumerable<Trial> Trials => lines.SelectMany(line => line.Trials);

    public SetSurvey(Design design)
    {
        Monster[] all = [.. Monster.All(design)];
        foreach (var body in design.Sheet("bodies").Rows) Add(body["en"], monster => monster.Row["body"] == body["id"]);
        foreach (var set in design.Sheet("deck_sets").Rows.Where(set => set["line"] != ""))
        {
            var line = Monster.Named(design, set["line"], set).Line;
            Add(set["en"], monster => monster.Line == line);
        }
        Add("those who hold", monster => design.Named("skills", monster.Row["skill"], monster.Row)["buff"] == "buff_hold");

        void Add(string name, Func<Monster, bool> belongs)
        {
            Monster[] kind = [.. all.Where(belongs)];
            Random lot = new(lines.Count);
            lines.Add((name, [.. Enumerable.Range(0, Duels).Select(i =>
            {
                Monster[] mine = [.. Draw(lot, kind, OfAKind), .. Draw(lot, all, 1)];
                Monster[] theirs = Draw(lot, all, Server.Decks.Size);
                return new Trial(() => BattleOrder.Versus(CreatureSurvey.Team(mine), CreatureSurvey.Team(theirs)), seeds: 1, firstSeed: i);
            })]));
        }
    }

    /// <summary>All different where there are enough.</summary>
    static Monster[] Draw(Random lot, Monster[] kind, int count)
    {
        if (kind.Length < count) return lot.GetItems(kind, count);
        lot.Shuffle(kind);
        return kind[..count];
    }

    public IEnumerable<string> Report()
    {
        Console.WriteLine($"\n{"three of a kind",-22} wins against teams drawn by lot");
        List<string> strays = [];
        foreach (var (name, trials) in lines)
        {
            var wins = trials.Average(trial => trial.Wins);
            Console.WriteLine($"{name,-22}{wins,5:0%}");
            strays.AddRange(Aim.FairSet.Check(name, wins));
        }
        return strays;
    }
}
