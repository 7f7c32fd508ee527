using System.Text.RegularExpressions;

namespace Content;

/// <summary>
/// The game fills the placeholders of a description with values that grow with the level. Values without growth would
/// show as 0, so the text must contain them itself. The skills of helpers have one placeholder, for a value from the
/// stats of the helper.
/// </summary>
sealed class PlaceholdersHaveValues : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        foreach (var skill in design["table_roraz_skill"].Rows)
            if (Placeholders(design, skill) > GrowingValues(skill))
                yield return skill.Problem("has a description with numbers that do not grow");

        foreach (var buff in design["table_roraz_leader_buff"].Rows)
        {
            if (buff.Int("value_type_1") == 0 || buff.Int("value_type_2") == 0)
                yield return buff.Problem("has a value_type 0, which the game divides by");
            var amounts = new[] { "lb_up_dam_1", "lb_up_dam_2" }.Count(field => buff.Int(field) != 0);
            if (Placeholders(design, buff) > Math.Max(amounts, buff.Int("lb_up_time_1") != 0 ? 1 : 0))
                yield return buff.Problem("has a description with numbers that do not grow");
        }
    }

    static int GrowingValues(Row skill) =>
        skill["skill_type"].StartsWith("skill_friend")
            ? 1
            : new[] { "skill_up_dam", "skill_up_time_1" }.Count(field => skill.Int(field) != 0);

    static int Placeholders(Design design, Row row) =>
        design["table_string"].Find(row.Int("desc_key")) is { } text
            ? Regex.Matches(text["en_US"] + text["ko_KR"], @"\{(\d)")
                .Select(match => match.Groups[1].Value[0] - '0' + 1)
                .DefaultIfEmpty()
                .Max()
            : 0;
}
