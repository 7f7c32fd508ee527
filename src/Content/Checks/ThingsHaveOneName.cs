using System.Text.RegularExpressions;

namespace Content;

/// <summary>
/// What has one name in Korean is not called by a part of its name elsewhere in English, as "Power" and "Battle power"
/// are.
/// </summary>
sealed partial class ThingsHaveOneName : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        var templates = Directory
            .EnumerateFiles(Path.Combine(design.Folder, "Prefabs"), "*.xml", SearchOption.AllDirectories)
            .Order(StringComparer.Ordinal)
            .SelectMany(file => InBoth().Matches(File.ReadAllText(file)).Select(words =>
                (Korean: words.Groups[1].Value, English: words.Groups[2].Value,
                    Source: $"content/{Build.Relative(design.Folder, file)}:1")));
        var texts = design["table_string"].Rows.Select(static row =>
            (Korean: row["ko_KR"], English: row["en_US"], Source: $"{row.Source}"));
        return from name in templates.Concat(texts).GroupBy(static one => one.Korean)
               let ways = name.DistinctBy(static one => one.English).ToList()
               from one in ways
               from other in ways
               where !one.English.Equals(other.English, StringComparison.OrdinalIgnoreCase) && Contains(other.English, one.English)
               select $"{one.Source}: {one.Korean} is \"{one.English}\" here and \"{other.English}\" in {other.Source}";
    }

    /// <summary>Whole words, so that one and many may differ.</summary>
    static bool Contains(string name, string part) => $" {name} ".Contains($" {part} ", StringComparison.OrdinalIgnoreCase);

    [GeneratedRegex("\"@([^\"|]+)\\|([^\"]+)\"")]
    private static partial Regex InBoth();
}
