/*
 * Writes each decoration as a row of table_decoopt with a generated description. One text serves
 * both as the description and as the text of the bonus, and the id names both the model file and
 * the icon.
 */
namespace Content;

/// <summary>Decorations of the territory, with the bonus that they give to their builder's creatures.</summary>
sealed class DecorationRule : IRule
{
    static readonly string[] payments = ["", "coin", "kolva", "mana", "heart"];

    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var decoration in design.Sheet("decorations").Rows)
        {
            var key = decoration.Int("key");
            // The text keeps "{0}" in place of the amount, which goes only into use_value_1. The
            // word "builder" of kind "gets" must exist in words.csv, or this throws.
            var (ko, en) = new Effects(design).DescribeDecoration(decoration);
            design.AddText(SheetTexts.DecorationText + key, ko, en, decoration.Source);
            design["table_decoopt"].Add(key, decoration.Source)
                .Set("name_key", SheetTexts.Add(design, SheetTexts.DecorationName, decoration))
                .Set("desc_key", SheetTexts.DecorationText + key)
                .Set("deco_group", decoration["group"])
                .Set("md_file", decoration["id"])
                .Set("md_icon", decoration["id"])
                .Set("use_opt_desc_key", SheetTexts.DecorationText + key)
                .Set("use_key_1", decoration["what"])
                .Set("use_value_1", decoration["amount"])
                .Set("price_type", payments.NumberOf(decoration["pay"], decoration))
                .Set("price_value", decoration["price"]);
        }
    }
}
