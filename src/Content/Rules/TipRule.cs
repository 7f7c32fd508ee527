/*
 * Copies each row of the tips sheet to table_loading_tip under the same key, storing its words as
 * a text that the row refers to by key.
 */
namespace Content;

/// <summary>The tips on the loading page.</summary>
sealed class TipRule : IRule
{
    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var tip in design.Sheet("tips").Rows)
            design["table_loading_tip"].Add(tip.Int("key"), tip.Source)
                .Set("type", tip["where"])
                .Set("image", tip["speaker"])
                .Set("text_key", SheetTexts.Add(design, SheetTexts.Tip, tip));
    }
}
