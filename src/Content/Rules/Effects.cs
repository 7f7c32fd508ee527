using System.Globalization;

namespace Content;

/// <summary>Writes the descriptions of effects from the phrases in effects.csv and words.csv.</summary>
sealed class Effects(Design design)
{
    /// <param name="Amount">The text for the amount: a number, or a placeholder that the game fills in.</param>
    /// <param name="Duration">A phrase around the effect that says how long it lasts; null for none.</param>
    readonly record struct Part(Row? Trigger, Row Target, Row Effect, string Amount, Row? Duration = null)
    {
        public string ToText(string language)
        {
            var effect = Effect[language].Replace("{0}", Amount);
            return Duration is null ? effect : Duration[language].Replace("{1}", effect);
        }
    }

    /// <summary>
    /// Describes a leader skill, with placeholders that the game fills in: for the amounts that grow with the level
    /// or, if none does, for the duration.
    /// </summary>
    /// <param name="row">A row with the columns when, who, what and amount, each numbered 1 and 2.</param>
    /// <param name="isIncluded">Returns true for the effects, 1 or 2, to describe. Placeholders keep their
    /// numbers.</param>
    public (string Ko, string En) DescribeLeader(Row row, Func<int, bool> isIncluded)
    {
        var placeholders = 0;
        var anyAmountGrows = EffectIndices(row).Any(i => AmountGrows(row.Int($"amount{i}")));
        // "self" reads "it", which after "the whole team" or "the enemy" would refer to them
        var leader = EffectIndices(row).Any(i => row[$"who{i}"] is "team" or "enemy")
            ? FindWord(row, "gets", "leader")
            : null;
        var parts = EffectIndices(row).ToDictionary(i => i, CreatePart);
        return Describe([.. from part in parts where isIncluded(part.Key) select part.Value]);

        Part CreatePart(int i)
        {
            var trigger = FindWord(row, "when", row[$"when{i}"]);
            var target = row[$"who{i}"] == "self" && leader != null ? leader : FindWord(row, "who", row[$"who{i}"])!;
            var effect = FindEffect(row, i);
            var amount = AmountGrows(row.Int($"amount{i}")) ? $"{{{placeholders++}}}" : DisplayedAmount(row, i);
            var duration = !anyAmountGrows && DurationGrows(row, i) ? FindWord(row, "lasts", "longer") : null;
            return new(trigger, target, effect, amount, duration);
        }
    }

    /// <summary>Describes the effects of a deck set, which last for the whole battle.</summary>
    /// <param name="row">A row with the columns what and amount, each numbered 1 and 2.</param>
    public (string Ko, string En) DescribeSet(Row row, Row target) =>
        Describe([.. EffectIndices(row)
            .Select(i => new Part(null, target, FindEffect(row, i), DisplayedAmount(row, i)))]);

    /// <summary>Describes the effect of a decoration. The game fills in the amount.</summary>
    public (string Ko, string En) DescribeDecoration(Row row) =>
        Describe([new(null, FindWord(row, "gets", "builder")!,
            design.FindRequired("effects", row["what"], row), "{0}")]);

    /// <summary>Finds a row of words.csv; null for an empty id.</summary>
    public Row? FindWord(Row referrer, string kind, string id) => id == "" ? null
        : design.Sheet("words").Rows.FirstOrDefault(word => word["kind"] == kind && word["id"] == id)
            ?? throw new ContentException($"{referrer.Source}: {kind} cannot be '{id}'");

    /// <summary>Returns the game's number for the word in a column such as when1; 0 for an empty cell.</summary>
    public int WordNumber(Row row, string kind, int i) => FindWord(row, kind, row[$"{kind}{i}"])?.Int("number") ?? 0;

    /// <summary>True if an amount grows with the level. In small amounts, growth would not show.</summary>
    public static bool AmountGrows(int amount) => Math.Abs(amount) >= 10;

    /// <summary>True if a status effect lasts longer with the level. Those that open a round do not.</summary>
    public static bool DurationGrows(Row row, int i) =>
        row[$"what{i}"].StartsWith("buff_") && !row[$"when{i}"].StartsWith("first_");

    /// <summary>Returns the number by which an amount is divided for display, at least 1.</summary>
    public int Divisor(Row row, int i) => row[$"what{i}"] == "" ? 1 : Math.Max(1, FindEffect(row, i).Int("per"));

    static IEnumerable<int> EffectIndices(Row row) => Enumerable.Range(1, 2).Where(i => row[$"what{i}"] != "");

    Row FindEffect(Row row, int i) => design.FindRequired("effects", row[$"what{i}"], row);

    string DisplayedAmount(Row row, int i)
    {
        var amount = Math.Abs(row.Float($"amount{i}")) / Divisor(row, i);
        return amount.ToString(CultureInfo.InvariantCulture);
    }

    static (string Ko, string En) Describe(Part[] parts) =>
        (Sentences(parts, "ko", JoinKorean), Sentences(parts, "en", JoinEnglish));

    // Effects with the same trigger and the same target share a sentence.
    static string Sentences(Part[] parts, string language, Func<string, string, string> combine) => string.Join(' ',
        from part in parts
        group part.ToText(language) by (part.Trigger, part.Target) into same
        let words = new[] { same.Key.Trigger?[language], same.Key.Target[language], same.Aggregate(combine) }
        let sentence = string.Join(' ', words.Where(word => !string.IsNullOrEmpty(word))) + "."
        select char.ToUpperInvariant(sentence[0]) + sentence[1..]);

    // Words at the beginning of both are not repeated: "is immune to stuns and charms".
    static string JoinEnglish(string first, string second)
    {
        var words = second.Split(' ');
        var shared = first.Split(' ').Zip(words).TakeWhile(pair => pair.First == pair.Second).Count();
        return $"{first} and {string.Join(' ', words[shared..])}";
    }

    // 받는다 becomes 받고, 오른다 becomes 오르고.
    static string JoinKorean(string first, string second)
    {
        var stem = first.EndsWith("는다", StringComparison.Ordinal)
            ? first[..^2]
            : first[..^2] + Game.Hangul.RemoveFinalConsonant(first[^2]);
        return $"{stem}고 {second}";
    }
}
