using System.Globalization;

namespace Content;

/// <summary>Methods with which the rules read the compact sheets.</summary>
static class SheetExtensions
{
    static readonly string[] attributes = ["none", "fire", "water", "wood", "light", "dark"];
    static readonly string[] rarities = ["", "normal", "special", "unique"];

    /// <summary>Finds the row with this id, and throws if there is none.</summary>
    /// <param name="referrer">The row that contains the id. The error message names its file and line.</param>
    public static Row FindRequired(this Design design, string sheet, string id, Row referrer) =>
        design.Sheet(sheet).Rows.FirstOrDefault(row => row["id"] == id)
        ?? throw new ContentException($"{referrer.Source}: there is no '{id}' in {sheet}.csv");

    public static int Attribute(this Row row) => attributes.NumberOf(row["attribute"], row);

    public static int Rarity(this Row row) => rarities.NumberOf(row["rarity"], row);

    public static string[] Words(this Row row, string field) =>
        row[field].Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Returns one of several numbers in a cell, counted from 1.</summary>
    public static int NumberAt(this Row row, string field, int position) =>
        int.TryParse(row.Words(field).ElementAtOrDefault(position - 1), CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new ContentException($"{row.Source}: {field} needs a whole number at position {position}");

    /// <summary>Returns the key of the item with this id.</summary>
    public static int ItemKey(this Design design, string id) =>
        design.Sheet("items").Rows.FirstOrDefault(item => item["id"] == id)?.Int("key")
            ?? throw new ContentException($"there is no '{id}' in items.csv");

    /// <summary>Returns the index of a word in the list, which is the number that the game uses for it.</summary>
    public static int NumberOf(this string[] words, string word, Row referrer) =>
        Array.IndexOf(words, word) is >= 0 and var number
            ? number
            : throw new ContentException(
                $"{referrer.Source}: '{word}' must be one of {string.Join(", ", words.Where(w => w != ""))}");
}
