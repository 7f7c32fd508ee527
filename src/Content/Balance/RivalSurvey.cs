/*
 * Plans battles between the player's teams, or rivals of a given strength, and rivals generated
 * from a seed, then compares the results with target ranges. The constructor turns each situation
 * into a report line that holds its trials, a target and a function that makes a number of an
 * outcome. AddDuels covers single battles, and castle runs are added directly because they count
 * rooms instead of wins. Teams are built by delegates that the trials hold. Report averages the
 * outcomes of each line, prints them by heading and returns the messages for results out of range.
 */
using Game;
using Server;

namespace Content;

/// <summary>
/// Battles against the rivals of the server. They test whether strength ratings predict who wins, and whether each
/// mode is as hard as it is meant to be.
/// </summary>
sealed class RivalSurvey : ISurvey
{
    /// <summary>
    /// With 160 matches, a win rate near one half has a standard error of about four percentage
    /// points.
    /// </summary>
    const int Matches = 160, Runs = 24, PondRounds = 12;

    /// <summary>How far the fraction of wins may differ from the prediction.</summary>
    const float Tolerance = 0.15f;
    /// <summary>The advantage of the challenger, in rating points.</summary>
    const int ChallengerAdvantage = 30;

    /// <summary>
    /// Value maps one outcome to the number that is averaged and checked, so it must be in the unit
    /// of Target: 0 or 1 for wins, a count for rooms.
    /// </summary>
    sealed record ReportLine(string Heading, string Name, List<Trial> Trials, TargetRange Target,
        Func<Outcome, float> Value);

    readonly List<ReportLine> lines = [];

    public IEnumerable<Trial> Trials => lines.SelectMany(line => line.Trials);

