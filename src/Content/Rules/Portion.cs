using System.Globalization;

namespace Content;

/// <summary>
/// An amount of something, such as "water 3". A third word is its chance ("water 3 50%") or its weight in a draw
/// ("water 3 5").
/// </summary>
readonly record struct Portion(string Id, int Amount, int Chance = Portion.Always)
{
    /// <summary>The chance of something that is always given. Chances are in 1/10000.</summary>
    public const int Always = 10000;

    /// <summary>Reads the portions in a cell, which are separated by semicolons.</summary>
    public static IEnumerable<Portion> ReadAll(Row row, string field) =>
        row[field]
            .Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            .Select(text => Parse(text, row));

    public static Portion Read(Row row, string field) => Parse(row[field], row);

    static Portion Parse(string text, Row row)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var amount = words.Length is 2 or 3 ? ReadNumber(words[1]) : null;
        var chance = words.Length == 3 ? ReadChance(words[2]) : Always;
        return amount != null && chance != null
            ? new Portion(words[0], amount.Value, chance.Value)
            : throw new ContentException($"{row.Source}: '{text}' must look like \"water 3\" or \"water 3 50%\"");
    }

    static int? ReadChance(string word) =>
        word.EndsWith('%') ? ReadNumber(word[..^1]) * Always / 100 : ReadNumber(word);

    static int? ReadNumber(string word) =>
        int.TryParse(word, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : null;

    /// <summary>Returns the key of the item, which is named by its key or by its id in items.csv.</summary>
    public int ItemKey(Design design, Row referrer) =>
        ReadNumber(Id) ?? design.FindRequired("items", Id, referrer).Int("key");
}
