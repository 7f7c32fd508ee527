using System.Text.RegularExpressions;

namespace Content;

/// <summary>
/// Finds Korean texts with two English versions of which one contains the other, such as "Power" and "Battle power".
/// </summary>
sealed partial class TranslationsAreConsistent : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        var templates = Directory
            .EnumerateFiles(Path.Combine(design.Folder, "Prefabs"), "*.xml", SearchOption.AllDirectories)
            .Order(StringComparer.Ordinal)
            .SelectMany(file => InlineTexts().Matches(File.ReadAllText(file)).Select(words =>
                (Korean: words.Groups[1].Value, English: words.Groups[2].Value,
                    Source: $"content/{Build.Relative(design.Folder, file)}:1")));
        var texts = design["table_string"].Rows.Select(static row =>
            (Korean: row["ko_KR"], English: row["en_US"], Source: $"{row.Source}"));
        return from name in templates.Concat(texts).GroupBy(static one => one.Korean)
               let versions = name.DistinctBy(static one => one.English).ToList()
               from one in versions
               from other in versions
               where !one.English.Equals(other.English, StringComparison.OrdinalIgnoreCase)
                   && Contains(other.English, one.English)
               select $"{one.Source}: {one.Korean} is \"{one.English}\" here and \"{other.English}\" in {other.Source}";
    }

    /// <summary>True if the name contains the part as whole words: "Coins" does not contain "Coin".</summary>
    static bool Contains(string name, string part) =>
        $" {name} ".Contains($" {part} ", StringComparison.OrdinalIgnoreCase);

    [GeneratedRegex("\"@([^\"|]+)\\|([^\"]+)\"")]
    private static partial Regex InlineTexts();
}
