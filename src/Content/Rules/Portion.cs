using System.Globalization;

namespace Content;

/// <summary>
/// An amount of something, written "water 3", and perhaps its chance ("water 3 50%") or its weight in a draw ("water 3
/// 5").
/// </summary>
readonly record struct Portion(string What, int Amount, int Chance = Portion.Always)
{
    public const int Always = 10000;

    /// <summary>The portions in a cell, which are parted by semicolons.</summary>
    public static IEnumerable<Portion> All(Row row, string field) =>
        row[field].Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).Select(text => Read(text, row));

    public static Portion One(Row row, string field) => Read(row[field], row);

    static Portion Read(string text, Row row)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return words.Length is 2 or 3 && Number(words[1]) is { } amount && (words.Length == 2 ? Always : Odds(words[2])) is { } chance
            ? new Portion(words[0], amount, chance)
            : throw new ContentException($"{row.Source}: '{text}' should read like \"water 3\" or \"water 3 50%\"");
    }

    static int? Odds(string word) => word.EndsWith('%') ? Number(word[..^1]) * Always / 100 : Number(word);

    static int? Number(string word) => int.TryParse(word, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : null;

    /// <summary>The key of an item named by its id in items.csv or by its key.</summary>
    public int Item(Design design, Row user) => Number(What) ?? design.Named("items", What, user).Int("key");
}
