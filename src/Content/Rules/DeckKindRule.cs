namespace Content;

/// <summary>Territory decks for sale, with the conditions that their creatures must meet.</summary>
sealed class DeckKindRule : IRule
{
    const int FirstOffer = 40000;
    static readonly string[] classes = ["", "defender", "attacker", "longrange", "supporter"];
    static readonly string[] attributes = ["", "fire", "water", "wood", "light", "dark"];

    public int Order => 10;

    public void Apply(Design design)
    {
        foreach (var kind in design.Sheet("deck_kinds").Rows)
        {
            var name = SheetTexts.Add(design, SheetTexts.DeckKindName, kind);
            var text = SheetTexts.Add(design, SheetTexts.DeckKindText, kind, "text_");
            var offer = FirstOffer + kind.Int("key");
            ShopRule.Add(design, kind, offer, Portion.One(kind, "price"))
                .Set("name_key", name)
                .Set("desc_key", text)
                .Set("item_type", Goods.DeckOffer)
                .Set("type_key", kind["key"])
                .Set("item_value", 1)
                .Set("max_count", 1);
            // fields that end with "ctrl": 0 admits only this class, attribute or grade, and 1 all others;
            // but for a grade, 1 admits this and higher ones, and 2 lower ones
            var grade = kind["grade"];
            design["table_deckshop"].Add(kind.Int("key"), kind.Source)
                .Set("name_key", name)
                .Set("desc_key", text)
                .Set("deck_cost", kind["cost"])
                .Set("class_type", classes.Number(kind["class"].TrimStart('!'), kind))
                .Set("class_ctrl", kind["class"].StartsWith('!') ? 1 : 0)
                .Set("grade", grade.TrimEnd('+', '-'))
                .Set("grade_ctrl", grade.EndsWith('+') ? 1 : grade.EndsWith('-') ? 2 : 0)
                .Set("attribute_type", attributes.Number(kind["attribute"].TrimStart('!'), kind))
                .Set("attribute_ctrl", kind["attribute"].StartsWith('!') ? 1 : 0)
                .Set("deck_opt", kind["what"])
                .Set("deck_opt_value", kind["amount"])
                .Set("tabel_shop_key", offer);
        }
    }
}
