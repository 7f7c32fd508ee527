using Game;

namespace Content;

/// <summary>
/// A unit keeps only the newest bonus of each class, even if it is weaker. So no class may be used by the temporary
/// bonuses of two sources (leaders, cards, skills), or by a temporary and a permanent bonus.
/// </summary>
sealed class TemporaryBonusesDoNotCollide : ICheck
{
    /// <param name="Source">What gives a temporary bonus; "" for a permanent one.</param>
    readonly record struct Bonus(Row Row, string Effect, string Source);

    public IEnumerable<string> Run(Design design) =>
        from bonus in Bonuses(design)
        where Skills.Is<DeBuff>(bonus.Effect) && !bonus.Effect.StartsWith("buff_") && !Skills.Is<Heal>(bonus.Effect)
        group bonus by bonus.Effect into same
        let first = same.First()
        from other in same.Where(other => other.Source != first.Source).Take(1)
        select other.Row.Problem($"and {first.Row.Source} both use {same.Key}, and would end each other's bonus");

    static IEnumerable<Bonus> Bonuses(Design design) =>
    [
        .. Bonuses(design, "table_setdeck", "use_key", (_, _) => ""),
        .. Bonuses(design, "table_roraz_leader_buff", "option_type", (row, i) => IsTemporary(row, i) ? "leader" : ""),
        .. Bonuses(design, "table_option_card", "option_type", (row, i) => IsTemporary(row, i) ? "card" : ""),
        .. Bonuses(design, "table_roraz_skill", "buff_type", (_, _) => "skill"),
    ];

    static IEnumerable<Bonus> Bonuses(Design design, string table, string field, Func<Row, int, string> sourceOf) =>
        from row in design[table].Rows
        from i in Enumerable.Range(1, 2)
        select new Bonus(row, row[$"{field}_{i}"], sourceOf(row, i));

    static bool IsTemporary(Row row, int i) =>
        row.Int($"start_type_{i}") > (int)PassiveSkill.eStartTypeName.regular_psv;
}
