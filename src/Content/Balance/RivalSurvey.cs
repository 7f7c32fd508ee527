using Game;
using Server;

namespace Content;

/// <summary>
/// The server's rivals in real battles: does its scale of strength hold, and are the arenas as hard as they are meant
/// to be?
/// </summary>
sealed class RivalSurvey : ISurvey
{
    const int Matches = 160, Runs = 24, PondRounds = 12;

    /// <summary>By so much the share of wins may miss what the scale expects; the challenger has an edge of so many points.</summary>
    const float Tolerance = 0.15f;
    const int Edge = 30;

    sealed record Line(string Heading, string Name, List<Trial> Trials, Aim Aim, Func<Outcome, float> Figure);

    readonly List<Line> lines = [];

    public IEnumerable<Trial> Trials => lines.SelectMany(line => line.Trials);

    public RivalSurvey(Career career)
    {
        foreach (int points in new[] { 900, 2200, 3500, 4700 })
            foreach (int lead in new[] { -400, -200, 0, 200, 400 })
                Duels("rivals among themselves", $"{points + lead} against {points}", Expected((float)Strength.Chance(lead + Edge, 0)),
                    seed => (Of(Anybody(-1 - seed).Team(points + lead)), Anybody(seed).Team(points)));

        // the last of them has recruited one of the best, and the scale does not see which skill a creature has
        foreach (var party in Enumerable.Range(0, career.Stages.Count / career.ChapterLength + 1).Select(career.AtEndOf))
            Duels("teams of the adventure against their like", $"{party} {Points(party),5}",
                party == career.Stages[^1].Party ? Aim.RivalWins with { Most = 0.97f } : Aim.RivalWins,
                seed => (party.Team(ERorazDeckType.Altar), Anybody(seed).Team(Points(party))));

        // a lead decides the word; the teams of the adventure show whether it comes true, also when one stays at home
        foreach (int size in new[] { Decks.Size, Decks.Size - 1 })
            foreach (var (lead, aim) in new[] { (-500, Aim.HardFight), (0, Aim.EvenFight), (500, Aim.EasyFight) })
                Duels($"what a page says of a fight for {size}", Strength.Odds(lead, 0).ToString(), aim, seed =>
                {
                    var party = career.AtEndOf(2 + seed % (career.Stages.Count / career.ChapterLength - 1));
                    party = new([.. party.Members.Take(size)]);
                    int points = Strength.Points(party.Members.Select(member => member.Hatch()));
                    return (party.Team(ERorazDeckType.Altar), Anybody(seed).Team(points - lead));
                });

        var starters = Party.Taught; // nobody meets rivals before
        Duels("a new account", "first matches at the altar", Aim.FirstMatches, seed =>
            (starters.Team(ERorazDeckType.Altar), Altar.Nearest(World(seed).All, Altar.Aim(Strength.FirstPoints))[seed % 8].Team()),
            matches: 5 * Matches); // its aim is narrow
        Rival LastRanked(int seed) =>
            World(seed).All.OrderByDescending(rival => rival.AltarPoint).ElementAt(Ladder.Places - 1);
        Duels("a new account", "best of three for place 100", Aim.RivalWins with { Most = 1 },
            seed => (starters.Team(ERorazDeckType.Altar), LastRanked(seed).Team()), EBattleType.RankBattle);
        (string, int, Aim)[] guards =
        [
            ("Diri", Points(starters) - SystemValues.KeeperHandicap, Aim.BossWins),
            ("next door", 900, Aim.RivalWins),
            ("two tiles away", 1300, Aim.WinsWithoutGrowth),
        ];
        foreach (var (who, points, aim) in guards)
        {
            Duels("a new account", $"guards of land: {who}", aim,
                seed => (starters.Team(), Anybody(seed).Team(points)), EBattleType.BrakkaGo);
        }

        (string, int, int, Aim)[] posts =
        [
            ("just posted", 2, 2, Aim.EasyFight),
            ("left alone for two months", 2, 60, Aim.HardFight),
            ("raised in two months", 5, 60, Aim.EasyFight),
        ];
        foreach (var (how, chapter, days, aim) in posts)
        {
            var party = career.AtEndOf(chapter);
            Duels("guards of the player's land against challengers", how, aim, seed =>
                (party.Team(), Anybody(seed).Team(LandChallenges.PointsOf(Points(party), TimeSpan.FromDays(days), seed % 8 / 8.0))),
                EBattleType.BrakkaGo);
        }

        foreach (var (who, party, rooms) in
            new[] { ("new account", starters, Aim.FirstRooms), ("end of the adventure", career.Stages[^1].Party, Aim.LastRooms) })
        {
            for (int round = 1; round <= PondRounds; round++) AddPond(who, party, round);
            lines.Add(new("whole runs through the castle, with four creatures", who,
                [.. Enumerable.Range(0, Runs).Select(seed => Run(party, seed))], rooms,
                outcome => outcome.Won ? Castle.AllRooms : outcome.Wave - 1));
        }
    }

