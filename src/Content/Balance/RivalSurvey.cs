using Game;
using Server;

namespace Content;

/// <summary>
/// Battles against the rivals of the server. They test whether strength ratings predict who wins, and whether each
/// mode is as hard as it is meant to be.
/// </summary>
sealed class RivalSurvey : ISurvey
{
    const int Matches = 160, Runs = 24, PondRounds = 12;

    /// <summary>How far the fraction of wins may differ from the prediction.</summary>
    const float Tolerance = 0.15f;
    /// <summary>The advantage of the challenger, in rating points.</summary>
    const int ChallengerAdvantage = 30;

    sealed record Line(string Heading, string Name, List<Trial> Trials, TargetRange Target,
        Func<Outcome, float> Value);

    readonly List<Line> lines = [];

    public IEnumerable<Trial> Trials => lines.SelectMany(line => line.Trials);

    public RivalSurvey(Career career)
    {
        foreach (int points in new[] { 900, 2200, 3500, 4700 })
            foreach (int lead in new[] { -400, -200, 0, 200, 400 })
                Duels("rivals among themselves", $"{points + lead} against {points}",
                    ExpectedWins((float)Strength.Chance(lead + ChallengerAdvantage, 0)),
                    seed => (ToTeam(RandomRival(-1 - seed).Team(points + lead)), RandomRival(seed).Team(points)));

        // the last team may win more: it has one of the best creatures, and ratings ignore which skill a creature has
        foreach (var party in Enumerable.Range(0, career.Stages.Count / career.ChapterLength + 1).Select(career.AtEndOf))
            Duels("teams of the adventure against their like", $"{party} {Points(party),5}",
                party == career.Stages[^1].Party ? TargetRange.RivalWins with { Max = 0.97f } : TargetRange.RivalWins,
                seed => (party.Team(ERorazDeckType.Altar), RandomRival(seed).Team(Points(party))));

        // the game rates an opponent as hard, even or easy by the difference in points; this tests the rating with the
        // teams of the adventure, also with one member fewer
        foreach (int size in new[] { Decks.Size, Decks.Size - 1 })
            foreach (var (lead, target) in new[] { (-500, TargetRange.HardFight), (0, TargetRange.EvenFight),
                (500, TargetRange.EasyFight) })
                Duels($"what a page says of a fight for {size}", Strength.Odds(lead, 0).ToString(), target, seed =>
                {
                    var party = career.AtEndOf(2 + seed % (career.Stages.Count / career.ChapterLength - 1));
                    party = new([.. party.Members.Take(size)]);
                    int points = Strength.Points(party.Members.Select(member => member.ToRorazData()));
                    return (party.Team(ERorazDeckType.Altar), RandomRival(seed).Team(points - lead));
                });

        var starters = Party.AfterLessons; // rivals appear after the lessons
        Duels("a new account", "first matches at the altar", TargetRange.FirstMatches, seed =>
            (starters.Team(ERorazDeckType.Altar),
                Altar.Nearest(CreateRivals(seed).All, Altar.TargetPoints(Strength.StartPoints))[seed % 8].Team()),
            matches: 5 * Matches); // more matches, because the target range is narrow
        Rival LastRanked(int seed) =>
            CreateRivals(seed).All.OrderByDescending(rival => rival.AltarPoint).ElementAt(Ladder.Places - 1);
        Duels("a new account", "best of three for place 100", TargetRange.RivalWins with { Max = 1 },
            seed => (starters.Team(ERorazDeckType.Altar), LastRanked(seed).Team()), EBattleType.RankBattle);
        (string, int, TargetRange)[] guards =
        [
            ("Diri", Points(starters) - SystemValues.KeeperHandicap, TargetRange.BossWins),
            ("next door", 900, TargetRange.RivalWins),
            ("two tiles away", 1300, TargetRange.WinsWithPreviousTeam),
        ];
        foreach (var (who, points, target) in guards)
        {
            Duels("a new account", $"guards of land: {who}", target,
                seed => (starters.Team(), RandomRival(seed).Team(points)), EBattleType.BrakkaGo);
        }

        (string, int, int, TargetRange)[] posts =
        [
            ("just posted", 2, 2, TargetRange.EasyFight),
            ("left alone for two months", 2, 60, TargetRange.HardFight),
            ("raised in two months", 5, 60, TargetRange.EasyFight),
        ];
        foreach (var (how, chapter, days, target) in posts)
        {
            var party = career.AtEndOf(chapter);
            Duels("guards of the player's land against challengers", how, target, seed =>
                (party.Team(),
                    RandomRival(seed).Team(LandChallenges.ChallengerPoints(Points(party), TimeSpan.FromDays(days), seed % 8 / 8.0))),
                EBattleType.BrakkaGo);
        }

        foreach (var (who, party, rooms) in
            new[] { ("new account", starters, TargetRange.NewAccountRooms),
                ("end of the adventure", career.Stages[^1].Party, TargetRange.FinalTeamRooms) })
        {
            for (int round = 1; round <= PondRounds; round++) AddPond(who, party, round);
            lines.Add(new("whole runs through the castle, with four creatures", who,
                [.. Enumerable.Range(0, Runs).Select(seed => Run(party, seed))], rooms,
                outcome => outcome.Won ? Castle.AllRooms : outcome.Wave - 1));
        }
    }

