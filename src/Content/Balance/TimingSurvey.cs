using Game;

namespace Content;

/// <summary>The same duels on auto and by hand: what is the timing circle worth to who misses it, and to who never does?</summary>
sealed class TimingSurvey : ISurvey
{
    const int Duels = 800;

    /// <summary>How far the ring has closed when it is tapped.</summary>
    static readonly (string Name, float? Tap)[] hands = [("on auto", null), ("missed", 2), ("good", 0.2f), ("perfect", TimingCircle.PerfectFrom)];

    readonly List<(string Name, List<Trial> Trials)> lines;

    public IEnumerable<Trial> Trials => lines.SelectMany(line => line.Trials);

    public TimingSurvey(Design design)
    {
        var lot = new Random(0);
        Monster[] all = [.. Monster.All(design)];
        List<(Monster[] Mine, Monster[] Theirs)> pairs = [.. Enumerable.Range(0, Duels).Select(_ =>
        {
            lot.Shuffle(all);
            return (all[..Server.Decks.Size], all[Server.Decks.Size..(2 * Server.Decks.Size)]);
        })];
        lines = [.. hands.Select(hand => (hand.Name, pairs.Select((pair, seed) =>
            new Trial(() => BattleOrder.Versus(CreatureSurvey.Team(pair.Mine), CreatureSurvey.Team(pair.Theirs)), seeds: 1, firstSeed: seed)
            {
                Untouched = hand.Tap != null,
                EachFrame = battle => { if (hand.Tap is { } tap) Play(battle, tap); },
            }).ToList()))];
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
        Console.WriteLine("\ntiming of skills       wins");
        foreach (var (name, trials) in lines) Console.WriteLine($"{name,-22}{Wins(trials),5:0.0%}");
        return Aim.TimingGain.Check("perfect timing", Wins(lines[^1].Trials) - Wins(lines[1].Trials));

        static float Wins(List<Trial> trials) => trials.Average(trial => trial.Wins);
    }
}
