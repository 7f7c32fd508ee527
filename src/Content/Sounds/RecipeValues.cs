using System.Globalization;

namespace Content.Sounds;

/// <summary>
/// Reads the values in a line of a recipe. An invalid one throws a <see cref="FormatException"/> with a message for
/// the recipe's author.
/// </summary>
static class RecipeValues
{
    // notes such as F#5 contain the comment sign too: only a word that begins with it starts a comment
    public static string[] Split(string line) =>
        [.. line.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).TakeWhile(word => word[0] != '#')];

    /// <summary>Returns a value of a line whose first word is its name.</summary>
    public static string Word(string[] words, int index) => index < words.Length
        ? words[index] : throw new FormatException($"{words[0]} needs {index} value{(index > 1 ? "s" : "")}");

    public static float Number(string[] words, int index) => Number(Word(words, index));

    public static float Number(string text) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out float value) && float.IsFinite(value)
            ? value
            : throw new FormatException($"{text} is not a number");

    public static float Positive(string text) =>
        Number(text) is var value and > 0 ? value : throw new FormatException($"{text} is not above 0");

    public static (string Key, string Value) Setting(string word) => word.Split('=') is [var key, var value]
        ? (key, value) : throw new FormatException($"{word} is not of the form name=value");
}
