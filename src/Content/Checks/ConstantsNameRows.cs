/*
 * Follows the cells of table_system_value that hold keys of other tables and reports those that
 * lead to no row.
 */
namespace Content;

/// <summary>System values that are keys of other tables.</summary>
sealed class ConstantsNameRows : ICheck
{
    /// <summary>
    /// First and Last both belong to the range, and Values number the columns: the second entry
    /// checks value_1 to value_4 of rows 7 and 8.
    /// </summary>
    static readonly (int First, int Last, int[] Values, string Table)[] references =
    [
        (5, 5, [1], "table_roraz"),
        (7, 8, [1, 2, 3, 4], "table_roraz"),
        (101, 101, [2], "table_item"),
        (102, 102, [1, 2, 3, 4], "table_roraz_skill"),
        (170, 179, [4], "table_reward"),
        (206, 231, [4], "table_reward"),
        (501, 599, [1], "table_roraz"),
        (501, 599, [2], "table_boss_set"),
        (701, 799, [2], "table_item"),
    ];

    /// <summary>
    /// A cell with 0 refers to nothing and passes.
    /// </summary>
    public IEnumerable<string> Run(Design design) =>
        from reference in references
        from row in design["table_system_value"].Rows
        where row.Int("key") >= reference.First && row.Int("key") <= reference.Last
        from value in reference.Values
        let key = row.Int($"value_{value}")
        where key != 0 && design[reference.Table].Find(key) == null
        select row.Problem($"has value_{value} {key}, which {reference.Table} lacks");
}
