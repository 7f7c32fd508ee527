using System.Globalization;
using System.Text.RegularExpressions;
using Engine;

namespace Game;

public static partial class CommonUtil
{
    /// <summary>Returns one of two texts, for the few that are needed before the string table is loaded.</summary>
    public static string ByLanguage(string korean, string english) =>
        Device.Language == Language.Korean ? korean : english;

    /// <summary>Returns a text of the string table with its placeholders filled in.</summary>
    public static string Format(int key, params object[] args) =>
        ChoosePlurals(Hangul.ChooseParticles(string.Format(CultureInfo.InvariantCulture, TableManager.GetString(key), args)));

    /// <summary>Replaces "(s)" in words such as "day(s)", depending on the number before the word.</summary>
    public static string ChoosePlurals(string text) =>
        !text.Contains("(s)") ? text : AfterOne().Replace(text, "").Replace("(s)", "s");

    [GeneratedRegex(@"(?<=(?<![\d,.])1 [A-Za-z ]+)\(s\)")]
    private static partial Regex AfterOne();
}
