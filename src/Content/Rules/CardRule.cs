using System.Globalization;

namespace Content;

/// <summary>Option cards in their grades. Special cards have only the highest one.</summary>
sealed class CardRule : IRule
{
    const int FirstKey = 1110000, KeysPerGrade = 10000, Grades = 6, FirstType = 11, Self = 1, Coin = 1;
    static readonly string[] colours = ["red", "yellow", "blue", "special", "defender", "attacker", "longrange", "supporter"];

    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var card in design.Sheet("cards").Rows)
            for (var grade = card["colour"] == "special" ? Grades : 1; grade <= Grades; grade++)
                Add(design, card, grade);
    }

    static void Add(Design design, Row card, int grade)
    {
        var key = FirstKey + (grade - 1) * KeysPerGrade + card.Int("key");
        var (low, high) = (card.Int("low"), card.Int("high"));
        var amount = low + (int)MathF.Round((high - low) * (grade - 1) / (Grades - 1f));
        var shown = (Math.Abs(amount) / card.Float("per")).ToString(CultureInfo.InvariantCulture);
        design.AddText(SheetTexts.ItemName + key, card["ko"], card["en"], card.Source);
        design.AddText(SheetTexts.ItemText + key, card["text_ko"].Replace("{0}", shown), card["text_en"].Replace("{0}", shown), card.Source);
        design["table_item"].Add(key, card.Source)
            .Set("name_key", SheetTexts.ItemName + key)
            .Set("desc_key", SheetTexts.ItemText + key)
            .Set("icon", card["id"])
            .Set("item_type", FirstType + colours.Number(card["colour"], card))
            .Set("item_group", grade)
            .Set("sell_type", Coin)
            .Set("sell_value", 200 * grade * grade);
        // A bonus against an attribute has no moment of its own: it counts in every attack.
        design["table_option_card"].Add(key, card.Source)
            .Set("start_type_1", card.Int("who") == Self ? 1 : 0)
            .Set("target_1", card["who"])
            .Set("option_type_1", card["what"])
            .Set("option_value_1", amount);
    }
}
