/*
 * Compares the effect names in the listed columns with the ids of the effects sheet and reports
 * those that match none. Option cards may also use names that CRorazData.CanCardsApply accepts.
 */
using Game;

namespace Content;

/// <summary>Checks the names of buffs in all tables. A misspelt one would have no effect in the game.</summary>
sealed class BuffsAreKnown : ICheck
{
    /// <summary>
    /// Named because the query in Run treats this table differently from the others.
    /// </summary>
    const string Cards = "table_option_card";

    static readonly (string Table, string[] Fields)[] uses =
    [
        ("table_roraz_skill", ["buff_type_1", "buff_type_2"]),
        ("table_roraz_leader_buff", ["option_type_1", "option_type_2"]),
        (Cards, ["option_type_1", "option_type_2"]),
        ("table_setdeck", ["use_key_1", "use_key_2"]),
        ("table_decoopt", ["use_key_1"]),
        ("table_deckshop", ["deck_opt"]),
    ];

    /// <summary>
    /// An empty cell or "0" stands for no effect and passes before any lookup.
    /// </summary>
    public IEnumerable<string> Run(Design design) =>
        from use in uses
        from row in design[use.Table].Rows
        from field in use.Fields
        where row[field] is not ("" or "0")
            && !(use.Table == Cards && CRorazData.CanCardsApply(row[field]))
            && design.Sheet("effects").Rows.All(effect => effect["id"] != row[field])
        select row.Problem($"has the unknown effect '{row[field]}'");
}
