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

    // Methods with a description read what must come next, and name it in the message if it is missing. Those with an
    // option read the value after that word if the word comes next, and otherwise return the default.

    public string Word(string description) => AtEnd ? throw Error($"{description} is missing") : words[next++];

    public string Word(string option, string defaultValue) => Take(option) ? Word(option) : defaultValue;

    /// <summary>Skips the given word if it comes next. Returns false if another one does.</summary>
    public bool Take(string word)
    {
        bool isNext = !AtEnd && words[next] == word;
        if (isNext) next++;
        return isNext;
    }

    /// <summary>True if the next word is a number. Six digits are a colour instead.</summary>
    public bool NumberFollows =>
        !AtEnd && IsNumber(words[next], out _) && !(words[next].Length == 6 && words[next].All(char.IsAsciiHexDigit));

    public float Number(string description)
    {
        var word = Word(description);
        return IsNumber(word, out float number) ? number : throw Error($"{description} is '{word}', not a number");
    }

    public Vector3 Vector(string description) => new(Number(description), Number(description), Number(description));

    public Vector3 Vector(string option, Vector3 defaultValue) => Take(option) ? Vector(option) : defaultValue;

    public Vector2 TwoNumbers(string description) => new(Number(description), Number(description));

    /// <summary>Reads the angles after "turn", in degrees; no rotation if they are missing.</summary>
    public Quaternion Turn() => Rotations.FromEuler(Vector("turn", default));

    public float Number(string option, float defaultValue) => Take(option) ? Number(option) : defaultValue;

    /// <summary>Reads the tags after "when" to the end of the line. All must be set; "!tag" must not be.</summary>
    public string[] When()
    {
        string[] tags = [];
        if (Take("when"))
        {
            if (AtEnd) throw Error("'when' needs a tag");
            tags = words[next..];
            next = words.Length;
        }
        return AtEnd ? tags : throw Error($"'{words[next]}' is not expected here");
    }

    static bool IsNumber(string word, out float number) =>
        float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out number);
}
