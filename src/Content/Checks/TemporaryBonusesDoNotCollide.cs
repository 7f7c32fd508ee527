using Game;

namespace Content;

/// <summary>
/// A unit keeps only the newest bonus of each class, even if it is weaker. So no class may be used by the temporary
/// bonuses of two sources (leaders, cards, skills), or by a temporary and a permanent bonus.
/// </summary>
sealed class TemporaryBonusesDoNotCollide : ICheck
{
    /// <param name="GivenBy">Who gives a temporary bonus: leader, card or skill. "" for a permanent bonus.</param>
    readonly record struct Bonus(Row Row, string Effect, string GivenBy);

    // Status effects, which begin with "buff_", and heals are not bonuses.
    public IEnumerable<string> Run(Design design) =>
        from bonus in FindBonuses(design)
        where Skills.Is<DeBuff>(bonus.Effect) && !bonus.Effect.StartsWith("buff_") && !Skills.Is<Heal>(bonus.Effect)
        group bonus by bonus.Effect into same
        let first = same.First()
        from other in same.Where(other => other.GivenBy != first.GivenBy).Take(1)
        select other.Row.Problem($"and {first.Row.Source} both use {same.Key}, and would end each other's bonus");

    static IEnumerable<Bonus> FindBonuses(Design design) =>
    [
        .. FindBonuses(design, "table_setdeck", "use_key", (_, _) => ""),
        .. FindBonuses(design, "table_roraz_leader_buff", "option_type",
            (row, i) => IsTemporary(row, i) ? "leader" : ""),
        .. FindBonuses(design, "table_option_card", "option_type", (row, i) => IsTemporary(row, i) ? "card" : ""),
        .. FindBonuses(design, "table_roraz_skill", "buff_type", (_, _) => "skill"),
    ];

    static IEnumerable<Bonus> FindBonuses(Design design, string table, string field, Func<Row, int, string> givenBy) =>
        from row in design[table].Rows
        from i in Enumerable.Range(1, 2)
        select new Bonus(row, row[$"{field}_{i}"], givenBy(row, i));

    // the types above regular_psv, the permanent one, are events that start a bonus for some time
    static bool IsTemporary(Row row, int i) =>
        row.Int($"start_type_{i}") > (int)PassiveSkill.eStartTypeName.regular_psv;
}
