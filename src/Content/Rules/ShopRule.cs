/*
 * Writes an offer in two steps: what it gives and costs, then its name and description.
 * PackageRule uses the static Add for its own offers.
 */
namespace Content;

/// <summary>The offers of shop.csv. An offer without a name has the name of its item.</summary>
sealed class ShopRule : IRule
{
    const int Unlimited = 999;

    /// <summary>
    /// Names are copied from table_item, so the rules that fill it, such as MonsterRule with order
    /// 0, have to come first.
    /// </summary>
    public int Order => 10;

    public void Apply(Design design)
    {
        foreach (var offer in design.Sheet("shop").Rows)
        {
            var gives = Portion.Read(offer, "gives");
            var row = Add(design, offer, offer.Int("key"), Portion.Read(offer, "price"))
                .Set("sell_type", offer["sell"])
                .Set("image", offer["image"])
                .Set("item_value", gives.Amount)
                .Set("max_count", offer["limit"] == "" ? Unlimited : offer["limit"]);
            // "draw 10" ends in the second branch, with 10 as item_value and the column "draw" as
            // type_key.
            if (Goods.Find(gives.Id) is { } goods)
                row.Set("item_type", goods.RewardType);
            else if (gives.Id == "draw")
                row.Set("item_type", Goods.AnyCreature).Set("type_key", offer["draw"]);
            else
                row.Set("item_type", Goods.ItemOffer).Set("type_key", gives.ItemKey(design, offer));

            if (design["table_item"].Find(row.Int("type_key")) is { } item)
                row.Set("name_key", item["name_key"]).Set("desc_key", item["desc_key"]);
            // Has to follow the lookup above, because it replaces the item's name. The item's
            // description stays.
            if (offer["ko"] != "")
                row.Set("name_key", SheetTexts.Add(design, SheetTexts.ShopName, offer));
        }
    }

    /// <summary>
    /// The price must be one of the Goods, not an item.
    /// </summary>
    public static Row Add(Design design, Row offer, int key, Portion price) =>
        design["table_shop"].Add(key, offer.Source)
            .Set("price_type", Goods.FindRequired(price.Id, offer).PriceType)
            .Set("price_value", price.Amount);
}
