/*
 * Compares the placeholders in skill and leader buff descriptions with the number of values that
 * grow, where a value of 0 counts as not growing.
 */
namespace Content;

/// <summary>The game fills in only numbers that grow: a text may not wait for others.</summary>
sealed class TextsMatchTheirNumbers : ICheck
{
    public IEnumerable<string> Run(Design design) =>
        design["table_roraz_skill"].Rows.SelectMany(row => Check(design, row, row.Int("skill_up_dam") != 0, row.Int("skill_up_time_1") != 0))
            .Concat(design["table_roraz_leader_buff"].Rows.SelectMany(row => Check(design, row, row.Int("lb_up_dam_1") != 0, row.Int("lb_up_dam_2") != 0)));

    static IEnumerable<string> Check(Design design, Row row, params bool[] grows)
    {
        // Placeholders count from 0, so with one growing number "{0}" is filled and the search
        // below is for "{1}" and "{2}".
        var filled = grows.Count(grow => grow);
        // A key without a row in the string table is reported here, because there is no text to
        // search.
        if (design["table_string"].Find(row.Int("desc_key")) is not { } text)
            yield return $"{row.Source}: {row["key"]} has no description";
        else
            foreach (var language in new[] { "ko_KR", "en_US" })
                if (Enumerable.Range(filled, 2).Any(i => text[language].Contains($"{{{i}}}")))
                    yield return $"{row.Source}: {row["key"]} has {filled} growing numbers, its description wants more: {text[language]}";
    }
}