    public RivalSurvey(Career career)
    {
        // The opponent uses the seed and the challenger -1 - seed, so the two never share one:
        // match 0 pairs seeds -1 and 0. The prediction includes the challenger's advantage, so
        // equal points are predicted as a lead of 30.
        foreach (int points in new[] { 900, 2200, 3500, 4700 })
            foreach (int pointsAhead in new[] { -400, -200, 0, 200, 400 })
                AddDuels("rivals among themselves", $"{points + pointsAhead} against {points}",
                    ExpectedWins((float)Strength.Chance(pointsAhead + ChallengerAdvantage, 0)),
                    seed => (ToTeam(RandomRival(-1 - seed).Team(points + pointsAhead)),
                        RandomRival(seed).Team(points)));

        // the last team may win more: it has one of the best creatures, and ratings ignore which skill a creature has
        int chapters = career.Stages.Count / career.ChapterLength;
        // Starts at 0, so there is one more team than chapters. The comparison below finds the
        // final team only if both records hold the same list instance, as lists compare by
        // reference.
        foreach (var party in Enumerable.Range(0, chapters + 1).Select(career.PartyAtEndOf))
            AddDuels("teams of the adventure against equal rivals", $"{party} {PointsOf(party),5}",
                party == career.Stages[^1].Party ? TargetRange.RivalWins with { Max = 0.97f } : TargetRange.RivalWins,
                seed => (party.ToTeam(ERorazDeckType.Altar), RandomRival(seed).Team(PointsOf(party))));

        // the game rates an opponent as hard, even or easy by the difference in points; this tests the rating with the
        // teams of the adventure, also with one member fewer
        foreach (int size in new[] { Decks.Size, Decks.Size - 1 })
            foreach (var (pointsAhead, target) in new[] { (-500, TargetRange.HardFight), (0, TargetRange.EvenFight),
                (500, TargetRange.EasyFight) })
            {
                // The label comes from the game's own rating, while the target is fixed here. If
                // the rating's thresholds move, the label changes but the expected range does not.
                var rating = Strength.Odds(pointsAhead, 0).ToString();
                AddDuels($"opponents by rating, with {size} creatures", rating, target, seed =>
                {
                    // Cycles through the ends of chapters 2 to the last. With six chapters, seeds
                    // 0 to 4 give 2 to 6, and seed 5 gives 2 again. The divisor needs at least two
                    // chapters.
                    var party = career.PartyAtEndOf(2 + seed % (chapters - 1));
                    party = new([.. party.Members.Take(size)]);
                    // Rated after the team is cut to size, so the opponent is measured against the
                    // creatures that really fight. A lead of -500 gives the opponent 500 points
                    // more.
                    int points = Strength.Points(party.Members.Select(member => member.ToRorazData()));
                    return (party.ToTeam(ERorazDeckType.Altar), RandomRival(seed).Team(points - pointsAhead));
                });
            }

        var firstTeam = Party.AfterLessons; // rivals appear after the lessons
        AddDuels("a new account", "first matches at the altar", TargetRange.FirstMatches, seed =>
        {
            var opponents = Altar.Nearest(CreateRivals(seed).All, Altar.TargetPoints(Strength.StartPoints));
            // Successive seeds take successive places in the list of nearest opponents, so the
            // matches do not all go to the closest one.
            return (firstTeam.ToTeam(ERorazDeckType.Altar), opponents[seed % opponents.Count].Team());
        }, matches: 5 * Matches); // more matches, because the target range is narrow
        // Throws if there are fewer rivals than places in the ladder.
        Rival LastRanked(int seed) =>
            CreateRivals(seed).All.OrderByDescending(rival => rival.AltarPoint).ElementAt(Ladder.Size - 1);
        AddDuels("a new account", "best of three for rank 100", TargetRange.RivalWins with { Max = 1 },
            seed => (firstTeam.ToTeam(ERorazDeckType.Altar), LastRanked(seed).Team()), EBattleType.RankBattle);
        (string Name, int Points, TargetRange Target)[] guards =
        [
            ("Diri", PointsOf(firstTeam) - SystemValues.KeeperHandicap, TargetRange.BossWins),
            ("next door", 900, TargetRange.RivalWins),
            ("two tiles away", 1300, TargetRange.WinsWithPreviousTeam),
        ];
        foreach (var (name, points, target) in guards)
        {
            AddDuels("a new account", $"guards of land: {name}", target,
                seed => (firstTeam.ToTeam(), RandomRival(seed).Team(points)), EBattleType.BrakkaGo);
        }

        // the longer ago the guards were posted, the stronger are their challengers
        (string Name, int Chapter, int Days, TargetRange Target)[] posts =
        [
            ("just posted", 2, 2, TargetRange.EasyFight),
            ("left alone for two months", 2, 60, TargetRange.HardFight),
            ("upgraded for two months", 5, 60, TargetRange.EasyFight),
        ];
        foreach (var (name, chapter, days, target) in posts)
        {
            var party = career.PartyAtEndOf(chapter);
            AddDuels("guards of the player's land against challengers", name, target, seed =>
            {
                // The last argument runs through eighths from 0 to 0.875: seed 11 gives 3 / 8.0 =
                // 0.375. The 160 matches use each of the eight values 20 times.
                var points = LandChallenges.ChallengerPoints(PointsOf(party), TimeSpan.FromDays(days), seed % 8 / 8.0);
                return (party.ToTeam(), RandomRival(seed).Team(points));
            }, EBattleType.BrakkaGo);
        }

        foreach (var (name, party, rooms) in
            new[] { ("new account", firstTeam, TargetRange.NewAccountRooms),
                ("end of the adventure", career.Stages[^1].Party, TargetRange.FinalTeamRooms) })
        {
            for (int round = 1; round <= PondRounds; round++) AddPondRound(name, party, round);
            // A run lost in wave 5 counts as four cleared rooms, as the room of the defeat does
            // not count.
            lines.Add(new("whole runs through the castle, with four creatures", name,
                [.. Enumerable.Range(0, Runs).Select(seed => CreateCastleRun(party, seed))], rooms,
                outcome => outcome.Won ? Castle.AllRooms : outcome.Wave - 1));
        }
    }

    /// <summary>
    /// The fixed date keeps the current time out of the rivals, so that they depend on the seed.
    /// </summary>
    static Rivals CreateRivals(int seed) => new(new() { Seed = seed }, DateTime.UnixEpoch);

    static Rival RandomRival(int seed) => CreateRivals(seed).Companion(1);

    static int PointsOf(Party party) =>
        Strength.Points([.. party.Members.Select(member => Strength.Of(member.ToRorazData()))]);

