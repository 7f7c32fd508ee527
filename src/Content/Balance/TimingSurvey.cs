using Game;

namespace Content;

/// <summary>
/// The same duels on auto and by hand: what is the timing circle worth to who misses it, and to who never does?
/// Against its own likeness a team is even; against any other the draw has its say too.
/// </summary>
sealed class TimingSurvey : ISurvey
{
    const int Duels = 2000;

    /// <summary>How far the ring has closed when it is tapped.</summary>
    static readonly (string Name, float? Tap)[] hands =
    [
        ("on auto", null), ("missed", 2), ("good", 0.2f), ("perfect", TimingCircle.PerfectFrom),
    ];

    readonly List<(string Name, List<Trial> Even, List<Trial> Free)> lines;

    public IEnumerable<Trial> Trials => lines.SelectMany(line => line.Even.Concat(line.Free));

    public TimingSurvey(Design design)
    {
        var lot = new Random(0);
        Monster[] all = [.. Monster.All(design)];
        List<(Monster[] Mine, Monster[] Theirs)> pairs = [.. Enumerable.Range(0, Duels).Select(_ =>
        {
            lot.Shuffle(all);
            return (all[..Server.Decks.Size], all[Server.Decks.Size..(2 * Server.Decks.Size)]);
        })];
        lines = [.. hands.Select(hand => (hand.Name, Fights(hand.Tap, pair => pair.Mine), Fights(hand.Tap, pair => pair.Theirs)))];

        List<Trial> Fights(float? hand, Func<(Monster[] Mine, Monster[] Theirs), Monster[]> opponent) => [.. pairs.Select((pair, seed) =>
            new Trial(() => BattleOrder.Versus(CreatureSurvey.Team(pair.Mine), CreatureSurvey.Team(opponent(pair))),
                seeds: 1, firstSeed: seed)
            {
                Untouched = hand != null,
                EachFrame = battle => { if (hand is { } tap) Play(battle, tap); },
            })];
    }

    /// <summary>Uses each skill as soon as it can be paid.</summary>
    static void Play(BattleManager battle, float tap)
    {
        var use = battle.SkillUse;
        if (use.Circle.IsOpen)
        {
            if (use.Circle.Progress >= tap) use.Circle.OnClickSpirit();
        }
        else if (battle.Mine.Igrases.FirstOrDefault(use.IsEnforceSkill) is { } ready) use.Aim(ready);
    }

    public IEnumerable<string> Report()
    {
        Console.WriteLine("\ntiming of skills  wins: even teams, any teams");
        foreach (var (name, even, free) in lines) Console.WriteLine($"{name,-22}{Wins(even),12:0.0%} {Wins(free),10:0.0%}");
        return Aim.PerfectTiming.Check("perfect timing", Wins(lines[^1].Even))
            .Concat(Aim.TapGain.Check("a good tap", Wins(lines[^2].Even) - Wins(lines[1].Even)));

        static float Wins(List<Trial> trials) => trials.Average(trial => trial.Wins);
    }
}
