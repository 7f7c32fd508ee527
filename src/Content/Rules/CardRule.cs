/*
 * Turns each row of the cards sheet into one item per grade. Apply picks the grades, and Add
 * writes the texts, the table_item row and the table_option_card row, which share one key. Amounts
 * are computed once per grade and used both in the texts and in the options.
 */
using System.Globalization;

namespace Content;

/// <summary>Option cards in all their grades. Special cards exist only in the highest one.</summary>
sealed class CardRule : IRule
{
    const int FirstKey = 1110000, KeysPerGrade = 10000, Grades = 6;

    /// <summary>In the order of their item types.</summary>
    static readonly string[] colours =
        ["red", "yellow", "blue", "special", "defender", "attacker", "longrange", "supporter"];

    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var card in design.Sheet("cards").Rows)
            for (var grade = card["colour"] == "special" ? Grades : 1; grade <= Grades; grade++)
                Add(design, card, grade);
    }

    static void Add(Design design, Row card, int grade)
    {
        // Card 5 at grade 3 gets 1110000 + 20000 + 5 = 1130005. Card keys must stay below
        // KeysPerGrade, or they run into the next grade.
        var key = FirstKey + (grade - 1) * KeysPerGrade + card.Int("key");
        // Grows evenly from low at grade 1 to high at grade 6: 10 to 30 gives 10 + 20 * 2 / 5 = 18
        // at grade 3.
        int Amount(int i)
        {
            var lowest = card.Int($"low{i}");
            var highest = card.Int($"high{i}");
            return lowest + (int)MathF.Round((highest - lowest) * (grade - 1) / (Grades - 1f));
        }
        // Only the text drops the sign and divides by "per"; the option keeps the raw amount. With
        // per 100, -150 reads 1.5.
        float DisplayedAmount(int i) => Math.Abs(Amount(i)) / MathF.Max(1, card.Int($"per{i}"));
        string FillIn(string field) =>
            string.Format(CultureInfo.InvariantCulture, card[field], DisplayedAmount(1), DisplayedAmount(2));

        design.AddText(SheetTexts.ItemName + key, card["ko"], card["en"], card.Source);
        design.AddText(SheetTexts.ItemText + key, FillIn("text_ko"), FillIn("text_en"), card.Source);
        design["table_item"].Add(key, card.Source)
            .Set("name_key", SheetTexts.ItemName + key)
            .Set("desc_key", SheetTexts.ItemText + key)
            .Set("icon", card["id"])
            .Set("item_type", ItemTypes.FirstCard + colours.Number(card["colour"], card))
            .Set("item_group", grade)
            .Set("sell_type", Goods.Coin)
            .Set("sell_value", 200 * grade * grade);
        var effects = new Effects(design);
        var row = design["table_option_card"].Add(key, card.Source);
        for (var i = 1; i <= 2; i++)
            row.Set($"start_type_{i}", effects.Number(card, "when", i))
                .Set($"target_{i}", effects.Number(card, "who", i))
                .Set($"option_type_{i}", card[$"what{i}"])
                .Set($"option_value_{i}", Amount(i));
    }
}
