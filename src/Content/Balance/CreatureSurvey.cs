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

    /// <summary>The duels of teams against copies of themselves. Only one side uses the skill.</summary>
    readonly List<(string Skill, bool ChallengerHasSkill, Trial Trial)> mirrors = [];

    public IEnumerable<Trial> Trials =>
        duels.Select(duel => duel.Trial).Concat(mirrors.Select(mirror => mirror.Trial));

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
                var challengerHasSkill = seed % 2 == 0;
                Func<Team> with = () => Team(team, [other, skill]);
                Func<Team> without = () => Team(team, [other]);
                var trial = challengerHasSkill ? Duel(seed, with, without) : Duel(seed, without, with);
                mirrors.Add((skill, challengerHasSkill, trial));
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
        foreach (var (monster, slot) in monsters.Zip(team.Slots))
            if (only != null && !only.Contains(Skill(monster)))
                slot!.m_nSkillCost = team.MaxSP + 1;
        return team;
    }

    public IEnumerable<string> Report()
    {
        var seconds = duels.Average(duel => duel.Trial.Seconds);
        var challengerWins = duels.Average(duel => duel.Trial.Wins);
        Console.WriteLine($"\n{Duels} duels of {seconds:0} s on average; the challenger wins {challengerWins:0%}");
        List<string> outOfRange = [.. TargetRange.Duration.Check("duels", seconds)];

        Console.WriteLine($"\n{"class",-36} wins");
        foreach (var (kind, wins) in WinRates(monster => $"{(ERorazClass)monster.Class}"))
        {
            Console.WriteLine($"{kind,-36}{wins,5:0%}");
            outOfRange.AddRange(TargetRange.ClassDuelWins.Check(kind, wins));
        }
        Console.WriteLine($"\n{"creature",-36} wins");
        string Describe(Monster monster) => $"{monster.Id} ({monster.Row["rarity"]}, {Skill(monster)})";
        foreach (var (creature, wins) in WinRates(Describe))
        {
            Console.WriteLine($"{creature,-36}{wins,5:0%}");
            outOfRange.AddRange(TargetRange.DuelWins.Check(creature, wins));
        }
        Console.WriteLine($"\n{"skill",-36} wins  against a copy without it");
        foreach (var (skill, wins) in WinRates(Skill))
        {
            var mirrored = mirrors.Where(mirror => mirror.Skill == skill)
                .Average(mirror => mirror.ChallengerHasSkill ? mirror.Trial.Wins : 1 - mirror.Trial.Wins);
            Console.WriteLine($"{skill,-36}{wins,5:0%} {mirrored,5:0%}");
            outOfRange.AddRange(TargetRange.DuelWins.Check(skill, wins));
            outOfRange.AddRange(TargetRange.SkillWins.Check(skill, mirrored));
        }
        return outOfRange;
    }

    /// <summary>Returns how often each group of creatures wins, from the best to the worst.</summary>
    IEnumerable<(string Name, float Wins)> WinRates(Func<Monster, string> groupName) =>
        from duel in duels
        let mine = duel.Mine.Select(monster => (Monster: monster, duel.Trial.Wins))
        let theirs = duel.Theirs.Select(monster => (Monster: monster, Wins: 1 - duel.Trial.Wins))
        from member in mine.Concat(theirs)
        group member.Wins by groupName(member.Monster) into wins
        orderby wins.Average() descending
        select (wins.Key, wins.Average());
}
