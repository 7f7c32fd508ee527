/*
 * Copies each row of the items sheet into table_item, together with its name and description.
 */
namespace Content;

/// <summary>The items of items.csv. Option cards, blocks and package boxes have their own rules.</summary>
sealed class ItemRule : IRule
{
    public int Order => 0;

    public void Apply(Design design)
    {
        // Option cards go into the same table with keys above 1110000, which the keys here must
        // not meet. The sale price is always in coins.
        foreach (var item in design.Sheet("items").Rows)
            design["table_item"].Add(item.Int("key"), item.Source)
                .Set("name_key", SheetTexts.Add(design, SheetTexts.ItemName, item))
                .Set("desc_key", SheetTexts.Add(design, SheetTexts.ItemText, item, "text_"))
                .Set("icon", item["id"])
                .Set("item_type", item["type"])
                .Set("type_key", item["link"])
                .Set("item_group", item["grade"])
                .Set("sell_type", Goods.Coin)
                .Set("sell_value", item["sell"]);
    }
}