    static Rivals CreateRivals(int seed) => new(new() { Seed = seed }, DateTime.UnixEpoch);

    static Rival RandomRival(int seed) => CreateRivals(seed).Companion(1);

    static int Points(Party party) => Strength.Points([.. party.Members.Select(member => Strength.Of(member.ToRorazData()))]);

    static Team ToTeam(List<AccountInventoryRorazVO> team) =>
        new Team([.. team.Select(Player.ToRorazData)]) { SkillOrder = [.. team.Select(one => one.skill_order)] }
            .WithSets(ERorazDeckType.Altar);

    static TargetRange ExpectedWins(float wins) =>
        new("wins", Math.Max(0, wins - Tolerance), Math.Min(1, wins + Tolerance));

    void Duels(string heading, string name, TargetRange target, Func<int, (Team Mine, List<AccountInventoryRorazVO> Theirs)> sides,
        EBattleType type = EBattleType.Altar, int matches = Matches)
    {
        BattleSetup Setup(int seed)
        {
            var (mine, theirs) = sides(seed);
            return BattleSetup.Versus(mine, ToTeam(theirs), type);
        }
        var trials = Enumerable.Range(0, matches).Select(seed => new Trial(() => Setup(seed), seeds: 1, firstSeed: seed));
        lines.Add(new(heading, name, [.. trials], target, outcome => outcome.Won ? 1 : 0));
    }

    void AddPond(string who, Party party, int round)
    {
        var deck = new Party([.. party.Members.Take((round - 1) % Decks.Size + 1)]);
        Duels($"pond, {who}", $"round {round}", round == 1 ? TargetRange.Wins : TargetRange.Wins with { Min = 0.05f },
            seed => (deck.Team(ERorazDeckType.PondMoon), Pond.TeamOf(RandomRival(seed), round, Points(deck), deck.Members.Count)),
            EBattleType.PondMoon);
    }

    static Trial Run(Party party, int seed)
    {
        IEnumerable<Team> Keepers() => Castle.Keepers(CreateRivals(seed)).Select((keeper, room) => ToTeam(Castle.TeamOf(keeper, room, seed)));
        return new(() =>
            BattleSetup.Versus(party.Team(ERorazDeckType.Croud), Keepers().First(), EBattleType.CroudCastle), seeds: 1, firstSeed: seed)
        {
            LaterOpponents = Keepers().Skip(1),
        };
    }

    public IEnumerable<string> Report()
    {
        List<string> outOfRange = [];
        foreach (var group in lines.GroupBy(line => line.Heading))
        {
            Console.WriteLine($"\n{group.Key}");
            foreach (var (_, name, trials, target, value) in group)
            {
                var outcomes = trials.SelectMany(trial => trial.Outcomes).ToList();
                Console.WriteLine(
                    $"  {name,-34}{outcomes.Average(outcome => outcome.Seconds),5:0} s {outcomes.Average(value).ToString(target.Format),5} {target.Quantity}");
                outOfRange.AddRange(target.Check($"{group.Key}, {name}", outcomes.Average(value)));
            }
        }
        return outOfRange;
    }
}
