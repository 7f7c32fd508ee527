using Game;

namespace Content;

/// <summary>
/// Duels between random teams of the same grade and skill level show whether a creature, class or skill wins too
/// often. For each skill, duels of a team against a copy of itself that does not use it show whether the skill helps.
/// </summary>
sealed class CreatureSurvey : ISurvey
{
    const int Duels = 6000, MirrorDuels = 150, Grade = 4, SkillLevel = 3;

    readonly List<(Monster[] Mine, Monster[] Theirs, Trial Trial)> duels = [];
    readonly List<(string Skill, bool Challenges, Trial Trial)> mirrors = [];

    public IEnumerable<Trial> Trials => duels.Select(duel => duel.Trial).Concat(mirrors.Select(mirror => mirror.Trial));

    public CreatureSurvey(Design design)
    {
        var random = new Random(0);
        Monster[] all = [.. Monster.All(design)];
        for (var seed = 0; seed < Duels; seed++)
        {
            var mine = Draw();
            var theirs = Draw();
            duels.Add((mine, theirs, Duel(seed, () => Team(mine), () => Team(theirs))));
        }
        foreach (var skill in design.Sheet("skills").Rows.Select(row => row["id"]))
            foreach (var (seed, team) in duels
                .Select(duel => duel.Mine)
                .Where(team => team.Select(Skill).Distinct().Count() > 1 && team.Any(one => Skill(one) == skill))
                .Take(MirrorDuels)
                .Index())
            {
                // both teams use one other skill too, otherwise there would be nothing to silence;
                // the sides alternate because the challenger has an advantage
                var other = team.Select(Skill).First(one => one != skill);
                var challenges = seed % 2 == 0;
                Func<Team> with = () => Team(team, [other, skill]);
                Func<Team> without = () => Team(team, [other]);
                mirrors.Add((skill, challenges, challenges ? Duel(seed, with, without) : Duel(seed, without, with)));
            }

        Monster[] Draw()
        {
            random.Shuffle(all);
            return all[..Server.Decks.Size];
        }
    }

    static string Skill(Monster monster) => monster.Row["skill"];

    static Trial Duel(int seed, Func<Team> mine, Func<Team> theirs) =>
        new(() => BattleSetup.Versus(mine(), theirs()), seeds: 1, firstSeed: seed);

    /// <param name="only">The skills that the team can use; it cannot pay for the others. Null for all.</param>
    public static Team Team(Monster[] monsters, string[]? only = null)
    {
        var team = new Party([.. monsters.Select(monster =>
            new Member(monster.AtGrade(Grade), Skill: SkillLevel))]).Team(ERorazDeckType.Altar);
        foreach (var (monster, hatched) in monsters.Zip(team.Slots))
            if (only != null && !only.Contains(Skill(monster)))
                hatched!.m_nSkillCost = team.MaxSP + 1;
        return team;
    }

    public IEnumerable<string> Report()
    {
        var seconds = duels.Average(duel => duel.Trial.Seconds);
        Console.WriteLine($"\n{Duels} duels of {seconds:0} s on average; the challenger wins {duels.Average(duel => duel.Trial.Wins):0%}");
        List<string> outOfRange = [.. TargetRange.Duration.Check("duels", seconds)];

        Console.WriteLine($"\n{"class",-36} wins");
        foreach (var (kind, wins) in WinRates(monster => $"{(ERorazClass)monster.Class}"))
        {
            Console.WriteLine($"{kind,-36}{wins,5:0%}");
            outOfRange.AddRange(TargetRange.ClassDuelWins.Check(kind, wins));
        }
        Console.WriteLine($"\n{"creature",-36} wins");
        foreach (var (creature, wins) in WinRates(monster => $"{monster.Id} ({monster.Row["rarity"]}, {Skill(monster)})"))
        {
            Console.WriteLine($"{creature,-36}{wins,5:0%}");
            outOfRange.AddRange(TargetRange.DuelWins.Check(creature, wins));
        }
        Console.WriteLine($"\n{"skill",-36} wins  against itself without");
        foreach (var (skill, wins) in WinRates(Skill))
        {
            var mirrored = mirrors.Where(mirror => mirror.Skill == skill)
                .Average(mirror => mirror.Challenges ? mirror.Trial.Wins : 1 - mirror.Trial.Wins);
            Console.WriteLine($"{skill,-36}{wins,5:0%} {mirrored,5:0%}");
            outOfRange.AddRange(TargetRange.DuelWins.Check(skill, wins));
            outOfRange.AddRange(TargetRange.SkillWins.Check(skill, mirrored));
        }
        return outOfRange;
    }

    IEnumerable<(string Name, float Wins)> WinRates(Func<Monster, string> name) =>
        from duel in duels
        from part in duel.Mine.Select(one => (one, duel.Trial.Wins)).Concat(duel.Theirs.Select(one => (one, Wins: 1 - duel.Trial.Wins)))
        group part.Wins by name(part.one) into wins
        orderby wins.Average() descending
        select (wins.Key, wins.Average());
}
