using Game;

namespace Content;

/// <summary>
/// Checks that the buffs in effects.csv and the triggers in words.csv match the classes in the code, and that the type
/// of every skill is a class.
/// </summary>
sealed class SkillDataMatchesTheCode : ICheck
{
    public IEnumerable<string> Run(Design design) => !Directory.Exists(Path.Combine(design.Folder, "design")) ? [] :
    [
        .. Match<DeBuff>("effects", design.Sheet("effects").Rows, row => row["id"]),
        .. Match<PassiveSkill>("words", design.Sheet("words").Rows.Where(row => row["kind"] == "when"),
            row => ((PassiveSkill.eStartTypeName)row.Int("number")).ToString()),
        .. from skill in design.Sheet("skills").Rows.Concat(design.Sheet("fixed_skills").Rows)
           where !Skills.Is<ActiveSkill>(skill["type"])
           select $"{skill.Source}: there is no {nameof(ActiveSkill)} '{skill["type"]}' in the code",
    ];

    static IEnumerable<string> Match<T>(string sheet, IEnumerable<Row> rows, Func<Row, string> className)
        where T : BaseSkill =>
    [
        .. from row in rows
           where !Skills.Is<T>(className(row))
           select $"{row.Source}: there is no {typeof(T).Name} '{className(row)}' in the code",
        .. from name in Skills.Names<T>().Except(rows.Select(className))
           select $"content/design/{sheet}.csv:1: the class {name} has no row",
    ];
}
