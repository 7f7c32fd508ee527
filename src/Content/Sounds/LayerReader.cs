/*
 * Turns the words of one recipe line into a Layer. Read takes the first word as the sound's
 * source, then passes the other words as key and value to Set, which converts each value to the
 * type of its field. Settings that a line omits keep the defaults of Layer. Unknown keys, vowels
 * and malformed values end in a FormatException.
 */
using static Content.Sounds.RecipeValues;

namespace Content.Sounds;

/// <summary>Reads a line such as <c>sine pitch=620>140 decay=0.45</c>.</summary>
static class LayerReader
{
    /// <summary>The first three formants of each vowel, in hertz.</summary>
    static readonly Dictionary<string, float[]> vowels = new()
    {
        ["a"] = [800, 1150, 2800],
        ["e"] = [500, 1800, 2550],
        ["i"] = [320, 2300, 3000],
        ["o"] = [480, 850, 2600],
        ["u"] = [340, 700, 2400],
    };

    /// <summary>
    /// Needs at least one word. Wave names are tried first and in any case, so a recipe named like
    /// a wave can't be reached from here.
    /// </summary>
    public static Layer Read(string[] words, Func<string, Recipe> findRecipe)
    {
        Layer layer = Enum.TryParse(words[0], true, out Wave wave)
            ? new() { Wave = wave }
            : new() { Source = findRecipe(words[0]) };
        // Settings apply from left to right, so the last one wins if a key is repeated.
        foreach (var (key, value) in words.Skip(1).Select(Setting))
            Set(layer, key, value);
        return layer;
    }

    static void Set(Layer layer, string key, string value)
    {
        switch (key)
        {
            // A comma parts successive notes and ">" the points of a glide: "880>440,660" is a
            // falling note followed by a steady one.
            case "pitch": layer.Pitch = [.. value.Split(',').Select(ToCurve)]; break;
            case "step": layer.Step = Number(value); break;
            case "at": layer.At = Number(value); break;
            case "gain": layer.Gain = Number(value); break;
            case "speed": layer.Speed = Positive(value); break;
            case "attack": layer.Attack = Number(value); break;
            case "decay": layer.Decay = Positive(value); break;
            case "sustain": layer.Sustain = Number(value); break;
            case "release": layer.Release = Positive(value); break;
            case "length": layer.Length = Number(value); break;
            case "drop": layer.Drop = Number(value); break;
            case "drive": layer.Drive = Positive(value); break;
            case "spread": layer.Spread = Positive(value); break;
            case "low": layer.Low = ToCurve(value); break;
            case "high": layer.High = ToCurve(value); break;
            case "q": layer.Resonance = Positive(value); break;
            case "vowel": layer.Vowel = ToVowel(value); break;
            case "vibrato": layer.Vibrato = Pair(value); break;
            case "tremolo": layer.Tremolo = Pair(value); break;
            case "metal": layer.Metal = Pair(value); break;
            default: throw new FormatException($"a layer has no {key}");
        }
    }

    /// <summary>
    /// Split returns at least one part, so a curve always has a first point, which Curve.At relies
    /// on; a single point means a steady frequency.
    /// </summary>
    static Curve ToCurve(string text) =>
        new([.. text.Split('>').Select(point =>
            Notes.Frequency(point) ?? throw new FormatException($"{point} is neither a note nor a frequency"))]);

    static Curve[] ToVowel(string text)
    {
        float[][] formants = [.. text.Split('>').Select(vowel =>
            vowels.GetValueOrDefault(vowel) ?? throw new FormatException($"no vowel {vowel}"))];
        // Regroups the frequencies from vowels to formants: "a>i" becomes three curves, 800 to
        // 320, 1150 to 2300 and 2800 to 3000.
        return [.. Enumerable.Range(0, 3).Select(i => new Curve([.. formants.Select(frequencies => frequencies[i])]))];
    }

    /// <summary>
    /// Exactly two parts are accepted, so "5:0.3" gives rate 5 and depth 0.3, while "5" alone
    /// throws.
    /// </summary>
    static (float, float) Pair(string text) => text.Split(':') is [var rate, var depth]
        ? (Number(rate), Number(depth)) : throw new FormatException($"{text} is not of the form rate:depth");
}
