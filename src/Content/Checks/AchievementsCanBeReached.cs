/*
 * Walks through each chain of achievements in table order and compares every step with the step
 * before it and with a limit for its feat. The limits come from the sizes of other tables, so they
 * follow when content is added.
 */
using Game;

namespace Content;

/// <summary>The steps of a chain ask for ever more, and for no more than there is.</summary>
sealed class AchievementsCanBeReached : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        int lines = design["table_dictionary"].Rows.Count;
        // If this row is missing, the limit for castle rooms is 0.
        var rooms = design["table_system_value"].Find(126);
        var most = new Dictionary<Feat, int>
        {
            [Feat.StagesWon] = design["table_world"].Rows.Count(static stage => stage.Int("type_1") <= (int)EWorldType.Maniac),
            [Feat.LinesMet] = lines,
            [Feat.LinesAwakened] = lines,
            [Feat.CastleRooms] = rooms?.Int("value_1") + rooms?.Int("value_2") ?? 0,
            [Feat.LandsHeld] = design["table_deckshop"].Rows.Count,
        };
        foreach (var chain in design["table_achievement"].Rows.GroupBy(static step => step.Int("ach_type")))
        {
            int before = 0;
            foreach (var step in chain)
            {
                int count = step.Int("type_count");
                if (count <= before) yield return step.Problem($"asks for {count} after {before}");
                if (count > most.GetValueOrDefault((Feat)chain.Key, short.MaxValue))
                    yield return step.Problem($"asks for {count} of {most[(Feat)chain.Key]}");
                // Updated even after a problem, so 5, 50, 10, 20 reports only the 10.
                before = count;
            }
        }
    }
}