    static Rivals World(int seed) => new(new() { Seed = seed }, DateTime.UnixEpoch);

    static Rival Anybody(int seed) => World(seed).Companion(1);

    static int Points(Party party) => Strength.Points([.. party.Members.Select(member => Strength.Of(member.Hatch()))]);

    static Team Of(List<AccountInventoryRorazVO> team) =>
        new Team([.. team.Select(Player.Described)]) { SkillOrder = [.. team.Select(monster => monster.skill_order)] }
            .WithSets(ERorazDeckType.Altar);

    static Aim Expected(float wins) => new("wins", Math.Max(0, wins - Tolerance), Math.Min(1, wins + Tolerance));

    void Duels(string heading, string name, Aim aim, Func<int, (Team Mine, List<AccountInventoryRorazVO> Theirs)> sides,
        EBattleType type = EBattleType.Altar, int matches = Matches)
    {
        BattleOrder Order(int seed)
        {
            var (mine, theirs) = sides(seed);
            return BattleOrder.Versus(mine, Of(theirs), type);
        }
        var trials = Enumerable.Range(0, matches).Select(seed => new Trial(() => Order(seed), seeds: 1, firstSeed: seed));
        lines.Add(new(heading, name, [.. trials], aim, outcome => outcome.Won ? 1 : 0));
    }

    void AddPond(string who, Party party, int round)
    {
        var deck = new Party([.. party.Members.Take((round - 1) % Decks.Size + 1)]);
        Duels($"pond, {who}", $"round {round}", round == 1 ? Aim.Wins : Aim.Wins with { Least = 0.05f },
            seed => (deck.Team(ERorazDeckType.PondMoon), Pond.TeamOf(Anybody(seed), round, Points(deck), deck.Members.Count)),
            EBattleType.PondMoon);
    }

    static Trial Run(Party party, int seed)
    {
        IEnumerable<Team> Keepers() => Castle.Keepers(World(seed)).Select((keeper, room) => Of(Castle.TeamOf(keeper, room, seed)));
        return new(() =>
            BattleOrder.Versus(party.Team(ERorazDeckType.Croud), Keepers().First(), EBattleType.CroudCastle), seeds: 1, firstSeed: seed)
        {
            Later = Keepers().Skip(1),
        };
    }

    public IEnumerable<string> Report()
    {
        List<string> strays = [];
        foreach (var group in lines.GroupBy(line => line.Heading))
        {
            Console.WriteLine($"\n{group.Key}");
            foreach (var (_, name, trials, aim, figure) in group)
            {
                var outcomes = trials.SelectMany(trial => trial.Outcomes).ToList();
                Console.WriteLine(
                    $"  {name,-34}{outcomes.Average(outcome => outcome.Seconds),5:0} s {outcomes.Average(figure).ToString(aim.Format),5} {aim.What}");
                strays.AddRange(aim.Check($"{group.Key}, {name}", outcomes.Average(figure)));
            }
        }
        return strays;
    }
}
