/*
 * Compares the Korean and English column of each row in the string table, reporting a row when
 * either is empty, or else when Arguments finds different placeholder numbers in them.
 */
using System.Text.RegularExpressions;

namespace Content;

/// <summary>Checks that every text exists in Korean and English, and that both have the same placeholders.</summary>
sealed partial class TextsAreTranslated : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        foreach (var text in design["table_string"].Rows)
        {
            var ko = text["ko_KR"];
            var en = text["en_US"];
            if (ko == "" || en == "")
                yield return $"{text.Source}: text {text["key"]} is missing in Korean or English";
            else if (Arguments(ko) != Arguments(en))
                yield return $"{text.Source}: text {text["key"]} has {{{Arguments(ko)}}} in Korean and {{{Arguments(en)}}} in English";
        }
    }

    /// <summary>
    /// Sorted and without repeats, so word order and repetition may differ: "{1} of {0}, {1}" gives
    /// "0,1".
    /// </summary>
    static string Arguments(string text) =>
        string.Join(',', Argument().Matches(text).Select(m => m.Groups[1].Value).Distinct().Order());

    /// <summary>
    /// Captures only the digit, so a format may differ: "{0:N0}" counts as 0.
    /// </summary>
    [GeneratedRegex(@"\{(\d)[^}]*\}")]
    private static partial Regex Argument();
}
