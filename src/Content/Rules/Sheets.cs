namespace Content;

/// <summary>What the rules share when they read the compact sheets.</summary>
static class Sheets
{
    static readonly string[] attributes = ["none", "fire", "water", "wood", "light", "dark"];
    static readonly string[] rarities = ["", "normal", "special", "unique"];

    /// <summary>The row with this word in its column "id".</summary>
    public static Row Named(this Design design, string sheet, string id, Row user) =>
        design.Sheet(sheet).Rows.FirstOrDefault(row => row["id"] == id)
        ?? throw new ContentException($"{user.Source}: there is no '{id}' in {sheet}.csv");

    public static int Attribute(this Row row) => Number(attributes, row, "attribute");

    public static int Rarity(this Row row) => Number(rarities, row, "rarity");

    public static string[] Words(this Row row, string field) => row[field].Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>The key of the item with this picture, 0 while there is none.</summary>
    public static int ItemWithIcon(this Design design, string icon) =>
        design["table_item"].Rows.FirstOrDefault(item => item["icon"] == icon)?.Int("key") ?? 0;

    static int Number(string[] words, Row row, string field) =>
        Array.IndexOf(words, row[field]) is >= 0 and var number
            ? number
            : throw new ContentException($"{row.Source}: {field} cannot be '{row[field]}'");
}
