/*
 * Collects the image names from the listed columns and the banners of shop packages, and reports
 * those without a sprite of that name.
 */
using Game;

namespace Content;

/// <summary>Checks that all images named in the tables exist.</summary>
sealed class ImagesExist : ICheck
{
    static readonly (string Table, string Field)[] fields =
        [("table_item", "icon"), ("table_shop", "image"), ("table_decoopt", "md_icon")];

    public IEnumerable<string> Run(Design design)
    {
        // Without a sprites folder there is nothing to compare with, and all images would be
        // reported.
        if (!Directory.Exists(Path.Combine(design.Folder, "sprites")))
            return [];
        var drawn = SpriteList.Load(design.Folder).Select(sprite => sprite.Name).ToHashSet();
        // An empty cell means no image and passes.
        var named = from field in fields
                    from row in design[field.Table].Rows
                    where row[field.Field] != ""
                    select (Row: row, Use: field.Field, Name: row[field.Field]);
        // A package needs a second drawing besides its image: "gems" also requires "gems_banner".
        var banners = design["table_shop"].Rows
            .Where(offer => offer.Int("sell_type") == CShopItemData.SellTypePackage)
            .Select(offer => (Row: offer, Use: "banner", Name: offer["image"] + "_banner"));
        return named.Concat(banners)
            .Where(image => !drawn.Contains(image.Name))
            .Select(image => image.Row.Problem($"has the {image.Use} '{image.Name}', which has no drawing"));
    }
}
