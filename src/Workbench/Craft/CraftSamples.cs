/*
 * Registers sample views of the workshop page and its popups. SetJobs replaces the shared craft
 * list with made-up jobs for products from the recipe table, and its CleanUp requests the list
 * anew. With UsesMaxValues, slots, names and amounts grow to test the layout.
 */
using Game;
using QZO.TBL;

namespace Workbench;

sealed class CraftSamples : Samples
{
    public CraftSamples()
    {
        AddPage<UICraft>(static _ => SetJobs(slots: 3, jobs: 0), variant: "empty");
        AddPage<UICraft>(static _ =>
            SetJobs(slots: UsesMaxValues ? Crafting.MaxSlots : 4, jobs: UsesMaxValues ? Crafting.MaxSlots : 3));
        AddPage<UIPopupCraftItem>(static page => page.Open(0), static page =>
            page.SetDriectSelectItem(UsesMaxValues
                ? table_recipe.Data._list.MaxBy(static recipe => recipe.Materials().Length)!._key
                : CBaseItem.Blanket));
        AddPage<UIPopupCraftItemImmediate>(static page =>
        {
            // The jobs must exist before the popup opens on index 1, the first that is half done.
            SetJobs(slots: 3, jobs: 2);
            page.Open(1);
        });
        Add(nameof(UIPopupCraftResult),
            static () => UIPopupCraftResult.Open(Products.First(), UsesMaxValues ? 15 : 1, UsesMaxValues ? 3 : 1));
        Add(nameof(UIPopupCraftSlotBuy),
            static () => UIPopupCraftSlotBuy.Open(Crafting.NextSlot(UsesMaxValues ? 4 : 3)!));
    }

    /// <summary>
    /// With equal keys the sort is stable, so without UsesMaxValues the products keep the table's
    /// order.
    /// </summary>
    static IEnumerable<CBaseItem> Products => table_recipe.Data._list.Select(static recipe => Data.GetBaseItem(recipe._make_item)!)
        .OrderByDescending(static item => UsesMaxValues ? item.strName.Length : 0);

    /// <summary>Fills the craft slots. The first job is finished, the others are half done.</summary>
    static void SetJobs(int slots, int jobs)
    {
        var now = CommonUtil.GetNowDate();
        Data.GetCraftList().Clear();
        foreach (var (i, product) in Products.Take(slots).Index())
        {
            // Relies on a recipe having the same key as the item it makes.
            var recipe = table_recipe.Data.GetItem(product.nKey)!;
            // For a recipe of 600 seconds, the first job began 600 seconds ago and ends now; the
            // others began 300 seconds ago and have 300 left.
            var start = now.AddSeconds(-recipe._make_time / (i == 0 ? 1 : 2));
            // Slots beyond the number of jobs get only their idx, which counts from 1, and so stay
            // empty.
            Data.GetCraftList().Add(new(i >= jobs ? new() { idx = i + 1 } : new()
            {
                idx = i + 1, status = AccountMakingVO.MAKING_STATUS_MAKING, item_key = recipe._key, item_count = recipe._make_count,
                start_time = $"{start:s}", expire_time = $"{start.AddSeconds(recipe._make_time):s}",
            }));
        }
        Data.WatchCraft();
        CleanUp = static () => Player.Ask(new ReqMakingGetMakingList());
    }
}
