namespace Content.Sounds;

/// <summary>A piece of music: parts of a few bars, played in an order, over and over.</summary>
public sealed class Score
{
    public float Tempo = 100;
    public int Beats = 4;

    /// <summary>How far every second note of a bar of eight comes late, as a share of a note.</summary>
    public float Swing;

    /// <summary>Tracks that play through every part.</summary>
    public readonly Part Always = new();
    public readonly Dictionary<string, Part> Parts = [];
    public List<Part> Order = [];
    public readonly Dictionary<string, float> Mix = [];

    public float Bar => Beats * 60 / Tempo;
    public float Length => Order.Sum(p => p.Chords.Count) * Bar;
}

public sealed class Part
{
    public List<Chord> Chords = [];
    public readonly List<Track> Tracks = [];
}

/// <summary>One instrument's bars in a part, from the first again when the part has more.</summary>
public sealed record Track(Recipe Instrument, List<string[]> Bars);
