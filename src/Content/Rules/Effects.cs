using System.Globalization;

namespace Content;

/// <summary>Describes effects in words, put together from effects.csv and words.csv.</summary>
sealed class Effects(Design design)
{
    readonly record struct Part(string When, string Who, Row Effect, int Amount);

    /// <param name="row">A row with the columns what1, amount1, what2, amount2 and, if there are any, when and who.</param>
    /// <param name="grows">The amounts are filled in by the game, at the level reached.</param>
    public (string Ko, string En) Describe(Row row, bool grows, bool triggered)
    {
        var parts = new[] { 1, 2 }.Where(i => row[$"what{i}"] != "").Select(i => new Part(
            triggered ? row[$"when{i}"] : "", triggered ? row[$"who{i}"] : "",
            design.Named("effects", row[$"what{i}"], row), row.Int($"amount{i}"))).ToList();
        return (Sentence(parts, "ko", grows), Sentence(parts, "en", grows));
    }

    /// <summary>The text with the letter that a line begins with.</summary>
    public static string Capital(string text) => text == "" ? "" : char.ToUpperInvariant(text[0]) + text[1..];

    /// <summary>Small amounts would not show their growth and stay as they are.</summary>
    public static bool Grows(int amount) => Math.Abs(amount) >= 10;

    /// <summary>What an amount is divided by when it is shown.</summary>
    public int Per(Row row, string what) => row[what] == "" ? 1 : Math.Max(1, design.Named("effects", row[what], row).Int("per"));

    string Sentence(List<Part> parts, string language, bool grows)
    {
        var filled = 0;
        var text = "";
        foreach (var part in parts)
        {
            var same = text != "" && part.When == parts[0].When && part.Who == parts[0].Who;
            var subject = same ? "" : string.Join(" - ", new[] { Word("when", part.When), Word("who", part.Who) }.Where(word => word != ""));
            var amount = grows && Grows(part.Amount)
                ? $"{{{filled++}}}"
                : (Math.Abs(part.Amount) / MathF.Max(1, part.Effect.Int("per"))).ToString(CultureInfo.InvariantCulture);
            text += (text == "" ? "" : same ? ", " : "\n") + (subject == "" ? "" : subject + ": ") + part.Effect[language].Replace("{0}", amount);
        }
        return Capital(text);

        string Word(string kind, string id) => design.Sheet("words").Rows.FirstOrDefault(word => word["kind"] == kind && word["id"] == id)?[language] ?? "";
    }
}
