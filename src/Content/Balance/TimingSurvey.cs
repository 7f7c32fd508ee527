using Game;

namespace Content;

/// <summary>
/// The same duels on auto and with different timing, to measure what the timing circle is worth. A team fights a copy
/// of itself, which is an even match, and another random team.
/// </summary>
sealed class TimingSurvey : ISurvey
{
    const int PairCount = 2000;

    /// <summary>How far the ring has closed when it is tapped, from 0 to 1. Null is auto, 2 is never.</summary>
    static readonly (string Name, float? Tap)[] timings =
    [
        ("on auto", null), ("missed", 2), ("good", 0.2f), ("perfect", TimingCircle.PerfectFrom),
    ];

    readonly List<(string Name, List<Trial> EvenTeams, List<Trial> RandomTeams)> lines;

    public IEnumerable<Trial> Trials => lines.SelectMany(line => line.EvenTeams.Concat(line.RandomTeams));

    public TimingSurvey(Design design)
    {
        var random = new Random(0);
        Monster[] all = [.. Monster.All(design)];
        List<(Monster[] Mine, Monster[] Theirs)> pairs = [.. Enumerable.Range(0, PairCount).Select(_ =>
        {
            random.Shuffle(all);
            return (all[..Server.Decks.Size], all[Server.Decks.Size..(2 * Server.Decks.Size)]);
        })];
        lines = [.. timings.Select(timing => (timing.Name,
            Duels(timing.Tap, pairs.Select(pair => (pair.Mine, pair.Mine))),
            Duels(timing.Tap, pairs)))];
    }

    static List<Trial> Duels(float? timing, IEnumerable<(Monster[] Mine, Monster[] Theirs)> pairs) =>
        [.. pairs.Select((pair, seed) =>
            new Trial(() => BattleSetup.Versus(CreatureSurvey.Team(pair.Mine), CreatureSurvey.Team(pair.Theirs)),
                seeds: 1, firstSeed: seed)
            {
                IsManual = timing != null,
                OnFrame = battle => { if (timing is { } tap) Play(battle, tap); },
            })];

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
        foreach (var (name, evenTeams, randomTeams) in lines)
            Console.WriteLine($"{name,-22}{Wins(evenTeams),12:0.0%} {Wins(randomTeams),10:0.0%}");
        float EvenWins(string timing) => Wins(lines.Find(line => line.Name == timing).EvenTeams);
        return TargetRange.PerfectTiming.Check("perfect timing", EvenWins("perfect"))
            .Concat(TargetRange.TapGain.Check("a good tap", EvenWins("good") - EvenWins("missed")));

        static float Wins(List<Trial> trials) => trials.Average(trial => trial.Wins);
    }
}
