namespace Content.Sounds;

/// <summary>A piece of music: parts of a few bars, played in an order, over and over.</summary>
public sealed class Score
{
    public float Tempo = 100;
    public int Beats = 4;

    /// <summary>How far every second note of a bar of eight comes late, as a share of a note.</summary>
    public float Swing;

    public List<Part> Order = [];

    public float Bar => Beats * 60 / Tempo;
    public float Length => Order.Sum(p => p.Chords.Count) * Bar;
}

public sealed class Part
{
    public List<Chord> Chords = [];
    public List<Track> Tracks = [];
}

/// <summary>One instrument's bars in a part, from the first again when the part has more.</summary>
/// <param name="Level">Decibels above or below a tune.</param>
/// <param name="Side">Where it is heard, from -1 (left) to 1.</param>
public sealed record Track(Recipe Instrument, List<string[]> Bars, float Level, float Side, float Octave = 0);
