/*
 * Makes three linked things from each row of the sheet: a reward row with the contents, a box item
 * that points to it, and a shop offer that points to the box. Box and offer share the same name
 * and text.
 */
using Game;

namespace Content;

/// <summary>Shop packages: for each a box, the contents of the box, and the offer that sells it.</summary>
sealed class PackageRule : IRule
{
    /// <summary>
    /// Added to the key of the package: key 3 gives box 8400003, offer 5003 and name text
    /// 218400003. Offers of shop.csv go into the same table, so their keys must stay out of this
    /// range.
    /// </summary>
    const int FirstBox = 8400000, FirstOffer = 5000, OnceADayText = 131;

    public int Order => 10;

    public void Apply(Design design)
    {
        foreach (var package in design.Sheet("packages").Rows)
        {
            var box = FirstBox + package.Int("key");
            var name = SheetTexts.Add(design, SheetTexts.ItemName + FirstBox, package);
            var text = SheetTexts.Add(design, SheetTexts.ItemText + FirstBox, package, "text_");
            // Prizes.Add returns the key it was given, so the box and its reward row have the same
            // key.
            design["table_item"].Add(box, package.Source)
                .Set("name_key", name)
                .Set("desc_key", text)
                .Set("icon", package["id"])
                .Set("item_type", ItemTypes.FirstBox)
                .Set("type_key", Prizes.Add(design, box, package, Portion.All(package, "contents")))
                .Set("item_group", 2)
                .Set("sell_type", Goods.Coin)
                .Set("sell_value", 1000);
            ShopRule.Add(design, package, FirstOffer + package.Int("key"), Portion.One(package, "price"))
                .Set("name_key", name)
                .Set("desc_key", text)
                .Set("desc2_key", OnceADayText)
                .Set("image", package["id"])
                .Set("sell_type", CShopItemData.SellTypePackage)
                .Set("item_type", Goods.ItemOffer)
                .Set("type_key", box)
                .Set("item_value", 1)
                .Set("max_count", 1);
        }
    }
}
