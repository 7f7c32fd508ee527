namespace Content.Sounds;

/// <summary>How one sound is made. An instrument is a recipe too: written at middle C and moved to the note it plays.</summary>
public sealed class Recipe
{
    public required string Name;
    public readonly List<Layer> Layers = [];
    public (float Time, float Gain) Echo;
    public (float Gain, float Seconds) Room;

    /// <summary>Decibels above or below the common loudness; for an instrument in a band, that of the tune.</summary>
    public float Level;

    /// <summary>Where an instrument sits in a band, from -1 (left) to 1.</summary>
    public float Side;

    /// <summary>Seconds after which the sound repeats without a seam; 0 for a sound that ends.</summary>
    public float Loop;

    /// <summary>It is heard so often that it comes in several takes, each a little different.</summary>
    public bool HasTakes;

    /// <summary>Decibels by which the later takes are softer.</summary>
    public float Fainter;

    /// <summary>Only other recipes play it: it becomes no file.</summary>
    public bool IsBit;

    /// <summary>Its chords are strummed.</summary>
    public bool IsPlucked => Layers.Exists(static layer => layer.Wave == Wave.Pluck && layer.Source == null);

    public Score? Score;
}
