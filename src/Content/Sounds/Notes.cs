using System.Globalization;

namespace Content.Sounds;

/// <summary>Names of notes ("C4", "F#5", "Bb3") and their frequencies.</summary>
public static class Notes
{
    public const float MiddleC = 261.6256f;

    public static float Transpose(float frequency, float semitones) => frequency * MathF.Pow(2, semitones / 12);

    /// <summary>Returns the frequency of a note, or a number in hertz as it is; null for anything else.</summary>
    public static float? Frequency(string text)
    {
        if (float.TryParse(text, CultureInfo.InvariantCulture, out float hertz))
            return hertz > 0 ? hertz : null;
        int read = ParseKey(text, out int key);
        return read > 0 && int.TryParse(text.AsSpan(read), CultureInfo.InvariantCulture, out int octave)
            ? Transpose(MiddleC, key + 12 * (octave - 4)) : null;
    }

    /// <summary>Reads a letter and its sharp or flat as semitones above C; returns the number of characters.</summary>
    public static int ParseKey(string text, out int key)
    {
        key = text.Length == 0 ? -1 : "C D EF G A B".IndexOf(text[0]);
        if (key < 0 || text[0] == ' ')
            return 0;
        char sign = text.Length > 1 ? text[1] : ' ';
        key += sign == '#' ? 1 : sign == 'b' ? -1 : 0;
        return sign is '#' or 'b' ? 2 : 1;
    }
}

/// <summary>A chord such as C, Am, G7 or Fmaj7, with a scale whose steps a track can play.</summary>
public sealed record Chord(int Root, int[] Scale)
{
    /// <summary>Semitones of steps 1 to 7 above the root. If a chord has no seventh, step 7 is the octave.</summary>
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
        Notes.ParseKey(text, out int root) is var read and > 0 && scales.TryGetValue(text[read..], out int[]? scale)
            ? new(root, scale)
            : null;

    /// <summary>
    /// Returns the frequencies that a word of a track plays over this chord, with 0 for an invalid note. "x" and "o"
    /// play the instrument as written, "c" plays the chord, a number a step of its scale. "+" joins several.
    /// </summary>
    public IEnumerable<float> Frequencies(string word) => word.Split('+').SelectMany(name => name switch
    {
        "x" or "o" => [Notes.MiddleC],
        "c" => CloseVoicing(),
        _ => [int.TryParse(name, out int step) && step > 0
            ? Notes.Transpose(Notes.MiddleC, Semitones(step))
            : Notes.Frequency(name) ?? 0],
    });

    /// <summary>Returns a step's semitones above C: 1 is the root, 3 and 5 complete the chord, 8 the octave.</summary>
    int Semitones(int step) => Root + Scale[(step - 1) % 7] + 12 * ((step - 1) / 7);

    /// <summary>
    /// Returns the chord's notes between G3 and F#4: below the tune, and always close to those of the previous chord.
    /// </summary>
    IEnumerable<float> CloseVoicing() =>
        ((int[])[1, 3, 5, 7])
            .Select(step => (Semitones(step) + 5) % 12 - 5)
            .Distinct()
            .Select(semitones => Notes.Transpose(Notes.MiddleC, semitones));
}
