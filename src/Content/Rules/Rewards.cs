/*
 * Collects drops one by one in a reward row, which exists from construction on, and can copy them
 * to a preview row with the same key.
 */
namespace Content;

/// <summary>What a battle may drop, and what its page shows of that beforehand.</summary>
sealed class Rewards(Design design, int key, string source)
{
    const int ItemCode = 11, FirstPreview = 3;

    readonly Row row = design["table_reward"].Add(key, source);
    readonly List<int> items = [];

    /// <param name="chance">In 1/10000.</param>
    public Rewards Add(int item, int count, int chance)
    {
        // Key 0 stands for no item and uses up no slot, so the numbering has no gaps.
        if (item == 0)
            return this;
        items.Add(item);
        row.Set($"item_type_{items.Count}", ItemCode)
            .Set($"item_key_{items.Count}", item)
            .Set($"item_value_{items.Count}", count)
            .Set($"item_probable_{items.Count}", chance);
        return this;
    }

    public void Preview()
    {
        // Call this after the last Add, since later items would be missing. Two items fill slot_3
        // and slot_4.
        var preview = design["table_preview_reward"].Add(key, source).Set("preview_icon_exp", 1).Set("preview_icon_coin", 1);
        for (var i = 0; i < items.Count; i++)
            preview.Set($"slot_{FirstPreview + i}", items[i]);
    }
}
