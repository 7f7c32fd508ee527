namespace Content;

/// <summary>Three creatures of one body plan make a deck set.</summary>
sealed class DeckSetRule : IRule
{
    public int Order => 0;

    public void Apply(Design design)
    {
        var effects = new Effects(design);
        foreach (var body in design.Sheet("bodies").Rows)
        {
            var key = body.Int("key");
            var (ko, en) = effects.Describe(body, false, false);
            design.AddText(SheetTexts.DeckSetText + key, ko, en, body.Source);
            design["table_setdeck"].Add(key, body.Source)
                .Set("name_key", SheetTexts.Add(design, SheetTexts.DeckSetName, body))
                .Set("desc_key", SheetTexts.DeckSetText + key)
                .Set("deck_cd", key)
                .Set("use_key_1", body["what1"])
                .Set("use_value_1", body["amount1"])
                .Set("use_key_2", body["what2"])
                .Set("use_value_2", body["amount2"]);
        }
    }
}
