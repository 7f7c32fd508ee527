/*
 * Works out catch chances by formula instead of by battles, so its numbers are ready without any
 * trial outcomes. The constructor takes one team per account level from the career, and Report
 * runs every kind with a positive _gps_deploy_key against each of them, then prints one column per
 * team. Only the first team's chances are held against the target ranges.
 */
using Game;
using QZO.TBL;

namespace Content;

/// <summary>Computes the chances to catch each wild creature with the decks of three account levels.</summary>
sealed class CatchSurvey(Career career) : ISurvey
{
    static readonly int[] levels = [1, 15, 30];

    /// <summary>
    /// PartyAtLevel caps the level at the highest one that the career reached, so a later column
    /// can show a lower level's team than its heading says.
    /// </summary>
    readonly Party[] decks = [.. levels.Select(career.PartyAtLevel)];

    public IEnumerable<Trial> Trials => [];

    /// <summary>Returns the chances in percent if the gauge is empty, half full and full.</summary>
    static (int Empty, int Half, int Full) ComputeChances(Party deck, table_roraz.Data.Values kind)
    {
        var wild = Scatter.SetStrength(new() { deploy_key = kind._key });
        int percent = CatchOdds.Percent(inReach: true, wideRing: false,
            deck.Members.Sum(member => member.ToRorazData().m_nCombatPoint), wild.roraz_power_current);
        // The fight only adjusts the percentage from before it, so all three results share one
        // base and differ by rating alone.
        int ChanceAt(int rating) => CatchOdds.AfterFight(percent, rating, kind);
        return (ChanceAt(0), ChanceAt(CatchOdds.BestRating / 2), ChanceAt(CatchOdds.BestRating));
    }

    public IEnumerable<string> Report()
    {
        // the first column of a party's text shows the grades
        var headings = levels.Zip(decks, (level, deck) => $"level {level}, {deck.ToString()[..6].Trim()}");
        Console.WriteLine($"\n{"catches",-34}{string.Concat(headings.Select(static heading => $"{heading,20}"))}");
        List<string> outOfRange = [];
        foreach (var kinds in table_roraz.Data._list
            .Where(kind => kind._gps_deploy_key > 0)
            .GroupBy(kind => (kind._roraz_rarity, kind._grade))
            .OrderBy(kinds => kinds.Key))
        {
            var name = $"rarity {kinds.Key._roraz_rarity}, grade {kinds.Key._grade} ({kinds.Count()} kinds)";
            // Kinds with equal chances for all decks share a row. The key is text because arrays
            // compare by reference, which would keep every row.
            foreach (var chances in kinds
                .Select(kind => decks.Select(deck => ComputeChances(deck, kind)).ToArray())
                .DistinctBy(chances => string.Join(' ', chances)))
            {
                var columns = chances.Select(chance => $"{chance.Empty} / {chance.Half} / {chance.Full} %");
                Console.WriteLine($"{name,-34}{string.Concat(columns.Select(static column => $"{column,20}"))}");
                // Index 0 is the deck of level 1. Percentages become fractions for the check, so
                // 45 is tested as 0.45.
                outOfRange.AddRange(TargetRange.CatchChance.Check(name, chances[0].Empty / 100f)
                    .Concat(TargetRange.FullGaugeCatchChance.Check($"{name}, full gauge", chances[0].Full / 100f)));
            }
        }
        return outOfRange;
    }
}
