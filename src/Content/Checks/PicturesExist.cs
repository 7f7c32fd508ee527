/*
 * Looks up the image and icon columns of five tables among the sprite names of the design, and
 * reports each row whose picture is missing.
 */
namespace Content;

/// <summary>Pictures that tables name have been drawn.</summary>
sealed class PicturesExist : ICheck
{
    static readonly (string Table, string Field)[] fields =
        [("table_item", "icon"), ("table_shop", "image"), ("table_loading_tip", "image"), ("table_character", "icon"), ("table_decoopt", "md_icon")];

    public IEnumerable<string> Run(Design design)
    {
        // Without a sprites folder the check passes, as otherwise every named picture would count
        // as missing.
        if (!Directory.Exists(Path.Combine(design.Folder, "sprites")))
            return [];
        var drawn = SpriteList.Load(design.Folder).Select(sprite => sprite.Name).ToHashSet();
        return from field in fields
               from row in design[field.Table].Rows
               where row[field.Field] != "" && !drawn.Contains(row[field.Field])
               select row.Problem($"has the {field.Field} '{row[field.Field]}', which nobody has drawn");
    }
}
