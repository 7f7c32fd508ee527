using QZO.TBL;

namespace Game;

/// <summary>The rules of the workshop, which its pages show and the server keeps.</summary>
public static class Crafting
{
    const int ExtensionGroup = 5;

    /// <summary>How many slots anybody can come to own.</summary>
    public static int MostSlots => SystemValues.CraftSlots + TableManager.GetInvenSlotList(ExtensionGroup).Count;

    /// <summary>What one more slot costs somebody who owns so many; nothing after the last.</summary>
    public static table_inven_extend.Data.Values? NextSlot(int owned) =>
        TableManager.GetInvenSlotList(ExtensionGroup).ElementAtOrDefault(owned - SystemValues.CraftSlots);

    /// <summary>Kolva for finishing at once.</summary>
    public static int HurryPrice(int secondsLeft) =>
        (Math.Max(0, secondsLeft) + SystemValues.CraftHurrySeconds - 1) / SystemValues.CraftHurrySeconds * SystemValues.CraftHurryPrice;

    /// <summary>The seconds that a piece of work takes: while the boost lasts time counts double.</summary>
    public static int Duration(int work, int boostLeft) => work - Math.Min(work / 2, boostLeft);
}
