namespace Content;

/// <summary>Items used in battle name their skill, and passive scrolls also what they give.</summary>
sealed class BattleItemsHaveTheirSkills : ICheck
{
    const int Potion = 80;
    internal const int PassiveScroll = 82;

    public IEnumerable<string> Run(Design design) =>
        from item in design["table_item"].Rows
        let type = item.Int("item_type")
        where type is >= Potion and <= PassiveScroll
        from table in type == PassiveScroll
            ? new[] { "table_roraz_skill", "table_roraz_skill_action", "table_roraz_leader_buff" }
            : ["table_roraz_skill", "table_roraz_skill_action"]
        where design[table].Find(item.Int("type_key")) == null
        select item.Problem($"needs a row {item["type_key"]} in {table}");
}
