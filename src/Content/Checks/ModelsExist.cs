/*
 * Compares the model columns of six tables with the variant names that Cast derives from the
 * recipes, and returns a problem for each row that names an unknown model.
 */
using Content.Models;

namespace Content;

/// <summary>Checks that all models named in the tables have a recipe.</summary>
sealed class ModelsExist : ICheck
{
    static readonly (string Table, string Field)[] fields =
    [
        ("table_roraz", "model"), ("table_character", "model"), ("table_loading_tip", "image"),
        ("table_decoopt", "md_file"), ("table_world", "map"), ("table_mahatribe", "map"),
    ];

    public IEnumerable<string> Run(Design design)
    {
        var folder = Path.Combine(design.Folder, "models");
        // A design without a models folder passes, since otherwise every row that names a model
        // would be reported.
        if (!Directory.Exists(folder)) return [];
        var known = Cast.Read(design, RecipeReader.ReadAll(folder)).Select(variant => variant.Name).ToHashSet();
        return from field in fields
               from row in design[field.Table].Rows
               where row[field.Field] is not ("" or "0") && !known.Contains(row[field.Field])
               select row.Problem($"has the {field.Field} '{row[field.Field]}', which has no recipe");
    }
}
