/*
 * Writes one row per recipe, with its materials in numbered fields.
 */
namespace Content;

/// <summary>The recipes of the workshop. A recipe has the key of the item that it makes.</summary>
sealed class RecipeRule : IRule
{
    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var recipe in design.Sheet("recipes").Rows)
        {
            // The made item must be given by its id, whereas a material may also be given by its
            // key. As the item's key becomes the row's key, an item can have one recipe.
            var item = design.FindRequired("items", recipe["id"], recipe).Int("key");
            var row = design["table_recipe"].Add(item, recipe.Source)
                .Set("make_item", item)
                .Set("make_count", recipe["count"])
                .Set("make_time", recipe["seconds"])
                .Set("cost_type", Goods.Coin)
                .Set("cost_value", recipe["price"]);
            var slot = 0;
            foreach (var material in Portion.ReadAll(recipe, "materials"))
            {
                // Fields count from 1, and a cell without materials sets none.
                slot++;
                row.Set($"material_key_{slot}", material.ItemKey(design, recipe))
                    .Set($"material_value_{slot}", material.Amount);
            }
        }
    }
}
