using System.Globalization;

namespace Content.Sounds;

/// <summary>
/// Reads recipe files. <c>content/sounds/README.md</c> shows the words that they use.
/// A recipe may use every instrument and every recipe above it in its own file.
/// </summary>
public sealed class RecipeReader(IReadOnlyDictionary<string, Recipe> instruments)
{
    readonly Dictionary<string, Recipe> recipes = new(instruments);
    readonly List<Recipe> read = [];
    readonly List<string> mistakes = [];
    Recipe? recipe;
    Part? part;

    public static List<Recipe> Read(string path, string text, IReadOnlyDictionary<string, Recipe> instruments)
    {
        RecipeReader reader = new(instruments);
        int number = 0;
        foreach (string line in text.Split('\n'))
        {
            number++;
            // a sharp note holds the comment sign too: only a word that begins with it starts a comment
            string[] words = [.. line.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).TakeWhile(w => w[0] != '#')];
            try
            {
                if (words.Length > 0)
                    reader.Line(words);
            }
            catch (FormatException e)
            {
                reader.mistakes.Add($"{path}:{number}: {e.Message}");
            }
        }
        foreach (Recipe r in reader.read.Where(r => r.Score is { Order.Count: 0 } || r.Score == null && r.Layers.Count == 0))
            reader.mistakes.Add($"{path}: {r.Name} makes no sound");
        return reader.mistakes.Count == 0 ? reader.read : throw new ContentException(string.Join('\n', reader.mistakes));
    }

    void Line(string[] words)
    {
        string word = words[0];
        if (word.StartsWith('['))
        {
            recipe = new() { Name = word.Trim('[', ']') };
            part = null;
            read.Add(recipe);
            if (!recipes.TryAdd(recipe.Name, recipe))
                throw new FormatException($"{recipe.Name} is there twice");
            return;
        }
        if (recipe == null)
            throw new FormatException("a recipe starts with its name, such as [ef_star]");

        switch (word)
        {
            case "echo": recipe.Echo = (Number(words, 1), Number(words, 2)); break;
            case "room": recipe.Room = Number(words, 1); break;
            case "level": recipe.Level = Number(words, 1); break;
            case "loop": recipe.Loop = Number(words, 1); break;
            case "tempo": Score.Tempo = Positive(Word(words, 1)); break;
            case "beats": Score.Beats = (int)Math.Ceiling(Positive(Word(words, 1))); break;
            case "swing": Score.Swing = Number(words, 1); break;
            case "mix": Score.Mix[Known(Word(words, 1)).Name] = Number(words, 2); break;
            case "always": part = Score.Always; break;
            case "part": Score.Parts[Word(words, 1)] = part = new(); break;
            case "chords" when part != null: part.Chords = [.. words.Skip(1).Select(ToChord)]; break;
            case "order": Score.Order = [.. words.Skip(1).Select(ToPart)]; break;
            default:
                if (part == null)
                    recipe.Layers.Add(ToLayer(words));
                else
                    part.Tracks.Add(ToTrack(words));
                break;
        }
    }

    Score Score => recipe!.Score ??= new();

    Part ToPart(string name) => Score.Parts.TryGetValue(name, out Part? p) && p.Chords.Count > 0
        ? p : throw new FormatException($"no part {name} with chords");

    static Chord ToChord(string name) => Chord.Parse(name) ?? throw new FormatException($"no chord {name}");

    Track ToTrack(string[] words)
    {
        Chord any = new(0, new int[7]);
        foreach (string name in words.Skip(1).Where(w => w is not ("|" or "." or "-")).SelectMany(w => w.Split('+')))
            if (Band.Frequency(name, any) <= 0)
                throw new FormatException($"no note {name}");
        var bars = string.Join(' ', words.Skip(1)).Split('|').Select(bar => bar.Split(' ', StringSplitOptions.RemoveEmptyEntries)).ToList();
        return bars.All(bar => bar.Length > 0) ? new(Known(words[0]), bars) : throw new FormatException("an empty bar");
    }

    Layer ToLayer(string[] words)
    {
        Layer layer = Enum.TryParse(words[0], true, out Wave wave) ? new() { Wave = wave } : new() { Source = Known(words[0]) };
        foreach (string word in words.Skip(1))
        {
            if (word.Split('=') is not [var key, var value])
                throw new FormatException($"{word} is not of the form name=value");
            Set(layer, key, value);
        }
        return layer;
    }

    static void Set(Layer layer, string key, string value)
    {
        switch (key)
        {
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
            case "low": layer.Low = ToCurve(value); break;
            case "high": layer.High = ToCurve(value); break;
            case "vowel": layer.Vowel = ToVowel(value); break;
            case "vibrato": layer.Vibrato = Pair(value); break;
            case "tremolo": layer.Tremolo = Pair(value); break;
            case "metal": layer.Metal = Pair(value); break;
            default: throw new FormatException($"a layer has no {key}");
        }
    }

    Recipe Known(string name) => recipes.TryGetValue(name, out Recipe? r) && r != recipe
        ? r : throw new FormatException($"no wave, instrument or recipe above is called {name}");

    static Curve ToCurve(string text) =>
        new([.. text.Split('>').Select(p => Notes.Frequency(p) ?? throw new FormatException($"{p} is neither a note nor a frequency"))]);

    /// <summary>The three tones by which the ear tells the vowels apart.</summary>
    static readonly Dictionary<string, float[]> vowels = new()
    {
        ["a"] = [800, 1150, 2800],
        ["e"] = [500, 1800, 2550],
        ["i"] = [320, 2300, 3000],
        ["o"] = [480, 850, 2600],
        ["u"] = [340, 700, 2400],
    };

    static Curve[] ToVowel(string text)
    {
        float[][] tones = [.. text.Split('>').Select(v => vowels.GetValueOrDefault(v) ?? throw new FormatException($"no vowel {v}"))];
        return [.. Enumerable.Range(0, 3).Select(i => new Curve([.. tones.Select(t => t[i])]))];
    }

    static (float, float) Pair(string text) => text.Split(':') is [var a, var b]
        ? (Number(a), Number(b)) : throw new FormatException($"{text} is not of the form rate:depth");

    static float Number(string[] words, int at) => Number(Word(words, at));

    static string Word(string[] words, int at) => at < words.Length
        ? words[at] : throw new FormatException($"{words[0]} needs {at} value{(at > 1 ? "s" : "")}");

    static float Positive(string text) => Number(text) is var value and > 0 ? value : throw new FormatException($"{text} is not above 0");

    static float Number(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out float value) && float.IsFinite(value)
        ? value : throw new FormatException($"{text} is not a number");
}
