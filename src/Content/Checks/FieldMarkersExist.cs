/*
 * Looks up the monsters that each row of table_deploy_info refers to and reports rows that find
 * none.
 */
namespace Content;

/// <summary>A field rule without its monsters would leave markers that nobody can touch.</summary>
sealed class FieldMarkersExist : ICheck
{
    /// <summary>
    /// Values of deploy_type. Rows with other types pass unchecked.
    /// </summary>
    const int Group = 1, Monster = 2, Hidden = 3;

    /// <summary>
    /// A group needs at least one member with a gps_deploy_key above 0, while a single monster only
    /// has to exist.
    /// </summary>
    public IEnumerable<string> Run(Design design) =>
        from rule in design["table_deploy_info"].Rows
        let key = rule.Int("deploy_key")
        let there = rule.Int("deploy_type") switch
        {
            Group => design["table_roraz"].Rows.Any(monster => monster.Int("select_group") == key && monster.Int("gps_deploy_key") > 0),
            Monster or Hidden => design["table_roraz"].Find(key) != null,
            _ => true,
        }
        where !there
        select $"{rule.Source}: no monster for {key}";
}
