using System.Globalization;
using System.Numerics;

namespace Content.Models;

/// <summary>The words of one authored line, read from left to right. "#" starts a remark.</summary>
sealed class Words(string source, string line)
{
    readonly string[] words = line.Split('#')[0].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
    int next;

    /// <summary>File and line.</summary>
    public string Source => source;
    public bool IsEmpty => words.Length == 0;
    public bool AtEnd => next == words.Length;
    public bool Indented { get; } = line.Length > 0 && char.IsWhiteSpace(line[0]);

    public static IEnumerable<Words> In(string path, string name) =>
        File.ReadLines(path).Select((line, i) => new Words($"{name}:{i + 1}", line)).Where(w => !w.IsEmpty);

    public ContentException Error(string message) => new($"{source}: {message}");

    public string Word(string what) => AtEnd ? throw Error($"{what} is missing") : words[next++];

    public bool Take(string word)
    {
        bool there = !AtEnd && words[next] == word;
        if (there) next++;
        return there;
    }

    public bool NumberFollows => !AtEnd && IsNumber(words[next], out _);

    public float Number(string what)
    {
        var word = Word(what);
        return IsNumber(word, out float number) ? number : throw Error($"{what} is '{word}', not a number");
    }

    public Vector3 Vector(string what) => new(Number(what), Number(what), Number(what));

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
        return AtEnd ? tags : throw Error($"'{words[next]}' is not understood here");
    }

    static bool IsNumber(string word, out float number) => float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out number);
}
