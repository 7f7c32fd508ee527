namespace Content.Sounds;

/// <summary>A piece of music: parts of a few bars, played in the given order and then repeated.</summary>
public sealed class Score
{
    /// <summary>Beats per minute.</summary>
    public float Tempo = 100;

    /// <summary>Beats per bar.</summary>
    public int Beats = 4;

    /// <summary>Delay of every second note, as a fraction of its length, in bars of 8 or 16 notes.</summary>
    public float Swing;

    public List<Part> Order = [];

    /// <summary>Seconds per bar.</summary>
    public float Bar => Beats * 60 / Tempo;

    /// <summary>Seconds until the music repeats.</summary>
    public float Length => Order.Sum(p => p.Chords.Count) * Bar;
}

public sealed class Part
{
    /// <summary>One chord for each bar.</summary>
    public List<Chord> Chords = [];
    public List<Track> Tracks = [];
}

/// <summary>The bars that one instrument plays in a part. They repeat if the part is longer.</summary>
/// <param name="Level">Decibels relative to the tune.</param>
/// <param name="Side">The stereo position, from -1 (left) to 1 (right).</param>
public sealed record Track(Recipe Instrument, List<string[]> Bars, float Level, float Side, float Octave = 0);
