/*
 * Builds the score of one recipe line by line, keeping the current part between calls, so the
 * order of lines matters. "always" and "part" choose the part that later chords and tracks go to,
 * and "order" can only name parts already described. Until a part is chosen, unknown lines are
 * declined, so that the caller can read them as layers. Invalid values throw a FormatException.
 */
using static Content.Sounds.RecipeValues;

namespace Content.Sounds;

/// <summary>Reads the lines of a recipe that describe music.</summary>
sealed class ScoreReader(Recipe recipe, Func<string, Recipe> findRecipe)
{
    readonly Dictionary<string, Part> parts = [];

    /// <summary>What a part begins with if it does not copy another one.</summary>
    readonly Part always = new();

    /// <summary>The part that the lines describe; null before the first one.</summary>
    Part? part;

    /// <summary>
    /// Created on first use by "tempo", "beats", "swing" or "order"; parts alone leave the recipe
    /// without a score.
    /// </summary>
    Score Score => recipe.Score ??= new();

    /// <summary>Reads a line. Returns false if it does not describe music.</summary>
    public bool Read(string[] words)
    {
        switch (words[0])
        {
            case "tempo": Score.Tempo = Positive(Word(words, 1)); break;
            case "beats": Score.BeatsPerBar = (int)Math.Ceiling(Positive(Word(words, 1))); break;
            case "swing": Score.Swing = Number(words, 1); break;
            case "always": part = always; break;
            case "order": Score.Order = [.. words.Skip(1).Select(FindWholePart)]; break;
            case "part":
                Part from = words.Length > 2 ? FindPart(words[2]) : always;
                // The track list is copied because tracks are added and removed in place. The
                // chords can be shared, as "chords" replaces the whole list. Lines added to the
                // source later do not reach this part.
                parts[Word(words, 1)] = part = new() { Chords = from.Chords, Tracks = [.. from.Tracks] };
                break;
            case var _ when part == null: return false;
            case "chords": part.Chords = [.. words.Skip(1).Select(ToChord)]; break;
            case "without": part.Tracks = [.. part.Tracks.Except(words.Skip(1).Select(FindTrack))]; break;
            default:
                Track track = ToTrack(words);
                // An instrument has one track per part, so a new line replaces an inherited one.
                // The new track is read first, which lets "bass like bass level=-3" keep the
                // earlier bars.
                part.Tracks.RemoveAll(earlier => earlier.Instrument == track.Instrument);
                part.Tracks.Add(track);
                break;
        }
        return true;
    }

    Part FindPart(string name) => parts.TryGetValue(name, out Part? found) && found.Chords.Count > 0
        ? found : throw new FormatException($"no part {name} with chords");

    /// <summary>Finds a part and checks that it does not end in the middle of a track.</summary>
    Part FindWholePart(string name)
    {
        Part whole = FindPart(name);
        // Tracks repeat their bars to fill the part: 4 bars fit 8 chords, but not 6.
        foreach (Track track in whole.Tracks)
            if (whole.Chords.Count % track.Bars.Count != 0)
                throw new FormatException(
                    $"part {name} has {whole.Chords.Count} chords, which is no multiple of the {track.Bars.Count} bars of {track.Instrument.Name}");
        return whole;
    }

    Track FindTrack(string instrument) =>
        part!.Tracks.Find(track => track.Instrument.Name == instrument)
            ?? throw new FormatException($"no {instrument} plays in this part");

    static Chord ToChord(string name) => Chord.Parse(name) ?? throw new FormatException($"no chord {name}");

    Track ToTrack(string[] words)
    {
        Recipe instrument = findRecipe(words[0]);
        string[] notes = [.. words.Skip(1).Where(word => !word.Contains('='))];
        List<string[]> bars = notes is ["like", var other] ? FindTrack(other).Bars : ToBars(notes);
        Track track = new(instrument, bars, instrument.Level, instrument.Pan);
        // Settings may stand anywhere among the notes; each overrides the default taken from the
        // instrument.
        foreach (var (key, value) in words.Where(word => word.Contains('=')).Select(Setting))
            track = key switch
            {
                "level" => track with { Level = Number(value) },
                "side" => track with { Pan = Number(value) },
                "octave" => track with { Octave = Number(value) },
                _ => throw new FormatException($"a track has no {key}"),
            };
        return track;
    }

    static List<string[]> ToBars(string[] notes)
    {
        // Whether a word is valid does not depend on the chord, so any chord will do for the
        // check; Frequencies gives 0 for an invalid one.
        Chord anyChord = Chord.Parse("C")!;
        foreach (string name in notes.Where(word => word is not ("|" or "." or "-")))
            if (anyChord.Frequencies(name).Contains(0))
                throw new FormatException($"no note {name}");
        List<string[]> bars = [.. string.Join(' ', notes).Split('|').Select(Split)];
        // A track without notes, or one that starts or ends with "|", has an empty bar and is
        // rejected here, so a track has at least one bar to repeat.
        return bars.All(bar => bar.Length > 0) ? bars : throw new FormatException("an empty bar");
    }
}
