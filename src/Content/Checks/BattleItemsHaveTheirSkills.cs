/*
 * Looks at items from potion to passive scroll and skips all other types. One item can cause
 * several problems, one for the battle setup and one for each missing row.
 */
using Game;

namespace Content;

/// <summary>Checks that battle items can be taken along, and that their skills exist.</summary>
sealed class BattleItemsHaveTheirSkills : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        foreach (var item in design["table_item"].Rows)
        {
            var type = item.Int("item_type");
            if (type is < ItemTypes.Potion or > ItemTypes.PassiveScroll) continue;
            if (item.Int("key") != BattleSetupBuilder.Potion && !BattleSetupBuilder.Scrolls.Contains(item.Int("key")))
                yield return item.Problem(
                    "cannot be taken into battle: add it to BattleSetupBuilder.Scrolls in src/Game");
            // The order matters: passive scrolls need a row in all three, the other types only in
            // the first two.
            string[] tables = ["table_roraz_skill", "table_roraz_skill_action", "table_roraz_leader_buff"];
            foreach (var table in tables.Take(type == ItemTypes.PassiveScroll ? 3 : 2))
                if (design[table].Find(item.Int("type_key")) == null)
                    yield return item.Problem($"needs a row {item["type_key"]} in {table}");
        }
    }
}
