/*
 * Fills table_inven_extend with one purchasable step per count in the "steps" column of the slots
 * sheet, and numbers the steps per group across rows.
 */
namespace Content;

/// <summary>The additional slots for creatures and for crafting that players can buy.</summary>
sealed class SlotRule : IRule
{
    public int Order => 0;

    public void Apply(Design design)
    {
        var stepCounts = new Dictionary<int, int>();
        foreach (var slots in design.Sheet("slots").Rows)
            for (var i = 0; i < slots.Int("steps"); i++)
            {
                var group = slots.Int("group");
                // The count outlives the row, so a second row of a group continues its numbering
                // and keys stay unique while a group has fewer than 1000 steps.
                var step = stepCounts[group] = stepCounts.GetValueOrDefault(group) + 1;
                // Price growth restarts with each row: group 2 with steps 3, first 100 and grow 50
                // gives keys 2001 to 2003 at 100, 150 and 200.
                design["table_inven_extend"].Add(group * 1000 + step, slots.Source)
                    .Set("inven_group", group)
                    .Set("slot_number", step)
                    .Set("cost_type", slots["pay"] == "ticket_extend"
                        ? Goods.ExtensionTicket
                        : Goods.Named(slots["pay"], slots).Type)
                    .Set("extend_cost", slots.Int("first") + i * slots.Int("grow"))
                    .Set("extend_count", slots["add"]);
            }
    }
}
