using QZO.TBL;

namespace Game;

/// <summary>The rules of the workshop, shared by its pages and the server.</summary>
public static class Crafting
{
    /// <summary>The group of the crafting slots in <see cref="table_inven_extend"/>.</summary>
    const int ExtensionGroup = 5;

    /// <summary>The number of slots that a player can own at most.</summary>
    public static int MaxSlots => SystemValues.CraftSlots + TableManager.GetInvenSlotList(ExtensionGroup).Count;

    /// <summary>Returns the price of the next slot for a player with this many slots; null after the last.</summary>
    public static table_inven_extend.Data.Values? NextSlot(int owned) =>
        TableManager.GetInvenSlotList(ExtensionGroup).ElementAtOrDefault(owned - SystemValues.CraftSlots);

    /// <summary>Returns the price in Kolva for finishing a job immediately.</summary>
    public static int FinishNowPrice(int remainingSeconds)
    {
        int period = SystemValues.CraftHurrySeconds;
        int startedPeriods = (Math.Max(0, remainingSeconds) + period - 1) / period;
        return startedPeriods * SystemValues.CraftHurryPrice;
    }

    /// <summary>Returns the seconds that a job takes. While the boost lasts, the job runs twice as fast.</summary>
    public static int Duration(int workSeconds, int boostSeconds) =>
        workSeconds - Math.Min(workSeconds / 2, boostSeconds);
}
