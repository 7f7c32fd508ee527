/*
 * Looks for ways to gain coins from the shop and recipe tables in three passes: Kolva bought and
 * sold again, items bought and sold, and items crafted and sold. Gives and Costs pick the shop
 * offers for the first two, and SellValue prices items for the last two.
 */
using Game;

namespace Content;

/// <summary>Checks that buying or crafting things and selling them again makes no profit.</summary>
sealed class TradingMakesNoProfit : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        var offers = design["table_shop"].Rows;
        // The lowest price of one Kolva: 100 coins for 50 give 2. Without such an offer it is the
        // largest float, so that the next loop reports nothing at ordinary prices.
        var cheapest = offers
            .Where(o => Gives(o, Goods.Kolva) && Costs(o, Goods.Coin))
            .Select(o => o.Float("price_value") / o.Int("item_value"))
            .DefaultIfEmpty(float.MaxValue)
            .Min();
        // Here the roles are swapped: item_value is the coins received and price_value the Kolva
        // paid. Breaking even is reported too.
        foreach (var offer in offers.Where(o => Gives(o, Goods.Coin) && Costs(o, Goods.Kolva)))
            if (offer.Float("item_value") / offer.Int("price_value") >= cheapest)
                yield return offer.Problem($"makes a profit: its Kolva can be bought for {cheapest} coins each");

        foreach (var offer in offers.Where(o => o.Int("item_type") == Goods.ItemOffer && Costs(o, Goods.Coin)))
            if (SellValue(design, offer.Int("type_key"), offer.Int("item_value")) > offer.Int("price_value"))
                yield return offer.Problem("makes a profit: its item can be sold for more");

        // the average yield: the workshop sometimes makes two or three times as much
        float averageYield = 1
            + (Percent(SystemValues.CraftDoublePercent) + 2 * Percent(SystemValues.CraftTriplePercent)) / 100f;
        foreach (var recipe in design["table_recipe"].Rows)
        {
            // Materials count at their selling price, which is what the player gives up by
            // crafting.
            var spent = recipe.Int("cost_value")
                + Enumerable.Range(1, 6)
                    .Sum(i => SellValue(design, recipe.Int($"material_key_{i}"), recipe.Int($"material_value_{i}")));
            if (averageYield * SellValue(design, recipe.Int("make_item"), recipe.Int("make_count")) > spent)
                yield return recipe.Problem("makes a profit: its product can be sold for more than the materials");
        }

        // A missing row counts as 0 percent. With 10 percent double and 5 percent triple, the
        // average yield is 1 + (10 + 2 * 5) / 100 = 1.2.
        int Percent(SystemValue cell) => design["table_system_value"].Find(cell.Key)?.Int($"value_{cell.Column}") ?? 0;
    }

    static bool Gives(Row offer, int goods) => offer.Int("item_type") == goods;

    static bool Costs(Row offer, int goods) => offer.Int("price_type") == goods;

    /// <summary>
    /// A key without an item is worth 0, so unused material slots add nothing.
    /// </summary>
    static int SellValue(Design design, int item, int count) =>
        (design["table_item"].Find(item)?.Int("sell_value") ?? 0) * count;
}
