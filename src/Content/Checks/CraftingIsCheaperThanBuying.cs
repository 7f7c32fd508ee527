/*
 * Compares the cost of one crafted piece with the lowest coin price of the same item in the shop,
 * and reports recipes that save nothing.
 */
namespace Content;

/// <summary>Checks that crafting is cheaper than buying, even with materials from the shop.</summary>
sealed class CraftingIsCheaperThanBuying : ICheck
{
    const int MaxMaterials = 6;

    public IEnumerable<string> Run(Design design)
    {
        // Offers may sell several pieces at once, so prices are compared per piece: 300 coins for
        // 10 beat 40 for 1.
        var shopPrices = design["table_shop"].Rows
            .Where(static offer => offer.Int("item_type") == Goods.ItemOffer && offer.Int("price_type") == Goods.Coin)
            .GroupBy(static offer => offer.Int("type_key"))
            .ToDictionary(
                static item => item.Key,
                static item => item.Min(static offer => offer.Float("price_value") / offer.Int("item_value")));

        // A material that the shop does not sell for coins counts with its sell_value, and an
        // unknown item with 0.
        float Price(int item) =>
            shopPrices.TryGetValue(item, out float price)
                ? price
                : design["table_item"].Find(item)?.Int("sell_value") ?? 0;

        foreach (var recipe in design["table_recipe"].Rows)
        {
            float total = recipe.Int("cost_value") + Enumerable.Range(1, MaxMaterials)
                .Sum(slot => recipe.Int($"material_value_{slot}") * Price(recipe.Int($"material_key_{slot}")));
            float cost = total / recipe.Int("make_count");
            // An equal price is reported too. Items without a coin offer have nothing to compare
            // with and pass.
            if (shopPrices.TryGetValue(recipe.Int("make_item"), out float shopPrice) && cost >= shopPrice)
                yield return recipe.Problem($"costs {cost:0} coins each to craft, but {shopPrice:0} in the shop");
        }
    }
}
