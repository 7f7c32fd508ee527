using System.Globalization;

namespace Content.Sounds;

/// <summary>Names of notes ("C4", "F#5", "Bb3") and their frequencies.</summary>
public static class Notes
{
    public const float Middle = 261.6256f;

    public static float Up(float frequency, float semitones) => frequency * MathF.Pow(2, semitones / 12);

    /// <summary>The frequency of a note, or of a plain number of hertz; null for anything else.</summary>
    public static float? Frequency(string text)
    {
        if (float.TryParse(text, CultureInfo.InvariantCulture, out float hertz))
            return hertz > 0 ? hertz : null;
        int read = Key(text, out int key);
        return read > 0 && int.TryParse(text.AsSpan(read), CultureInfo.InvariantCulture, out int octave)
            ? Up(Middle, key + 12 * (octave - 4)) : null;
    }

    /// <summary>Reads a letter and its sharp or flat as semitones above C; returns the characters read.</summary>
    public static int Key(string text, out int key)
    {
        key = text.Length == 0 ? -1 : "C D EF G A B".IndexOf(text[0]);
        if (key < 0 || text[0] == ' ')
            return 0;
        char sign = text.Length > 1 ? text[1] : ' ';
        key += sign == '#' ? 1 : sign == 'b' ? -1 : 0;
        return sign is '#' or 'b' ? 2 : 1;
    }
}

/// <summary>A chord such as C, Am, G7 or Fmaj7, on whose steps a track can play.</summary>
public sealed record Chord(int Root, int[] Scale)
{
    static readonly Dictionary<string, int[]> scales = new()
    {
        [""] = [0, 2, 4, 5, 7, 9, 12],
        ["m"] = [0, 2, 3, 5, 7, 8, 12],
        ["7"] = [0, 2, 4, 5, 7, 9, 10],
        ["m7"] = [0, 2, 3, 5, 7, 8, 10],
        ["maj7"] = [0, 2, 4, 5, 7, 9, 11],
        ["sus"] = [0, 2, 5, 5, 7, 9, 12],
        ["dim"] = [0, 2, 3, 5, 6, 8, 9],
    };

    public static Chord? Parse(string text) =>
        Notes.Key(text, out int root) is var read and > 0 && scales.TryGetValue(text[read..], out int[]? scale) ? new(root, scale) : null;

    /// <summary>
    /// What a word of a track plays over this chord, 0 for what is no note: "x" and "o" are the instrument as written,
    /// "c" is the chord, a number one of its steps; "+" joins several.
    /// </summary>
    public IEnumerable<float> Frequencies(string word) => word.Split('+').SelectMany(name => name switch
    {
        "x" or "o" => [Notes.Middle],
        "c" => Close(),
        _ => [int.TryParse(name, out int step) && step > 0 ? Notes.Up(Notes.Middle, Semitones(step)) : Notes.Frequency(name) ?? 0],
    });

    /// <summary>Step 1 is the root, 3 and 5 complete the chord, 8 is the root an octave up.</summary>
    int Semitones(int step) => Root + Scale[(step - 1) % 7] + 12 * ((step - 1) / 7);

    /// <summary>The chord's notes between G3 and F#4: below the tune, and never far from those of the chord before.</summary>
    IEnumerable<float> Close() =>
        ((int[])[1, 3, 5, 7])
            .Select(step => (Semitones(step) + 5) % 12 - 5)
            .Distinct()
            .Select(semitones => Notes.Up(Notes.Middle, semitones));
}
