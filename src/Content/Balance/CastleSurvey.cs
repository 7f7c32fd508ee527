using Game;

namespace Content;

/// <summary>
/// Each boss of the castle against the team that ends the adventure, rested and with its reserves. A run meets them
/// one after another.
/// </summary>
sealed class CastleSurvey : ISurvey
{
    readonly Party party;
    readonly List<Trial> bosses;

    public IEnumerable<Trial> Trials => bosses;

    public CastleSurvey(Career career)
    {
        party = career.Stages[^1].Party;
        bosses = [.. Enumerable.Range(SystemValues.CroudRooms, SystemValues.CroudBossRooms)
            .Select(cleared => new Trial(() => Room(cleared)) { OneRound = true })];
    }

    BattleOrder Room(int cleared) =>
        BattleOrder.Versus(party.WithReserves.Team(ERorazDeckType.Croud), null, EBattleType.CroudCastle) with
        {
            CroudPoint = cleared,
        };

    public IEnumerable<string> Report()
    {
        Console.WriteLine($"\n{"castle",-22}{Party.Heading} {Trial.Heading}");
        List<string> strays = [];
        foreach (var (number, trial) in bosses.Index())
        {
            var name = $"castle boss {number + 1}";
            Console.WriteLine($"{name,-22}{party} {trial}");
            var wins = trial == bosses[^1] ? Aim.LastBossWins : Aim.BossWins;
            strays.AddRange(Aim.BossLength.Check(name, trial.Seconds).Concat(wins.Check(name, trial.Wins)));
        }
        return strays;
    }
}
