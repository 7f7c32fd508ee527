using System.Globalization;
using System.Numerics;
using Engine;

namespace Content.Models;

/// <summary>
/// Reads the words of one line from left to right. "#" starts a comment. Of alternatives such as "a/b/c", only the
/// word for the given age is used.
/// </summary>
sealed class TokenReader(string source, string line, int age = 0)
{
    readonly string[] words =
        [.. line
            .Split('#')[0]
            .Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)
            .Select(word => word.Split('/').Take(age + 1).Last())];
    int next;

    /// <summary>The file and the number of the line.</summary>
    public string Source => source;
    public bool IsEmpty => words.Length == 0;
    public bool AtEnd => next == words.Length;
    public bool Indented { get; } = line.Length > 0 && char.IsWhiteSpace(line[0]);

    /// <summary>Returns a reader for each line of a file that contains words.</summary>
    /// <param name="name">The name of the file in messages.</param>
    public static IEnumerable<TokenReader> Open(string path, string name, int age = 0) =>
        File.ReadLines(path)
            .Select((line, i) => new TokenReader($"{name}:{i + 1}", line, age))
            .Where(reader => !reader.IsEmpty);

    public ContentException Error(string message) => new($"{source}: {message}");

    // Methods with a description read what must come next, and name it in the message if it is missing. ReadOption
    // reads the value after the given word if that word comes next, and otherwise returns the default.

    public string ReadWord(string description) => AtEnd ? throw Error($"{description} is missing") : words[next++];

    public string ReadOption(string option, string defaultValue) => TryTake(option) ? ReadWord(option) : defaultValue;

    /// <summary>Skips the given word if it comes next. Returns false if another one does.</summary>
    public bool TryTake(string word)
    {
        bool isNext = !AtEnd && words[next] == word;
        if (isNext) next++;
        return isNext;
    }

    /// <summary>True if the next word is a number. Six digits are a colour instead.</summary>
    public bool NumberFollows =>
        !AtEnd && IsNumber(words[next], out _) && !(words[next].Length == 6 && words[next].All(char.IsAsciiHexDigit));

    public float ReadNumber(string description)
    {
        var word = ReadWord(description);
        return IsNumber(word, out float number) ? number : throw Error($"{description} is '{word}', not a number");
    }

    public Vector3 ReadVector(string description) =>
        new(ReadNumber(description), ReadNumber(description), ReadNumber(description));

    public Vector3 ReadOption(string option, Vector3 defaultValue) =>
        TryTake(option) ? ReadVector(option) : defaultValue;

    public Vector2 ReadVector2(string description) => new(ReadNumber(description), ReadNumber(description));

    /// <summary>Reads the angles after "turn", in degrees; no rotation if they are missing.</summary>
    public Quaternion ReadRotation() => Rotations.FromEuler(ReadOption("turn", Vector3.Zero));

    public float ReadOption(string option, float defaultValue) => TryTake(option) ? ReadNumber(option) : defaultValue;

    /// <summary>Reads the tags after "when" to the end of the line. All must be set; "!tag" must not be.</summary>
    public string[] ReadTags()
    {
        string[] tags = [];
        if (TryTake("when"))
        {
            if (AtEnd) throw Error("'when' needs a tag");
            tags = words[next..];
            next = words.Length;
        }
        ExpectEnd();
        return tags;
    }

    /// <summary>Reports an error if there are more words on the line.</summary>
    public void ExpectEnd()
    {
        if (!AtEnd) throw Error($"'{words[next]}' is not expected here");
    }

    static bool IsNumber(string word, out float number) =>
        float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out number);
}
