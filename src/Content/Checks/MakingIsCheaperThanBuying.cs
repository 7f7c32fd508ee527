/*
 * Works out what one piece from a recipe costs, with materials at their shop or sell value, and
 * reports recipes that are no cheaper than the shop's best coin offer.
 */
namespace Content;

/// <summary>Who waits for the workshop pays less than the shop asks, even with materials from its shelves.</summary>
sealed class MakingIsCheaperThanBuying : ICheck
{
    const int Coin = 1, MostMaterials = 6;

    public IEnumerable<string> Run(Design design)
    {
        // The lowest price per piece counts, so a bulk offer can set the limit for a recipe.
        var shelves = design["table_shop"].Rows
            .Where(static offer => offer.Int("item_type") == Goods.ItemOffer && offer.Int("price_type") == Coin)
            .GroupBy(static offer => offer.Int("type_key"))
            .ToDictionary(static item => item.Key, static item => item.Min(static offer => offer.Float("price_value") / offer.Int("item_value")));

        // Falls back to the item's sell_value if no coin offer exists, and to 0 for an unknown
        // key.
        float Price(int item) => shelves.TryGetValue(item, out float price) ? price : design["table_item"].Find(item)?.Int("sell_value") ?? 0;

        foreach (var recipe in design["table_recipe"].Rows)
        {
            // The sum covers a whole batch: 100 coins and 2 materials at 25 make 150, or 30 apiece
            // for a make_count of 5.
            float spent = recipe.Int("cost_value") + Enumerable.Range(1, MostMaterials)
                .Sum(place => recipe.Int($"material_value_{place}") * Price(recipe.Int($"material_key_{place}")));
            if (shelves.TryGetValue(recipe.Int("make_item"), out float bought) && spent / recipe.Int("make_count") >= bought)
                yield return recipe.Problem($"costs {spent / recipe.Int("make_count"):0} coins apiece, and {bought:0} in the shop");
        }
    }
}
