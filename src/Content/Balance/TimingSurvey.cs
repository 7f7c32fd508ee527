using Game;

namespace Content;

/// <summary>
/// The same duels on auto and with different timing, to measure what the timing circle is worth. A team fights a copy
/// of itself, which is an even match, and another random team.
/// </summary>
sealed class TimingSurvey : ISurvey
{
    const int Duels = 2000;

    /// <summary>How far the ring has closed when it is tapped, from 0 to 1. Null is auto, 2 is never.</summary>
    static readonly (string Name, float? Tap)[] timings =
    [
        ("on auto", null), ("missed", 2), ("good", 0.2f), ("perfect", TimingCircle.PerfectFrom),
    ];

    readonly List<(string Name, List<Trial> Even, List<Trial> Free)> lines;

    public IEnumerable<Trial> Trials => lines.SelectMany(line => line.Even.Concat(line.Free));

    public TimingSurvey(Design design)
    {
        var random = new Random(0);
        Monster[] all = [.. Monster.All(design)];
        List<(Monster[] Mine, Monster[] Theirs)> pairs = [.. Enumerable.Range(0, Duels).Select(_ =>
        {
            random.Shuffle(all);
            return (all[..Server.Decks.Size], all[Server.Decks.Size..(2 * Server.Decks.Size)]);
        })];
        lines = [.. timings.Select(timing => (timing.Name, Fights(timing.Tap, pair => pair.Mine), Fights(timing.Tap, pair => pair.Theirs)))];

        List<Trial> Fights(float? timing, Func<(Monster[] Mine, Monster[] Theirs), Monster[]> opponent) => [.. pairs.Select((pair, seed) =>
            new Trial(() => BattleSetup.Versus(CreatureSurvey.Team(pair.Mine), CreatureSurvey.Team(opponent(pair))),
                seeds: 1, firstSeed: seed)
            {
                IsManual = timing != null,
                OnFrame = battle => { if (timing is { } tap) Play(battle, tap); },
            })];
    }

    /// <summary>Uses each skill as soon as it can be paid, and taps when the ring has closed far enough.</summary>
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
        return TargetRange.PerfectTiming.Check("perfect timing", Wins(lines[^1].Even))
            .Concat(TargetRange.TapGain.Check("a good tap", Wins(lines[^2].Even) - Wins(lines[1].Even)));

        static float Wins(List<Trial> trials) => trials.Average(trial => trial.Wins);
    }
}
