using Game;

namespace Content;

/// <summary>
/// Each boss of the castle against the team that ends the adventure, at full health and with its reserves. In a real
/// run, the bosses follow one another.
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
            .Select(clearedRooms => new Trial(() => FightBoss(clearedRooms)) { IsOneRound = true })];
    }

    BattleSetup FightBoss(int clearedRooms) =>
        BattleSetup.Versus(party.WithReserves.Team(ERorazDeckType.Croud), null, EBattleType.CroudCastle) with
        {
            CroudPoint = clearedRooms,
        };

    public IEnumerable<string> Report()
    {
        Console.WriteLine($"\n{"castle",-22}{Party.Heading} {Trial.Heading}");
        List<string> outOfRange = [];
        foreach (var (number, trial) in bosses.Index())
        {
            var name = $"castle boss {number + 1}";
            Console.WriteLine($"{name,-22}{party} {trial}");
            var wins = trial == bosses[^1] ? TargetRange.LastBossWins : TargetRange.BossWins;
            outOfRange.AddRange(TargetRange.BossDuration.Check(name, trial.Seconds));
            outOfRange.AddRange(wins.Check(name, trial.Wins));
        }
        return outOfRange;
    }
}
