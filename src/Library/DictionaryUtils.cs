/*
 * Looks up a loosely typed value by key and converts it to the type the caller names. The numeric
 * and date readers share Value, while text is cast directly, so a stored non-string makes
 * stringValue throw.
 */
using System.Globalization;
using Game;

namespace Library;

/// <summary>Reads typed values by name. A missing one is 0, an empty text or, for a date, null.</summary>
public static class DictionaryUtils
{
    public static int intValue(IReadOnlyDictionary<string, object?> dictionary, string key) =>
        Value<int>(dictionary, key);
    public static float floatValue(IReadOnlyDictionary<string, object?> dictionary, string key) =>
        Value<float>(dictionary, key);
    public static double doubleValue(IReadOnlyDictionary<string, object?> dictionary, string key) =>
        Value<double>(dictionary, key);
    public static string stringValue(IReadOnlyDictionary<string, object?> dictionary, string key) =>
        (string?)dictionary.GetValueOrDefault(key) ?? "";
    public static DateTime? dateTimeValue(IReadOnlyDictionary<string, object?> dictionary, string key) =>
        dictionary.ContainsKey(key) ? Value<DateTime>(dictionary, key) : null;

    /// <summary>
    /// A stored null counts as missing. The invariant culture makes the text "1.5" read as 1.5 on
    /// every device; text that doesn't parse throws.
    /// </summary>
    static T Value<T>(IReadOnlyDictionary<string, object?> dictionary, string key) where T : struct =>
        dictionary.GetValueOrDefault(key) is { } value ? (T)Convert.ChangeType(value, typeof(T), CultureInfo.InvariantCulture) : default;
}
