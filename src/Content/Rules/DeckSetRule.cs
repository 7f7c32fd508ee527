/*
 * Writes table_setdeck from two sheets through the same Add. A row of bodies is a set of its own,
 * with its key as the code and "deck" as the target; a row of deck_sets names its code, target and
 * exclusion itself. Keys must differ across both sheets, because they form the same text keys.
 */
namespace Content;

/// <summary>Deck sets: bonuses for three creatures of one body plan, and those of deck_sets.csv.</summary>
sealed class DeckSetRule : IRule
{
    public int Order => 0;

    public void Apply(Design design)
    {
        foreach (var body in design.Sheet("bodies").Rows)
            Add(design, body, body.Int("key"), "deck", "");
        foreach (var set in design.Sheet("deck_sets").Rows)
        {
            // The line column holds a creature's id, of which only the line counts: key 101234
            // gives 101.
            var code = set["line"] != ""
                ? Monster.FindRequired(design, set["line"], set).LineKey
                : design.FindRequired("bodies", set["body"], set).Int("key");
            Add(design, set, code, set["gets"], set["except"]);
        }
    }

    static void Add(Design design, Row set, int code, string gets, string except)
    {
        var key = set.Int("key");
        var effects = new Effects(design);
        // "gets" must not be empty, since FindWord returns null for that. An empty "except" is
        // allowed and becomes 0.
        var target = effects.FindWord(set, "gets", gets)!;
        var exclusion = effects.FindWord(set, "except", except);
        var (ko, en) = effects.DescribeSet(set, target);
        design.AddText(SheetTexts.DeckSetText + key,
            $"{ko} {exclusion?["ko"]}".TrimEnd(), $"{en} {exclusion?["en"]}".TrimEnd(), set.Source);
        design["table_setdeck"].Add(key, set.Source)
            .Set("name_key", SheetTexts.Add(design, SheetTexts.DeckSetName, set))
            .Set("desc_key", SheetTexts.DeckSetText + key)
            .Set("deck_cd", code)
            .Set("ex_key", exclusion?.Int("number") ?? 0)
            .Set("use_cha", target["number"])
            .Set("use_key_1", set["what1"])
            .Set("use_value_1", set["amount1"])
            .Set("use_key_2", set["what2"])
            .Set("use_value_2", set["amount2"]);
    }
}
