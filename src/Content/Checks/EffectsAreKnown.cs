/*
 * Gathers the ids of the effects sheet into a set and reports cells of the listed columns whose
 * value is not in it. To cover another column, add it to the list of uses.
 */
namespace Content;

/// <summary>Effects are created by their class name, so a slip of the pen would silently do nothing.</summary>
sealed class EffectsAreKnown : ICheck
{
    static readonly (string Table, string[] Fields)[] _uses =
    [
        ("table_roraz_skill", ["buff_type_1", "buff_type_2"]),
        ("table_roraz_leader_buff", ["option_type_1", "option_type_2"]),
        ("table_setdeck", ["use_key_1", "use_key_2"]),
        ("table_decoopt", ["use_key_1"]),
        ("table_deckshop", ["deck_opt"]),
    ];

    public IEnumerable<string> Run(Design design)
    {
        // "0" and the empty string join the set because both mean that a cell has no effect.
        var known = design.Sheet("effects").Rows.Select(row => row["id"]).Append("0").Append("").ToHashSet();
        return from use in _uses
               from row in design[use.Table].Rows
               from field in use.Fields
               where !known.Contains(row[field])
               select $"{row.Source}: {use.Table} {row["key"]} has the unknown effect '{row[field]}'";
    }
}