    /// <summary>
    /// The skill orders are listed in the same order as the creatures and must stay so. Opponents
    /// get the sets of the altar deck in every type of battle.
    /// </summary>
    static Team ToTeam(List<AccountInventoryRorazVO> team) =>
        new Team([.. team.Select(Player.ToRorazData)]) { SkillOrder = [.. team.Select(one => one.skill_order)] }
            .WithSets(ERorazDeckType.Altar);

    /// <summary>
    /// Clamped to possible fractions: a prediction of 0.95 allows 0.8 to 1.
    /// </summary>
    static TargetRange ExpectedWins(float wins) =>
        new("wins", Math.Max(0, wins - Tolerance), Math.Min(1, wins + Tolerance));

    /// <param name="sides">Returns both teams for a seed.</param>
    void AddDuels(string heading, string name, TargetRange target,
        Func<int, (Team Mine, List<AccountInventoryRorazVO> Theirs)> sides,
        EBattleType type = EBattleType.Altar, int matches = Matches)
    {
        // Calls sides anew for each setup, so both teams should follow from the seed alone for a
        // battle to be repeatable.
        BattleSetup Setup(int seed)
        {
            var (mine, theirs) = sides(seed);
            return BattleSetup.Versus(mine, ToTeam(theirs), type);
        }
        // One battle per trial, with the seed of its teams, so each match has its own pairing
        // instead of one pairing repeated.
        var trials = Enumerable.Range(0, matches)
            .Select(seed => new Trial(() => Setup(seed), seeds: 1, firstSeed: seed));
        lines.Add(new(heading, name, [.. trials], target, outcome => outcome.Won ? 1 : 0));
    }

    void AddPondRound(string name, Party party, int round)
    {
        // the decks of one to four creatures fight in turn
        var deck = new Party([.. party.Members.Take((round - 1) % Decks.Size + 1)]);
        // From the second round on, a win rate of 5% is enough.
        var target = round == 1 ? TargetRange.Wins : TargetRange.Wins with { Min = 0.05f };
        AddDuels($"pond, {name}", $"round {round}", target, seed =>
        {
            // The opponents are matched to the points and size of the shortened deck, not of the
            // whole party.
            var opponents = Pond.TeamOf(RandomRival(seed), round, PointsOf(deck), deck.Members.Count);
            return (deck.ToTeam(ERorazDeckType.PondMoon), opponents);
        }, EBattleType.PondMoon);
    }

    /// <summary>A run through the castle, from room to room until the team is defeated.</summary>
    static Trial CreateCastleRun(Party party, int seed)
    {
        // Each call creates the rivals again from the same seed. The first room and the later ones
        // come from separate calls, so they fit together only while the keepers depend on the seed
        // alone.
        IEnumerable<Team> Keepers() =>
            Castle.Keepers(CreateRivals(seed)).Select((keeper, room) => ToTeam(Castle.TeamOf(keeper, room, seed)));
        BattleSetup Setup() =>
            BattleSetup.Versus(party.ToTeam(ERorazDeckType.Croud), Keepers().First(), EBattleType.CroudCastle);
        // The rivals for the later rooms are created here at once, but each keeper's team is built
        // when the sequence is read.
        return new(Setup, seeds: 1, firstSeed: seed)
        {
            LaterOpponents = Keepers().Skip(1),
        };
    }

    public IEnumerable<string> Report()
    {
        List<string> outOfRange = [];
        // Lines with the same heading are printed together, in the order in which the constructor
        // added them.
        foreach (var group in lines.GroupBy(line => line.Heading))
        {
            Console.WriteLine($"\n{group.Key}");
            foreach (var (_, name, trials, target, value) in group)
            {
                // Pools the outcomes, so each battle has equal weight. The averages below throw if
                // a line has none.
                var outcomes = trials.SelectMany(trial => trial.Outcomes).ToList();
                var seconds = outcomes.Average(outcome => outcome.Seconds);
                var result = outcomes.Average(value);
                Console.WriteLine(
                    $"  {name,-34}{seconds,5:0} s {result.ToString(target.Format),5} {target.Quantity}");
                outOfRange.AddRange(target.Check($"{group.Key}, {name}", result));
            }
        }
        return outOfRange;
    }
}
