using System.Globalization;
using System.Text.RegularExpressions;
using Engine;

namespace Game;

public static partial class CommonUtil
{
    /// <summary>For the few texts that are needed before the string table is there.</summary>
    public static string ByLanguage(string korean, string english) => Device.Language == Language.Korean ? korean : english;

    /// <summary>A text of the string table with its places filled in.</summary>
    public static string Format(int key, params object[] args) =>
        ChoosePlurals(Hangul.ChooseParticles(string.Format(CultureInfo.InvariantCulture, TableManager.GetString(key), args)));

    /// <summary>A word such as "day(s)" follows the number before it.</summary>
    public static string ChoosePlurals(string text) => !text.Contains("(s)") ? text : AfterOne().Replace(text, "").Replace("(s)", "s");

    [GeneratedRegex(@"(?<=(?<![\d,.])1 [A-Za-z ]+)\(s\)")]
    private static partial Regex AfterOne();
}
