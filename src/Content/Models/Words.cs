/*
 * Splits a line into words and hands them out through a cursor that only moves forward, so callers
 * must ask for values in the order in which they are written. Word, Take and When move the cursor,
 * and the readers of numbers and vectors go through them. A missing or malformed word throws a
 * ContentException that starts with the source of the line.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Content.Models;

/// <summary>The words of one authored line, read from left to right. "#" starts a remark; of "a/b/c" counts the one for the age.</summary>
sealed class Words(string source, string line, int age = 0)
{
    /// <summary>
    /// Ages past the last alternative use the last one: "a/b/c" gives b at age 1 and c from age 2
    /// on.
    /// </summary>
    readonly string[] words =
        [.. line
            .Split('#')[0]
            .Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)
            .Select(word => word.Split('/').Take(age + 1).Last())];
    int next;

    /// <summary>File and line.</summary>
    public string Source => source;
    public bool IsEmpty => words.Length == 0;
    public bool AtEnd => next == words.Length;
    public bool Indented { get; } = line.Length > 0 && char.IsWhiteSpace(line[0]);

    /// <summary>
    /// Lines are numbered from 1 before the empty ones are dropped, so the numbers in messages
    /// match the file.
    /// </summary>
    public static IEnumerable<Words> In(string path, string name, int age = 0) =>
        File.ReadLines(path).Select((line, i) => new Words($"{name}:{i + 1}", line, age)).Where(w => !w.IsEmpty);

    public ContentException Error(string message) => new($"{source}: {message}");

    public string Word(string what) => AtEnd ? throw Error($"{what} is missing") : words[next++];

    /// <summary>
    /// The option also serves as the name of the value in the error if the line ends right after
    /// it.
    /// </summary>
    public string Word(string option, string otherwise) => Take(option) ? Word(option) : otherwise;

    public bool Take(string word)
    {
        bool there = !AtEnd && words[next] == word;
        if (there) next++;
        return there;
    }

    /// <summary>Six digits are a colour.</summary>
    public bool NumberFollows =>
        !AtEnd && IsNumber(words[next], out _) && !(words[next].Length == 6 && words[next].All(char.IsAsciiHexDigit));

    public float Number(string what)
    {
        var word = Word(what);
        return IsNumber(word, out float number) ? number : throw Error($"{what} is '{word}', not a number");
    }

    /// <summary>
    /// C# evaluates arguments from left to right, so the three words are read in order.
    /// </summary>
    public Vector3 Vector(string what) => new(Number(what), Number(what), Number(what));

    public Vector3 Vector(string option, Vector3 otherwise) => Take(option) ? Vector(option) : otherwise;

    public Vector2 Flat(string what) => new(Number(what), Number(what));

    public Quaternion Turn() => Turns.FromEuler(Vector("turn", default));

    public float Number(string option, float otherwise) => Take(option) ? Number(option) : otherwise;

    /// <summary>The tags after "when", to the end of the line; all of them must hold, "!tag" must not.</summary>
    public string[] When()
    {
        string[] tags = [];
        if (Take("when"))
        {
            if (AtEnd) throw Error("'when' needs a tag");
            tags = words[next..];
            next = words.Length;
        }
        // Words left over without a "when" are an error too, so this must be the last read of a
        // line.
        return AtEnd ? tags : throw Error($"'{words[next]}' is not understood here");
    }

    static bool IsNumber(string word, out float number) =>
        float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out number);
}
