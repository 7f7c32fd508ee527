using Game;
using QZO.TBL;

namespace Content;

/// <summary>How likely each wild creature is to be caught, by the decks of three levels. It needs no battles.</summary>
sealed class CatchSurvey(Career career) : ISurvey
{
    static readonly int[] levels = [1, 15, 30];

    readonly Party[] decks = [.. levels.Select(career.AtLevel)];

    public IEnumerable<Trial> Trials => [];

    static int Percent(Party deck, table_roraz.Data.Values kind)
    {
        var wild = Scatter.Rated(new() { deploy_key = kind._key });
        return CatchOdds.Percent(inReach: true, wideRing: false,
            deck.Members.Sum(member => member.Hatch().m_nCombatPoint), wild.roraz_power_current);
    }

    public IEnumerable<string> Report()
    {
        Console.WriteLine(
            $"\n{"catches",-34}{string.Concat(levels.Zip(decks, (level, deck) => $"{$"level {level}, {deck.ToString()[..6].Trim()}",20}"))}");
        List<string> strays = [];
        foreach (var kinds in table_roraz.Data._list
            .Where(kind => kind._gps_deploy_key > 0)
            .GroupBy(kind => (kind._roraz_rarity, kind._grade))
            .OrderBy(kinds => kinds.Key))
        {
            var name = $"rarity {kinds.Key._roraz_rarity}, grade {kinds.Key._grade} ({kinds.Count()} kinds)";
            foreach (var chances in kinds
                .Select(kind => decks.Select(deck => Percent(deck, kind)).ToArray())
                .DistinctBy(chances => string.Join(' ', chances)))
            {
                Console.WriteLine(
                    $"{name,-34}{string.Concat(chances.Select(chance => $"{$"{chance} to {CatchOdds.AfterFight(chance, CatchOdds.BestRating)} %",20}"))}");
                strays.AddRange(Aim.FirstChances.Check(name, chances[0] / 100f)
                    .Concat(Aim.FullGauge.Check($"{name}, full gauge", CatchOdds.AfterFight(chances[0], CatchOdds.BestRating) / 100f)));
            }
        }
        return strays;
    }
}
